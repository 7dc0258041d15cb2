/*
 * Keeps the hero's form in step with the archetype slot, and has it taken off where it is not
 * allowed. PostResolved subscribes to scene loads and slot changes, then applies the form that is
 * equipped at that moment; later changes come in through OnArchetypeEquipped. OnFrame checks the
 * current form against the active quest and the last loaded location, and opens a prompt that
 * pauses time. Pressing the button or closing the prompt both end in TakeOff, which resumes time
 * and empties the slot.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Equipment;

/// <summary>Applies the equipped form to the hero of a mission, and removes it where it is not allowed.</summary>
[Singleton]
[PostResolveDependency(typeof(IPlayerManager), typeof(ICurrentActorProcessor))]
public sealed class ArchetypeManager : Component, IBean, ITimeScaleChanger, IPostResolved
{
    private const string UnequippedQuestKey = "ArchetypeUnequippedQuestKey", UnequippedLocationKey = "ArchetypeUnequippedLocationKey";

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManagerForArchetype playerManager = null!;

    /// <summary>
    /// Holds the type of the last loaded location; scenes of other kinds leave it as it was.
    /// </summary>
    private QuestLocationType locationType = QuestLocationType.Tutorial;
    private ArchetypeInfo currentArchetype = null!;
    private bool isAsking;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnLoadSceneHandler, EventContextType.Scene);
        slotsManager.AddListener<SlotsEquipmentEvent>(OnArchetypeEquipped, EventContextType.Scene);
        // The listener hears of changes alone, so the form that is already equipped has to be read
        // here.
        SetCurrentArchetype(slotsManager.GetEquippedArchetype());
    }

    protected override void OnFrame()
    {
        // Whoever closes the prompt with the back key has answered it, too.
        if (isAsking && !yesNoView.IsActive()) TakeOff();

        // His own form is what he would be sent back to.
        if (timeScaleManager.IsPause() || currentArchetype.GetName() == ArchetypeInfo.Default) return;
        // The quest rule comes first, so one frame opens one prompt at the most. IndexOf gives -1
        // for a location that is not listed, so an empty list forbids every location.
        if (!currentArchetype.AllowedInQuests && gameConditionManager.IsQuestActive()) Prompt(UnequippedQuestKey);
        else if (Array.IndexOf(currentArchetype.AllowedLocations, locationType) < 0) Prompt(UnequippedLocationKey);
    }

    private void OnLoadSceneHandler(SceneEventParameters loaded)
    {
        if (loaded.SceneContainer.SceneType == SceneType.Location) locationType = loaded.SceneContainer.QuestType;
    }

    private void OnArchetypeEquipped(SlotsEquipmentEventParameters change)
    {
        // This test also guards the cast below, since the event reports other kinds of equipment
        // too.
        if (change.EquipmentType != EquipmentType.Archetype) return;
        if (change.Equip) SetCurrentArchetype((ArchetypeInfo)change.Item);
        else currentActorProcessor.ResetActorToDefault();
    }

    private void SetCurrentArchetype(ArchetypeInfo info)
    {
        currentArchetype = info;
        playerManager.ArchetypeChanged(info.GetName());
        // Other modes go on; the mode on foot that follows them finds the form by itself.
        (currentActorProcessor.GetCurrentActor() as IArchetypeActor)?.TakeForm();
    }

    private void Prompt(string messageKey)
    {
        isAsking = true;
        // The pause makes OnFrame return before its checks, which keeps it from opening the prompt
        // again on each frame.
        timeScaleManager.Pause(this);
        yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("OK", TakeOff, true, messageKey, [localizationManager.Translate(currentArchetype.TitleKey)]));
    }

    private void TakeOff()
    {
        // Cleared first, so that OnFrame does not take the closed prompt for a second answer.
        isAsking = false;
        timeScaleManager.Resume(this);
        slotsManager.UnequipItem(currentArchetype.GetName());
    }
}
