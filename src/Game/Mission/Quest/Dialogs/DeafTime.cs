using Halyard.Engine;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>
/// The moment at the beginning of a talk or film in which no press counts. For a player who is still hitting somebody it lasts until his hands have come to
/// rest, however long that takes: he would not see what he clicks away.
/// </summary>
internal sealed class DeafTime
{
    private const double Shortest = 0.7, Rest = 1.4;

    private double end;

    public void Begin(World world) => end = world.Clock.UnscaledNow + Shortest;

    /// <summary>Whether the press counts that is answered in this frame. What counts is when it began: a burst of shots is one long press.</summary>
    public bool Hears(World world)
    {
        var space = world.Interface;
        bool isFromPlay = space.PressedAt < space.HeldInPlayAt + Rest;
        if (isFromPlay) space.LeaveToPlay();
        return !isFromPlay && space.PressedAt >= end;
    }
}
