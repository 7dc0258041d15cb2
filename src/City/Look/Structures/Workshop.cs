using System.Collections.Concurrent;
using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.City.Look.Structures;

/// <summary>
/// Builds structures from their drawings. Each is drawn twice: in full, and simplified for the view from afar. Any thread may call it. What moves on a
/// structure keeps its workshop for good, so whoever made it disposes it, and with it the memory of its mesh builders.
/// </summary>
internal sealed class Workshop(CityContent city, Surfaces surfaces) : IDisposable
{
    private readonly ConcurrentBag<MeshSketch> spareSketches = [];
    private readonly Vector2[][] deckLines = Array.ConvertAll(city.Decks,
        deck => Array.ConvertAll(deck.Line, point => new Vector2(point.X, point.Z)));

    public CityContent City => city;

    public FootingFinder Footings { get; } = new(city);

    public Clearways Ways { get; } = new(city);

    public ShopSigns ShopSigns { get; } = new(city.Plan);

    public Structure Make(string name, Matrix4x4 frame, Action<Draft> draw)
    {
        var sketch = spareSketches.TryTake(out var spare) ? spare : new(surfaces.AreDrawn);
        var near = new Drawing(this, sketch, isNear: true);
        var (full, solid) = Draw(near);
        var (plain, _) = full == null ? default : Draw(new(this, sketch, isNear: false) { IsFloodlit = near.IsFloodlit });
        spareSketches.Add(sketch);
        return new(name, full == null ? null : Join(full, plain), solid, near.Fittings, near.Glows);

        (Model?, SolidMesh?) Draw(Drawing drawing)
        {
            sketch.Clear();
            draw(new(drawing, frame));
            return (sketch.IsEmpty ? null : sketch.Build(name, surfaces), sketch.BuildSolid());
        }
    }

    public void Dispose()
    {
        while (spareSketches.TryTake(out var sketch)) sketch.Dispose();
    }

    /// <summary>The nearest point on the centre line of any bridge or pier, as seen from above.</summary>
    public Vector3 NearestDeck(Vector3 place)
    {
        var (nearest, least) = (place, float.MaxValue);
        foreach (var (deck, line) in city.Decks.Zip(deckLines))
        {
            var (along, away) = Lines.Nearest(line, new(place.X, place.Z));
            if (away >= least) continue;
            var spot = Lines.At(line, along).Point;
            (nearest, least) = (new(spot.X, deck.HeightAt(along / Lines.Length(line)), spot.Y), away);
        }
        return nearest;
    }

    private static Model Join(Model near, Model? far)
    {
        var plain = far?.Parts[0].Levels[0] ?? Mesh.Nothing;
        if (far != null) plain.Parts = Array.ConvertAll(plain.Parts, part => part with { Material = part.Material + near.Materials.Length });
        return new()
        {
            Name = near.Name,
            Nodes = near.Nodes,
            Parts = [near.Parts[0] with { Levels = [near.Parts[0].Levels[0], plain] }],
            Materials = [.. near.Materials, .. far?.Materials ?? []],
            Bounds = near.Bounds,
        };
    }
}
