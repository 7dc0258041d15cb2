/*
 * Finds the corner of a row house where two long street walls meet and models a round turret above
 * it. On makes the choice from the plan alone and gives null where no corner fits; Add then turns
 * wall, window band, cornice and roof as rings about one axis, stacked upwards from the top of the
 * building. FlatRoofTrimmer asks On as well, to keep roof equipment out of the turret's circle.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look.Houses;

/// <summary>A round turret on the roof where a house turns the corner from one street into the next. It ends the street's row and is seen from afar.</summary>
internal readonly record struct CornerTurret(Building Building, Vector2 Middle)
{
    public const float Radius = 2.7f;

    /// <summary>Shortest wall in metres to each side of the corner, and the largest cosine of the angle between them.</summary>
    private const float ShortestWall = 6, LargestCosine = 0.6f;

    private const int Sides = 12, SidesFromAfar = 6;

    public static CornerTurret? On(Building building)
    {
        int count = building.Corners.Length;
        if (building.Form != BuildingForm.Row || !FrontStyles.Of(building.Facade).HasTurrets) return null;
        for (int i = 0; i < count; i++)
        {
            if (!IsFront(i)) continue;
            // Short walls round the corner off.
            int next = (i + 1) % count;
            while (next != i && building.Walls[next] == WallUse.Street && !IsFront(next)) next = (next + 1) % count;
            // The search has come back to its own wall, or has stopped at one that is not on the
            // street or is too short to count.
            if (next == i || !IsFront(next)) continue;
            WallFrame one = building.FrameOf(i), other = building.FrameOf(next);
            // A dot product of 0.6 means a turn of about 53 degrees, so flatter bends are passed
            // over and a right angle, with 0, is taken. The cross product rejects walls that turn
            // the other way.
            if (Vector2.Dot(one.Outwards, other.Outwards) > LargestCosine || Lines.Cross(one.Along, other.Along) < 0) continue;
            // Where short walls lie between the two fronts, this is the midpoint of the gap they
            // fill.
            var corner = (one.To + other.From) / 2;
            // The axis lies 3.1 m inwards along the bisector. At a right angle that is about 2.2 m
            // from each wall, so the turret juts out roughly half a metre.
            return new(building, corner - Vector2.Normalize(one.Outwards + other.Outwards) * (Radius + 0.4f));
        }
        return null;

        bool IsFront(int wall) => building.Walls[wall] == WallUse.Street && building.FrameOf(wall).Length > ShortestWall;
    }

    public void Add(MeshSketch sketch, bool isDistant)
    {
        const float sill = 1.1f, lintel = 2.9f, eaves = 3.5f;
        bool isDome = Building.RoofHeight == 0;
        // Over a pitched roof the windows start half the roof's height further up, or the slope
        // would cover them: a roof of 4 m gives a foot of 2 and a top of 5.5.
        float foot = isDome ? 0 : Building.RoofHeight * 0.5f, top = foot + eaves;
        var at = new Vector3(Middle.X, Building.Top, Middle.Y);
        // Profile points are distance from the axis and height above the building's top. The wall
        // starts 0.3 m below that top, so no gap shows at the joint.
        Turn(Building.Wall, [new(Radius, -0.3f), new(Radius, foot + sill)]);
        Turn(PaintColour.Parse("#34506a"), [new(Radius - 0.15f, foot + sill), new(Radius - 0.15f, foot + lintel)]);
        Turn(Paints.White, [new(Radius - 0.15f, foot + lintel), new(Radius + 0.35f, foot + lintel + 0.25f), new(Radius + 0.35f, top)]);
        for (int i = 0; i < Sides && !isDistant; i += 2)
        {
            var aside = Lines.Polar(i * MathF.Tau / Sides) * (Radius - 0.1f);
            Vector3 post = at + new Vector3(aside.X, foot + sill, aside.Y), up = new(0, lintel - sill, 0);
            Bodies.Beam(sketch, Surfaces.Paint, Paints.White.Light, post, post + up, 0.3f, 0.3f);
        }
        float tip = top + (isDome ? 2.6f : 4.6f);
        Turn(Building.Tint, isDome
            ? [new(Radius + 0.35f, top), new(Radius, top + 1.1f), new(Radius * 0.62f, top + 2.1f), new(0, tip)]
            : [new(Radius + 0.35f, top), new(Radius * 0.45f, top + 2.3f), new(0, tip)]);
        Bodies.Beam(sketch, Surfaces.Paint, Paints.White.Light, at + new Vector3(0, tip - 0.2f, 0), at + new Vector3(0, tip + 2.2f, 0), 0.16f, 0.05f);

        void Turn(PaintColour colour, ReadOnlySpan<Vector2> profile)
            => Bodies.Lathe(sketch, Surfaces.Paint, colour.Light, at, profile, isDistant ? SidesFromAfar : Sides);
    }
}
