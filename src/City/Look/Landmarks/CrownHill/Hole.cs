/*
 * Builds a round pit with a spiral ramp, and answers where one can walk in it and how deep one is
 * there. Drawing, walkable area and depth are worked out separately from the same constants, so a
 * change to the ramp, landing or winch has to hold in WaysOf, DepthAt and the Draw methods alike.
 * Angles of the ramp count from the bearing of the gate: the landing lies from -9 to 0 degrees,
 * the ramp from 0 to 300. Draw works at the level of the rim and passes the depth on to the parts
 * that reach the floor, while the fence is drawn by a call of its own.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look.Landmarks.CrownHill;

/// <summary>
/// Models the pit where the top of the hill was: a white fence, floodlights, half a villa, and the way down to the winch that did it.
/// </summary>
internal static class Hole
{
    public const string Shape = "fence";

    private const float PitRadius = 44, RampWidth = 4, RampDegrees = 300, GateBearing = 30;
    private const int Panels = 96;

    /// <summary>
    /// Width in degrees of the planks between the rim and the ramp, and gap in metres between the ramp's inner edge and the floor far below.
    /// </summary>
    private const float Landing = 9, Gap = 0.8f;

    /// <summary>
    /// Used for both the drawn base and the hole it leaves in the walkable area, so that they stay
    /// in line.
    /// </summary>
    private const float WinchBearing = 20;
    private static readonly Vector2 WinchBase = new(22, 20);

    /// <summary>The layers of the hill from the top down, with their fractions of its depth.</summary>
    public static (string Colour, float Down)[] Strata { get; } =
        [("#4a3826", 0.06f), ("#a5794a", 0.24f), ("#c9b48c", 0.33f), ("#8f5a3a", 0.58f), ("#b9a98f", 0.66f), ("#6f6a66", 1.04f)];

    /// <summary>
    /// The ramp's inner edge, 39 m from the middle. Its outer edge is at 43 m, where the wall of
    /// earth stands.
    /// </summary>
    private static float RampInside => PitRadius - 1 - RampWidth;

    /// <summary>The walkable area: through the gate, over the landing, down the ramp, and all round the winch.</summary>
    public static Area WaysOf(SitePlan site)
    {
        // Walkers keep 0.3 m from both edges of the ramp. The foot goes on for 45 degrees on the
        // level, and its inner edge at 37.4 m overlaps the floor's disc of 38.2 m. That is the one
        // link between ramp and floor, as elsewhere a gap of 1.1 m parts them.
        const float railing = 0.3f, foot = RampDegrees + 45;
        // Points in the gate's own frame, x across and y outwards. The way bends to negative x
        // because the landing lies on that side: (-6, 46) is at about -7.4 degrees, within its 9.
        Vector2[] gate = [new(-1.6f, 62), new(1.6f, 62), new(1.6f, 54), new(0, 46), new(-6, 46), new(-1.6f, 54)];
        return Area.Union([
            Area.Of(gate.Select(point => Spot(GateBearing + float.RadiansToDegrees(MathF.Atan2(point.X, point.Y)), point.Length()))),
            Sector(-Landing, 0, PitRadius + 6), Sector(-0.1f, RampDegrees, PitRadius - 1 - railing),
            Sector(RampDegrees - 0.1f, foot, PitRadius - 1 - railing, RampInside - 2 * Gap),
            Area.Disc(site.At, RampInside - Gap).Without(Area.Box(site.At, WinchBase, WinchBearing)),
        ]);

        Area Sector(float from, float to, float outer, float? inner = null)
        {
            // Goes along the outer arc and back along the inner one, so that the outline doesn't
            // cross itself. Sectors start 0.1 degrees early to overlap the one before, so that the
            // union has no seam.
            var angles = Enumerable.Range(0, 31).Select(i => GateBearing + float.Lerp(from, to, i / 30f)).ToArray();
            return Area.Of([.. angles.Select(angle => Spot(angle, outer)), .. angles.Reverse().Select(angle => Spot(angle, inner ?? RampInside + railing))]);
        }

        // The pattern always matches and merely names the point, whose x and z become x and y on
        // the plan.
        Vector2 Spot(float degrees, float radius) => Solids.Polar(degrees, radius) is var spot ? site.At + new Vector2(spot.X, spot.Z) : default;
    }

    /// <summary>Depth of the walkable area at a position, as a fraction of the pit's; null outside of it.</summary>
    public static float? DepthAt(SitePlan site, Vector2 place)
    {
        var way = place - site.At;
        if (way.Length() > PitRadius) return null;
        // Degrees past the gate, from 0 up to 360. The bearing less 30 can be as low as -210, and
        // adding 720 keeps the remainder from being negative.
        float turn = (float.RadiansToDegrees(MathF.Atan2(way.X, way.Y)) - GateBearing + 720) % 360;
        // The floor and the level foot count as 1, the landing as 0, with a degree to spare before
        // it. On the ramp the depth grows evenly: at bearing 180 the turn is 150, which gives 0.5.
        return way.Length() < RampInside || turn is > RampDegrees and < 360 - Landing - 1 ? 1 : turn <= RampDegrees ? turn / RampDegrees : 0;
    }

    public static void Draw(Draft at, SitePlan site)
    {
        // The ground in the middle is the floor of the pit, below this frame, so the sign is
        // turned to get a positive depth.
        float deep = -at.Ground(Vector3.Zero).Y;
        DrawGate(at.Turned(GateBearing).Ahead(site.Width / 2), site);
        DrawWall(at, deep);
        DrawRamp(at.Turned(GateBearing), deep);
        // Aims 30.8 m back towards the middle from masts at 48.5 m, so the light falls about 17.7
        // m from the centre of the floor.
        foreach (var mast in at.Around(6, PitRadius + 4.5f)) mast.LightMast(18, new(0, -deep, -PitRadius * 0.7f), strength: 0.22f);
        // The second turn makes the villa's open side look back into the pit.
        HalfVilla.Draw(at.Turned(-35).Ahead(PitRadius + 0.5f).Turned(180));
        DrawWinch(at.Up(-deep).Turned(WinchBearing));
    }

    /// <summary>The fence round the pit, which is no part of it because the camera looks through.</summary>
    public static void DrawFence(Draft at, SitePlan site)
    {
        var (paint, length, height) = (Finish.Paint(site.Paint), PanelOf(site), site.Height);
        foreach (var (i, panel) in at.Turned(GateBearing).Around(Panels, site.Width / 2).Index())
        {
            // Comes before the test below, so that posts stand on both sides of the gate and of
            // other gaps. Panel 0 is the gate, since the ring starts at its bearing.
            panel.Fine.At(length / 2, -1, 0).Box(paint, 0.26f, height + 1.2f, 0.26f);
            if (i == 0 || panel.WouldBlock(new(-length / 2, 0, 0), new(length / 2, 0, 0), 0.3f, height)) continue;
            panel.Unseen.Box(paint, length, height, 0.15f);
            foreach (float share in (float[])[0.25f, 0.75f]) panel.Fine.At(0, height * share, -0.06f).Box(paint, length, 0.16f, 0.08f);
            // Fewer pickets from afar, but wider ones: the width is 0.6 of the spacing, so the
            // fence looks equally dense.
            int pickets = at.IsNear ? 11 : 3;
            foreach (var picket in panel.Loose.Up(-0.3f).Row(pickets, length / pickets))
                picket.Sheet(paint, Picket(length / pickets * 0.6f, height + 0.3f));
            if (i % 12 == 2) panel.At(0, 1.4f, 0.05f).Board(Finish.White, Finish.Brass, "Vane & Vane", 0.36f);
        }

        static Vector3[] Picket(float wide, float high)
            => [new(-wide / 2, 0, 0), new(wide / 2, 0, 0), new(wide / 2, high - 0.2f, 0), new(0, high, 0), new(-wide / 2, high - 0.2f, 0)];
    }

    /// <summary>
    /// Side of a polygon whose sides touch the circle in their middles, so that neighbouring panels
    /// meet at the corners. A width of 120 m gives about 3.93 m.
    /// </summary>
    private static float PanelOf(SitePlan site) => site.Width * MathF.Tan(MathF.PI / Panels);

    private static void DrawGate(Draft gate, SitePlan site)
    {
        float length = PanelOf(site);
        gate.Up(site.Height + 0.2f).Board(Finish.Red, Finish.White, "The Hole", 0.55f);
        gate.At(-length - 1, 0, -2.6f).Booth(Finish.Paint("#646b48"));
        gate.Fine.Beam(Finish.Red, new(length / 2, 1, 0.6f), new(0.6f, 4.2f, 0.6f), 0.12f);
        gate.At(0, 4, 3).Glow(16);
    }

    /// <summary>The wall, cut as with a knife, through drains and all.</summary>
    private static void DrawWall(Draft at, float deep)
    {
        const int columns = 64;
        // Ends at the wall's radius and at height 0.05, the same as Depth gives for layer -1, so
        // rim and wall join.
        Vector2[] trampledRim = [new(PitRadius + 4.5f, -0.1f), new(PitRadius + 4, 0.05f), new(PitRadius - 1, 0.05f)];
        at.Lathe(new(Surfaces.Earth, PaintColour.Parse(Strata[0].Colour)), trampledRim, sides: columns);
        for (int i = 0; i < Strata.Length; i++)
        {
            // A copy for the lambda, since the loop's own variable goes on changing. Row 0 is the
            // bottom of the layer above and row 1 that of this layer, so neighbours share their
            // edge. UpperHalyard.DrawRoot takes its colours from Strata by index as well and needs
            // six of them.
            int layer = i;
            at.Skin(new(Surfaces.Earth, PaintColour.Parse(Strata[i].Colour)), 2, columns + 1,
                (row, column) => Solids.Polar(column * 360f / columns, PitRadius - 1, Depth(layer + row - 1, column * MathF.Tau / columns)));
        }
        // The pipes start 1 m behind the wall. Their bore ends at 1.05 m, so the plate that closes
        // it lies just in front of the earth.
        foreach (var (i, drain) in at.Fine.Turned(11).Around(7, PitRadius).Index())
            drain.Up(-2 - i % 3).Tipped(-90).Lathe(Finish.Brick, [new(0.6f, 0), new(0.6f, 1.8f), new(0.45f, 1.8f), new(0.45f, 1.05f), new(0, 1.05f)]);

        float Depth(int layer, float angle)
        {
            // Whole numbers of waves, 3 and 7, make the last column meet the first. The folds move
            // an edge by up to 0.8 m.
            float folds = 0.5f * MathF.Sin(3 * angle + layer) + 0.3f * MathF.Sin(7 * angle);
            return layer < 0 ? 0.05f : folds - deep * Strata[layer].Down;
        }
    }

    private static void DrawRamp(Draft at, float deep)
    {
        const int props = 24;
        float inner = RampInside;
        // The sweep is centred on its frame, so half of it back covers -9 to 0 degrees and ends
        // where the ramp begins.
        at.Turned(-Landing / 2).Lathe(Finish.Planks,
            [new(PitRadius, -0.3f), new(PitRadius, 0.07f), new(inner, 0.07f), new(inner, -0.3f), new(PitRadius, -0.3f)], Landing);
        at.Railing(Finish.Amber, Solids.Polar(-Landing, PitRadius - 1), Solids.Polar(-Landing, inner), Solids.Polar(0, inner));
        at.Spiral(Finish.Planks, Finish.Amber, inner, inner, -RampWidth - 0.3f, deep, RampDegrees);
        for (int i = 0; i < props; i++)
        {
            // Follows the slope 0.3 m below the planks: prop 12 stands at 150 degrees and half the
            // depth. The props go on 1 m into the floor.
            var top = Solids.Polar(i * RampDegrees / props, inner + 0.2f, -i * deep / props - 0.3f);
            at.Beam(Finish.Amber, top, top with { Y = -deep - 1 }, 0.3f);
            at.Fine.Beam(Finish.Amber, top - Vector3.UnitY * 3, Solids.Polar(i * RampDegrees / props, PitRadius - 1, top.Y), 0.16f);
            at.At(top).Up(1.6f).Bulb(Finish.WarmLight);
        }
        BoardUp(at, deep);
    }

    /// <summary>Closes the wedge below the ramp's foot, in which somebody who was thrown there would be stuck.</summary>
    private static void BoardUp(Draft at, float deep)
    {
        const int boards = 9;
        // Closes the last 36 degrees, where the ramp is less than 12% of the depth above the
        // floor. One sheet shuts the high end across the ramp, nine of 4 degrees each its inner
        // side, and the wall does the rest.
        const float from = RampDegrees - 36, width = (RampDegrees - from) / boards;
        Close(Below(from, PitRadius - 1), Below(from, RampInside));
        for (int i = 0; i < boards; i++) Close(Below(from + i * width, RampInside), Below(from + (i + 1) * width, RampInside));

        Vector3 Below(float degrees, float radius) => Solids.Polar(degrees, radius, -deep * degrees / RampDegrees);

        void Close(Vector3 a, Vector3 b) => at.Sheet(Finish.Planks, [a, b, b with { Y = -deep - 0.2f }, a with { Y = -deep - 0.2f }]);
    }

    private static void DrawWinch(Draft floor)
    {
        const float axle = 8, drum = 4.5f, length = 14, gear = 7;
        const int turns = 11, teeth = 28;
        floor.Up(-1).Box(Finish.Concrete, WinchBase.X, 1.3f, WinchBase.Y);
        foreach (var side in floor.BothSides())
        {
            side.Right(length / 2 + 2).Turned(90).Slab(Finish.Amber, [new(-8, 0), new(8, 0), new(2, axle + 1.6f), new(-2, axle + 1.6f)], 1.2f);
            var wheel = side.At(length / 2, axle, 0).Rolled(90);
            wheel.Cylinder(Finish.Iron, gear, 0.9f);
            wheel.Cylinder(Finish.Silver, 1, 3.2f);
            // The teeth reach 7.6 m from an axle at 8 m, so they pass 0.4 m above the floor and
            // just clear the base, whose top is at 0.3 m. A larger gear needs a higher axle.
            foreach (var tooth in wheel.Loose.Around(teeth, gear)) tooth.Box(Finish.Iron, 0.8f, 0.88f, 1.2f);
        }
        foreach (var cheek in floor.Up(2).Turned(90).Around(2, length / 2 + 2.6f)) cheek.Letters(Finish.Iron, "Vane & Vane", 1.2f);
        floor.At(-length / 2, axle, 0).Rolled(90).Cylinder(Finish.Iron, drum, length);
        // Eleven hoops, as thick as they are apart, cover the drum from end to end.
        foreach (var turn in floor.Loose.Up(axle).Row(turns, length / turns)) turn.Rolled(90).Hoop(Finish.Silver, drum, length / turns);
        // The end of the last rope still points at the sky.
        var end = Outlines.Curve(new(drum, axle), new(drum, 18), new(drum + 3, 26), new(drum - 1, 33));
        floor.Loose.Turned(-90).Hawser(end.At(0), thick: 1.2f, Finish.Silver);
        // The golden angle spreads the sacks without rows. The least distance of 16 m clears the
        // corners of the base, which are 14.9 m from the middle.
        for (int i = 0; i < 30; i++) floor.At(Solids.Polar(i * Solids.GoldenAngle, 16 + i % 7 * 2.5f)).Turned(i * 50).Sack();
        foreach (var crate in floor.At(3, 0, 16).Turned(20).Row(3, 2.4f)) crate.Crate(1.8f);
    }
}
