using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Traffic.Intersections;

namespace Halyard.Game.Mission.Crowd;

/// <summary>The pedestrian crossings with traffic lights. People cross a street while its cars have red.</summary>
public sealed class FootCrossings : Component
{
    /// <summary>Metres between the middle of a crossing and the stop line that it belongs to, at most.</summary>
    private const float BesideStopLine = 3;

    /// <summary>Seconds for which cars must still wait for somebody to set out.</summary>
    private const float Clearance = 7;

    private readonly Dictionary<(RoadPoint From, RoadPoint To), StreetSignalLights> lights = [];

    public FootCrossings(RoadMap people, StreetIntersectionContainer junctions)
    {
        var streets = junctions.Intersections.SelectMany(junction => junction.Lines).SelectMany(line => line.Streets).ToArray();
        for (int i = 0; i < people.Count; i++)
        {
            var from = people[i];
            if (!from.IsCrossing) continue;
            foreach (var to in from.LinkedPointIndexes.Select(link => people[link]).Where(to => to.IsCrossing))
                foreach (var street in streets)
                    if (Vector3.Distance(street.Signal.Stop, (from.Point + to.Point) / 2) < BesideStopLine) lights[(from, to)] = street.PedestrianLights;
        }
    }

    /// <summary>Number of crossings; each direction counts.</summary>
    public int Count => lights.Count;

    public bool MayCross(RoadPoint from, RoadPoint to) => lights.GetValueOrDefault((from, to)) switch
    {
        { Status: SignalStatus.Red } => false,
        { Status: SignalStatus.Green, Until: var end } => end - Clock.Now > Clearance,
        _ => true,
    };
}
