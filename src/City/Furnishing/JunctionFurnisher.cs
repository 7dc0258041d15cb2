using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Paths;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>
/// Places what stands in and round a junction: manholes, drains, plants on its islands, and over the middle of a large one a lantern on wires between
/// masts. The lamps of the streets end at the stop lines and leave the middle dark.
/// </summary>
internal sealed class JunctionFurnisher(BuiltCity city, FreeGround ground)
{
    private const string Lantern = "lamp_span", Mast = "lamp_corner", Wire = "span_wire", Manhole = "manhole", Drain = "drain";

    /// <summary>Setback in metres from which on a junction has a lantern over its middle, and from which on one mast at a corner.</summary>
    private const float WideSetback = 11, MiddlingSetback = 6.5f;

    /// <summary>Height in metres of the wires above the pavement.</summary>
    private const float WireHeight = 8.6f;

    /// <summary>
    /// Distance in metres of a mast from the back of the pavement, since cars cut corners; how far along its street it may move, and its least distance
    /// from the next.
    /// </summary>
    private const float FromWall = 0.35f, MostShift = 9, MastsApart = 14;

    /// <summary>Distance in metres that other lamps keep from a mast.</summary>
    private const float LampsApart = 10;

    /// <summary>Positions of the manholes, from the middle of the junction.</summary>
    private static readonly Vector2[] Manholes = [new(1.4f, 2.2f), new(-3.1f, -1.2f)];

    private readonly List<Vector2> allMasts = [];

    /// <summary>Whether a mast already lights a place.</summary>
    public bool IsLit(Vector2 place) => allMasts.Exists(mast => Vector2.Distance(mast, place) < LampsApart);

    public void Furnish(StreetNode node)
    {
        var arms = node.Arms.Where(arm => arm.Edge.Kind.ForCars && arm.Edge.Street.Level == 0).OrderByDescending(arm => arm.Edge.Kind.HalfWidth).ToList();
        if (arms.Count < 2) return;
        foreach (var off in Manholes) TryOnRoad(new(Manhole, node.At + off, 0));
        foreach (var arm in arms)
            foreach (int side in (int[])[-1, 1])
                TryOnRoad(Thing.Facing(Drain, arm.At(arm.Setback).Beside(side * (arm.Edge.Kind.HalfWidth - city.Plan.Things[Drain].Depth)), arm.Out));
        float setback = arms.Max(arm => arm.Setback);
        // A lane has no room for a mast: whoever takes the corner would hit it.
        arms.RemoveAll(arm => arm.Edge.Kind.Cobbled);
        if (setback > MiddlingSetback && arms.Count > 1) Light(node, arms, isWide: setback > WideSetback);
    }

    private void TryOnRoad(Thing thing) => ground.TryPut(thing with { Lift = -FootWays.KerbHeight }, isByStreet: true);

    private void Light(StreetNode node, List<StreetArm> arms, bool isWide)
    {
        var masts = new List<Vector2>();
        foreach (var arm in arms)
        {
            foreach (int side in (int[])[1, -1])
                if (masts.Count < (isWide ? arms.Count : 1) && TryMast(node, arm, side, masts) is { } mast)
                {
                    masts.Add(mast);
                    break;
                }
        }
        allMasts.AddRange(masts);
        if (!isWide || masts.Count < 2) return;
        ground.Hang(new Thing(Lantern, node.At, 0) with { Lift = WireHeight });
        foreach (var mast in masts) HangWire(node.At, mast);
    }

    private Vector2? TryMast(StreetNode node, StreetArm arm, int side, List<Vector2> others)
    {
        for (float shift = 0; shift < MostShift; shift++)
        {
            var at = arm.At(arm.Setback + shift).Beside(side * (arm.Edge.Kind.HalfCorridor - FromWall));
            if (others.Exists(other => Vector2.Distance(other, at) < MastsApart)) continue;
            if (ground.TryPut(Thing.Facing(Mast, at, node.At - at), isByStreet: true)) return at;
        }
        return null;
    }

    private void HangWire(Vector2 middle, Vector2 mast)
    {
        var wire = Thing.Facing(Wire, (middle + mast) / 2, Lines.Right(mast - middle));
        ground.Hang(wire with { Stretch = Vector2.Distance(middle, mast) / city.Plan.Things[Wire].Width, Lift = WireHeight });
    }
}
