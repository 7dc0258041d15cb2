using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Traffic.Intersections;

/// <summary>
/// Switches all traffic lights of a location together. At each junction one line of streets is free at a time, so that only the number of its
/// lines counts: junctions with as many lines run alike.
/// </summary>
public sealed class TrafficLights : Component
{
    /// <summary>Seconds in which one line is free; for the last of them it is about to close.</summary>
    public const float ChangeLineInterval = 12, Closing = 2;

    private int shown = -1;

    public required LightGroup[] Groups { get; init; }

    /// <summary>Whether cars may drive on at a junction with so many lines.</summary>
    public static SignalColour ColourAt(double time, int lines, int line)
        => (int)(time / ChangeLineInterval) % lines != line ? SignalColour.Red
            : time % ChangeLineInterval < ChangeLineInterval - Closing ? SignalColour.Green : SignalColour.Amber;

    protected override void OnStep()
    {
        // Something changes at most twice in an interval.
        double time = World.Clock.Now;
        int now = (int)(time / ChangeLineInterval) * 2 + (time % ChangeLineInterval < ChangeLineInterval - Closing ? 0 : 1);
        if (now == shown) return;
        shown = now;
        foreach (var group in Groups)
        {
            var colour = ColourAt(time, group.Lines, group.Line);
            foreach (var (lens, renderer) in group.Lenses) renderer.IsEnabled = lens == colour;
        }
    }
}
