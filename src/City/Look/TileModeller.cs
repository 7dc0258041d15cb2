using System.Collections.Concurrent;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.Engine.Models;

namespace Halyard.City.Look;

/// <summary>Builds the models of tiles. Any thread may call it.</summary>
public sealed class TileModeller(CityContent city, Surfaces surfaces, CityCopies copies)
{
    private readonly ShopSigns signs = new(city.Plan, city.Buildings);
    private readonly Mowing mowing = new(city.Plan);
    private readonly ConcurrentStack<MeshSketch> spareSketches = [];

    public TileModels MakeNear(Tile tile)
    {
        var content = city.Tiles[tile.Index];
        var ground = TakeSketch();
        new GroundModeller(ground, city.Ground, mowing).AddNear(content.Ground);
        var marks = new MarkModeller(ground, city.Ground);
        foreach (var mark in content.Marks) marks.Add(mark);
        foreach (var track in content.Tracks) marks.Add(track);

        MeshSketch houses = TakeSketch(), cloth = TakeSketch(), ledges = TakeSketch();
        var modeller = new BuildingModeller(houses, signs);
        var trimmer = new BuildingTrimmer(houses, signs, cloth, ledges);
        cloth.IsTrim = true;
        var protrusions = houses.Protrusions = cloth.Protrusions = [];
        foreach (var building in content.Buildings)
        {
            houses.IsTrim = false;
            modeller.AddBody(building);
            houses.IsTrim = true;
            trimmer.Trim(building);
        }
        houses.IsTrim = false;
        var things = new ThingModeller(houses, city);
        foreach (var thing in content.Things)
            if (city.Plan.Things[thing.Kind].Prop == null) things.AddPosters(thing);
        string name = $"tile {tile.X} {tile.Z}";
        var models = new TileModels(
            ground.Build($"ground of {name}", surfaces), houses.Build($"houses of {name}", surfaces), cloth.Build($"cloth of {name}", surfaces),
            ground.BuildSolid(), houses.BuildSolid(), cloth.BuildSolid(), ledges.BuildSolid(),
            ObstacleModeller.MakeFurniture(content, city), ObstacleModeller.MakePosts(content, city), [.. protrusions], copies.Prepare(content));
        spareSketches.Push(ground);
        spareSketches.Push(houses);
        spareSketches.Push(cloth);
        spareSketches.Push(ledges);
        return models;
    }

    /// <summary>The posters on a prop, which go when it is knocked over.</summary>
    public Model MakePosters(Thing thing)
    {
        var sketch = TakeSketch();
        new ThingModeller(sketch, city).AddPosters(thing);
        var model = sketch.Build($"posters of {thing.Kind}", surfaces);
        spareSketches.Push(sketch);
        return model;
    }

    /// <summary>
    /// Frees the mesh builders, which are reused from tile to tile so that a tile leaves little garbage. They hold tens of megabytes.
    /// </summary>
    public void FreeSpareMemory()
    {
        while (spareSketches.TryPop(out var sketch)) sketch.Dispose();
    }

    private MeshSketch TakeSketch()
    {
        if (!spareSketches.TryPop(out var sketch)) return new(surfaces.AreDrawn);
        sketch.Clear();
        return sketch;
    }

    /// <summary>The distant model of a patch of tiles, with a cell for each.</summary>
    public Model MakeFar(int patch)
    {
        var sketch = TakeSketch();
        for (int i = 0; i < city.Tiles.Length; i++)
        {
            if (Tile.Of(i).Patch != patch || !surfaces.AreDrawn) continue;
            sketch.Cell = Tile.Of(i).CellInPatch;
            AddFar(sketch, city.Tiles[i]);
        }
        var model = sketch.Build($"patch {patch} from afar", surfaces);
        spareSketches.Push(sketch);
        return model;
    }

    private void AddFar(MeshSketch sketch, TileContent content)
    {
        new GroundModeller(sketch, city.Ground).AddFar(content.Ground);
        var modeller = new BuildingModeller(sketch, signs) { IsDistant = true };
        foreach (var building in content.Buildings) modeller.AddBody(building);
        var things = new ThingModeller(sketch, city);
        foreach (var thing in content.Things)
            if (CityCopies.IsLasting(city.Plan.Things[thing.Kind])) things.AddPosters(thing);
    }
}
