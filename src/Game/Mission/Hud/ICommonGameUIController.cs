using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Values;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;

namespace Halyard.Game.Mission.Hud;

/// <summary>The valid range of the distance to a followed vehicle, and the present distance.</summary>
public readonly record struct VehicleDistanceSliderConfig(float CurrentValue, float MaxValue, float MinValue)
{
    /// <summary>Whether the far end is the goal, as in a flight, and not too far.</summary>
    public bool IsFarGood { get; init; }

    /// <summary>The distances between which nobody is warned. The ends beyond them are red.</summary>
    public RangedFloat Fine { get; init; } = new(MinValue, MaxValue);

    /// <summary>Text key of what is wrong with the distance; null while nothing is.</summary>
    public string? Warning { get; init; }

    /// <summary>Seconds for which it may stay as it is; null while nothing counts them.</summary>
    public float? SecondsLeft { get; init; }
}

/// <summary>The HUD for other subjects. Icons are named as in content/interface/icons.txt.</summary>
public interface ICommonGameUIController : IUIController, IOpenViewSource
{
    void RepaintScrollableSelector();

    /// <summary>Handles a swipe over the weapon; one to the right brings the weapon before.</summary>
    void ScrollableSelectorSwitch(bool toRight);

    /// <summary>Places the default target mark; in pixels from the lower left corner.</summary>
    void SetMarkPosition(Vector3 screenPoint, int distance);

    void ClearMark();

    /// <summary>Shows a line that rises and fades within a second.</summary>
    void CreateInGameMessage(string msg, MessageType messageType, string? icon = null, float iconSize = InGameMessage.UsualIconSize);

    void CreateInGameLocalisationMessage(string msgTag, MessageType messageType, string? icon = null, float iconSize = InGameMessage.UsualIconSize);

    /// <summary>Drops one warning, which no longer holds.</summary>
    void ForgetUrgentLocalisationMessage(string msgTag);

    /// <summary>Shows at the edge of the screen that the hero is hit.</summary>
    /// <param name="color">Of the sign.</param>
    /// <param name="from">Toward the attacker, in the world; zero shows it anywhere.</param>
    void EmitUIBlood(Colour color, Vector3 from = default);

    /// <summary>
    /// Lets all edges of the screen glow up once, for as long as the hero is in a danger that has no side. Calls during a glow change nothing. Red is for what
    /// costs him health.
    /// </summary>
    void PulseAlarm(Colour colour);

    bool CanOpenWeaponSelectors();

    void AddTargetMark(TargetMarkContainer markContainer);

    void RemoveTargetMark(TargetMarkContainer markContainer);

    /// <summary>Shows the seconds that are left to come back into a quest's zone; -1 hides the warning.</summary>
    void SetQuestZoneTimer(float time);

    void ToggleAbilityButtons(InputType inputType, bool state);

    /// <summary>Shows an ability's button as idle: it keeps its place, but pales.</summary>
    void SetAbilityButtonIdle(InputType inputType, bool isIdle);

    /// <summary>Shakes the icon, as the answer to a press that can do nothing now.</summary>
    void RefuseAbility(InputType inputType);

    /// <param name="key">The action whose key is shown, where that is handier than the command's own.</param>
    void ChangeAbilityButtonSprite(InputType inputType, string sprite, string? key = null);

    /// <param name="value">The share of the cooldown that has passed: 1 is ready.</param>
    void ToggleAbilityCooldown(InputType inputType, float value);

    /// <summary>Pauses and asks whether to watch an advert that makes the police forget.</summary>
    void OpenBribeDialog();

    /// <summary>Puts a kit for an advert on the notice key for some seconds. If the player lets it lapse, neither action runs.</summary>
    void OpenAidKitDialog(Action onRewardAction, Action? noAction);

    /// <summary>Puts stamina for an advert on the notice key for some seconds.</summary>
    void OpenStaminaDialog(Action adsFinishedAction);

    /// <summary>Selects the weapon in the open shop.</summary>
    void OpenShopOnEquippedWeapon();

    void ChangeBrawlScore(int value);

    void EnableBrawlPanel(bool value);

    void ShowBrawlMessage(string message);

    void SetShootButtonState(bool state);

    /// <summary>Selects an item in the open shop, unless the player has one.</summary>
    void OpenShopOnBuyItem(string itemName);

    /// <summary>Wind streaks for a speed in metres a second. They stop when the calls do.</summary>
    void RefreshAirEffect(float playerVelocity);

    /// <summary>Shows the distance to the vehicle of a quest; null hides the slider.</summary>
    void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value);

    void MakeBlackout(float duration, string message, float speed);

    void BuyMaxNeededAmmo();

    void OpenGambles(GambleType type);

    bool MousePositionIsClear();

    void UpdateQuestKillsInfo(string info);

    void ToggleKillsCounter(bool state);
}
