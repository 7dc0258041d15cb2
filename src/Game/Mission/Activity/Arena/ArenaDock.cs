using System.Numerics;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>Builds the arena in the emptied Drydock: a basin between steps of stone, its gate, and terraces for the crowd.</summary>
public sealed class ArenaDock
{
    /// <summary>Half width and length of the floor in metres.</summary>
    private const float HalfWidth = 17, HalfLength = 30;

    /// <summary>Dimensions of the basin's steps, and of those for the crowd. The wall between them is too high to climb.</summary>
    private const float StepRise = 0.55f, StepDepth = 1.1f, WallHeight = 2.4f, TierRise = 0.8f, TierDepth = 1.15f;

    private const int Steps = 3, Tiers = 9;

    /// <summary>The evening hour at which every fight takes place, under floodlights.</summary>
    private const float Evening = 19.3f;

    /// <summary>Height of the ceiling over the floor, above the floodlights.</summary>
    private const float Ceiling = 20;

    /// <summary>Metres from the middle of the map to its edges, and its size beside the city's.</summary>
    private const float MapHalfSide = 60, MapScale = 0.22f;

    private static readonly Vector4 Stone = new(0.50f, 0.47f, 0.43f, 1), Dark = new(0.34f, 0.33f, 0.32f, 1), Gate = new(0.74f, 0.40f, 0.25f, 1),
        Wood = new(0.72f, 0.55f, 0.36f, 1), Cloth = new(0.95f, 0.72f, 0.2f, 1), Sea = new(0.22f, 0.42f, 0.5f, 1),
        Floor = new(0.62f, 0.5f, 0.36f, 1);

    private static readonly PaintColour Ink = PaintColour.Parse("#1d2c4a"), Chalk = PaintColour.Parse("#fff3dc"), Neon = PaintColour.Parse("#ffc23a");

    /// <summary>The makers who pay for the fight, five on each side.</summary>
    private static readonly (string Name, Vector4 Board, PaintColour Ink)[] Boards =
    [
        ("LULLADE", Flag("#1f6b4a"), Chalk), ("HARBOUR PENNY BANK", Flag("#b8683a"), Chalk), ("BUMBERSHOOT MUTUAL", Flag("#6a3560"), Chalk),
        ("GADFLY", Flag("#a8cf3a"), Ink), ("OAKUM & DAUGHTERS", Flag("#24395f"), PaintColour.Parse("#f3b229")),
        ("SECOND WIND", Flag("#f3a61f"), Ink), ("PIKE & LOWE", Flag("#e8672a"), Ink), ("TIDEWATER CABS", Flag("#1f8f86"), PaintColour.Parse("#ffd24a")),
        ("THE DRY SOCK", Flag("#f3d23a"), Ink), ("PIGEON POST", Flag("#c9392f"), Chalk),
    ];

    private readonly MeshSketch sketch = new() { IsSolid = true };
    private readonly List<StandingPlace> fans = [];
    private readonly ArenaStands stands;
    private readonly Scene scene;

    private ArenaDock(Scene scene, Surfaces surfaces)
    {
        this.scene = scene;
        stands = scene.AddObject("Stands").Add(new ArenaStands());
        var root = scene.AddObject("Drydock");
        root.Layer = scene.World.Layers[MissionLayers.Terrain];
        AddBasin();
        AddTerraces();
        AddGate();
        AddKeelBlocks();
        AddCabins(surfaces);
        AddWayOut();
        sketch.IsSolid = false;
        AddFlags();
        var model = sketch.Build("Drydock", surfaces);
        root.Add(LocationMap.Of(new(model, point => point.Y) { IsOnLand = true }, MapHalfSide, MapScale));
        root.Add(new ModelRenderer { Model = model, OwnsModel = true, IsGround = true });
        root.Add(new MeshCollider { Mesh = sketch.BuildSolid()! });
        stands.Fill(surfaces);
        AddSubsoil(root);
        AddLimits();
        AddLights();
        AddProps();
        scene.AddObject("Surroundings").Add(new Surroundings { Places = [new(0, 4, 0), new(0, 4, 20), new(0, 4, -20)] });
        scene.AddObject("Crowd").Add(new StandingPlaces { Places = [.. fans], AreSpectators = true });
        scene.AddObject("District").Add(new LocationDistricts { DistrictPoints = [new(new("District/bunks"), Vector3.Zero)] });
        MapPlacesHelper.AddTo(scene, new(0, 0.05f, -18));
        scene.AddObject("Day").Add(new DayClock { FirstHour = Evening, StandsStill = true });
    }

    public static SceneBlueprint Location
    {
        get
        {
            Surfaces? surfaces = null;
            return new("ArenaLocation1", scene => _ = new ArenaDock(scene, surfaces!))
            {
                Prepare = async world => surfaces = new(await world.Models.Load("city/surfaces")),
            };
        }
    }

    private static Vector4 Flag(string paint) => PaintColour.Parse(paint).Light;

    private void Box(string surface, Vector4 colour, float x, float y, float z, float width, float height, float depth, float turn = 0)
        => sketch.Box(surface, colour, new(x, y, z), new(width, height, depth), turn);

    /// <summary>Adds the floor, and low steps all round on which whoever is thrown can land on his feet.</summary>
    private void AddBasin()
    {
        Box(Surfaces.Hardstanding, Floor, 0, -1, 0, 2 * HalfWidth, 1, 2 * HalfLength);
        AddFloorMarks();
        for (int i = 0; i < Steps; i++)
        {
            var (x, z, height) = (HalfWidth + (i + 0.5f) * StepDepth, HalfLength + (i + 0.5f) * StepDepth, (i + 1) * StepRise);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                Box(Surfaces.Masonry, Stone, side * x, -1, 0, StepDepth, height + 1, 2 * z + StepDepth);
                Box(Surfaces.Masonry, Stone, 0, -1, side * z, 2 * x - StepDepth, height + 1, StepDepth);
            }
        }
    }

    /// <summary>Makes the ground below the floor solid. The model's triangles alone are thin, and whoever is pressed through them would fall.</summary>
    private static void AddSubsoil(SceneObject root)
    {
        const float depth = 4, below = 0.02f, wall = StepDepth * Steps + 1;
        root.AddChild("Subsoil").Add(new BoxCollider
        {
            Centre = new(0, -depth / 2 - below, 0), Size = new(2 * (HalfWidth + wall), depth, 2 * (HalfLength + wall)),
        });
    }

    /// <summary>Paints the floor: gutters along the keel line, the frames of the last ship, and a danger zone before the gate.</summary>
    private void AddFloorMarks()
    {
        const float thick = 0.012f, gutter = 2.1f;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Box(Surfaces.Cobbles, Dark, side * gutter, 0, 0, 0.6f, thick, 2 * HalfLength);
            Box(Surfaces.RoadPaint, Cloth, side * (HalfWidth - 0.8f), 0, 0, 0.14f, thick, 2 * HalfLength);
        }
        for (float z = 4 - HalfLength; z < HalfLength - 5; z += 8)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                // A hull is widest amidships.
                float reach = 12 - MathF.Pow(z / HalfLength, 2) * 8;
                Box(Surfaces.RoadPaint, Vector4.One, side * (gutter + 0.6f + reach / 2), 0, z, reach, thick, 0.16f);
                Box(Surfaces.RoadPaint, Vector4.One, side * (gutter + 0.6f + reach), 0, z, 0.16f, thick, 1.6f);
            }
        for (float x = 1.2f - HalfWidth; x < HalfWidth - 1; x += 1.7f)
            Box(Surfaces.RoadPaint, Gate, x, 0, HalfLength - 1.4f, 0.55f, thick, 2.2f, 35);
    }

    /// <summary>Adds a wall too high to climb, and behind it the crowd, row above row.</summary>
    private void AddTerraces()
    {
        const float thick = 0.8f;
        float x = HalfWidth + Steps * StepDepth, z = HalfLength + Steps * StepDepth, top = Steps * StepRise + WallHeight;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Box(Surfaces.Masonry, Dark, side * (x + thick / 2), -1, 0, thick, top + 2, 2 * z + 2 * thick);
            Box(Surfaces.Planks, Wood, side * (x + thick / 2), top + 1, 0, thick + 0.1f, 0.12f, 2 * z);
            AddTiers(side, x + thick, z, top);
            Box(Surfaces.Render, Dark, side * (x + thick + Tiers * TierDepth + 0.5f), -1, 0, 1, top + Tiers * TierRise + 4, 2 * z + 2);
            float stand = Tiers * TierDepth + 1 + thick;
            foreach (int end in (ReadOnlySpan<int>)[-1, 1])
                Box(Surfaces.Masonry, Dark, side * (x + stand / 2), -1, end * (z + 0.5f), stand, top + Tiers * TierRise + 4, 1);
            AddBoards(side, x + thick + Tiers * TierDepth, top + Tiers * TierRise);
        }
        Box(Surfaces.Masonry, Dark, 0, -1, -z - thick / 2, 2 * x, top + 5, thick);
    }

    /// <summary>Adds the steps for the crowd. Some people of the first rows live, the others are still.</summary>
    private void AddTiers(int side, float x, float z, float top)
    {
        var random = new Random(2 + side);
        for (int tier = 0; tier < Tiers; tier++)
        {
            var (at, height) = (side * (x + (tier + 0.5f) * TierDepth), top + tier * TierRise);
            Box(Surfaces.Planks, Wood, at, -1, 0, TierDepth, height + 1, 2 * z);
            Vector3[] living = tier > 2 ? [] : [.. Enumerable.Range(0, 6).Select(i => new Vector3(at, height, (i - 2.5f + tier * 0.33f) * z / 3.2f))];
            foreach (var place in living)
                fans.Add(new(place, Rotations.Yaw(-side * 90), [new("Stand/Clap"), new("Stand/Cheer"), new("Stand/Dance")]));
            stands.AddRow(random, new(at, height, 1 - z), new(at, height, z - 1), new(-side, 0, 0), living);
        }
    }

    /// <summary>Adds the makers' boards over the last row.</summary>
    private void AddBoards(int side, float x, float height)
    {
        const float width = 11;
        for (int i = 0; i < Boards.Length / 2; i++)
        {
            var (name, board, ink) = Boards[side > 0 ? i : i + Boards.Length / 2];
            float along = (i - 2) * (width + 1.6f);
            Box(Surfaces.Paint, board, side * (x - 0.1f), height + 1.9f, along, 0.2f, 2, width);
            new SignText(name, 1.15f, ink).Within(width - 1).Write(sketch, new(side * (x - 0.24f), height + 2.9f, along), new(-side, 0, 0));
        }
    }

    /// <summary>Hangs signal flags across the basin, each of them in two colours, as ships do on a holiday.</summary>
    private void AddFlags()
    {
        const float height = 13.5f, sag = 2.4f, step = 1.15f;
        float reach = HalfWidth + Steps * StepDepth + 2;
        Vector4[] colours = [Cloth, Flag("#d8472f"), Flag("#3f66c9"), Vector4.One, Flag("#24395f")];
        for (int line = 0; line < 5; line++)
            for (float x = -reach; x < reach; x += step)
            {
                int flag = (int)((x + reach) / step) * 3 + line;
                float y = height - sag * (1 - x * x / (reach * reach)), z = (line - 2) * 13;
                var (first, second) = (colours[flag % 5], colours[(flag + 1 + flag / 5 % 3) % 5]);
                Box(Surfaces.Paint, Dark, x, y, z, step, 0.04f, 0.04f);
                if (flag % 2 == 0)
                {
                    Box(Surfaces.Paint, first, x - 0.2f, y - 0.75f, z, 0.4f, 0.75f, 0.03f);
                    Box(Surfaces.Paint, second, x + 0.2f, y - 0.75f, z, 0.4f, 0.75f, 0.03f);
                }
                else
                {
                    Box(Surfaces.Paint, first, x, y - 0.75f, z, 0.8f, 0.75f, 0.03f);
                    Box(Surfaces.Paint, second, x, y - 0.53f, z, 0.36f, 0.32f, 0.05f);
                }
            }
    }

    /// <summary>Adds the caisson that keeps the harbour out.</summary>
    private void AddGate()
    {
        float z = HalfLength + Steps * StepDepth, width = 2 * (HalfWidth + Steps * StepDepth);
        Box(Surfaces.Metal, Gate, 0, -1, z + 1.5f, width, 9, 3);
        for (float x = 3 - width / 2; x < width / 2; x += 5) Box(Surfaces.Metal, Gate * 0.8f, x, 0, z - 0.15f, 0.5f, 7.6f, 0.4f);
        // Before the ribs, which would cover a letter.
        Box(Surfaces.Paint, Ink.Light, 0, 5.2f, z - 0.44f, 14, 1.9f, 0.2f);
        new SignText("THE DRYDOCK", 1.2f, Neon, IsNeon: true).Write(sketch, new(0, 6.1f, z - 0.58f), -Vector3.UnitZ);
        Box(Surfaces.Water, Sea, 0, 4, z + 30, 240, 0.5f, 54);
    }

    /// <summary>Adds the exit through the gift shop.</summary>
    private void AddWayOut()
    {
        float wall = HalfLength + Steps * StepDepth;
        Box(Surfaces.Paint, Cloth, 0, 2.9f, 0.1f - wall, 9, 1.9f, 0.2f);
        new SignText("GIFT SHOP", 1.1f, Ink).Write(sketch, new(0, 3.85f, 0.24f - wall), Vector3.UnitZ);
        var stalls = new List<SpatialObject>();
        foreach (var (name, x) in (ReadOnlySpan<(string, float)>)[("Left gift stall", -4.4f), ("Right gift stall", 4.4f)])
        {
            var stall = scene.AddObject(name);
            stall.Layer = scene.World.Layers[MissionLayers.Terrain];
            stall.Transform.Position = new(x, 0, -28.6f);
            stall.Add(new ModelRenderer { Model = scene.World.Models.Get("city/gift_stall") });
            stall.Add(new BoxCollider { Centre = new(0, 0.4f, 0), Size = new(2.6f, 0.8f, 1.2f) });
            stalls.Add(stall.Add(new SpatialObject { SpatialObjectId = name }));
        }
        scene.AddObject("Named things").Add(new SectorHelper<SpatialObject> { Elements = [.. stalls] });
    }

    /// <summary>
    /// Adds the cabins in the corners and before the gate, out of whose dark the fighters come. Each vanishes before the camera, so that whoever is
    /// thrown into one still sees the fight.
    /// </summary>
    private void AddCabins(Surfaces surfaces)
    {
        foreach (var (x, end) in (ReadOnlySpan<(float, int)>)[(-14, -1), (14, -1), (-14, 1), (14, 1), (0, 1)])
        {
            using var walls = DrawCabin();
            var cabin = scene.AddObject("Cabin");
            cabin.Layer = scene.World.Layers[MissionLayers.Furniture];
            cabin.Transform.Place(new(x, 0, end * HalfLength), Rotations.Yaw(end > 0 ? 180 : 0));
            cabin.Add(new ModelRenderer { Model = walls.Build(cabin.Name, surfaces), OwnsModel = true, GivesWay = true, IsHull = true });
            cabin.Add(new MeshCollider { Mesh = walls.BuildSolid()!, OwnsMesh = true });
        }
    }

    /// <summary>Draws a cabin that opens ahead, with its back at the origin.</summary>
    private static MeshSketch DrawCabin()
    {
        const float width = 3, height = 2.7f, depth = 2.8f, thick = 0.14f, door = 1.5f, leaf = 2.2f;
        var walls = new MeshSketch { IsSolid = true };
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Box(Surfaces.Container, Gate, side * (width - thick) / 2, 0, depth / 2, thick, height, depth);
        Box(Surfaces.Container, Gate, 0, height - thick, depth / 2, width, thick, depth);
        Box(Surfaces.Paint, Ink.Light, 0, 0, thick / 2, width - 2 * thick, height - thick, thick);
        // The door to the changing rooms, which opens from the other side.
        Box(Surfaces.Paint, Cloth, 0, 0, thick, door + 0.2f, leaf + 0.1f, 0.06f);
        Box(Surfaces.Metal, Gate * 0.8f, 0, 0, thick + 0.02f, door, leaf, 0.08f);
        Box(Surfaces.Metal, Stone, 0, 1, thick + 0.1f, door - 0.3f, 0.08f, 0.08f);
        Box(Surfaces.Paint, Cloth, 0, height, depth - 0.1f, width, 0.62f, 0.2f);
        new SignText("CREW", 0.42f, Ink).Write(walls, new(0, height + 0.31f, depth + 0.02f), Vector3.UnitZ);
        return walls;

        void Box(string surface, Vector4 colour, float x, float y, float z, float width, float height, float depth)
            => walls.Box(surface, colour, new(x, y, z), new(width, height, depth));
    }

    /// <summary>Adds the keel blocks, which give cover.</summary>
    private void AddKeelBlocks()
    {
        for (int i = 0; i < 6; i++)
        {
            // The first would stand right behind whoever comes in, before the camera.
            float z = -20 + i * 8, x = i == 0 ? 6 : i % 2 == 0 ? 0 : i % 4 == 1 ? -7 : 7;
            Box(Surfaces.Planks, Wood, x, 0, z, 2.4f, 0.6f, 1.2f, i * 7);
            Box(Surfaces.Planks, Wood * 0.85f, x, 0.6f, z, 2.2f, 0.55f, 1, i * 7 + 5);
        }
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(-12, -12, 20), (12, 14, -15), (11, -16, 80), (-11, 18, 95)])
            Box(Surfaces.Container, Gate, x, 0, z, 2.4f, 2.4f, 5, turn);
    }

    /// <summary>Adds invisible walls and a ceiling for flyers. The walls stand on those of stone, and not among the crowd behind these.</summary>
    private void AddLimits()
    {
        const float thick = 0.8f;
        float x = HalfWidth + Steps * StepDepth, z = HalfLength + Steps * StepDepth, foot = Steps * StepRise + WallHeight;
        var limits = scene.AddObject("Limits");
        limits.Layer = scene.World.Layers[MissionLayers.Limit];
        Vector3 across = new(thick, Ceiling - foot, 2 * (z + thick)), along = new(2 * (x + thick), Ceiling - foot, thick);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            limits.Add(new BoxCollider { Centre = new(side * (x + thick / 2), (foot + Ceiling) / 2, 0), Size = across });
            limits.Add(new BoxCollider { Centre = new(0, (foot + Ceiling) / 2, side * (z + thick / 2)), Size = along });
        }
        limits.Add(new BoxCollider { Centre = new(0, Ceiling + thick / 2, 0), Size = new(along.X, thick, across.Z) });
    }

    private void AddLights()
    {
        var model = scene.World.Models.Get("city/floodlight");
        float x = HalfWidth + 1.5f, z = HalfLength - 6;
        foreach (var (side, end) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
        {
            var mast = scene.AddObject("Floodlight");
            mast.Transform.Place(new(side * x, Steps * StepRise, end * z), Rotations.Look(new(-side, 0, -end * 0.6f)));
            mast.Add(new ModelRenderer { Model = model });
            var lamp = mast.AddChild("Lamp");
            lamp.Transform.Position = new(side * (x - 0.5f), 8.4f, end * z);
            lamp.Transform.LookAt(Vector3.Zero);
            lamp.Add(new Lamp { Colour = new(1000, 940, 800), Reach = 60, ConeDegrees = 100, IsStreetLamp = true, CastsShadow = side == end });
        }
        // The lights over the ring itself, in the colours of the house.
        foreach (int end in (ReadOnlySpan<int>)[-1, 0, 1])
        {
            var lamp = scene.AddObject("Ring light");
            lamp.Transform.Place(new(0, Ceiling - 4, end * 18), Rotations.Euler(90, 0, 0));
            lamp.Add(new Lamp { Colour = new(900, 620, 300), Reach = 34, ConeDegrees = 95 });
        }
        var spot = scene.AddObject("Follow spot");
        spot.Transform.Position = new(0, Ceiling - 3, HalfLength + 4);
        spot.Add(new Lamp { ConeDegrees = 9, CastsShadow = true });
        spot.Add(new FollowSpot());
    }

    private void AddProps() => scene.AddObject("Props").Add(new PDOHelper
    {
        PseudoDynObjects = [.. (((string Kind, float X, float Z)[])[
            ("RedBarrel", -5, -8), ("RedBarrel", 6, 4), ("RedBarrel", -13, 6), ("RedBarrel", 13, -5), ("RedBarrel", 3, 22),
            ("Barrel", 10, 24), ("Barrel", 10.8f, 23.4f), ("Barrel", -10, -23), ("Creels", -9, 25), ("Creels", 9, -25), ("Barrel", -6, 12), ("Creels", 8, -10),
            ("SupplyChest", 15, 7), ("SupplyChest", -15, -3), ("SupplyChest", 15, -20), ("SupplyChest", -15, 12), ("SupplyChest", 4, 27), ("SupplyChest", -4, -18)])
            .Select(thing => new PDOPlace(new("Prop/" + thing.Kind), Matrix4x4.CreateRotationY(thing.X) * Matrix4x4.CreateTranslation(thing.X, 0, thing.Z)))],
    });
}
