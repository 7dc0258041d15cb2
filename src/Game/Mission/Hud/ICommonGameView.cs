using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Tips;

namespace Halyard.Game.Mission.Hud;

/// <summary>The HUD: what is on the screen in every situation of a mission.</summary>
public interface ICommonGameView : IView
{
    /// <summary>Told when a talk or film is over: whoever holds the key to the menu in the next moment still wants to skip that.</summary>
    void NoteStoryEnd();

    void SetSelectorSprites(IReadOnlyList<string> sprites);

    int GetSelectorItemsCount();

    void SetDefaultMarkDistanceText(string text);

    void SetDefaultMarkPosition(Vector3 screenPos);

    void ClearDefaultMark();

    void CreateInGameMessage(string msg, MessageType messageType, string? icon, float iconSize);

    /// <summary>Drops orders and warnings, which say nothing any more to a hero who has been beaten or arrested since, or whose car burns.</summary>
    void ForgetUrgentMessages();

    void ForgetUrgentMessage(string msg);

    /// <summary>Shows the wanted stars, money and urgent messages on a screen that stands in for the HUD; none gives them back.</summary>
    void ShowNewsOn(SceneObject? screen);

    void ShowLevelUpButton(bool show);

    /// <summary>Names a new level on that button, which comes anew.</summary>
    void TellLevel(int level);

    void ToggleFreeGemsButton(bool status);

    void TogglePoliceBribeButton(bool status);

    /// <summary>Shows at the edge of the screen that the hero is hit.</summary>
    /// <param name="color">Of the sign.</param>
    /// <param name="from">Toward the attacker, in the world; zero shows it anywhere.</param>
    void EmitUIBlood(Colour color, Vector3 from = default);

    void PulseAlarm(Colour colour);

    /// <summary>Lets an icon fly from where a reward was shown to the weapon or the map.</summary>
    void RewardVisualize(string image, Rectangle fromTransform, bool isWeaponReward);

    /// <param name="subject">Text key of the thing that it is about, for a tip that names one.</param>
    void ActivateTip(string type, string? subject = null);

    IReadOnlyList<BaseTip> GetTips();

    void SetTargetMark(TargetMarkObject markObject);

    /// <summary>Keeps what markers write off the children of an object.</summary>
    void KeepMarksOff(SceneObject displays);

    void SetShopButtonAnimationState(bool state);

    void SetAmmoOfferButtonState(bool state);

    /// <summary>Tells what the offered ammunition costs.</summary>
    void SetAmmoOfferPrice(int price);

    void ToggleQuestZoneWarning(bool status);

    void SetQuestZoneTimer(float time);

    int GetAbilityButtonIndex(InputType inputType);

    void ChangeAbilityButtonSprite(int index, string sprite, string key);

    void ToggleAbilityButton(int index, bool state);

    void SetAbilityButtonIdle(int index, bool isIdle);

    void RefuseAbility(int index);

    void ToggleAbilityCooldown(int index, float value);

    void OpenShopOnEquippedWeapon();

    void OpenBrawlScorePanel(bool open, int timeToAggressive);

    void SetBrawlSliderValue(float value);

    void ChangeBrawlScore(int score, int timeToAggressive, int currentRecord);

    void ShowBrawlMessage(string message);

    void SetDiscountItems(int count);

    /// <summary>Puts a call on the notice key: a press answers, holding it declines.</summary>
    void OpenPhonePanel(string? icon, string name);

    void ClosePhonePanel();

    bool IsPhonePanelOpened();

    void SetAirEffectAlpha(float value);

    void SetAirEffectAnimationDelay(float value);

    void OpenShopOnCurrentItem(string itemName);

    void SetQuestDistanceViewSlider(VehicleDistanceSliderConfig? value);

    void BuyMaxRelevantAmmo();

    void ActivateBrawlQuestPanel(bool value);

    void DisplayQuestScore(int value);

    void OnPause();

    bool MousePositionIsClear();

    void UpdateQuestKillsInfo(string info);

    void ToggleKillsCounter(bool state);

    /// <summary>Z is the direction of the view, in degrees from north toward east.</summary>
    void UpdateCompass(Vector3 euler);

    void BloodToggle(bool value);

    /// <summary>Lets the hero be seen through the minimap.</summary>
    void SetMapOverHero(bool value);

    void SetActiveUnderwaterRadar(bool value);
}
