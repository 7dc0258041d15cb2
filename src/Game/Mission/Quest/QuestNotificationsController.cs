/*
 * Keeps one notice object for the running quest and pushes its state to the notifications manager.
 * CreateNotification replaces the notice, and the slider and button setters then write into
 * whichever notice is current, so they must follow it. Those setters only change the object;
 * UpdateNotification hands it to the manager, after refreshing text, progress, timer and heal
 * button. The notice's Id decides whether updates go out at all.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Quest.Tasks;

namespace Halyard.Game.Mission.Quest;

/// <summary>The running quest's notice on the strip: its title, what to do, progress, timer, slider and buttons.</summary>
internal sealed class QuestNotificationsController : ISubBean, IPostInject
{
    private const float TeammateHpPercentForHeal = 0.3f;
    private const string MedKit = "Item/SmallMedkit";

    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private INPCManager npcManager = null!;

    private GameNotification notice = new(null, null, default);
    /// <summary>
    /// Kept in a field so that repeated updates assign the same delegate instead of allocating one
    /// each time. It binds to the injected inventory manager, so it can't be set before injection.
    /// </summary>
    private Action healTeammate = null!;

    private NotificationSlider QuestSlider => notice.ViewParams.Slider;

    /// <summary>What the player was last told to do; before that, what the quest is about.</summary>
    public LocalizationManager.String Task => notice.LocalText;

    public void PostInject() => healTeammate = inventoryManager.UseMedKitForTeamMate;

    public void CreateNotification(QuestRecord quest, string icon)
    {
        notice = new(Palette.Amber, icon, new(quest.TitleKey), new(quest.DescriptionKey))
        {
            Priority = GameNotificationPriority.Major,
            RemoveAfterButtonClick = false,
            ViewParams = { IsTask = true },
        };
        // Without registration the notice still holds the texts, so Task can be read for such a
        // quest too.
        if (quest.NeedSendNotification) notice.Id = gameNotificationsManager.RegisterGameNotification(notice);
    }

    /// <param name="instruction">Text key; empty keeps the previous one.</param>
    public void UpdateNotification(AbstractTask task, string instruction, float? questTimer)
    {
        // Comes before the Id check so that Task follows the instructions even when nothing is
        // registered.
        if (instruction != "") notice.LocalText = new(instruction);
        if (notice.Id == GameNotification.NoId) return;
        // The pattern matches only non-empty text; otherwise the default clears earlier progress.
        notice.ProgressText = task.GetTaskProgress() is [_, ..] progress ? new(task.GetTaskLocalizationKey(), progress) : default;
        // A quest timer of 0 still counts as a timer; only null falls back to the task's
        // stopwatch.
        notice.ViewParams.TimerText = questTimer is { } time ? gameNotificationsManager.SetNotificationTimer(time) : task.GetTaskStopwatchTimer();
        // Health is read from the slider: with a maximum of 200 the button works at 59 but not at
        // 60. With no teammate its action stays as it was.
        if (npcManager.GetTeammateTransform() != null)
            SetHealButtonAction(QuestSlider.Value < QuestSlider.MaxValue * TeammateHpPercentForHeal && storageManager.GetItemCount(MedKit) > 0 ? healTeammate : null);
        gameNotificationsManager.UpdateNotificationParameters(notice);
    }

    /// <summary>Takes the order off the screen until the next update.</summary>
    public void HideNotification() => gameNotificationsManager.RemoveGameNotification(notice.Id);

    public void RemoveNotification()
    {
        gameNotificationsManager.RemoveGameNotification(notice.Id);
        // Reset only after the removal, which needs the old Id. Later updates then stop early,
        // whereas HideNotification keeps the Id.
        notice.Id = GameNotification.NoId;
    }

    public void EnableSlider(bool value, SliderType sliderType, string name)
    {
        (QuestSlider.Enabled, QuestSlider.SliderColor, QuestSlider.Name) = (value, gameNotificationsManager.GetSliderColor(sliderType), name);
        notice.ViewParams.StaysInFront = value && sliderType == SliderType.Enemy;
    }

    public void UpdateSliderValues(float value, float maxValue)
    {
        // Values sent while the slider is off are dropped, so enable it first.
        if (QuestSlider.Enabled) (QuestSlider.Value, QuestSlider.MaxValue) = (value, maxValue);
    }

    public void SetNotificationButtonAction(Action? action, string textKey)
        => (notice.ViewParams.Button.ButtonClickAction, notice.ViewParams.Button.ButtonTextKey) = (action, textKey);

    public void SetHealButtonAction(Action? action) => notice.ViewParams.HealButton.ButtonClickAction = action;
}
