using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// The base of tasks that take the player out of the scene: talks and films, which hold the game, and jumps to another place. Whoever was beaten goes down
/// first, or the last blow would be cut off, and a hero who is in flight lands first, or he would hang in the air for all of it.
/// </summary>
internal abstract class StagedTask(QuestData data) : AbstractTask(data)
{
    /// <summary>Seconds after which it begins anyway.</summary>
    private const float LongestFlight = 5;

    private double beginsBy;
    private bool isWaiting;

    /// <summary>Whether it can begin while the hero flies, as a film can in which the game goes on.</summary>
    protected virtual bool BeginsInFlight => false;

    private bool IsTooEarly => Helpers.NpcHelper.IsAnyFalling || (!BeginsInFlight && Helpers.PlayerHelper.IsInFlight && World.Clock.Now < beginsBy);

    public override void UpdateProcess()
    {
        if (!isWaiting || IsTooEarly) return;
        StopWaiting();
        Begin();
    }

    /// <summary>Begins first, since the end of a film also sends its people away.</summary>
    public override void Skip()
    {
        if (isWaiting)
        {
            StopWaiting();
            Begin();
        }
        base.Skip();
    }

    protected sealed override void SetUpTask()
    {
        beginsBy = World.Clock.Now + LongestFlight;
        isWaiting = IsTooEarly;
        if (!isWaiting)
        {
            Begin();
            return;
        }
        // What he has done in time stays done.
        Helpers.TimerHelper.IsHeld = true;
    }

    protected abstract void Begin();

    /// <summary>Ends what <see cref="Begin"/> has begun.</summary>
    protected virtual void Finish() { }

    protected sealed override void ClearTask()
    {
        if (isWaiting) StopWaiting();
        else Finish();
    }

    private void StopWaiting() => isWaiting = Helpers.TimerHelper.IsHeld = false;
}
