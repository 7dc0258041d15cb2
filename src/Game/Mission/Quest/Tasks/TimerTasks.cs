/*
 * Lets a quest wait on the game clock, silently or with numbers on the screen, and sets, stops,
 * extends or scores the quest's timer. The waits fix a finish time when they are set up and
 * compare it with the clock at each update; the countdown shows its message first and then leaves
 * finishing to the plain wait. The timer tasks act once and hold no running time, which lives in
 * TimerHelper.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Waits for some seconds of game time.</summary>
internal class EmptyWaitTask(QuestData data) : QuestPeopleTask(data)
{
    private double finishTime;

    protected float WaitTime { get; } = data.Number("waitTime", 2);

    public double GetRemainingTime() => finishTime - World.Clock.Now;

    /// <summary>Enemies who come meanwhile have their marks, or they would shoot him in the back.</summary>
    public override void UpdateProcess()
    {
        MarkPeople(withFloating: true);
        if (GetRemainingTime() < 0) FinishTask();
    }

    protected override void SetUpTask() => finishTime = World.Clock.Now + WaitTime;
}

/// <summary>Waits, with a countdown on the screen.</summary>
internal sealed class WaitCountdownTask(QuestData data) : EmptyWaitTask(data)
{
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly string countdownEndMessageKey = data.Name("countdownEndMessageKey", NameKind.Text, "CountdownGo");
    private int timerCountdown;

    public override void UpdateProcess()
    {
        // With a wait of 3 seconds this shows 3 once the clock has moved, 2 when less than 2 are
        // left, then 1. The end message comes in the same update in which the base finishes the
        // task, so it must precede that call.
        if (GetRemainingTime() < 0) commonGameUIController.CreateInGameLocalisationMessage(countdownEndMessageKey, MessageType.Undefined);
        else if (GetRemainingTime() < timerCountdown) commonGameUIController.CreateInGameMessage($"{timerCountdown--}", MessageType.Undefined);
        base.UpdateProcess();
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        // Drops the fraction: a wait of 2.5 seconds shows 2 first, when less than 2 are left.
        timerCountdown = (int)WaitTime;
    }
}

internal sealed class StartQuestTimerTask(QuestData data) : InstantTask(data)
{
    private readonly float questTimeLimit = data.Number("questTimeLimit", 5);
    private readonly bool failQuestIfTimeOver = data.Flag("failQuestIfTimeOver", true), isCountdownTimer = data.Flag("isCountdownTimer", true);

    protected override void Do() => Helpers.TimerHelper.SetQuestTime(questTimeLimit, failQuestIfTimeOver, isCountdownTimer);
}

internal sealed class StopQuestTimerTask(QuestData data) : InstantTask(data)
{
    protected override void Do() => Helpers.TimerHelper.StopTimer();
}

/// <summary>Adds seconds to the timer, which from then on counts down and fails the quest.</summary>
internal sealed class AddQuestTimeTask(QuestData data) : InstantTask(data)
{
    private readonly float duration = data.Number("duration");

    /// <summary>
    /// With 12 seconds left and a duration of 10 the timer is set to 22; without a timer, to 10.
    /// </summary>
    protected override void Do() => Helpers.TimerHelper.SetQuestTime((Helpers.TimerHelper.GetQuestTimer(out float left) ? left : 0) + duration, true, true);
}

/// <summary>Adds the timer's whole seconds to the score.</summary>
internal sealed class AddTimerScoreTask(QuestData data) : InstantTask(data)
{
    protected override void Do() => Helpers.ScoreHelper.AddScore(Helpers.TimerHelper.GetQuestTimer(out float time) ? (int)time : 0);
}
