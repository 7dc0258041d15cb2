/*
 * Builds the market hall from a site plan: floor, arcades, stalls, ceiling, outer stairs and
 * everything on the roof. Draw turns the site frame a quarter and hands each helper a frame
 * already moved into place, so a helper measures from its own origin, such as the roof surface or
 * the foot of a stall. The methods share constants and no changing state. DrawFish serves both the
 * stalls and the weather vane.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>Models the fish market, an open hall of arches. The first morning begins on its roof, and stairs lead down from there.</summary>
internal static class FishMarket
{
    private const float ArchHeight = 5.4f, WallThickness = 0.7f, NominalBay = 4.6f, StairsAt = -8, LeapAt = -1.5f;

    public static void Draw(Draft site, SitePlan plan)
    {
        // The long side lies ahead from here on, with the dock to the right.
        var at = site.Turned(90);
        // In the turned frame the plan's depth runs across and its width runs ahead, so the two
        // swap names here.
        float width = plan.Depth, depth = plan.Width, height = plan.Height;
        var paint = Finish.Plaster(plan.Paint);
        // The slab starts a footing below ground and ends 0.1 above it; the crates beside the
        // stalls start at 0.1 to stand on it.
        at.Up(-Masonry.Footing).Box(Finish.Stone, width, Masonry.Footing + 0.1f, depth, top: Finish.Paving);
        at.Up(ArchHeight).Box(paint, width, height - ArchHeight, depth, top: Finish.Felt);
        at.Up(ArchHeight - 0.15f).Cornice(Finish.Cream, width, depth, height: 0.3f, overhang: 0.15f);
        at.Up(height - 0.4f).Cornice(Finish.Cream, width, depth, overhang: 0.2f);
        foreach (var (wall, length) in at.Walls(width, depth))
        {
            // Takes the whole number of bays nearest to 4.6 wide, then stretches them to fill the
            // wall: a length of 30 gives 7 bays of about 4.28. A wall must be longer than 2.3, or
            // the count is zero.
            int bays = (int)MathF.Round(length / NominalBay);
            wall.At(-0.01f, 0, -WallThickness / 2).Arcade(Finish.Brick, bays, (length - 0.04f) / bays, ArchHeight, WallThickness, Finish.Cream);
            // The end walls are exactly as long as the hall is wide and carry the name. The others
            // get windows, provided depth is greater than width.
            if (length > width)
                wall.Up(ArchHeight + 0.8f).Windows(bays, length / bays, Outlines.Arch(3, 1.9f, rise: 1), Finish.Cream, Finish.LitGlass);
            else wall.Up(ArchHeight + 0.6f).Board(Finish.ShipGreen, Finish.WarmLight, plan.Name, 1.25f);
        }
        // The remainder runs 0, 1, 2, 0, so the first and fourth stalls of a row share their
        // colours.
        foreach (var row in at.BothSides())
            foreach (var (i, stall) in row.Right(width / 4).Turned(-90).Row(4, depth / 5).Index()) DrawStall(stall, Finish.Flag(i % 3));
        DrawCeiling(at.Up(ArchHeight), width - 2 * WallThickness, depth - 2 * WallThickness);
        at.RoofStairs(paint, Finish.ShipGreen, width, height, depth, StairsAt, LeapAt);
        DrawRoof(at.Up(height), depth);
    }

    private static void DrawCeiling(Draft at, float width, float depth)
    {
        const float cord = 1.1f;
        at.Loose.Up(-0.1f).Box(Finish.White, width, 0.1f, depth);
        foreach (var girder in at.Fine.Turned(90).Row(9, depth / 9.7f))
            girder.Truss(Finish.ShipGreen, new(0, -0.8f, -width / 2), new(0, -0.8f, width / 2), new(0, 0.65f, 0), 0.1f);
        // Lamps stand two girder spacings apart, since 9.7 / 4.85 is 2. Counted from the middle
        // they fall at girders -3, -1, 1 and 3, so each hangs from a girder; change both divisors
        // together.
        foreach (var lamp in at.Up(-cord).Turned(90).Row(4, depth / 4.85f))
        {
            lamp.Fine.Post(Finish.Iron, 0.03f, cord);
            lamp.Fine.Lathe(Finish.ShipGreen, [new(0.5f, -0.3f), new(0, 0.05f)]);
            lamp.Fine.Lathe(Finish.Cream with { Surface = Surfaces.Lamplight }, [new(0, -0.4f), new(0.5f, -0.3f)]);
            lamp.Up(-1).Burn(reach: 15);
        }
    }

    private static void DrawStall(Draft at, Finish stripes)
    {
        const float counter = 1, length = 5, awning = 2.7f;
        // Ten strips, each a tenth of the length, close up into one awning.
        foreach (var (i, strip) in at.Fine.Up(awning).Tipped(14).Row(10, length / 10).Index())
            strip.Box(i % 2 == 0 ? stripes : Finish.White, length / 10, 0.04f, 2.2f);
        foreach (var pole in at.Fine.Row(2, length - 0.1f)) pole.Post(Finish.Iron, 0.06f, awning);
        at.Small.Box(Finish.Teal, length, counter, 1.3f, top: Finish.White);
        foreach (var fish in at.Fine.Up(counter + 0.05f).Row(9, length / 10)) DrawFish(fish.Turned(75).Tipped(90), Finish.Silver, 0.8f);
        at.At(length / 2 + 0.8f, 0.1f, 0).Turned(12).Crate(0.8f);
    }

    private static void DrawRoof(Draft roof, float depth)
    {
        const float wide = 4, kerb = 0.5f, rise = 1.3f, length = 9, vane = 7;
        foreach (float z in (float[])[-3, 11])
        {
            var skylight = roof.Ahead(z);
            skylight.Box(Finish.Cream, wide + 0.3f, kerb, length + 0.3f);
            skylight.Up(kerb).Slab(Finish.LitGlass, Outlines.Triangle(wide, rise), length);
            // Ten ribs make nine gaps, so a rib closes each end of the glass. The first turn runs
            // the row along the skylight, the second sets each triangle across it.
            foreach (var rib in skylight.Fine.Up(kerb).Turned(90).Row(10, length / 9))
                rib.Turned(90).Ahead(-0.04f).Surround(Finish.White, Outlines.Triangle(wide, rise), 0.05f, 0.08f);
        }
        DrawTank(roof.At(5, 0, depth / 2 - 5));
        // They stand on the side of the stairs: before the leap they would hide whoever runs up to it.
        foreach (var (i, cowl) in roof.At(6, 0, 4).Turned(90).Row(3, 7).Index()) DrawCowl(cowl.Turned(i * 50));
        Nets.Draw(roof.At(-7.6f, 0, -depth / 2 + 12).Turned(90));
        roof.At(-5.5f, 0, -depth / 2 + 5).Turned(20).Crate(1.1f);
        roof.At(-6.5f, 0, -depth / 2 + 6.8f).Crate(0.8f);
        var pole = roof.At(-6.5f, 0, depth / 2 - 2.5f);
        pole.Tube(Finish.Iron, [Vector3.Zero, new(0, vane, 0)], 0.25f, 0.1f);
        // The fish is drawn in the frame that Moving passes in, so it swings while the pole stays
        // still.
        pole.Up(vane).Moving("fish", new(Vector3.UnitY, Seconds: 14, Swing: 25), fish => DrawFish(fish, Finish.Brass, 5));
    }

    private static void DrawTank(Draft at)
    {
        const float legs = 2.4f, radius = 1.8f, height = 3;
        // The legs lean inwards: their tops are about 1.56 from the middle, inside the tank's
        // radius of 1.8.
        foreach (var leg in at.Around(4)) leg.Beam(Finish.Iron, new(1.4f, 0, 1.4f), new(1.1f, legs, 1.1f), 0.18f);
        at.Up(legs).Cylinder(Finish.Wood, radius, height);
        at.Up(legs + height).Cylinder(Finish.Copper, radius + 0.2f, 1, taper: 0);
        // Gives hoops at 0.4, 1.5 and 2.6; the next, at 3.7, would be above the tank.
        for (float y = 0.4f; y < height; y += 1.1f) at.Fine.Up(legs + y).Hoop(Finish.Iron, radius, 0.08f);
    }

    /// <summary>A ventilation cowl off a ship, for the ice cellars.</summary>
    private static void DrawCowl(Draft at)
    {
        var neck = Outlines.Curve(new(0, 0), new(0, 1.7f), new(0.7f, 1.7f)).At(0);
        // The cube keeps the neck slim and flares it late: 0.5 at the foot, 0.56 halfway, 1 at the
        // mouth.
        at.Small.Tube(Finish.White, neck, share => 0.5f + 0.5f * share * share * share);
        at.Fine.At(neck[^1]).Turned(90).Ahead(-0.05f).Decal(Finish.Red.Darker(0.6f), Outlines.Circle(0.5f));
    }

    /// <summary>A fish that swims to the right, centred on the origin.</summary>
    private static void DrawFish(Draft at, Finish finish, float length)
    {
        // The shape below is about one unit long from tail to nose, so stretching by length gives
        // the real size.
        var fish = at.Stretched(length, length, length);
        fish.Stretched(1, 1, 0.4f).Rolled(90).Lathe(finish,
            [new(0.02f, -0.36f), new(0.12f, -0.1f), new(0.14f, 0.15f), new(0.09f, 0.38f), new(0, 0.5f)], sides: 8);
        fish.Sheet(finish, [new(-0.32f, 0, 0), new(-0.52f, 0.16f, 0), new(-0.52f, -0.16f, 0)]);
    }
}
