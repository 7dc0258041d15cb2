using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Jumpers;
using Halyard.Game.Mission.Things.Mines;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Mission.Things.Zones;
using Halyard.Game.Mission.Weapon.Projectiles;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Places pickups, jump pads, mines, turrets and hazard zones in the city. Any thread may create it.</summary>
internal sealed class CityFinds
{
    private const int PiecesOfCollection = 20;

    /// <summary>Distance that lies at least between two of a kind, in metres.</summary>
    private const float PickupsApart = 55, PadRowsApart = 230, PadsFromArrivals = 55, MinesApart = 15;

    /// <summary>
    /// Seconds until a box is full again. Boxes and things are worth far more than the small change that comes back every half minute.
    /// </summary>
    private const float BoxRespawnTime = 600;

    private const int PadsInRow = 3, MinesOfGround = 14;
    private const float TurretRoom = 2;

    /// <summary>Metres round a pad, which throws people up, and round a mine in which nobody stands.</summary>
    private const float PadRoomAtPeople = 1.3f, MineRoom = 0.8f;

    private const float PadSpacing = 7, PadRoom = 2.2f, ZoneRadius = 2.6f;

    /// <summary>Size of the gutters in which molten brick runs off. It hurts from the ground to the knee.</summary>
    private static readonly Vector3 GutterSize = new(2, 1, 10);

    private static readonly Vector2[] Ways = [Vector2.UnitY, Vector2.UnitX, Vector2.Normalize(new(1, 1)), Vector2.Normalize(new(1, -1))];

    /// <summary>Kinds of props in yards and gardens next to which a find may lie, out of sight of the street.</summary>
    private static readonly string[] Nooks
        = ["hut", "line", "linen_line", "work_line", "swing", "slide", "goal", "tub", "crate", "reel", "sacks", "hay", "dinghy", "beach_huts", "stall", "wheelie_bins"];

    private static readonly string[] Arrivals = ["Home", "TutorialStart", "Hospital", "Police", "Prison"];

    private static readonly string[] Boxes
        = ["PistolsAndSubMachines", "RiflesAndShotguns", "PistolsAndSubMachines", "Grenades", "RiflesAndShotguns", "Heavy"];

    private readonly CityContent city;
    private readonly OpenGround open;

    /// <summary>Places on open ground that are taken so far.</summary>
    private readonly List<Vector2> taken = [];

    public CityFinds(CityContent city, WalkableCity walkable)
    {
        (this.city, open) = (city, new(city, walkable));
        Zones = [.. FindZones()];
        Mines = [.. FindMines()];
        Pads = [.. FindPads()];
        Pickups = [.. FindPickups()];
        Turrets = [.. FindTurrets()];
    }

    /// <summary>Puddles, and gutters that run along a way.</summary>
    public (string Kind, Vector3 Place, Vector2? Gutter)[] Zones { get; }
    public Vector3[] Mines { get; private set; }
    public Vector3[] Pads { get; private set; }
    public PickupSpawner[] Pickups { get; }
    public Standpoint[] Turrets { get; }

    /// <summary>Leaves out pads and mines that would lie under something else. The places of all other finds stay as they are.</summary>
    /// <param name="isTaken">Told the place and the metres round it that must be free.</param>
    public void LeaveOut(Func<Vector3, float, bool> isTaken)
        => (Pads, Mines) = (Array.FindAll(Pads, pad => !isTaken(pad, PadRoomAtPeople)), Array.FindAll(Mines, mine => !isTaken(mine, MineRoom)));

    /// <summary>Whether something lies within so many metres of a place.</summary>
    public bool LiesAt(Vector3 place, float room)
    {
        return Array.Exists(Zones, zone => IsNear(zone.Place, ZoneRadius)) || Array.Exists(Mines, mine => IsNear(mine, MineRoom))
            || Array.Exists(Pads, pad => IsNear(pad, PadRoomAtPeople)) || Array.Exists(Pickups, pickup => IsNear(pickup.Position, MineRoom))
            || Array.Exists(Turrets, turret => IsNear(turret.Position, TurretRoom));

        bool IsNear(Vector3 find, float ofFind) => Vector3.Distance(find, place) < ofFind + room;
    }

    public void AddTo(SceneObject root)
    {
        var holder = root.AddChild("Finds");
        root.Add(new PickupSpawnerHelper { PickupSpawners = Pickups });
        root.Add(new StaticTurretsOnLocation { Turrets = Array.ConvertAll(Turrets, point => (new Key<TurretInfo>("Turret/Sentry"), point)) });
        root.Add(new SectorHelper<SimpleJumper> { Elements = Array.ConvertAll(Pads, pad => SimpleJumper.AddTo(holder, pad, Quaternion.Identity)) });
        root.Add(new SectorHelper<MineSpawn> { Elements = Array.ConvertAll(Mines, mine => Put("Mine point", mine).Add(new MineSpawn())) });
        root.Add(new SectorHelper<StaticVoidZone>
        {
            Elements
                = [.. Zones.Select(zone => AddZone(Put(zone.Kind, zone.Place), zone.Kind, zone.Gutter))],
        });

        SceneObject Put(string name, Vector3 place)
        {
            var point = holder.AddChild(name);
            point.Transform.Position = place;
            return point;
        }
    }

    private static StaticVoidZone AddZone(SceneObject point, string kind, Vector2? gutter)
    {
        if (gutter is not { } way) return point.Add(new VoidZoneSphere { VoidZoneName = kind, Radius = ZoneRadius });
        point.Transform.Rotation = Rotations.Look(new(way.X, 0, way.Y));
        return point.Add(new VoidZoneBox { VoidZoneName = kind, Center = Vector3.UnitY * (GutterSize.Y / 2), Size = GutterSize });
    }

    /// <summary>Picks so many that lie as far from each other as can be: each next one is the farthest from all before.</summary>
    private static List<Vector3> Spread(Vector3[] places, int count)
    {
        List<Vector3> chosen = [.. places.Take(1)];
        while (chosen.Count < Math.Min(count, places.Length))
            chosen.Add(places.MaxBy(place => chosen.Min(other => Vector3.DistanceSquared(place, other))));
        return chosen;
    }

    private static bool IsApart(List<Vector2> others, Vector2 place, float metres)
        => others.TrueForAll(other => Vector2.Distance(other, place) >= metres);

    private bool IsFree(Vector2 place, float radius) => IsApart(taken, place, radius + ZoneRadius) && open.Has(place, radius);

    private Vector3 Take(Vector2 place)
    {
        taken.Add(place);
        return open.At(place);
    }

    private IEnumerable<(string, Vector3, Vector2?)> FindZones()
    {
        foreach (var site in city.Plan.Sites)
        {
            if (site.Hazard is not { } spill) continue;
            var around = OpenGround.Around(site.At, site.Width / 2 + 25, 3);
            if (spill.Zone != VoidZoneType.Lava)
            {
                foreach (var place in around.Where(place => IsFree(place, ZoneRadius + 0.5f)).Take(spill.Count)) yield return (spill.Zone, Take(place), null);
                continue;
            }
            foreach (var gutter in around.SelectMany(FindGutters).Take(spill.Count))
            {
                taken.AddRange([gutter.From, gutter.To]);
                yield return (spill.Zone, Take((gutter.From + gutter.To) / 2), (gutter.To - gutter.From).Unit());
            }
        }
    }

    /// <summary>The middles of the first and the last third of a gutter, wherever one fits about a point.</summary>
    private IEnumerable<(Vector2 From, Vector2 To)> FindGutters(Vector2 middle)
        => from way in Ways
           let third = way * (GutterSize.Z / 3)
           where IsFree(middle, third.Length()) && IsFree(middle - third, third.Length() / 2) && IsFree(middle + third, third.Length() / 2)
           select (middle - third, middle + third);

    /// <summary>Finds places for mines. Nothing warns of one, so they lie only where the army keeps people out, never before a fence.</summary>
    private IEnumerable<Vector3> FindMines()
    {
        foreach (var ground in city.Plan.Guarded.Where(ground => ground.By == "army"))
        {
            var inside = Area.Of(ClosedGround.Of(city.Plan, ground)).Grow(-3);
            var places = OpenGround.Around(inside.Centre, (inside.Max - inside.Min).Length() / 2, 4)
                .Where(place => inside.Contains(place) && IsApart(taken, place, MinesApart) && open.Has(place, 1));
            foreach (var place in places.Take(MinesOfGround)) yield return Take(place) + Vector3.UnitY * Mine.Height;
        }
    }

    /// <summary>
    /// Finds places for turrets, on the open ground that is nearest to each of their places, looking out of the ground that they guard.
    /// </summary>
    private IEnumerable<Standpoint> FindTurrets()
    {
        foreach (var place in city.Plan.Places.Where(place => place.Kind == "Turret"))
        {
            if (OpenGround.Around(place.At, 32, 2).Where(spot => IsFree(spot, TurretRoom)).Take(1).ToArray() is not [var spot]) continue;
            var guarded = city.Plan.Guarded.MinBy(ground => Vector2.Distance(Area.Of(ground.At).Centre, spot))!;
            var outward = spot - Area.Of(guarded.At).Centre;
            yield return new(Take(spot), Rotations.Look(new(outward.X, 0, outward.Y)));
        }
    }

    /// <summary>Finds places for pads: a row near the places that people go to, wherever there is room for one.</summary>
    private IEnumerable<Vector3> FindPads()
    {
        var guarded = Area.Union(city.Plan.Guarded.Select(ground => Area.Of(ground.At)));
        // Nobody wants to be thrown into the air on his way out of bed.
        List<Vector2> rows = [], arrivals = [.. city.Plan.Places.Where(place => Arrivals.Contains(place.Kind)).Select(place => place.At)];
        foreach (var place in city.Plan.Places.OrderBy(place => place.Kind == "Person"))
        {
            if (!IsApart(rows, place.At, PadRowsApart)) continue;
            var fitting = from middle in OpenGround.Around(place.At, 70, 7)
                          where IsApart(arrivals, middle, PadsFromArrivals) && IsFree(middle, PadRoom) && !guarded.Contains(middle)
                          from way in Ways
                          let pads = Enumerable.Range(0, PadsInRow).Select(i => middle + way * (PadSpacing * (i - PadsInRow / 2))).ToArray()
                          where Array.TrueForAll(pads, pad => IsFree(pad, PadRoom))
                          select pads;
            if (fitting.FirstOrDefault() is not { } row) continue;
            rows.Add(place.At);
            foreach (var pad in row) yield return Take(pad);
        }
    }

    private IEnumerable<PickupSpawner> FindPickups()
    {
        List<Vector2> nooks = [];
        foreach (var thing in city.Tiles.SelectMany(tile => tile.Things).Where(thing => Nooks.Contains(thing.Kind)))
        {
            if (!IsApart(nooks, thing.At, PickupsApart)) continue;
            nooks.AddRange(OpenGround.Around(thing.At, 4, 1.5f).Where(place => IsFree(place, 0.6f)).Take(1));
        }
        var spots = nooks.Select(open.At).ToArray();
        var strongmen = Spread(spots, PiecesOfCollection);
        var knots = Spread([.. spots.Except(strongmen).OrderBy(spot => spot.Y).Take(spots.Length / 4)], PiecesOfCollection);
        var roofs = city.Buildings.Where(house => house is { RoofHeight: 0,
            Form: BuildingForm.Row or BuildingForm.Slab or BuildingForm.Office or BuildingForm.Shed })
            .Select(house => house.Outline.InnerPoint is var middle ? new Vector3(middle.X, house.Top, middle.Y) : default);
        foreach (var (collection, pieces) in ((string, List<Vector3>)[])[("Hook", Spread([.. roofs], PiecesOfCollection)), ("Biceps", strongmen),
            ("Rope", knots)])
            foreach (var piece in pieces) yield return new($"Pickup/Collection/{collection}", piece, Amount: 1);
        foreach (var (index, spot) in spots.Except(strongmen).Except(knots).Index())
        {
            yield return index switch
            {
                _ when index % 5 == 0 => new($"Pickup/Ammunition/{Boxes[index / 5 % Boxes.Length]}", spot, Amount: 1, BoxRespawnTime),
                _ when index % 12 == 7 => new("Pickup/Season/Parcel", spot, Amount: 1, BoxRespawnTime),
                _ when index % 50 == 13 => new("Pickup/Weapon/BaseballBat", spot, Amount: 1, BoxRespawnTime),
                _ => new("Pickup/Currency/Money", spot, Amount: 10 + index % 4 * 5),
            };
        }
    }
}
