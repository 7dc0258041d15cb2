namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>
/// The moment at the beginning of a talk or film in which no press counts. It lasts until the player's hands have come to rest, since he may still be
/// hitting somebody.
/// </summary>
internal sealed class DeafTime
{
    private const double Shortest = 1, Rest = 0.8, Longest = 3;

    private double end, latest;

    public void Begin(double now) => (end, latest) = (now + Shortest, now + Longest);

    public bool Hears(double pressedAt)
    {
        if (pressedAt >= end) return true;
        end = Math.Min(latest, Math.Max(end, pressedAt + Rest));
        return false;
    }
}
