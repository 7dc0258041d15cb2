/*
 * Builds an oval stadium from fixed radii, stretched along one axis by the ratio of the site's
 * depth to its width. Draw lays the paving, then adds the outer bays, the shell, the sectors of
 * the stands, the pitch, the roof letters and the masts. Round parts go through a stretched Draft,
 * while walls and chalk lines use the plain one, which keeps arches and letters in proportion. The
 * parts meet because they share the radius and height constants. OpenTo describes the ground that
 * the gates and the pitch leave open, from the same constants.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Landmarks.Bunks;

/// <summary>
/// Models the stadium: a wide foot, a waist, and a flat top drawn out into a horn. Four gates lead through the stands onto the pitch.
/// </summary>
internal static class Anvil
{
    public const string Shape = "ring";

    /// <summary>
    /// Bays and Sectors must both be divisible by 4, because each finds its gates by a quarter of
    /// its count. Bays 0, 12, 24 and 36 and sectors 0, 6, 12 and 18 both fall on 0, 90, 180 and 270
    /// degrees, so the ways through wall and stands line up.
    /// </summary>
    private const int Bays = 48, Sectors = 24, Rows = 26, SeatGroups = 5;
    private const float FootHeight = 7, WaistHeight = 13, Horn = 30, GateHeight = 6;

    /// <summary>Radii across the short axis; along the long one everything is stretched.</summary>
    private const float PitchRadius = 44, StandsRadius = 67, WaistRadius = 68, FootRadius = 72, RoofInside = 54, RoofRadius = 76;

    private const float StandsHeight = 17, BoardHeight = 1.05f;

    /// <summary>Width in metres of a gate for people.</summary>
    private const float GateWidth = 5;

    private static readonly string[] Sponsors = ["Lullade", "Heave & Ho", "Gullproof Chips", "Pike & Lowe", "Second Wind", "Tuck & Hem", "Brindle"];

    /// <summary>The open ground between the stands: the pitch, and the ways to it.</summary>
    public static Area OpenTo(SitePlan site)
    {
        // Keeps the open oval a metre inside the foot of the stands: 86 m across, and longer by
        // the same ratio as the model. The two boxes cross in the middle and run the whole site,
        // one through each pair of gates.
        const float verge = 1;
        var size = new Vector2(site.Width, site.Depth);
        return Area.Union([
            Area.Ellipse(site.At, new(2 * (PitchRadius - verge), 2 * (PitchRadius - verge) * site.Depth / site.Width), site.Turn),
            Area.Box(site.At, size with { X = GateWidth }, site.Turn), Area.Box(site.At, size with { Y = GateWidth }, site.Turn),
        ]);
    }

    public static void Draw(Draft at, SitePlan site)
    {
        // Just the ratio of the plan counts here, as the radii are fixed. A site of 150 by 180
        // gives 1.2, so the pitch radius of 44 becomes 52.8 along the depth, but doubling both
        // sides would not enlarge the stadium.
        float stretch = site.Depth / site.Width;
        var oval = at.Stretched(1, 1, stretch);
        var white = Finish.Paint(site.Paint).Floodlit;
        // Ends 3 m inside the stands, at the radius and height where the grass begins. Both use
        // the same number of sides, or their edges would not meet.
        oval.Lathe(Finish.Paving, [new(FootRadius + 4, -2), new(FootRadius + 1, 0.06f), new(PitchRadius - 3, 0.06f)], sides: Bays);
        for (int bay = 0; bay < Bays; bay++) DrawBay(at, bay, stretch, site.Name);
        DrawShell(oval, white, site.Height);
        foreach (var (i, sector) in oval.Around(Sectors).Index()) DrawStands(sector, i);
        DrawPitch(at.Up(0.06f), oval);
        // The letters lie on the axis that the stretch leaves alone, so the plain radius is right
        // there.
        foreach (var side in at.Turned(90).Around(2, RoofRadius - 4)) side.Up(site.Height).RoofLetters(Finish.RedLight, site.Name, 7);
        for (int i = 0; i < 8; i++)
        {
            // Starting at 22.5 degrees keeps the eight masts off the axes with the gates. Each is
            // aimed along a line from its foot that comes down to zero height at 0.4 of its
            // distance from the middle.
            var place = Solids.Polar(22.5f + i * 45, RoofInside + 3, site.Height) * new Vector3(1, 1, stretch);
            at.At(place).LightMast(13, place * new Vector3(-0.6f, -1, -0.6f), strength: 0.5f);
        }
    }

    private static void DrawBay(Draft at, int bay, float stretch, string name)
    {
        // Half a bay to either side puts the middle of bay 0 straight ahead. The corners are
        // stretched before the length is measured, so lengths differ round the oval: without
        // stretch a bay is about 9.4 m long, which leaves a gate arch of 6.4 m.
        Vector3 from = Corner(bay - 0.5f), to = Corner(bay + 0.5f);
        float length = Vector3.Distance(from, to);
        // The cross product is level and at right angles to the bay. Swapping from and to would
        // turn the wall's front inwards.
        var wall = at.At((from + to) / 2).Towards(Vector3.Cross(to - from, Vector3.UnitY));
        var arch = Outlines.Arch(length - 3, 5.2f, rise: 1.8f);
        if (bay % (Bays / 4) == 0)
        {
            wall.Ahead(-0.5f).Archway(Finish.Brick, length, FootHeight, 1, arch);
            wall.Fine.Surround(Finish.White, arch, 0.4f, 0.3f);
            wall.At(0, 5.7f, 0.6f).Board(Finish.Red, Finish.WhiteLight, name, 1.1f);
            foreach (float z in (float[])[3, -9]) wall.At(0, 4.5f, z).Glow(18);
        }
        else
        {
            wall.At(0, -2, -0.5f).Box(Finish.Brick, length, FootHeight + 2, 1);
            // Gate bays are multiples of 3 as well, but were dealt with above, so 12 bays get a
            // door and the other 32 a window.
            if (bay % 3 == 0) wall.Door(Outlines.Arch(4, 4.6f, rise: 1.6f), Finish.Flag(bay / 3), Finish.White);
            else wall.Up(1.4f).Window(Outlines.Arch(length - 4, 3.8f, rise: 1.5f), Finish.White, Finish.LitGlass, Finish.Iron);
        }
        // One pier and one flag per bay, at its far corner; the near corner belongs to the bay
        // before.
        wall.At(length / 2, -2, 0).Box(Finish.White, 1.1f, FootHeight + 2.4f, 1.2f);
        wall.Fine.At(length / 2, FootHeight + 0.4f, 0).FlagPole(Finish.Flag(bay), 5);

        Vector3 Corner(float number) => Solids.Polar(number * 360 / Bays, FootRadius) * new Vector3(1, 1, stretch);
    }

    private static void DrawShell(Draft oval, Finish white, float height)
    {
        const float fascia = 2.2f;
        int columns = oval.IsNear ? 2 * Bays : Bays;
        // This collar is wider than the waist, so Band would pull it out into the horn. Lathe
        // keeps it round, above the foot wall.
        oval.Lathe(white,
            [new(FootRadius + 0.4f, FootHeight - 0.5f), new(FootRadius + 0.4f, FootHeight), new(WaistRadius, FootHeight + 2)], sides: columns);
        oval.Lathe(Finish.LitGlass, [new(WaistRadius, FootHeight + 2), new(WaistRadius, WaistHeight)], sides: columns);
        // The curve leaves the waist upright, as its second point lies straight above the first.
        // The bands below go on from its end, over the roof and down to the top of the stands,
        // each starting where the last stopped. The height must exceed 21 m, or the slate wall
        // would run upwards.
        var flare = Outlines.Curve(new(WaistRadius, WaistHeight), new(WaistRadius, height - 7), new(RoofRadius, height - fascia));
        Band(white, flare);
        Band(Finish.Red.Floodlit, [flare[^1], new(RoofRadius, height)]);
        Band(Finish.Steel, [new(RoofRadius, height), new(RoofInside, height)]);
        Band(Finish.WhiteLight, [new(RoofInside, height), new(RoofInside, height - 0.5f)]);
        Band(white, [new(RoofInside, height - 0.5f), new(StandsRadius, height - 4)]);
        Band(Finish.Slate, [new(StandsRadius, height - 4), new(StandsRadius, StandsHeight)]);
        for (int bay = 0; bay < Bays; bay++)
        {
            float degrees = (bay + 0.5f) * 360 / Bays;
            // Ribs pass through Drawn like the skin, or they would part from it at the horn. They
            // stand at the middle of each bay, and the posts of the glazing half a bay away.
            oval.Fine.Tube(Finish.Steel, [Solids.Polar(degrees, WaistRadius, FootHeight), .. flare.Select(point => Drawn(point, degrees))], 0.7f);
            oval.Fine.Beam(Finish.White, Drawn(new(RoofRadius, height), degrees), Drawn(new(RoofInside, height), degrees), 0.3f);
            oval.Fine.Turned(bay * 360f / Bays).At(0, FootHeight + 2, WaistRadius).Post(Finish.Steel, 0.25f, WaistHeight - FootHeight - 2);
        }

        // One column more than the count brings the last one to 360 degrees, back on the first,
        // which closes the ring.
        void Band(Finish finish, Vector2[] profile)
            => oval.Skin(finish, profile.Length, columns + 1, (row, column) => Drawn(profile[row], column * 360f / columns));
    }

    /// <summary>Stretches what lies outside the waist into the horn, straight ahead.</summary>
    private static Vector3 Drawn(Vector2 point, float degrees)
    {
        // The share is 1 straight ahead and falls to 0 at 38 degrees to either side. At 19 degrees
        // it is 0.5 to the power 2.2, about 0.22, which moves the roof's edge out by 6.5 m. It
        // needs an InverseLerp held between 0 and 1, since Pow gives NaN for a negative base with
        // such an exponent.
        float aside = MathF.Abs(Numbers.TurnBetween(0, degrees)), share = MathF.Pow(Numbers.InverseLerp(38, 0, aside), 2.2f);
        return Solids.Polar(degrees, point.X + Horn * share * Numbers.InverseLerp(WaistRadius, RoofRadius, point.X), point.Y);
    }

    private static void DrawStands(Draft sector, int number)
    {
        const float degrees = 360f / Sectors;
        bool isGate = number % (Sectors / 4) == 0;
        // Over a gate the lower rows are left out: 26 * 6 / 17 is cut to 9, whose edge lies at
        // about 5.9 m. A plain sector starts at row 0.
        int first = isGate ? (int)(Rows * GateHeight / StandsHeight) : 0;
        var seats = Finish.Flag(number % 3).Darker(0.9f).Floodlit;
        (sector.IsNear ? sector.Unseen : sector).Lathe(seats, [Row(Rows), Row(first)], degrees, sides: 3);
        // Steps and seats are built for near sectors; further off the plain slope above has to do.
        for (int row = first; row < Rows && sector.IsNear; row++)
        {
            Vector2 low = Row(row), high = Row(row + 1), middle = (low + high) / 2;
            // The riser stands halfway, so each step is flat for 0.44 m, climbs 0.65 m and is flat
            // again up to the next row's start.
            Vector2[] step = [high, middle with { Y = high.Y }, middle with { Y = low.Y }, low];
            sector.Fine.Lathe(Finish.Concrete, step, degrees, sides: 3);
            for (int group = 0; group < SeatGroups; group++)
            {
                // Seats of three paints in no order, as the club bought them, with an aisle at the edge of every sector.
                int luck = (31 * number + 17 * row + 7 * group + row * group) % 7;
                // The number comes from sector, row and group, so a seat keeps its paint whenever
                // it is drawn. Sector 1, row 2, group 3 gives 92 % 7 = 1, a darker one.
                var paint = luck switch { 0 => Finish.White.Floodlit, 1 or 2 => seats.Darker(0.72f), _ => seats };
                // Seats fill 13.4 of the sector's 15 degrees, and the remaining 1.6 make the
                // aisle, half on each side. The five groups are centred at -5.36 to 5.36 degrees,
                // with 0.12 between them.
                sector.Fine.Up(0.12f).Turned((group - (SeatGroups - 1) / 2f) * (degrees - 1.6f) / SeatGroups).Lathe(paint,
                    [high - Vector2.UnitX * 0.05f, step[1] - Vector2.UnitX * 0.1f, step[1] - new Vector2(0.1f, 0.3f)],
                    (degrees - 1.6f) / SeatGroups - 0.12f, sides: 1);
            }
        }
        if (!isGate)
        {
            // Whoever paid for a board is read from the stands opposite.
            var board = sector.Loose.Ahead(PitchRadius - 0.2f).Turned(180);
            // Twice the radius times the tangent of half the angle is the side of a polygon round
            // the pitch: 11.6 m, less 0.5 as a gap between boards.
            board.Box(Finish.Flag(number + 1).Darker(0.95f), 2 * PitchRadius * MathF.Tan(float.DegreesToRadians(degrees / 2)) - 0.5f, BoardHeight, 0.12f);
            // White letters would vanish on a white board, so that one gets blue. The remainder
            // starts the sponsors again after the last.
            board.At(0, 0.16f, 0.06f).Letters(Finish.Flag(number + 1) == Finish.White ? Finish.Blue : Finish.White, Sponsors[number % Sponsors.Length], 0.72f);
            return;
        }
        // A ceiling from the first row out to the inner face of the foot wall, with a wall along
        // either edge of the sector, encloses the way through the gate.
        sector.Lathe(Finish.Concrete, [Row(first), new(FootRadius - 1, Row(first).Y)], degrees, sides: 3);
        foreach (var side in sector.BothSides())
            side.Turned(degrees / 2 - 90).Slab(Finish.Concrete,
                [new(PitchRadius, 0), new(FootRadius - 1, 0), new(FootRadius - 1, Row(first).Y), Row(first)], 0.4f);

        // Row 0 is the edge of the pitch and row 26 the top of the stands, where the slate band of
        // the shell ends. The cast prevents a division of integers, which would put every lower
        // row at 0.
        static Vector2 Row(int row) => Vector2.Lerp(new(PitchRadius, 0.06f), new(StandsRadius, StandsHeight), row / (float)Rows);
    }

    private static void DrawPitch(Draft at, Draft oval)
    {
        const float width = 48, length = 72, line = 0.25f, goal = 7.3f, bar = 2.44f;
        var grass = new Finish(Surfaces.Grass, PaintColour.Parse("#5c8a44"));
        oval.Lathe(grass, [new(PitchRadius - 3, 0.06f), new(0, 0.06f)], sides: Bays);
        // Six stripes of 6 m with gaps as wide. The shift by 3 m makes the pattern fill the 72 m
        // exactly, with a dark stripe at one end and a light one at the other.
        foreach (var stripe in at.Turned(90).Row(6, length / 6)) stripe.Right(length / 24).Patch(grass.Darker(0.86f), length / 12, width);
        var chalk = at.Fine.Up(0.04f);
        chalk.Patch(Finish.White, width, line);
        chalk.Up(0.04f).Lathe(Finish.White, [new(7, 0), new(7 - line, 0)]);
        // Each turn draws one sideline, one goal line and one penalty area, so the two halves make
        // up the whole pitch.
        foreach (var end in chalk.Around(2))
        {
            end.Right(width / 2).Patch(Finish.White, line, length);
            end.Ahead(length / 2).Patch(Finish.White, width, line);
            end.Ahead(length / 2 - 11).Patch(Finish.White, 26, line);
            foreach (var side in end.Ahead(length / 2 - 5.5f).Row(2, 26)) side.Patch(Finish.White, line, 11);
        }
        foreach (var end in at.Fine.Around(2, length / 2))
            foreach (var corner in end.Row(2, width))
            {
                corner.Post(Finish.White, 0.05f, 1.6f);
                corner.Up(1.2f).Sheet(Finish.Red, [Vector3.Zero, new(0.5f, 0.2f, 0), new(0, 0.4f, 0)]);
            }
        foreach (var end in at.Small.Around(2, length / 2)) end.Surround(Finish.White, Outlines.Rectangle(goal, bar), 0.14f, 0.14f);
        // Thirteen cords make twelve gaps, so the outer ones hang at the posts. They slope from
        // the bar to the ground 2 m behind.
        foreach (var end in at.Fine.Around(2, length / 2))
            foreach (var net in end.Row(13, goal / 12)) net.Beam(Finish.White, new(0, bar, 0), new(0, 0, 2), 0.025f);
    }
}
