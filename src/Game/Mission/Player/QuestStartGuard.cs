/*
 * Stands between a quest and its start as one of the game's conditions. AllowedToStartQuest looks
 * at the hero's form first and at his car second, and either lets the quest go on or opens a
 * question through Ask. Time is paused while the question is open; the player's answer then clears
 * the obstacle and continues, or aborts the quest.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Player;

/// <summary>Makes sure that quests start on foot, and in a form that fits through a door. The player is asked to change otherwise.</summary>
[Singleton]
public sealed class QuestStartGuard : Component, IQuestBlocker, ITimeScaleChanger, IPostResolved
{
    private const string ContinueKey = "Continue", AbortKey = "ABORT";

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;

    public void PostResolved() => gameConditionManager.AddCondition(this);

    /// <summary>
    /// True means that the quest may start now. False means that a dialog has taken over, and
    /// afterResolve runs only if the player agrees. One call asks about one obstacle, the form
    /// before the car.
    /// </summary>
    public bool AllowedToStartQuest(Action? afterResolve)
    {
        if (slotsManager.GetEquippedArchetype() is { AllowedInQuests: false } form)
        {
            string title = localizationManager.Translate(((ITitled)form).TitleKey);
            // The title of the form fills the gap in the question.
            Ask("ArchetypeBlockQuestKey", [title], () => slotsManager.UnequipItem(form.GetName()), afterResolve);
            return false;
        }
        if (!currentActorProcessor.IsPlayerCarDrive()) return true;
        // Such an actor can be switched to the default one at once, so no question is needed.
        if (currentActorProcessor.GetCurrentActor() is IAvailableToDefaultActor driver)
        {
            driver.SetupDefaultActor();
            return true;
        }
        Ask("CarQuestBlocker", null, questVehicleAdapter.RemovePlayerCar, afterResolve);
        return false;
    }

    private void Ask(string question, object?[]? values, Action clearTheWay, Action? afterResolve)
    {
        // Paused and resumed under the same object, so both answers must call Resume, or time
        // would stand still.
        timeScaleManager.Pause(this);
        yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig(ContinueKey, () =>
        {
            // Time runs again before the obstacle is removed, and the quest goes on only after
            // that.
            timeScaleManager.Resume(this);
            clearTheWay();
            afterResolve?.Invoke();
        }, true, AbortKey, () =>
        {
            timeScaleManager.Resume(this);
            globalQuestManager.AbortQuestOnStart();
        }, false, question, values));
    }
}
