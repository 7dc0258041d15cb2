/*
 * Builds an arena inside a dock, and separately the gate that closes it. Draw works from two
 * levels: the draft's own origin for railings, masts and bulbs at the rim, and the ground of the
 * dock for terraces, ring and gate face. Entrance stairs join the two and lead down towards the
 * ring's open side. DrawGate models the gate as a whole, while DrawGateFace adds the side seen
 * from the seats.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.BallastQuay;

/// <summary>Models the arena in an emptied dock: where shipwrights stood the crowd sits, and the ring stands on the keel blocks.</summary>
internal static class Drydock
{
    private const int Rows = 14;
    private const float RowHeight = 0.45f, RowDepth = 0.58f, Verge = 1.6f, StairsWidth = 4, RingWidth = 11, RingHeight = 0.35f;

    private static readonly Finish Rust = Finish.Paint("#8f4526"), Neon = Finish.Light("#f0a030");

    public static void Draw(Draft at, SitePlan site)
    {
        var floor = at.OnGround;
        // The dock floor lies below the origin, so its height is negated to give a positive depth.
        float x = site.Width / 2 + Verge, z = site.Depth / 2 + Verge, deep = -at.Ground(Vector3.Zero).Y;
        foreach (var side in floor.BothSides()) DrawTerraces(side.Right(x), Finish.Stone.In(site.Paint), 2 * z);
        DrawGateFace(floor.Ahead(site.Depth / 2).Turned(180), 2 * x, deep - 1.4f);
        DrawRing(floor.Ahead(z / 4));
        foreach (var side in at.BothSides())
        {
            // The rail starts beside the stairs and turns the corner. A sag of 0 gives a straight
            // line, cut into pieces so that each point can take its own height; the first is
            // dropped because it repeats the corner.
            Vector3[] edge = [new(StairsWidth / 2, 0, -z), new(x, 0, -z), .. Solids.Sag(new(x, 0, -z), new(x, 0, z), 0, 10)[1..]];
            // Heights are taken a fifth further out, on the ground beyond the rim, not at the edge
            // where it drops into the dock.
            side.Railing(Finish.Yellow, Array.ConvertAll(edge, point => point with { Y = side.Ground(point * 1.2f).Y }));
            // Subtracting the mast's own position makes both masts aim at z / 4, where the ring
            // stands.
            foreach (float ahead in (float[])[-z / 3, z * 0.8f])
                side.At(side.Ground(new(x + 4, 0, ahead))).LightMast(16, new(-x, -deep, z / 4 - ahead), strength: 0.9f);
        }
        for (int i = -1; i <= 2; i++) at.StringOfBulbs(new(-x, 0.2f, i * z / 3), new(x, 0.2f, i * z / 3 + 8), sag: 2);
        var entrance = at.At(at.Ground(new(0, 0, -z - 3)));
        entrance.At(0, -0.3f, 2).Box(Finish.Steel, StairsWidth, 0.32f, 4);
        // The ground z metres ahead of the entrance is the dock floor, which lies lower, so the
        // minus sign yields the drop.
        entrance.Ahead(4).Stairway(Finish.Steel, Finish.Yellow, StairsWidth, -entrance.Ground(Vector3.UnitZ * z).Y);
        DrawPortal(entrance.Turned(180));
    }

    /// <summary>The gate that keeps the Sound out.</summary>
    public static void DrawGate(Draft at, SitePlan site)
    {
        const float deep = 11;
        at.Up(-deep).Box(Rust, site.Width, deep + site.Height, site.Depth, top: Finish.Steel);
        at.Up(site.Height).SquareRailing(Finish.Yellow, site.Width - 0.3f, site.Depth - 0.3f);
        foreach (var wall in at.Up(-deep).Around(2, site.Depth / 2))
        {
            wall.Pilasters(Rust.Darker(0.75f), 12, site.Width / 12, deep + site.Height, width: 0.4f);
            wall.At(0, deep + site.Height - 4.4f, 0.3f).Board(Finish.Iron, Neon, "The Drydock", 2.2f);
        }
    }

    /// <summary>Lower half of the gate, which faces the arena.</summary>
    private static void DrawGateFace(Draft wall, float width, float height)
    {
        wall.Ahead(-1).Box(Rust, width, height, 2);
        wall.Pilasters(Rust.Darker(0.75f), 12, width / 12, height, width: 0.4f);
        for (float y = 2.5f; y < height; y += 2.5f) wall.Loose.Up(y).Box(Rust.Darker(0.75f), width, 0.3f, 0.4f);
        // Depth marks stop short of the top: a height of 9 gives the figures 1 to 7.
        for (int metres = 1; metres < height - 1; metres++) wall.At(4.5f, metres, 0.2f).Letters(Finish.White, $"{metres}", 0.5f);
        wall.At(0, 0, 0.26f).Door(Outlines.Arch(2.2f, 2.4f, rise: 0.4f), Finish.Iron, Finish.Yellow);
    }

    private static void DrawTerraces(Draft wall, Finish stone, float length)
    {
        // The outline goes round in order: front foot, wall foot, wall top, then down the steps.
        // Each nose is followed by a point one row height below it, level with the tread of the
        // next lower row.
        List<Vector2> steps = [Nose(0) with { Y = 0 }, new(0, 0), new(0, Rows * RowHeight)];
        for (int row = Rows - 1; row > 0; row--) steps.AddRange(Nose(row), Nose(row) - Vector2.UnitY * RowHeight);
        wall.Loose.Slab(stone, [.. steps, Nose(0)], length);
        var halfStep = Vector2.UnitX * (RowDepth / 2);
        // This unseen slab has one slope through the middles of the treads, instead of steps. It
        // starts at height 0, half a tread before the first row.
        wall.Unseen.Slab(stone, [Nose(-1) + halfStep, new(0, 0), new(0, Rows * RowHeight), Nose(Rows - 1) + halfStep], length);
        // Benches stand on the odd rows, 1 to 13, which leaves the rows between them free for
        // feet.
        for (int row = 1; row < Rows; row += 2)
            foreach (var (i, bench) in wall.Fine.At(new Vector3(Nose(row) + halfStep, 0)).Turned(90).Row(6, length / 6.5f).Index())
                bench.Box(i % 2 == 0 ? Finish.Red : Finish.Planks, length / 8, 0.07f, RowDepth * 0.8f);

        // Front edge of a row's tread, with the wall at X = 0: row 0 is at (-9.72, 0.45), row 13
        // at (-2.18, 6.3), level with the top of the wall.
        static Vector2 Nose(int row) => new((row - Rows) * RowDepth - Verge, (row + 1) * RowHeight);
    }

    private static void DrawRing(Draft at)
    {
        const float corner = RingWidth / 2 - 0.3f;
        at.Up(-0.5f).Box(Finish.DarkWood, RingWidth, 0.5f + RingHeight, RingWidth, top: Finish.Cream);
        var canvas = at.Up(RingHeight);
        canvas.Fine.Up(0.02f).Lathe(Finish.Red, [new(3, 0), new(2.5f, 0)]);
        // Each quarter turn adds one corner post and the ropes of one side, so four turns close
        // the ring.
        foreach (var (i, side) in canvas.Around(4).Index())
        {
            side.At(corner, 0, corner).Bollard();
            side.Small.At(corner, 0, corner).Cylinder(Finish.Flag(i), 0.16f, 1.6f);
            // The side towards the stairs is open.
            for (int rope = 1; rope <= 3 && i != 2; rope++)
                side.Line(Finish.Rope, new(-corner, rope * 0.48f, corner), new(corner, rope * 0.48f, corner), 0.1f, sag: 0.08f);
            // The unseen barrier is 1.45 m high, just above the top rope at 3 * 0.48 = 1.44.
            if (i != 2) side.Unseen.Ahead(corner).Box(Finish.Rope, 2 * corner, 1.45f, 0.1f);
        }
    }

    /// <summary>
    /// Expects a draft that faces away from the arena, so the glow at 2 m ahead lights the
    /// approach.
    /// </summary>
    private static void DrawPortal(Draft at)
    {
        const float half = 5, height = 6;
        foreach (var side in at.BothSides()) side.Lattice(Rust, new(half, -0.5f, 0), new(half, height + 1, 0), 0.9f);
        foreach (var front in at.Up(height - 1.2f).Around(2, 0.45f)) front.Board(Finish.Iron, Neon, "The Drydock", 1.25f);
        at.At(0, height - 2, 2).Glow(16);
    }
}
