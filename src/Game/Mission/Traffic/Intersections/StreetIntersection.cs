using System.Numerics;
using Halyard.City.Streets;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Traffic.Intersections;

/// <summary>A junction with traffic lights. One of its signal groups has green at a time; while one of its poles lies, all are dark.</summary>
public sealed class StreetIntersection(StreetSignalLine[] lines)
{
    /// <summary>Seconds that a line is free, and that a car waits at most: one that stands for longer counts as stuck.</summary>
    private const float ChangeLineInterval = 12, LongestRed = 20;

    private readonly HashSet<Signal> fallenPoles = [];
    private double nextChange = double.NegativeInfinity;

    public IReadOnlyList<StreetSignalLine> Lines => lines;

    public Vector3 Position => lines[0].Streets[0].Signal.Stop;

    /// <summary>The line that may drive, or -1 for none: a junction with a single line takes turns with those who cross it.</summary>
    public int CurrentActiveLineIndex { get; private set; } = -1;

    public bool IsBroken => fallenPoles.Count > 0;

    /// <summary>Gives the next signal group green when it is time.</summary>
    public void Update(double now)
    {
        if (now > nextChange) Open(lines.Length > 1 ? (CurrentActiveLineIndex + 1) % lines.Length : CurrentActiveLineIndex == 0 ? -1 : 0, now);
    }

    /// <summary>Gives a line green for its whole time.</summary>
    public void Open(int line, double now)
    {
        (CurrentActiveLineIndex, nextChange) = (line, now + Interval);
        ShowLights();
    }

    private float Interval => Math.Min(ChangeLineInterval, LongestRed / Math.Max(1, lines.Length - 1));

    private void ShowLights()
    {
        if (IsBroken) return;
        for (int i = 0; i < lines.Length; i++)
        {
            int turns = (i - CurrentActiveLineIndex + lines.Length) % lines.Length;
            lines[i].SetState(i == CurrentActiveLineIndex, nextChange + Interval * Math.Max(0, turns - 1));
        }
    }

    public void SetPole(Signal signal, bool stands)
    {
        bool wasBroken = IsBroken;
        if (stands) fallenPoles.Remove(signal);
        else fallenPoles.Add(signal);
        if (IsBroken == wasBroken) return;
        if (!IsBroken) ShowLights();
        else Array.ForEach(lines, line => line.SetBroken());
    }
}

/// <summary>All junctions with traffic lights of a location.</summary>
public sealed class StreetIntersectionContainer : Component
{
    public required StreetIntersection[] Intersections { get; init; }
}
