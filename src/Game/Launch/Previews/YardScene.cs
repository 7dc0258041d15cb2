using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Map;

namespace Halyard.Game.Launch.Previews;

/// <summary>
/// A test yard with everything that a hero on foot can meet: kerbs, stairs, slopes, benches, walls, corners, poles, low ceilings, towers to fall from
/// and a pool. Developers play in it, and tests send the hero over the same course.
/// </summary>
public sealed class YardScene
{
    private static readonly Vector4 Stone = new(0.42f, 0.40f, 0.37f, 1), Brick = new(0.45f, 0.20f, 0.13f, 1), Wood = new(0.36f, 0.23f, 0.12f, 1),
        Steel = new(0.25f, 0.29f, 0.33f, 1), Paint = new(0.75f, 0.45f, 0.08f, 1);

    private readonly Scene scene;

    private YardScene(Scene scene)
    {
        this.scene = scene;
        scene.AddObject("Surroundings").Add(new Surroundings { Places = [new(0, 4, 0), new(30, 4, 30), new(-30, 4, 30)] });
        Block("Floor", new(0, -1, 0), new(200, 2, 200), Stone, MissionLayers.Terrain);
        for (int side = -1; side <= 1; side += 2)
        {
            Block("Fence", new(side * 100, 3, 0), new(1, 6, 201), Brick);
            Block("Fence", new(0, 3, side * 100), new(201, 6, 1), Brick);
        }
        AddSteps();
        AddSlopes();
        AddFurniture();
        AddRooms();
        AddTowers();
        AddPool();
        AddDock();
        AddWater(new(Pool.WithY(-1) - new Vector3(6, 0, 6), Pool.WithY(2) + new Vector3(6, 0, 6)),
            new(Dock.WithY(-2) - new Vector3(10, 0, 10), Dock + new Vector3(10, 0, 10)));
        scene.AddObject("Places").Add(new MapPlacesHelper { Places = [.. Enum.GetValues<PlaceType>().Select(AddPlace)] });
    }

    /// <summary>Centre of the pool's surface.</summary>
    public static Vector3 Pool => new(-40, -0.2f, -40);

    /// <summary>Centre of the deep tank's surface.</summary>
    public static Vector3 Dock => new(-85, 6, 85);

    public static SceneBlueprint Mission => new("YardMission", GlobalGameScene.Build);

    /// <summary>The mission with the quests of content/quests/Yard, which try out the kinds of tasks.</summary>
    public static SceneBlueprint QuestMission => new("QuestYardMission", GlobalGameScene.Build);

    public static SceneBlueprint Location => new("YardLocation", scene => _ = new YardScene(scene));

    /// <summary>Adds a place. The jail is the house, with the police before its door; everything else starts in the middle.</summary>
    private MapPlace AddPlace(PlaceType type)
    {
        var point = scene.AddObject($"{type}").Transform;
        point.Position = new(0, 0.05f, type switch { PlaceType.Prison => -26, PlaceType.Police => -20, _ => 0 });
        return new(type, $"{type}", point);
    }

    /// <summary>Kerbs of 5 to 35 cm, and three flights of stairs of one floor each, with a platform on top, ahead to the right.</summary>
    private void AddSteps()
    {
        for (int i = 1; i <= 7; i++) Block("Kerb", new(6 + i * 3, i * 0.025f, 12), new(2.6f, i * 0.05f, 4), Stone);
        (float Rise, float Depth)[] stairs = [(0.15f, 0.32f), (0.17f, 0.29f), (0.20f, 0.25f)];
        for (int flight = 0; flight < stairs.Length; flight++)
        {
            var (rise, depth) = stairs[flight];
            float x = 10 + flight * 7;
            int count = (int)MathF.Round(3 / rise);
            for (int i = 0; i < count; i++) Block("Step", new(x, (i + 1) * rise / 2, 24 + (i + 0.5f) * depth), new(3, (i + 1) * rise, depth), Stone);
            Block("Landing", new(x, count * rise / 2, 24 + count * depth + 2), new(3, count * rise, 4), Brick);
        }
    }

    /// <summary>Ramps of 15 to 60 degrees, ahead to the left.</summary>
    private void AddSlopes()
    {
        for (int i = 0; i < 5; i++)
        {
            float angle = i < 4 ? 15 * (i + 1) - (i == 3 ? 10 : 0) : 60, length = 8;
            var ramp = Block("Ramp", Vector3.Zero, new(3, 0.6f, length), Wood);
            var turn = Rotations.Euler(-angle, 0, 0);
            // Its upper edge begins at the floor.
            var edge = Vector3.Transform(new(0, 0.3f, -length / 2), turn);
            ramp.Transform.Place(new Vector3(-10 - i * 5, 0, 14) - edge, turn);
        }
    }

    private void AddFurniture()
    {
        Block("Bench", new(-3, 0.225f, 8), new(1.8f, 0.45f, 0.5f), Wood);
        Block("Table", new(3, 0.4f, 8), new(1.8f, 0.8f, 0.9f), Wood);
        Block("Low wall", new(0, 0.55f, 16), new(4, 1.1f, 0.3f), Brick);
        for (int i = 0; i < 6; i++) Block("Pole", new(-8 + i * 3.1f, 1.6f, -8 - i % 2), new(0.12f, 3.2f, 0.12f), Steel, MissionLayers.Thin);
        for (int i = 0; i < 4; i++) Block("Pillar", new(-6 + i * 4, 2, -14), new(0.7f, 4, 0.7f), Stone);
        for (int i = 0; i < 12; i++)
        {
            var crate = Block("Crate", new(14 + i % 4 * 1.1f, 0.45f + i / 4 * 0.9f, -8), new(0.9f, 0.9f, 0.9f), Paint);
            crate.Add(new Body { Mass = 20 });
        }
    }

    /// <summary>A house with a door, a narrow corridor and a low cellar, behind the start.</summary>
    private void AddRooms()
    {
        Room(new(0, 0, -26), new(6, 2.8f, 5), 1.1f);
        Room(new(12, 0, -26), new(1.6f, 2.6f, 9), 1);
        Room(new(-12, 0, -26), new(7, 2.05f, 7), 1);
    }

    private void Room(Vector3 middle, Vector3 inside, float door)
    {
        const float Thickness = 0.3f;
        float x = inside.X / 2 + Thickness / 2, z = inside.Z / 2 + Thickness / 2, y = inside.Y / 2;
        Block("Wall", middle + new Vector3(-x, y, 0), new(Thickness, inside.Y, inside.Z + 2 * Thickness), Brick);
        Block("Wall", middle + new Vector3(x, y, 0), new(Thickness, inside.Y, inside.Z + 2 * Thickness), Brick);
        Block("Wall", middle + new Vector3(0, y, -z), new(inside.X, inside.Y, Thickness), Brick);
        Vector3 above = new(0, inside.Y + Thickness / 2, 0), ceiling = new(inside.X + 2 * Thickness, Thickness, inside.Z + 2 * Thickness);
        Block("Ceiling", middle + above, ceiling, Stone);
        float side = (inside.X - door) / 2;
        if (side <= 0) return;
        Block("Wall", middle + new Vector3(-(door + side) / 2, y, z), new(side, inside.Y, Thickness), Brick);
        Block("Wall", middle + new Vector3((door + side) / 2, y, z), new(side, inside.Y, Thickness), Brick);
    }

    /// <summary>Flat roofs at 3, 9 and 40 m.</summary>
    private void AddTowers()
    {
        foreach (float height in (ReadOnlySpan<float>)[3, 9, 40]) Block($"Tower {height}", new(45, height / 2, height), new(6, height, 6), Steel);
    }

    /// <summary>The pool. The floor has no hole, so it has a rim that one jumps over.</summary>
    private void AddPool()
    {
        for (int i = 0; i < 4; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(i * 90));
            Vector3 size = i % 2 == 0 ? new(12.6f, 2.2f, 0.3f) : new(0.3f, 2.2f, 12.6f);
            Block("Rim", new Vector3(Pool.X, 1.1f, Pool.Z) + way * 6.15f, size, Brick);
        }
        Block("Diving board", new(Pool.X, 2.3f, Pool.Z + 8), new(1.5f, 0.2f, 5), Wood);
    }

    /// <summary>A tank to dive in. Its edge lies 3 m above the water ahead and 1 m on the other sides; on the left a slip leads out.</summary>
    private void AddDock()
    {
        const float half = 10, wall = 3;
        for (int i = 0; i < 4; i++)
        {
            float height = Dock.Y + (i == 0 ? 3 : 1), length = 2 * (half + wall);
            var middle = Dock.WithY(height / 2) + Vector3.Transform(Vector3.UnitZ * (half + wall / 2), Rotations.Yaw(i * 90));
            Block("Quay", middle, i % 2 == 0 ? new(length, height, wall) : new(wall, height, 2 * half), Stone);
        }
        Block("Slip", Dock + new Vector3(-5.5f, -1.1f, -7), new(10, 0.5f, 4), Wood).Transform.Euler = new(0, 0, -22);
    }

    private void AddWater(params Box[] boxes)
    {
        var water = scene.AddObject("Water");
        WaterHelper.AddTo(water, boxes);
        var surface = new Material { Name = "Water", Surface = Surface.Water };
        foreach (var box in boxes)
        {
            var sheet = Shapes.Box("Water", new(box.Min.WithY(box.Max.Y - 0.01f), box.Max), surface);
            water.AddChild("Surface").Add(new ModelRenderer { Model = sheet, CastsShadow = false });
        }
    }

    private SceneObject Block(string name, Vector3 centre, Vector3 size, Vector4 colour, string? layer = null)
    {
        var thing = scene.AddObject(name);
        if (layer != null) thing.Layer = scene.World.Layers[layer];
        thing.Transform.Position = centre;
        var material = new Material { Name = name, Colour = colour, Roughness = 0.8f };
        thing.Add(new ModelRenderer { Model = Shapes.Box(name, new(-size / 2, size / 2), material) });
        thing.Add(new BoxCollider { Size = size, Substance = colour == Wood ? Substance.Wood : Substance.Stone });
        return thing;
    }
}
