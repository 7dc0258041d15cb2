/*
 * Answers the brawl and challenge interfaces with constants: queries return false or zero whatever
 * happened before, and the void methods do nothing, so no state is kept.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

/// <summary>There are neither brawls nor challenges.</summary>
public sealed class QuietDay : Component, IStandIn, IBrawlScoreManager, IChallengeManager
{
    public bool BrawlIsActive() => false;

    public void StopBrawl() { }

    public float GetTimeLeft() => 0;

    public int GetTimeToAggressiveAction() => 0;

    public int GetRecordScore() => 0;

    public bool HasActiveChallenge() => false;

    public void OnBrawlAction(string name) { }
}
