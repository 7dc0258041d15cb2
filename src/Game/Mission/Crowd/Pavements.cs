using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Crowd;

/// <summary>The pedestrians' path graph, sorted by sector, and with the rules of its crossings.</summary>
[Singleton]
public sealed class Pavements : Component, IBean
{
    /// <summary>Metres that somebody walks to get back on to a pavement, and that it may lie above or below him.</summary>
    private const float FarthestReturn = 45, HighestReturn = 2.5f;

    private const float FocusRadius = 12;
    private const int DrawsTowardsFocus = 4;

    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;

    private readonly Dictionary<int, Sector> sectors = [];
    private readonly Sector empty = new();
    private readonly List<int> around = [];
    private FootCrossings? crossings;
    private StandingPlaces? standings;

    /// <summary>The place that the player is about to see from near.</summary>
    public Vector3 Focus { get; set; }

    /// <summary>Whether there are points to walk between. False where people only stand or sit.</summary>
    public bool HasWays { get; private set; }

    internal Rush Rush { get; set; }

    /// <summary>Walkers who have stopped for a while.</summary>
    internal List<PedestrianController> Lingering { get; } = [];

    /// <summary>Reads the location's graph anew.</summary>
    public void Prepare()
    {
        sectors.Clear();
        HasWays = false;
        crossings = World.Scenes.FindComponent<FootCrossings>();
        for (int i = 0; i < roadManager.GetCountRoadPoints(RoadMapType.Pedestrian); i++)
        {
            var point = PointAt(i);
            // New players are left alone until they know how to fight.
            if (point.IsGuard && gameModeManager.CurrentGameMode() == GameModeType.Tutorial) continue;
            var sector = SectorOf(point.Point);
            if (!point.IsGuard) sector.MovePoints.Add(point);
            HasWays |= !point.IsGuard;
            if (point.Spawner) (point.IsGuard ? sector.GuardPoints : sector.SpawnPoints).Add(point);
        }
        standings = World.Scenes.FindComponent<StandingPlaces>();
        foreach (var place in standings?.Places ?? []) (place.IsSpare ? SectorOf(place.Point).SparePlaces : SectorOf(place.Point).StandingPlaces).Add(place);

        Sector SectorOf(Vector3 place) => CollectionsMarshal.GetValueRefOrAddDefault(sectors, sectorManager.GetSector(place), out _) ??= new();
    }

    public Sector In(int sector) => sectors.GetValueOrDefault(sector, empty);

    public RoadPoint PointAt(int index) => roadManager.GetRoadPoint(index, RoadMapType.Pedestrian)!;

    /// <summary>Whether the player looks that way from near, so that somebody who stops there for a while is seen.</summary>
    public bool IsInFocus(Vector3 place) => Vector3.Distance(place, Focus) < FocusRadius;

    /// <summary>Whether somebody may come to a place at this hour, and does not sit on air there.</summary>
    public bool IsOpen(StandingPlace place) => place.Hours.Has(World.Picture.Hour) && standings!.HasSeat(place);

    /// <summary>A way onwards, by chance. Away from the focus it is the best of several draws, so that the few people meet where they are seen.</summary>
    public RoadPoint NextAfter(RoadPoint reached, Vector3 heading)
    {
        var next = roadManager.GetNextRoadPointOnTheWay(reached, heading, RoadMapType.Pedestrian);
        for (int draw = 1; draw < DrawsTowardsFocus && !IsInFocus(reached.Point); draw++)
        {
            var other = roadManager.GetNextRoadPointOnTheWay(reached, heading, RoadMapType.Pedestrian);
            if (Nearing(other) > Nearing(next)) next = other;
        }
        return next;

        float Nearing(RoadPoint point) => Vector3.Dot((point.Point - reached.Point).Unit(), Focus - reached.Point);
    }

    /// <summary>The nearest point that can be walked to in a straight line.</summary>
    public RoadPoint? FindNearest(Vector3 position)
    {
        around.Clear();
        sectorManager.NonAllocCalculateSectorsAround(position, FarthestReturn, around);
        var (walls, chest) = (World.Layers.Mask(MissionLayers.Default, MissionLayers.Furniture), Vector3.UnitY);
        (RoadPoint? Point, float Distance) nearest = (null, FarthestReturn);
        foreach (int sector in around)
            foreach (var point in In(sector).MovePoints)
            {
                float distance = Vector3.Distance(point.Point, position);
                if (distance >= nearest.Distance || MathF.Abs(point.Point.Y - position.Y) > HighestReturn) continue;
                if (!World.Physics.IsBlocked(position + chest, point.Point + chest, walls)) nearest = (point, distance);
            }
        return nearest.Point;
    }

    /// <summary>The place nearest to a position at which people walk beside a street, and not across it.</summary>
    public Vector3? FindFooting(Vector3 position)
        => FindNearest(position) is not { } point ? null : point.LinkedPointIndexes.Select(PointAt).Where(next => !point.IsCrossing || !next.IsCrossing)
            .Select(next => VelmorUtils.ProjectPointLine(position, point.Point, next.Point)).Append(point.Point)
            .MinBy(place => Vector3.DistanceSquared(place, position));

    /// <summary>False while the lights are against somebody who wants to go from one point to the next.</summary>
    public bool MayCross(RoadPoint from, RoadPoint to) => crossings?.MayCross(from, to) != false;

    /// <summary>Whether a driver has waited there for those who crossed before.</summary>
    public bool IsCarsTurn(Vector3 crossing, float within) => trafficManager.IsHeldUpByPeople(crossing, within);

    /// <summary>The points of one sector.</summary>
    public sealed class Sector
    {
        public List<RoadPoint> MovePoints { get; } = [];
        public List<RoadPoint> SpawnPoints { get; } = [];
        public List<RoadPoint> GuardPoints { get; } = [];
        public List<StandingPlace> StandingPlaces { get; } = [];

        /// <summary>See <see cref="StandingPlace.IsSpare"/>.</summary>
        public List<StandingPlace> SparePlaces { get; } = [];
    }
}
