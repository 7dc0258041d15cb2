/*
 * Builds the detailed models of single tiles and the coarse model of a whole patch. MakeNear fills
 * one sketch with ground and road marks and another with houses and plain things, builds visible
 * and solid meshes from both, and has ObstacleModeller add what is solid about the copies. Its
 * sketches come from a shared bag, so that calls on several threads reuse them without sharing one
 * at the same time.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Halyard.Engine.Models;
using Halyard.Game.Mission.World.City.Blocks;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Makes the models of tiles. Any thread may call it.</summary>
internal sealed class TileModeller(CityContent city, Surfaces surfaces)
{
    /// <summary>Things with models of their own stand in the picture as copies.</summary>
    public static readonly HashSet<string> Modelled = ["lamp", "bin", "bench", "bed", "pot", "thrift", "hedge", "stall", "table", "crate", "barrel", "car"];

    /// <summary>
    /// Made once and only read afterwards, so all calls can share it.
    /// </summary>
    private readonly ShopSigns signs = new(city.Plan);
    private readonly ConcurrentBag<MeshSketch> spareSketches = [];

    public TileModels MakeNear(Tile tile)
    {
        var content = city.Tiles[tile.Index];
        var ground = TakeSketch();
        new GroundModeller(ground, city.Ground).AddNear(content.Ground);
        var things = new ThingModeller(ground, city.Plan, city.Ground);
        foreach (var mark in content.Marks) things.Add(mark);

        var houses = TakeSketch();
        var modeller = new BuildingModeller(houses);
        var trimmer = new BuildingTrimmer(houses, signs);
        foreach (var building in content.Buildings)
        {
            // The sketch is shared by all houses, so the flag left on by the previous one must go
            // off before the next body.
            houses.IsTrim = false;
            modeller.AddBody(building);
            houses.IsTrim = true;
            trimmer.Trim(building);
        }
        // The first modeller draws into the ground sketch; from here on things belong to the
        // houses' model.
        things = new(houses, city.Plan, city.Ground);
        foreach (var thing in content.Things)
            if (!Modelled.Contains(thing.Kind)) things.Add(thing);
        string name = $"tile {tile.X} {tile.Z}";
        var models = new TileModels(
            ground.Build($"ground of {name}", surfaces), houses.Build($"houses of {name}", surfaces), ground.BuildSolid(), houses.BuildSolid(),
            ObstacleModeller.MakeFurniture(content, city, tile.Index), ObstacleModeller.MakePosts(content, city, tile.Index));
        // Given back only after the last build, since another thread may take and clear them at
        // once.
        spareSketches.Add(ground);
        spareSketches.Add(houses);
        return models;
    }

    /// <summary>
    /// Sketches are cleared when taken, not when returned, so those in the bag may still hold an
    /// old tile.
    /// </summary>
    private MeshSketch TakeSketch()
    {
        if (!spareSketches.TryTake(out var sketch)) return new();
        sketch.Clear();
        return sketch;
    }

    /// <summary>What is left of a street lamp far away.</summary>
    private Vector3 LightOf(Thing lamp) => Vector3.Transform(CityCopies.LampHead, CityCopies.PlaceOf(lamp, city));

    /// <summary>The tiles of a patch, each in a cell of its own.</summary>
    public Model MakeFar(int patch)
    {
        var sketch = new MeshSketch();
        for (int i = 0; i < city.Tiles.Length; i++)
        {
            if (Tile.Of(i).Patch != patch) continue;
            // Must be set before AddFar, so that what it draws falls into this tile's cell.
            sketch.Cell = Tile.Of(i).CellInPatch;
            AddFar(sketch, city.Tiles[i]);
        }
        return sketch.Build($"patch {patch} from afar", surfaces);
    }

    /// <summary>
    /// Leaves out trim, marks and all things but lamps, of which a glowing box at the lamp's head
    /// remains.
    /// </summary>
    private void AddFar(MeshSketch sketch, TileContent content)
    {
        new GroundModeller(sketch, city.Ground).AddFar(content.Ground);
        var modeller = new BuildingModeller(sketch);
        foreach (var building in content.Buildings) modeller.AddBody(building);
        foreach (var thing in content.Things)
            if (thing.Kind == "lamp") sketch.Box(Surfaces.Lamplight, new(1, 0.8f, 0.5f, 1), LightOf(thing), new(0.45f, 0.25f, 0.45f));
    }
}
