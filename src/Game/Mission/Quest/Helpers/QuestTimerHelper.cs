/*
 * Keeps one timer for the quest, which UpdateProcess moves on by the frame's time unless it is
 * held. A countdown can fail the quest when it runs out.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests;
namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The quest's timer, which counts down or up.</summary>
internal sealed class QuestTimerHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IQuestManager questManager = null!;

    private float questTimer = -1;
    private bool failIfOver, isCountdownTimer = true;

    /// <summary>Whether the timer stands still for a moment.</summary>
    public bool IsHeld { private get; set; }

    public void SetQuestTime(float value, bool failQuestIfOver, bool isCountdown)
        => (questTimer, failIfOver, isCountdownTimer) = (value, failQuestIfOver, isCountdown);

    public void StopTimer() => (questTimer, isCountdownTimer) = (-1, true);

    /// <summary>
    /// A countdown is active only above 0, so both -1 and a finished one are off; one that counts
    /// up is active even at 0.
    /// </summary>
    public bool IsTimerActive() => questTimer > 0 || !isCountdownTimer;

    public bool GetQuestTimer(out float timeLeft)
    {
        timeLeft = questTimer;
        return IsTimerActive();
    }

    public override void UpdateProcess()
    {
        if (IsHeld) return;
        if (!isCountdownTimer) questTimer += World.Clock.Delta;
        else if (questTimer > 0)
        {
            // Clamping makes the test for 0 exact: 0.01 seconds left less a frame of 0.016 gives
            // 0. The next frame skips this branch, so the quest is failed once.
            questTimer = Math.Max(0, questTimer - World.Clock.Delta);
            if (questTimer == 0 && failIfOver) questManager.FailCurrentQuest(QuestLoss.Clock);
        }
    }

    public override void ResetHelper() => SetQuestTime(-1, false, true);
}
