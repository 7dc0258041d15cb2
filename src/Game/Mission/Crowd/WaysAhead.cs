using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Mission.Crowd;

/// <summary>
/// Finds the pavements that the hero can get to within seconds, also those round the next corners, which he does not see yet, and what he sees as soon as
/// he turns his head: the pavements across the road, and the seats and stalls of a square or court, through which no pavement leads.
/// </summary>
internal sealed class WaysAhead : Component, IBean
{
    /// <summary>Metres along the ways within which a corner is so near that people should wait behind it.</summary>
    public const float Soon = 50;

    /// <summary>Length of the ways in metres, distance from the start within which they begin, and the one within which somebody is on them.</summary>
    private const float Length = 75, Nearby = 20, Beside = 7;

    /// <summary>Distance in metres up to which a pavement is across the road from him, and a seat on his square.</summary>
    private const float Across = 50;

    /// <summary>How much farther one of those counts, since he looks along his way most of the time.</summary>
    private const float AcrossFactor = 1.6f;

    /// <summary>Metres a second beyond which he drives.</summary>
    private const float MostOnFoot = 12;

    [Inject] private Pavements pavements = null!;
    [Inject] private Vicinity vicinity = null!;
    [Inject] private Outlook outlook = null!;
    [Inject] private ISectorManager sectorManager = null!;

    private readonly List<int> sectors = [];
    private readonly Dictionary<RoadPoint, float> reached = [];
    private readonly PriorityQueue<RoadPoint, float> open = new();
    private readonly List<Stretch> stretches = [];
    private readonly List<StandingPlace> places = [], sparePlaces = [];

    public IReadOnlyList<Stretch> Stretches => stretches;

    /// <summary>Where people may stand and sit round him at this hour.</summary>
    public IReadOnlyList<StandingPlace> Places => places;

    /// <summary>The same where nothing brings them.</summary>
    public IReadOnlyList<StandingPlace> SparePlaces => sparePlaces;

    /// <summary>Follows all pavements from where he will be in a second, unless he drives. Whoever is in a hurry does not turn back.</summary>
    public void Read(Vector3 velocity)
    {
        var start = vicinity.Hero + velocity;
        sectors.Clear();
        stretches.Clear();
        places.Clear();
        sparePlaces.Clear();
        reached.Clear();
        if (velocity.Length() > MostOnFoot) return;
        sectorManager.NonAllocCalculateSectorsAround(start, Nearby, sectors);
        foreach (int sector in sectors)
            foreach (var point in pavements.In(sector).MovePoints)
                if (Vector3.Distance(point.Point, start) is var metres and < Nearby) Reach(point, metres);
        while (open.TryDequeue(out var point, out float metres))
        {
            if (metres > reached[point] || IsWayBack(point, velocity)) continue;
            foreach (int link in point.LinkedPointIndexes)
            {
                var next = pavements.PointAt(link);
                if (!next.IsCrossing && (point.Spawner || next.Spawner)) stretches.Add(new(point, next, metres));
                if (metres + Vector3.Distance(point.Point, next.Point) is var further and < Length) Reach(next, further);
            }
        }
        LookAcross(outlook.Place);
    }

    private void LookAcross(Vector3 start)
    {
        sectors.Clear();
        sectorManager.NonAllocCalculateSectorsAround(start, Across, sectors);
        foreach (int sector in sectors)
        {
            foreach (var place in pavements.In(sector).StandingPlaces)
                if (Vector3.Distance(place.Point, start) < Across && pavements.IsOpen(place) && !vicinity.IsOverhead(place.Point)) places.Add(place);
            foreach (var place in pavements.In(sector).SparePlaces)
                if (outlook.IsInReach(place.Point)) sparePlaces.Add(place);
            foreach (var point in pavements.In(sector).MovePoints)
            {
                float metres = Vector3.Distance(point.Point, start);
                if (metres > Across || point.IsCrossing || reached.ContainsKey(point)) continue;
                if (vicinity.IsOverhead(point.Point) || outlook.IsHidden(point.Point)) continue;
                foreach (int link in point.LinkedPointIndexes)
                {
                    var next = pavements.PointAt(link);
                    if (!next.IsCrossing && (point.Spawner || next.Spawner)) stretches.Add(new(point, next, metres * AcrossFactor));
                }
            }
        }
    }

    /// <summary>Whether the hero can soon be there.</summary>
    public bool LeadTo(Vector3 place)
    {
        foreach (var stretch in stretches)
            if (stretch.Metres < Soon && Vector3.DistanceSquared(stretch.From.Point, place) < Beside * Beside) return true;
        return false;
    }

    private bool IsWayBack(RoadPoint point, Vector3 velocity)
        => vicinity.IsHurried && Vector3.Dot(point.Point - vicinity.Hero, velocity) < 0 && !vicinity.IsHidden(point.Point);

    private void Reach(RoadPoint point, float metres)
    {
        if (reached.TryGetValue(point, out float known) && known <= metres) return;
        reached[point] = metres;
        open.Enqueue(point, metres);
    }

    /// <summary>A piece of pavement, and the metres to where it begins.</summary>
    public readonly record struct Stretch(RoadPoint From, RoadPoint To, float Metres);
}
