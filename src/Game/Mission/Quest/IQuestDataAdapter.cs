using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Quest;

/// <param name="WeaponName">The gun that a caller has offered for this quest, or none.</param>
public readonly record struct QuestInfo(string QuestId, string QuestTitle, bool LockChangeWeapon, string WeaponName, ShopCategory WeaponTypeRequirement);

/// <summary>What the running quest displays, and which entities belong to it.</summary>
public interface IQuestDataAdapter : IQuestReceiver
{
    /// <summary>Data of the running quest, with an empty id while none runs.</summary>
    QuestInfo GetQuestInfo();

    /// <summary>The quest's timer; false while it does not count.</summary>
    bool GetQuestTimer(out float timeLeft);

    IQuestPropertyReceiver GetQuestPropertyReceiver();

    IQuestPropertyContainer GetQuestPropertyContainer();

    bool IsIDQuestNPC(int id);

    /// <summary>Goes over to another game mode; after the last task of a quest once its reward has been taken.</summary>
    void EnterMode(string mode);

    /// <param name="value">Whether the quest's notice has a slider.</param>
    /// <param name="sliderType">Its kind.</param>
    /// <param name="name">Text key of whose it is.</param>
    void EnableSlider(bool value, SliderType sliderType, string name = "");

    /// <summary>Sets the quest's health slider, while that is shown.</summary>
    void UpdateSliderValues(float value, float maxValue);

    void SetHealButtonAction(Action? action);

    void SetNotificationButtonAction(Action? action, string textKey);

    void UpdateKillsInfo(string info);

    void ToggleKillsCounter(bool state);

    /// <summary>Shows how far a pursued vehicle is; none hides that.</summary>
    void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value);
}
