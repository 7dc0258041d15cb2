using System.Numerics;
using Halyard.City.Paths;
using Halyard.City.Streets;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Traffic.Intersections;

namespace Halyard.Game.Mission.Crowd;

/// <summary>The crossings of a location that have lights. People cross a street while its cars have red.</summary>
public sealed class FootCrossings : Component
{
    /// <summary>Metres between the middle of a crossing and the stop line that it belongs to, at most.</summary>
    private const float BesideStopLine = 3;

    /// <summary>Nobody sets out unless the cars will wait for so many seconds more.</summary>
    private const float Clearance = 7;

    private readonly Dictionary<(RoadPoint From, RoadPoint To), (Signal Signal, int Lines)> lights = [];

    public FootCrossings(RoadMap people, IReadOnlyList<Signal> signals)
    {
        var linesAt = signals.GroupBy(signal => signal.Junction).ToDictionary(all => all.Key, all => all.Max(signal => signal.Line) + 1);
        for (int i = 0; i < people.Count; i++)
        {
            var from = people[i];
            if (!from.IsCrossing) continue;
            foreach (var to in from.LinkedPointIndexes.Select(link => people[link]).Where(to => to.IsCrossing))
                foreach (var signal in signals)
                    if (linesAt[signal.Junction] > 1 && Vector3.Distance(signal.Stop, (from.Point + to.Point) / 2) < BesideStopLine)
                        lights[(from, to)] = (signal, linesAt[signal.Junction]);
        }
    }

    /// <summary>Counts each direction.</summary>
    public int Count => lights.Count;

    public bool MayCross(RoadPoint from, RoadPoint to)
        => !lights.TryGetValue((from, to), out var light) || (IsRed(light, inSeconds: 0) && IsRed(light, Clearance));

    private bool IsRed((Signal Signal, int Lines) light, float inSeconds)
        => TrafficLights.ColourAt(Clock.Now + inSeconds, light.Lines, light.Signal.Line) == SignalColour.Red;
}
