using System.Collections.Concurrent;
using Halyard.City;
using Halyard.City.Look;
using Halyard.Engine.Models;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>
/// The models and colliders of the city's tiles, for all stepped games of the program. PERF: tests and scripts enter the city again and again, and to build what
/// is seen from there takes a third of their time. A player enters it once, and keeps only what is near him.
/// </summary>
internal sealed class SharedScenery
{
    // Where nobody looks, the models are empty.
    private readonly ConcurrentDictionary<(int Tile, bool IsDrawn), Lazy<TileModels>> tiles = new();
    private readonly ConcurrentDictionary<(int Patch, bool IsDrawn), Lazy<Model>> patches = new();
    private readonly ModelStock stock = new();

    private SharedScenery() { }

    public static SharedScenery Of(CityContent city) => city.Derive(static _ => new SharedScenery());

    /// <summary>A tile as <see cref="TileModeller.MakeNear"/> makes it, with the materials and things of one game.</summary>
    public TileModels Near(Tile tile, TileModeller modeller, Surfaces surfaces, TileThings things)
    {
        var known = tiles.GetOrAdd((tile.Index, surfaces.AreDrawn), _ => new(() => Keep(modeller.MakeNear(tile)))).Value;
        return known with { Ground = For(known.Ground, surfaces), Houses = For(known.Houses, surfaces), Cloth = For(known.Cloth, surfaces), Things = things };
    }

    /// <summary>A patch as <see cref="TileModeller.MakeFar"/> makes it, with the materials of one game.</summary>
    public Model Far(int patch, TileModeller modeller, Surfaces surfaces)
        => For(patches.GetOrAdd((patch, surfaces.AreDrawn), _ => new(() => stock.Keep(modeller.MakeFar(patch)))).Value, surfaces);

    private static Model For(Model model, Surfaces surfaces) => model.CopyFor(material => surfaces[material.Name]);

    private TileModels Keep(TileModels made)
        => made with { Ground = stock.Keep(made.Ground), Houses = stock.Keep(made.Houses), Cloth = stock.Keep(made.Cloth), Things = new([], []) };
}
