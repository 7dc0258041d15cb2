/*
 * Takes the player through one lesson at a time. Agents register once they are resolved;
 * InitNextScenarioStep finds the one with the step's key, activates it and sets the pause. Its
 * report brings on the next step, or, if the step waits for a quest, ReleaseFromQuest does.
 * Lessons start through RunCustomScenario or after a scene has loaded, and FinishScenario ends
 * them and raises the event. Meanwhile OnFrame keeps the hint, the skip buttons and the way back
 * for strayed players up to date. The scenario, its index and the expected agent are the state
 * that these methods share.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Tutorial.Agents;

namespace Halyard.Game.Global.Tutorial;

[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class TutorialManager : Component, ITutorialManager, ITutorialConditions, ITimeScaleChanger, IPostResolved
{
    private const float MinIdleTimeInGameTutorial = 15, MinSkipBtnOffset = 5, StepDelayAfterLoad = 0.1f;

    /// <summary>Seconds in play without the screen or car of a step before the step that leads there comes again.</summary>
    private const float StrayTime = 0.5f;

    /// <summary>Seconds for which an idle player is offered to skip the lesson, and then for which he is left alone.</summary>
    private const float OfferTime = 10, RestTime = 60;

    private readonly EventController<TutorialScenarioEndEvent, TutorialEventParameters> eventController = new();
    private readonly List<BaseTutorialAgent> agents = [];

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private ITutorialView tutorialView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IGameConditionHolder gameConditionHolder = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IYesNoView yesNoView = null!;

    private Scenario? currentScenario;
    /// <summary>
    /// It is -1 before the first step, and each start of a step raises it by one. To go to step n,
    /// set it to n - 1 and call InitNextScenarioStep.
    /// </summary>
    private int currentIndexInScenario = -1;
    /// <summary>
    /// Null while no control is awaited, as when a used step still waits for its quest; the index
    /// then stays on that step.
    /// </summary>
    private BaseTutorialAgent? currentExpectedAgent;
    private Control? shownControl;

    /// <summary>Asks what to skip, in place of the offer.</summary>
    private IYesNoView? question;

    private bool agentShow;
    /// <summary>
    /// The idle time can be negative: that is the rest after an offer that was not taken.
    /// </summary>
    private float idleTime, strayTime, skipBtnOffset = MinIdleTimeInGameTutorial;
    private QuestLocationType currentQuestLocationType = QuestLocationType.Undefined;

    /// <summary>Whether there is a lesson or a hint to skip. In the first tutorial there is none while its quest goes on between two steps.</summary>
    private bool CanSkipLesson => currentScenario is { ScenarioScene: "" } || currentExpectedAgent != null;

    /// <summary>
    /// Null without a lesson, and also at index -1 or past the last step, which
    /// InitNextScenarioStep takes for the end.
    /// </summary>
    public TutorialScenarioElement? CurrentElement => currentScenario?.ScenarioElements.ElementAtOrDefault(currentIndexInScenario);

    EventController<TutorialScenarioEndEvent, TutorialEventParameters> IEventController<TutorialScenarioEndEvent, TutorialEventParameters>.Events
        => eventController;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(SceneLoaded, EventContextType.Global);
        loadSceneManager.AddListener<UnloadSceneEvent>(_ => ForgetLostAgents(), EventContextType.Global);
        gameConditionHolder.AddCondition(this);
    }

    /// <summary>
    /// Also true between lessons, as long as the loaded scene is a tutorial mission.
    /// </summary>
    public bool IsTutorialActive() => currentScenario != null || currentQuestLocationType == QuestLocationType.Tutorial;

    public bool IsTutorialShowing() => agentShow;

    /// <summary>
    /// True without a lesson too; with three steps it is true at index 2.
    /// </summary>
    public bool IsFinalScenarioElement() => currentScenario == null || currentIndexInScenario == currentScenario.ScenarioElements.Length - 1;

    public void TutorialAgentResolved(BaseTutorialAgent agent) => agents.Add(agent);

    public void TutorialAgentProcessed(BaseTutorialAgent agent)
    {
        // Reports from agents of other steps are ignored. An expected agent implies a current
        // step, hence no null check below.
        if (agent != currentExpectedAgent) return;
        if (!CurrentElement!.WaitsForRelease) InitNextScenarioStep();
        else
        {
            // The index stays, so that ReleaseFromQuest finds this step and goes on from it.
            DismissAgent();
            // Whatever the quest waits for can't happen in a pause.
            timeScaleManager.Resume(this);
        }
    }

    public void ReleaseFromQuest(string scenarioElementIdentifier)
    {
        if (currentScenario is not { } scenario || scenarioElementIdentifier == TutorialScenarioElement.NoRelease) return;
        // The current step goes first if several wait for the same release. Otherwise the first
        // such step in the lesson counts: if step 3 waits for it while step 1 runs, the index
        // becomes 3 and step 4 starts.
        int index = CurrentElement is { } current && Waits(current) ? currentIndexInScenario : Array.FindIndex(scenario.ScenarioElements, Waits);
        // A release that the lesson doesn't know ends it only if it is the game tutorial; other
        // lessons run on.
        if (index < 0) SkipGameTutorial();
        else
        {
            currentIndexInScenario = index;
            InitNextScenarioStep();
        }

        bool Waits(TutorialScenarioElement step) => step.WaitReleaseFromQuestIdentifier == scenarioElementIdentifier;
    }

    public void SkipTutorial()
    {
        if (currentScenario == null) return;
        if (!canvasManager.IsSceneView) canvasManager.OpenSceneView();
        FinishScenario();
    }

    public void AskWhatToSkip()
    {
        // In play the mission's own dialog is seen, and not that of the menus.
        question = canvasManager.IsSceneView ? World.Companion<LiveContexts>().Find<IYesNoView>() ?? yesNoView : yesNoView;
        if (question.IsActive()) return;
        timeScaleManager.Pause(this);
        var config = CanSkipLesson
            ? ConfigCreator.CreateConfig("SkipThisLesson", () => Answer(SkipLesson), true, "SkipBeginning", () => Answer(SkipGameTutorial), false, "WhatToSkip")
            : ConfigCreator.CreateConfig("YES", () => Answer(SkipGameTutorial), false, "NO", () => Answer(() => { }), true, "WhetherToSkip");
        question.OpenWithSpecificConfig(config with { NeedCloseButton = true, CloseAction = () => Answer(() => { }) });

        void Answer(Action skip)
        {
            // A step that pauses the game keeps its pause after the answer. This comes before
            // skip(), which may start a step that pauses anew.
            if (CurrentElement is not { PauseGame: true }) timeScaleManager.Resume(this);
            idleTime = 0;
            skip();
        }
    }

    /// <summary>Takes a step of the first tutorial for done, since its quest goes on; a lesson that a quest has started ends.</summary>
    private void SkipLesson()
    {
        if (currentScenario is { ScenarioScene: "" }) SkipTutorial();
        else if (currentExpectedAgent is { } agent) TutorialAgentProcessed(agent);
    }

    public void SkipGameTutorial()
    {
        // Has to be checked first, since SkipTutorial clears the current lesson.
        if (currentScenario is not { IsGameTutorial: true }) return;
        SkipTutorial();
        preferenceManager.SaveValue(Lessons.TutorialIsSkippedKey, true);
        analyticsManager.SendEvent(AnalyticsEventType.TutorialSkipped);
        gameModeManager.RunGameMode(GameModeType.GlobalGame);
    }

    public bool RunCustomScenario(string scenarioName)
    {
        if (Lessons.Of(World).FirstOrDefault(lesson => lesson.Name == scenarioName) is not { } scenario) return false;
        // An unknown name has left the running lesson alone, but one that is switched off still
        // ends it.
        FinishScenario();
        if (scenario.IsPassed) return false;
        currentScenario = scenario;
        InitNextScenarioStep();
        return true;
    }

    /// <summary>
    /// Twenty seconds, for example, bring the offer after 25 idle ones.
    /// </summary>
    public void SetOffsetToSkipButton(float time) => (idleTime, skipBtnOffset) = (0, time + MinSkipBtnOffset);

    public void PutOffSkip() => idleTime = 0;

    protected override void OnFrame()
    {
        if (currentScenario is not { } scenario || CurrentElement is not { } step) return;
        // The control was destroyed during its step, so nothing could complete it any more.
        if (currentExpectedAgent is { IsAlive: false })
        {
            Abandon(step);
            return;
        }
        // Asked anew in each frame, since focus and reach change during a step; ShowStep acts only
        // on a change.
        ShowStep(currentExpectedAgent is { IsWithinReach: true, IsRunning: true, IsHintDue: true });
        // Paused steps count, but not a film, a talk or a menu that covers the step.
        if (agentShow || Clock.Scale > 0 || step.PauseGame && currentExpectedAgent != null) idleTime += Clock.UnscaledDelta;
        // With the starting offset of 15, the offer stands from 15 to 25 seconds; then the time
        // falls to -45, and 60 more pass before the next offer.
        if (idleTime > skipBtnOffset + OfferTime) idleTime = skipBtnOffset - RestTime;
        // Over a menu, a talk or a film there is nothing to skip but a step that is shown there.
        bool isIdle = scenario.CanSkippedAfterTime && idleTime > skipBtnOffset && question?.IsActive() != true
            && (agentShow || canvasManager.IsSceneView && agents.Exists(static agent => agent is { IsRunning: true, IsInFocus: true }));
        tutorialView.ToggleGameTutorialSkipButton(isIdle && scenario.IsGameTutorial, CanSkipLesson);
        // With CanSkipped the button stands as long as the hint does, without any idle time.
        tutorialView.ToggleSkipTutorialButton(agentShow && scenario.CanSkipped || isIdle && !scenario.IsGameTutorial);
        // This can end the step or the whole lesson, so LeadBack reads the fields afresh.
        currentExpectedAgent?.UpdateProcess();
        LeadBack();
    }

    /// <summary>Repeats the step that leads to a screen or a car, if the player has left that before he did what its step asks for.</summary>
    private void LeadBack()
    {
        // Walks back from the step before to the nearest one that can be repeated. If step 4 is
        // out of reach and step 3 is done, step 2 may come again; -1 means that there is none.
        int step = canvasManager.IsSceneView && currentExpectedAgent is { IsWithinReach: false } ? currentIndexInScenario - 1 : -1;
        while (step >= 0 && !CanRepeat(currentScenario!.ScenarioElements[step])) step--;
        // Only an unbroken absence counts: one frame within reach, or with nothing to repeat,
        // starts it anew.
        strayTime = step < 0 ? 0 : strayTime + Clock.UnscaledDelta;
        if (strayTime <= StrayTime) return;
        currentIndexInScenario = step - 1;
        InitNextScenarioStep();

        bool CanRepeat(TutorialScenarioElement earlier)
            => !earlier.WaitsForRelease && FindAgent(earlier) is { IsInFocus: true, IsRunning: true, IsDone: false };
    }

    private void SceneLoaded(SceneEventParameters loaded)
    {
        if (loaded.LoadMode != LoadMode.Alone) return;
        // Noted before the checks below, since IsTutorialActive needs it even when no lesson is
        // due.
        currentQuestLocationType = loaded.SceneContainer.QuestType;
        if (!Lessons.IsTutorialDue(World, preferenceManager)) return;
        if (Lessons.Of(World).FirstOrDefault(lesson => lesson.ScenarioScene == loaded.SceneContainer.SceneName && !lesson.IsPassed) is { } scenario)
        {
            DismissAgent();
            (currentScenario, currentIndexInScenario) = (scenario, -1);
        }
        // Without a lesson of its own for this scene, a running one stays, and the routine starts
        // a step only if none has begun.
        if (currentScenario != null) StartRoutine(GoOnWhenLoaded(currentScenario));
    }

    /// <summary>
    /// Keeps the lesson it was started for, since another may have replaced it or it may have ended
    /// during the wait.
    /// </summary>
    private IEnumerator<Wait> GoOnWhenLoaded(Scenario scenario)
    {
        while (loadingUIController.IsOpened) yield return Wait.NextFrame;
        yield return Wait.Seconds(StepDelayAfterLoad);
        // A quest that goes on in its middle has led past the first steps by now.
        if (currentScenario == scenario && CurrentElement == null) InitNextScenarioStep();
    }

    private void ForgetLostAgents()
    {
        agents.RemoveAll(agent => !agent.IsAlive);
        if (question is Component { IsAlive: false }) question = null;
        if (currentExpectedAgent is { IsAlive: false }) DismissAgent();
        // Only the first tutorial goes on in another scene; a quest's lesson ends with the quest's mission.
        if (currentScenario is { ScenarioScene: "" } && !loadSceneManager.IsAnyMissionSceneLoaded()) FinishScenario();
        else if (currentExpectedAgent == null) timeScaleManager.Resume(this);
    }

    private void InitNextScenarioStep()
    {
        // Must come before the new agent is set, or the old one would stay active.
        DismissAgent();
        currentIndexInScenario++;
        if (CurrentElement is not { } step)
        {
            FinishScenario();
            return;
        }
        currentExpectedAgent = FindAgent(step);
        if (currentExpectedAgent == null)
        {
            Abandon(step);
            return;
        }
        idleTime = strayTime = 0;
        // Resuming also lifts a pause that the step before has left.
        if (step.PauseGame) timeScaleManager.Pause(this);
        else timeScaleManager.Resume(this);
        // Comes last, so that whatever the activation sets off finds the step, its agent and the
        // pause in place.
        currentExpectedAgent.ActivateAgent();
    }

    /// <summary>
    /// Dead agents stay in the list until a scene is unloaded, hence the check.
    /// </summary>
    private BaseTutorialAgent? FindAgent(TutorialScenarioElement step) => agents.Find(agent => agent.IsAlive && agent.AgentKey == step.UIElementKey);

    private void ShowStep(bool isShown)
    {
        var control = isShown ? currentExpectedAgent!.Control : null;
        // The control is compared too, since a row's button can be replaced while the hint is up.
        if (isShown == agentShow && control == shownControl) return;
        (agentShow, shownControl) = (isShown, control);
        if (!isShown) tutorialView.HideStep();
        else
        {
            if (control != null) canvasManager.ResetAllActiveInputCallers();
            tutorialView.ShowStep(control, CurrentElement!.PointerType, CurrentElement.DescriptionKey);
        }
    }

    /// <summary>
    /// Leaves the lesson and its index alone, and does no harm without an agent.
    /// </summary>
    private void DismissAgent()
    {
        ShowStep(false);
        currentExpectedAgent?.DisableAgent();
        currentExpectedAgent = null;
    }

    /// <summary>Skips a step that can never be completed, which must not hold the player.</summary>
    private void Abandon(TutorialScenarioElement step)
    {
        World.Log.Error($"Not found tutorial agent for key: {step.UIElementKey}.");
        FinishScenario();
    }

    private void FinishScenario()
    {
        if (currentScenario is not { } ended) return;
        // The fields are cleared before the event is raised, so that a listener can start the next
        // lesson at once.
        DismissAgent();
        (currentScenario, currentIndexInScenario) = (null, -1);
        tutorialView.ToggleSkipTutorialButton(false);
        tutorialView.ToggleGameTutorialSkipButton(false);
        timeScaleManager.Resume(this);
        eventController.RaiseEvent<TutorialScenarioEndEvent>(new(ended.Name));
    }
}
