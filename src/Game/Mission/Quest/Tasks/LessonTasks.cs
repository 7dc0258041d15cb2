using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Runs a lesson, and waits until it is over or skipped.</summary>
internal sealed class CustomScenarioTask(QuestData data) : AbstractTask(data)
{
    [Inject] private ITutorialManager tutorialManager = null!;

    private readonly string customScenarioType = data.Name("customScenarioType", NameKind.Lesson);
    private bool isLessonRunning;

    public override void TutorialScenarioCompleted()
    {
        if (!isLessonRunning) return;
        isLessonRunning = false;
        FinishTask();
    }

    protected override void SetUpTask()
    {
        // Starting it ends the lesson before, whose end is not the one to wait for.
        isLessonRunning = false;
        isLessonRunning = tutorialManager.RunCustomScenario(customScenarioType) && tutorialManager.CurrentElement != null;
        if (!isLessonRunning) FinishTask();
    }

    /// <summary>Ends the lesson, also if the quest is lost in the middle of it.</summary>
    protected override void ClearTask()
    {
        if (!isLessonRunning) return;
        isLessonRunning = false;
        tutorialManager.SkipTutorial();
    }
}

/// <summary>Lets the lesson's step that waits for this go on.</summary>
internal sealed class TutorialManagerReleaseTask(QuestData data) : InstantTask(data)
{
    [Inject] private ITutorialManager tutorialManager = null!;

    private readonly string scenarioElementKey = data.Name("scenarioElementKey", NameKind.Release);

    public override bool SetsScene => true;

    protected override void Do() => tutorialManager.ReleaseFromQuest(scenarioElementKey);
}

/// <summary>Puts an ability on that the quest can't do without, until its end.</summary>
internal sealed class LendAbilityTask(QuestData data) : InstantTask(data)
{
    private readonly Key<AbilityInfo> abilityName = data.Key<AbilityInfo>("abilityName");

    public override bool SetsScene => true;

    protected override void Do() => Helpers.PlayerHelper.LendAbility(abilityName);
}

/// <summary>Fails the quest unless an ability is equipped, as it is not after a lesson that was skipped.</summary>
internal sealed class CustomScenarioCheckAbilityTask(QuestData data) : AbstractTask(data)
{
    [Inject] private ISlotsManager slotsManager = null!;

    private readonly Key<IInfo> abilityName = data.Key<IInfo>("abilityName");

    protected override void SetUpTask()
    {
        if (slotsManager.IsItemEquipped(abilityName.Name)) FinishTask();
        else FailQuest();
    }
}
