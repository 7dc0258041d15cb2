using Halyard.Engine;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>
/// The moment at the beginning of a talk or film in which no press counts. It lasts until the player's hands have come to rest, since he may still be
/// hitting somebody.
/// </summary>
internal sealed class DeafTime
{
    private const double Shortest = 1, Rest = 0.8, Longest = 3;

    private double end, latest;

    public void Begin(World world) => (end, latest) = (world.Clock.UnscaledNow + Shortest, world.Clock.UnscaledNow + Longest);

    /// <summary>Whether the press counts that is answered in this frame. What counts is when it began: a burst of shots is one long press.</summary>
    public bool Hears(World world)
    {
        Extend(world.Interface.HeldInPlayAt);
        if (world.Interface.PressedAt >= end) return true;
        Extend(world.Clock.UnscaledNow);
        return false;
    }

    private void Extend(double lastUse) => end = Math.Min(latest, Math.Max(end, lastUse + Rest));
}
