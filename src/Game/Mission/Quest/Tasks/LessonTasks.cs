using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Runs a lesson, and waits until it is over or skipped.</summary>
internal sealed class CustomScenarioTask(QuestData data) : AbstractTask(data)
{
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
        var lessons = QuestReferences.TutorialManagerInstance;
        isLessonRunning = lessons.RunCustomScenario(customScenarioType) && lessons.CurrentElement != null;
        if (!isLessonRunning) FinishTask();
    }

    /// <summary>Ends the lesson, also if the quest is lost in the middle of it.</summary>
    protected override void ClearTask()
    {
        if (!isLessonRunning) return;
        isLessonRunning = false;
        QuestReferences.TutorialManagerInstance.SkipTutorial();
    }
}

/// <summary>Lets the lesson's step that waits for this go on.</summary>
internal sealed class TutorialManagerReleaseTask(QuestData data) : InstantTask(data)
{
    private readonly string scenarioElementKey = data.Name("scenarioElementKey", NameKind.Release);

    protected override void Do() => QuestReferences.TutorialManagerInstance.ReleaseFromQuest(scenarioElementKey);
}

/// <summary>Fails the quest unless an ability is equipped, as it is not after a lesson that was skipped.</summary>
internal sealed class CustomScenarioCheckAbilityTask(QuestData data) : AbstractTask(data)
{
    private readonly Key<IInfo> abilityName = data.Key<IInfo>("abilityName");

    protected override void SetUpTask()
    {
        if (QuestReferences.SlotsManagerInstance.IsItemEquipped(abilityName.Name)) FinishTask();
        else FailQuest();
    }
}
