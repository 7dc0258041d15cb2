/*
 * Builds a market hall whose closed upper storey stands on open arcades. Draw works through
 * footing, upper block, cornices and walls, then stalls, lamps, stairs and roof. Each step starts
 * again from the same turned Draft, so no step depends on where the one before it ended. DrawFish
 * serves both the stalls and the vane on the roof.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Look.Structures;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks.OldMoorings;

/// <summary>An open hall of arches. The first morning begins on its roof, and stairs lead down from there.</summary>
internal static class FishMarket
{
    private const float ArchHeight = 5.4f, WallThickness = 0.7f, NominalBay = 4.6f, StairsAt = -8;

    public static void Draw(Draft site, SitePlan plan)
    {
        // The long side lies ahead from here on, with the dock to the right.
        var at = site.Turned(90);
        // The quarter turn swaps the sides: what the plan calls depth now lies across, so width
        // and depth trade places.
        float width = plan.Depth, depth = plan.Width, height = plan.Height;
        var paint = Finish.Plaster(plan.Paint);
        at.Up(-Masonry.Footing).Box(Finish.Stone, width, Masonry.Footing + 0.1f, depth, top: Finish.Paving);
        at.Up(ArchHeight).Box(paint, width, height - ArchHeight, depth, top: Finish.Felt);
        at.Up(ArchHeight - 0.15f).Cornice(Finish.Cream, width, depth, height: 0.3f, overhang: 0.15f);
        at.Up(height - 0.4f).Cornice(Finish.Cream, width, depth, overhang: 0.2f);
        foreach (var (wall, length) in at.Walls(width, depth))
        {
            // Only whole bays are built, so their width gives way: a 46 m wall gets 10 bays of
            // 4.596 m, with 0.04 m kept back. A wall must be long enough to round to at least one
            // bay.
            int bays = (int)MathF.Round(length / NominalBay);
            wall.At(-0.01f, 0, -WallThickness / 2).Arcade(Finish.Brick, bays, (length - 0.04f) / bays, ArchHeight, WallThickness, Finish.Cream);
            // Walls longer than width get windows and the others the name board, which needs a
            // depth greater than the width.
            if (length > width) wall.Up(ArchHeight + 0.8f).Windows(bays, length / bays, Outlines.Arch(3, 1.9f, rise: 1), Finish.Cream, Finish.LitGlass);
            else wall.Up(ArchHeight + 0.6f).Board(Finish.ShipGreen, Finish.WarmLight, plan.Name, 1.25f);
        }
        foreach (var row in at.BothSides())
            foreach (var stall in row.Right(width / 4).Turned(-90).Row(4, depth / 5)) DrawStall(stall);
        foreach (var lamp in at.Up(ArchHeight - 1).Turned(90).Row(3, depth / 3)) lamp.Glow(17);
        at.RoofStairs(paint, Finish.ShipGreen, width, height, depth, StairsAt);
        DrawRoof(at.Up(height), depth);
    }

    private static void DrawStall(Draft at)
    {
        const float counter = 1, length = 5;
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
            // Ten ribs have nine gaps, so they stand 1 m apart over the 9 m of glass.
            foreach (var rib in skylight.Fine.Up(kerb).Turned(90).Row(10, length / 9))
                rib.Turned(90).Slab(Finish.White, Outlines.Triangle(wide + 0.15f, rise + 0.06f), 0.08f);
        }
        roof.At(-5.5f, 0, -depth / 2 + 5).Turned(20).Crate(1.1f);
        roof.At(-6.5f, 0, -depth / 2 + 6.8f).Crate(0.8f);
        var pole = roof.At(-6.5f, 0, depth / 2 - 2.5f);
        pole.Tube(Finish.Iron, [Vector3.Zero, new(0, vane, 0)], 0.25f, 0.1f);
        pole.Up(vane).Moving("fish", new(Vector3.UnitY, Seconds: 14, Swing: 25), fish => DrawFish(fish, Finish.Brass, 5));
    }

    /// <summary>Round its middle, swimming to the right.</summary>
    private static void DrawFish(Draft at, Finish finish, float length)
    {
        // The fish is drawn about one unit long, from -0.52 at the tail to 0.5 at the nose, so a
        // length of 5 gives 5.1 m. Only the body is flattened to 0.4, as the tail is a flat sheet
        // already.
        var fish = at.Stretched(length, length, length);
        fish.Stretched(1, 1, 0.4f).Rolled(90).Lathe(finish, [new(0.02f, -0.36f), new(0.12f, -0.1f), new(0.14f, 0.15f), new(0.09f, 0.38f), new(0, 0.5f)], sides: 8);
        fish.Sheet(finish, [new(-0.32f, 0, 0), new(-0.52f, 0.16f, 0), new(-0.52f, -0.16f, 0)]);
    }
}
