/*
 * Turns drawing callbacks into finished structures and holds the helpers for the city that
 * drawings share. Make runs a callback against a near and then a far drawing, and Join packs both
 * results into one model with two levels of detail. What is solid and what is fitted come from the
 * near drawing alone.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Models;
using Halyard.Game.Mission.World.City.Paths;

namespace Halyard.Game.Mission.World.City.Look.Structures;

/// <summary>Makes structures of drawings. Each is drawn twice: in full, and plainly for the view from afar. Any thread may call it.</summary>
internal sealed class Workshop(CityContent city, Surfaces surfaces)
{
    public CityContent City => city;

    public OpenGround OpenGround { get; } = new(city);

    public Clearways Ways { get; } = new(city);

    public ShopSigns ShopSigns { get; } = new(city.Plan);

    /// <summary>
    /// The callback runs twice, so it must bear repeating. The near run comes first because the far
    /// drawing takes over its IsFloodlit.
    /// </summary>
    public Structure Make(string name, Matrix4x4 frame, Action<Draft> draw)
    {
        var near = new Drawing(this, isNear: true);
        draw(new(near, frame));
        var far = new Drawing(this, isNear: false) { IsFloodlit = near.IsFloodlit };
        draw(new(far, frame));
        var model = near.Sketch.IsEmpty ? null : Join(near.Sketch.Build(name, surfaces), far.Sketch.IsEmpty ? null : far.Sketch.Build(name, surfaces));
        return new(name, model, near.Sketch.BuildSolid(), near.Fittings);
    }

    /// <summary>The nearest point on the middle line of any bridge or pier, as seen from above.</summary>
    public Vector3 NearestDeck(Vector3 place)
    {
        // Without any deck the place itself comes back.
        var (nearest, least) = (place, float.MaxValue);
        foreach (var deck in city.Decks)
        {
            var line = Array.ConvertAll(deck.Line, point => new Vector2(point.X, point.Z));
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
        // The far materials are appended to the near ones, so their indices move up: after 3 near
        // materials, far material 1 becomes 4.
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
