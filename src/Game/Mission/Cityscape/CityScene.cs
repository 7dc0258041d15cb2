/*
 * Prepares a city on workers and then puts it into a scene. Prepare loads the city, or takes the
 * given one, makes its models and runs several searches side by side, leaving the results in
 * fields. GroundAt and Build read those fields, so Prepare has to be finished before either is
 * called. Build adds the structures first, then lets street scenes, bystanders and finds make room
 * for each other, and only then adds what depends on them. IsAloft changes what is sold, shown and
 * open, and where one arrives.
 */
using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Look.Houses;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.City.Storage;
using Halyard.Engine;
using Halyard.Engine.Geometry;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location.Ambient;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Smart.Hovering;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Traffic.Intersections;
using Halyard.Game.Mission.Traffic.Metro;
using Halyard.Game.Mission.Vehicle.Holders;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Builds the scene of the whole city. What takes time is prepared on workers before.</summary>
/// <param name="given">Another city than that of the game's own plan.</param>
public sealed class CityScene(CityContent? given = null)
{
    /// <summary>Distance between the places from which streets are mirrored.</summary>
    private const float MirrorSpacing = 45;

    /// <summary>Half the width of the ways of bosses and robots.</summary>
    private const float GiantRadius = 0.9f;

    /// <summary>Height that guarded ground reaches below and above its corners, in metres.</summary>
    private const float GuardedDepth = 80, GuardedHeight = 30;

    /// <summary>
    /// Metres between the points at which FindDistricts asks which quarter lies there.
    /// </summary>
    private const float DistrictSpacing = 90;

    /// <summary>Size of the stolen hill on the map beside a quarter of the city.</summary>
    private const float HillScale = 0.4f;

    /// <summary>Radius in metres of the room that somebody needs who stands about.</summary>
    private const float StandingRoom = 0.5f;

    /// <summary>Metres round the end of the way out of a metro stop in which nobody waits.</summary>
    private const float RoomAtExit = 3;

    /// <summary>
    /// One model for each patch, filled by Prepare and handed to CityScenery by Build.
    /// </summary>
    private readonly Model[] farPatches = new Model[Tile.Patches];

    /// <summary>
    /// This field and those below are null or empty until Prepare sets them.
    /// </summary>
    private CityContent city = null!;
    private CityProps props = null!;
    private CityFinds finds = null!;
    private FlockPlan[] flocks = [];
    private CityStreetScenes streetScenes = null!;
    private CityMachines machines = null!;
    private CityVenues venues = null!;
    /// <summary>
    /// Build narrows the standings and at last joins the gatherings to them, so their meaning
    /// changes on the way.
    /// </summary>
    private StandingPlace[] standings = [], gatherings = [];
    private CityPlaces places = null!;
    private Model sheet = null!;
    private Surfaces surfaces = null!;
    private CityCopies copies = null!;
    private TileModeller modeller = null!;
    private CityStructures structures = null!;

    /// <summary>Floor plan of the stolen hill, only while the hero is up there: the map shows no streets that nobody has seen.</summary>
    private FloorPlan? hillPlan;

    private Model sea = null!;
    private WalkableCity walkable = null!;
    private NearestFrontLights frontLights = null!;
    private List<Box> waters = [];
    private DistrictPoint[] districts = [];

    /// <summary>Whether the mission plays on the stolen hill: there one arrives, and nobody owns anything.</summary>
    public bool IsAloft { get; init; }

    /// <summary>
    /// Starts slow work early and awaits it late, so that reading, walking ground and structures
    /// overlap. A step that uses a field has to stay below the line that sets it.
    /// </summary>
    public Task Prepare(World world) => Task.Run(async () =>
    {
        // Starts before the city is loaded, so that both go on at once; it is awaited where the
        // surfaces need it.
        var reading = world.Models.Load("city/surfaces");
        city = given ?? CityStore.Load(world.Content);
        surfaces = new(sheet = await reading, world.Picture.IsDrawn);
        // The structures get this as a task and not as a result, so that their making can be
        // started before the walkable ground is known.
        var walking = Task.Run(() => city.Walkable);
        var built = CityStructures.Make(city, surfaces, walking);
        copies = new(city, world.Models);
        foreach (string model in ThingKind.ModelsOf(city.Plan).Values) world.Preload.Announce(await world.Models.Load(model));
        modeller = new(city, surfaces, copies);
        var shared = world.Scenes.WaitsForPreparation ? SharedScenery.Of(city) : null;
        // Each worker writes only its own index, and Parallel.For returns when all are done, so
        // the array is full from here on. Without shared scenery the patch is made on the spot.
        Parallel.For(0, farPatches.Length, i => world.Preload.Send(farPatches[i] = shared?.Far(i, modeller, surfaces) ?? modeller.MakeFar(i)));
        sea = MakeWater();
        await world.Models.Load(Railway.CarriageModel);
        places = new(city);
        walkable = await walking;
        // The searches from here to the street scenes run side by side and are awaited together
        // further down. Finds and street scenes are made for this scene alone, because Build
        // changes them through LeaveOut and MakeWay.
        var finding = Task.Run(() => new CityFinds(city, walkable));
        var standing = Task.Run(() => city.Derive(static city => CityStandings.Find(city, city.Walkable)));
        var gathering = Task.Run(() => city.Derive(CityGatherings.Find));
        var flocking = Task.Run(() => city.Derive(CityFlocks.Find));
        var acting = Task.Run(() => new CityStreetScenes(city, walkable, StreetScenePlan.Read(world.Content, new(StreetScenePlan.File))));
        props = new(city, copies, modeller);
        // Many parked cars share a model, so Distinct asks for each only once.
        await Task.WhenAll(city.Parked.Select(car => car.Kind.StillModel).Distinct().Select(world.Models.Load));
        frontLights = new(FrontLights.Find(city), [.. city.Buildings]);
        districts = [.. FindDistricts()];
        machines = new(city);
        venues = new(city);
        waters = city.Derive(static city => (List<Box>)[.. CityWaters.Find(city.Plan, city.Ground), .. PaddlingPool.WaterOf(city.Landmarks)]);
        structures = await built;
        foreach (var model in structures.Lasting) world.Preload.Send(model, isOftenFar: true);
        (finds, standings, gatherings, flocks, streetScenes) = (await finding, await standing, await gathering, await flocking, await acting);
        // Here the gathering gives way to the find, while in Build a find gives way to the
        // standings. FindAll makes a new array, so the one that came from Derive stays as it was.
        gatherings = Array.FindAll(gatherings, place => !finds.LiesAt(place.Point, StandingRoom));
        // Needs the structures, and so comes after they are awaited. Otherwise the plan stays
        // null, and the map is painted without it.
        if (IsAloft) hillPlan = structures.PlanOfHill(MissingHill.Height);
    });

    public float GroundAt(Vector2 place) => city.Ground.Heights.At(place);

    /// <summary>
    /// Puts the prepared parts below one root. The order counts: several steps search the root for
    /// what earlier ones added, or filter lists that later ones use. The offers to the interlude
    /// divide the long work.
    /// </summary>
    public void Build(Scene scene)
    {
        var root = scene.AddObject("City");
        root.Add(new CityScenery(city, modeller, surfaces, copies, farPatches));
        // It stands nowhere, but so all its pictures reach the graphics card now and not with the first tile that needs them.
        root.Add(new CopiesRenderer { Model = sheet, Places = [] });
        structures.AddTo(root, scene.World.Layers[MissionLayers.Deck], scene.World.Layers[MissionLayers.Furniture]);
        // There is nothing to add where the structures have no hill. The hill is built even when
        // the mission plays below, but then its state is Gone.
        if (structures.AddHill(root) is { } hill)
        {
            copies.AddHillPlants(hill.Ground.AddChild("Plants"));
            root.Add(new MissingHill(hill) { Plan = structures.HillPlan!, State = IsAloft ? HillState.Adrift : HillState.Gone });
            root.Add(new Newsstands(surfaces));
            root.Add(new SceneModelHelper { SimpleSceneDecorations = [new(SwitchObjectName.HillKnot, hill.Knot), new(SwitchObjectName.Hill, hill.Ground)] });
        }
        // Comes after the structures and the hill, since it collects the colliders that are below
        // the root by now.
        if (!scene.World.Scenes.WaitsForPreparation) CompleteSolids(root);
        scene.World.Interlude.Offer();
        // Searches the root, so the structures have to be in it already.
        var metro = root.Add(MetroStationsHelper.FindMetroStations(root));
        Vector3[] exits = [.. metro.MetroStations.SelectMany(station => station.Entrances).Select(entrance => entrance.AnimateToExitPoint.Position)];
        scene.World.Interlude.Offer();
        // The street scenes yield to the metro exits first; only after that is it settled which
        // ground they cover for the tests below.
        streetScenes.MakeWay(exits);
        standings = Array.FindAll(standings, place => !streetScenes.Covers(place.Point, StandingRoom));
        scene.World.Interlude.Offer();
        // A find is left out if a street scene covers it or a bystander is too near: one that
        // needs 1 m has to be at least 1.5 m from each. The gatherings aren't in the standings
        // yet, and have already given way to the finds in Prepare.
        finds.LeaveOut((find, room) => streetScenes.Covers(find, room) || Array.Exists(standings, place => Vector3.Distance(place.Point, find) < StandingRoom + room));
        // Joins the gatherings only now, without those in a street scene or within 3 m of a metro
        // exit.
        standings =
        [
            .. standings,
            .. gatherings.Where(place => !streetScenes.Covers(place.Point, StandingRoom)
                && !Array.Exists(exits, exit => Vector3.Distance(exit, place.Point) < RoomAtExit)),
        ];
        // The renderer owns the model of the sea, which is made for this scene.
        root.AddChild("Water").Add(new ModelRenderer { Model = sea, OwnsModel = true, CastsShadow = false });
        root.Add(new SemiStaticBatchingHelper { SectorStaticObjects = [.. copies.AddLasting(root)] });
        root.AddChild("Front lights").Add(frontLights);
        root.Add(new WindowPanes(city.Buildings));
        root.AddChild("Parked").Add(new ParkingPlaces(city.Parked));
        var signals = SignalModeller.Add(root, city.Signals, surfaces);
        root.Add(new Surroundings { Places = MirrorPlaces() });
        // The props get this component further down, and tell it when one of them is knocked over
        // or stands again, so it has to exist before them.
        var walkways = root.Add(new CityWalkways(walkable, NavigationKinds.People, WalkableCity.WalkerRadius));
        root.Add(new CityWalkways(walkable, NavigationKinds.Giants, GiantRadius) { WaitsToBeAsked = true });
        var people = root.Add(new StandingPlaces { Places = standings });
        // The places of the city's own props come first in the array, then those of the signals
        // and the street scenes.
        root.Add(new PDOHelper { PseudoDynObjects = root.AddChild("Props").Add(props).Places(copies.Lights, walkways, people, [.. signals, .. streetScenes.Props]) });
        if (!IsAloft) places.AddProperties(root);
        root.Add(new SpecialVehiclePlaces { Spawns = [.. city.Plan.Vehicles.Select(plan => new SpawnInfo(new(plan.Key), plan.At, plan.Turn))] });
        root.Add(new ParkedPlanes { Aprons = [.. city.Plan.Sites.Where(site => site.Shape == "apron").Select(site => PlacedSite.At(site).Area)] });
        finds.AddTo(root);
        streetScenes.AddTo(root);
        machines.AddTo(root);
        if (!IsAloft) venues.AddTo(root);
        foreach (var deck in city.Decks)
            if (deck.IsRail) CityRailway.AddTo(root, deck, city.Plan);
        CityFlocks.Add(root, flocks);
        root.Add(new RoadNetwork { CarMap = city.Cars, PedestrianMap = city.People, Levels = new(city.Ground.Heights.At, city.Ground.At) });
        root.Add(new CityRoofs { Heights = city.Roofs });
        root.Add(WaterRoadMap.Of(city.Plan.Fairways));
        // Takes the container of intersections from below the root, so whatever adds that has to
        // come earlier.
        root.Add(new FootCrossings(city.People, root.FindBelow<StreetIntersectionContainer>()!));
        root.Add(new DangerAreaHelper { DangerAreas = [.. city.Plan.Guarded.Select(BoundsOf)] });
        root.Add(new LocationDistricts { DistrictPoints = districts });
        root.Add(MakeMap());
        Gulls.Add(root, city);
        WaterHelper.AddTo(root.AddChild("WaterBounds"), waters);
        // Each named place takes the spot at its machine, else that at its venue, else its door on
        // the pavement. Aloft, places with a type get the arrival point on the hill instead.
        places.AddTo(root, machines, venues, IsAloft);
    }

    /// <summary>Prepares the structures for queries while the loading screen is still there, so that no frame waits for it.</summary>
    private static void CompleteSolids(SceneObject root)
    {
        // Collected beforehand, inactive ones too, so that the work below touches only meshes and
        // not the tree of objects.
        SolidMesh[] solids = [.. root.AllBelow<MeshCollider>(withInactive: true).Select(collider => collider.Mesh)];
        root.World.Failures.Work(() =>
        {
            foreach (var solid in solids) solid.Complete();
            return true;
        }, false, () => "The solid shapes of the city can't be completed.");
    }

    /// <summary>
    /// Lays a grid over the city and yields a point wherever it meets a quarter. Points outside
    /// them all are left out.
    /// </summary>
    private IEnumerable<DistrictPoint> FindDistricts()
    {
        var quarters = city.Plan.Quarters.Select(quarter => (Type: new Key<District>("District/" + quarter.Kind), Area: Area.Of(quarter.At))).ToArray();
        // The edges themselves are skipped: with a half side of 900, x would run from -810 to 810,
        // which makes 19 columns.
        for (float x = DistrictSpacing - CityPlan.HalfSide; x < CityPlan.HalfSide; x += DistrictSpacing)
            for (float z = DistrictSpacing - CityPlan.HalfSide; z < CityPlan.HalfSide; z += DistrictSpacing)
            {
                // Where quarters overlap, the first in the plan wins; -1 means that none is there.
                int quarter = Array.FindIndex(quarters, quarter => quarter.Area.Contains(new Vector2(x, z)));
                if (quarter >= 0) yield return new(quarters[quarter].Type, new(x, 0, z));
            }
    }

    /// <summary>
    /// The shore is the largest distance from the middle on each axis: coast points (-800, 300) and
    /// (500, -900) give (800, 900). Aggregate has no start value here, so a coast without points
    /// would throw. Heights below the sea count as 0.
    /// </summary>
    private LocationMap MakeMap() => new()
    {
        Paint = (middle, halfSide, pixels, isQuiet) => MapPainter.Paint(city, middle, halfSide, pixels, MapInk.Of(isQuiet), hillPlan),
        HalfSide = CityPlan.HalfSide,
        Shore = city.Plan.Coast.Select(Vector2.Abs).Aggregate(Vector2.Max),
        Scale = IsAloft ? HillScale : 1,
        BackgroundOf = isQuiet => LocationMap.ColourOf(MapInk.Of(isQuiet).Sea),
        HeightAt = place => Math.Max(GroundAt(place), 0),
        Names = [.. city.Plan.Quarters.Where(quarter => quarter.Name != "").Select(quarter => (quarter.Name, quarter.Sign ?? Area.Of(quarter.At).InnerPoint))],
        // Quays and beaches have no name of their own, and lie over the quarters behind them.
        NameAt = place => Array.Find(city.Plan.Quarters, quarter => quarter.Name != "" && Area.Of(quarter.At).Contains(place))?.Name ?? "",
    };

    /// <summary>The space of a place. It takes in pits and roofs, but not whoever flies high above.</summary>
    private DangerAreaBounds BoundsOf(GuardedPlan ground)
        => new(ClosedGround.Of(city.Plan, ground), new(ground.At.Min(GroundAt) - GuardedDepth, ground.At.Max(GroundAt) + GuardedHeight),
        Enum.Parse<FractionType>(ground.Fraction), ground.Crime);

    /// <summary>
    /// Joins all sheets of water into one model, triangle by triangle, with each normal straight
    /// up.
    /// </summary>
    private Model MakeWater()
    {
        using var sketch = new MeshSketch();
        foreach (var sheet in city.Water)
            for (int i = 0; i < sheet.Mesh.Triangles.Length; i += 3)
                sketch.Plate(Surfaces.Water, Vector4.One, [sheet.CornerAt(i), sheet.CornerAt(i + 1), sheet.CornerAt(i + 2)], Vector3.UnitY);
        return sketch.Build("Water", surfaces);
    }

    /// <summary>
    /// Finds the points from which streets are mirrored, spread along streets for cars at level 0;
    /// other levels and footways get none.
    /// </summary>
    private Vector3[] MirrorPlaces()
    {
        var places = new List<Vector3>();
        foreach (var street in city.Plan.Streets)
        {
            if (street.Level != 0 || !city.Plan.Roads[street.Kind].ForCars) continue;
            // The point is 3.5 m above the ground, or above 0 where the ground is lower: ground at
            // 4 gives 7.5, and ground at -2 gives 3.5.
            foreach (var point in Lines.Divide(street.Points, MirrorSpacing))
                places.Add(new(point.X, Math.Max(city.Ground.Heights.At(point), 0) + 3.5f, point.Y));
        }
        return [.. places];
    }
}
