using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Landmarks.CrownHill;

/// <summary>
/// Models the top of Crown Hill in the sky, with eleven villas and a half, a tennis court and an ice-cream van. Its plateau lies at the height of the
/// site.
/// </summary>
internal static class UpperHalyard
{
    public const int Villas = 12;

    private const int Columns = 48, FencePanels = 60;

    /// <summary>Index of the villa that was cut in two; its other half stayed in the city.</summary>
    private const int HalfVillaAt = 10;

    /// <summary>Radii in metres of the ring of villas, of the ring road before their doors, and of the lawn inside it.</summary>
    public const float VillaRing = 41, RoadOuter = 34.5f, RoadInner = 30;

    /// <summary>Distances in metres from the edge to the fence and to a mooring ring.</summary>
    private const float FenceInset = 0.8f, MooringInset = 4;

    /// <summary>Where things stand on the lawn, from its middle.</summary>
    private static readonly Vector3 Tennis = new(-13, 0, 9), Van = new(17, 0, -12), Assembly = new(3, 0, -20), Fountain = new(12, 0, 15);

    /// <summary>Discs of the lawn that they take.</summary>
    public static readonly (Vector3 Middle, float Radius)[] Taken = [(Tennis, 14), (Van, 4.5f), (Assembly, 8), (Fountain, 3.4f)];

    /// <summary>Where its residents have worn the lawn: from the road to the van, the assembly, the court and the fountain, and across.</summary>
    public static readonly Vector2[][] WornWays =
    [
        [new(24.4f, -17.4f), new(19.5f, -14.8f), new(12, -15.5f), new(8.5f, -18)], [new(5, -29.7f), new(4.2f, -25.5f), new(3.4f, -14), new(6, -2), new(10.5f, 12)],
        [new(6, -2), new(-2, 0.5f), new(-11, 4)], [new(-29.7f, 3), new(-24.5f, 3.5f), new(-16, 6)], [new(13.5f, 17.5f), new(17.3f, 24.4f)],
    ];

    /// <summary>The cherry trees on the lawn, of which the plan knows too, because one walks round them.</summary>
    public static readonly Vector3[] Trees = [new(25, 0, 2), new(1, 0, 25), new(-24, 0, -10)];

    /// <summary>Half the depth in metres of a villa, and where the right one of the two trees in tubs stands before its front.</summary>
    private const float VillaFront = 3.5f;

    private static readonly Vector3 DoorTree = new(1.5f, 0, 0.9f);

    /// <summary>The trees in tubs beside the doors. They are things like the plants of the lawn, so that each gives way to the camera as a whole.</summary>
    public static IEnumerable<Vector3> DoorTrees
        => from villa in Enumerable.Range(0, Villas)
           where villa != HalfVillaAt
           from side in (int[])[-1, 1]
           let place = new Vector3(side * DoorTree.X, 0, VillaRing - VillaFront - DoorTree.Z)
           select Vector3.Transform(place, Rotations.Yaw((villa + 0.5f) * 360 / Villas));

    private static readonly Vector3[] Stones =
        [new(22.6f, 0, 5.2f), new(21.4f, 0, 4.2f), new(-2.6f, 0, 26.6f), new(-21.2f, 0, -12.4f), new(-20.4f, 0, -11), new(15.8f, 0, 13.2f)];

    /// <summary>Shape of the underside, by depth: the hill came out like a tooth.</summary>
    private static readonly (float Down, float Inward)[] Root = [(0, 0), (3, 0.02f), (12, 0.1f), (17, 0.18f), (31, 0.42f), (40, 0.6f), (62, 0.97f)];

    /// <summary>Bearings of the mooring rings, each between two villas on the side of the city, and where their ropes end on the cliff.</summary>
    private static readonly (float Bearing, Vector3 Shore)[] Moorings = [(150, new(60, 0, -150)), (180, new(-25, 0, -135)), (210, new(-100, 0, -165))];

    private static readonly Finish Lawn = new(Surfaces.Grass, PaintColour.Parse("#66804a"));

    public static void Draw(Draft site, SitePlan plan)
    {
        float radius = plan.Width / 2;
        var top = site.Up(plan.Height);
        DrawRoot(top, radius);
        top.Lathe(Lawn with { Colour = plan.Paint }, [new(radius, 0), new(0, 0)]);
        top.Loose.Up(top.Relief).Lathe(Finish.Paving, [new(RoadOuter, 0), new(RoadInner, 0)]);
        foreach (var way in WornWays)
        {
            DrawWorn(top, way, GroundCover.ThinGrass, 1.25f, 0.4f);
            DrawWorn(top, way, GroundCover.Path, 0.5f, 0.9f);
        }
        foreach (var tree in Trees) top.At(tree).Unseen.Post(Finish.Wood, 0.3f, 2.4f);
        foreach (var (i, stone) in Stones.Index())
            top.At(stone).Turned(i * 70).Stretched(1.3f, 0.8f, 1).Ball(new(Surfaces.Rock, PaintColour.Parse("#a9a496")), 0.42f + i % 3 * 0.14f);
        foreach (var (i, plot) in top.Turned(180f / Villas).Around(Villas, VillaRing).Index())
        {
            if (i == HalfVillaAt) HalfVilla.Draw(plot.Ahead(radius - VillaRing - 1.4f));
            else DrawVilla(plot.Turned(180), i);
        }
        foreach (var gap in top.Around(Villas / 2)) gap.Ahead(RoadOuter + 1.2f).LampPost(Finish.White);
        DrawFence(top, radius - FenceInset);
        foreach (var (bearing, _) in Moorings) DrawMooring(top.Turned(bearing).Ahead(radius - MooringInset));
        DrawTennis(top.At(Tennis).Turned(20));
        DrawVan(VanOn(top));
        DrawDeckchairs(top.At(Assembly).Turned(10));
        DrawFountain(top.At(Fountain));
        foreach (var side in top.At(0, 0, 0).BothSides()) side.Bunting(new(-RoadInner, 5, 6), new(-6, 6.5f, RoadInner), 2.2f);
    }

    /// <summary>Draws a strip of a worn way, whose edges wander. The lift is a share of what keeps two floors apart.</summary>
    private static void DrawWorn(Draft top, Vector2[] way, GroundCover cover, float half, float lift)
    {
        const float step = 0.9f;
        var line = Lines.Divide(way, step);
        float length = Lines.Length(line);
        top.Loose.Skin(new(cover.Surface, cover.Tint), 2, line.Count, (row, column) =>
        {
            float side = row * 2 - 1, wide = half * (1 + 0.45f * MathF.Sin(column * 1.3f + 2 * side + half) * MathF.Sin(column * 0.37f + side));
            var edge = Lines.At(line, column * length / (line.Count - 1)).Beside(wide * side);
            return new(edge.X, top.Relief * lift, edge.Y);
        });
    }

    /// <summary>
    /// The upper ends of the ropes as the city's people have thrown them up: past the mooring rings, over the lawn and up to the tennis net, with socks.
    /// They lie in the grass, since people stand, talk and fight there.
    /// </summary>
    public static void DrawKnot(Draft site, SitePlan plan)
    {
        const float thick = 0.2f, bend = 29, atRing = 1.15f, fromRing = 3, atNet = 0.95f, toNet = 1.8f;
        var top = site.Up(plan.Height);
        var net = top.At(Tennis).Turned(20);
        var rope = new Draft(site.Drawing, Matrix4x4.Identity).Loose;
        foreach (var (i, (bearing, _)) in Moorings.Index())
        {
            var ring = top.Turned(bearing);
            Vector3 start = ring.ToWorld(new(0, 0, plan.Width / 2 - MooringInset)), corner = ring.ToWorld(new(0, 0, bend));
            var end = net.ToWorld(new(5.5f * (1 - i), 0, 0));
            var line = Lines.RoundCorners([new(start.X, start.Z), new(corner.X, corner.Z), new(end.X, end.Z)], 6);
            float length = Lines.Length(line);
            var path = Solids.Path(site.IsNear ? 64 : 16, share =>
            {
                float along = share * length, slack = 0.7f * MathF.Sin(MathF.PI * share) * MathF.Sin(0.4f * along + 2 * i);
                float lifted = Math.Max(atRing * (1 - along / fromRing), atNet * (1 - (length - along) / toNet));
                var spot = Lines.At(line, along).Beside(slack);
                return new(spot.X, start.Y + Math.Max(thick / 2, lifted), spot.Y);
            });
            rope.Tube(Finish.Rope, path, thick);
            for (int piece = 6; piece < path.Length - 6; piece += 5)
            {
                var aside = Vector3.Cross(path[piece + 1] - path[piece], Vector3.UnitY) * (piece % 2 == 0 ? 1 : -1);
                DrawSocks(rope.At(path[piece]).Up(thick / 2).Towards(aside).Tipped(80), piece + 5 * i);
            }
            rope.At(path[^1]).Ball(Finish.Rope, 0.4f);
        }
    }

    /// <summary>What the residents put up while nobody answers them: a desk for the manager, a banner, a price and a dry fountain's excuse.</summary>
    public static void DrawComplaints(Draft site, SitePlan plan)
    {
        var top = site.Up(plan.Height);
        var assembly = top.At(Assembly).Turned(10);
        var desk = assembly.Ahead(4.4f);
        desk.Small.Up(0.72f).Box(Finish.DarkWood, 2.2f, 0.08f, 0.9f);
        foreach (var leg in desk.Small.Row(2, 1.7f)) leg.Box(Finish.Wood, 0.4f, 0.72f, 0.7f);
        desk.Fine.At(0.7f, 0.8f, -0.1f).Lathe(Finish.Brass, [new(0.1f, 0), new(0.08f, 0.06f), new(0, 0.09f)]);
        desk.Fine.At(0, 0.8f, -0.1f).Turned(180).Board(Finish.White, Finish.Red, "Back soon", 0.14f);
        DrawBanner(assembly, Finish.Blue, "We want the manager");
        DrawPrice(top, "900");
        top.At(Fountain).Fine.At(0.9f, 0.55f, 2.2f).Turned(15).Board(Finish.White, Finish.Slate, "No water", 0.2f);
    }

    /// <summary>The same places once the hill is a public park.</summary>
    public static void DrawPark(Draft site, SitePlan plan)
    {
        var top = site.Up(plan.Height);
        DrawBanner(top.At(Assembly).Turned(10), Finish.ShipGreen, "Crown Hill Park");
        DrawPrice(top, "2");
        var water = Finish.Paint("#8fd0d8");
        var fountain = top.At(Fountain);
        fountain.Loose.Up(0.42f).Lathe(water, [new(2.2f, 0), new(0, 0)]);
        fountain.Loose.Up(1.82f).Lathe(water, [new(0.85f, 0), new(0, 0)]);
        foreach (var jet in fountain.Fine.Up(1.8f).Around(8)) jet.Tube(water, [new(0, 0, 0.8f), new(0, -0.1f, 1.2f), new(0, -1.35f, 1.6f)], 0.07f);
    }

    /// <summary>The three ropes that hold the hill in the end, laid of everybody's washing lines, with some of the washing.</summary>
    public static void DrawRopes(Draft site, SitePlan plan)
    {
        const float thick = 0.5f;
        float radius = plan.Width / 2;
        foreach (var (i, (bearing, shore)) in Moorings.Index())
        {
            var ring = site.Up(plan.Height).Turned(bearing);
            Vector3 start = ring.ToWorld(new(0, 1.1f, radius - MooringInset)), edge = ring.ToWorld(new(0, thick / 2, radius + thick / 2));
            var foot = site.At(shore).OnGround;
            var end = foot.ToWorld(Vector3.UnitY);
            var rope = new Draft(site.Drawing, Matrix4x4.Identity);
            Vector3[] path = [start, .. Solids.Sag(edge, end, 14, site.IsNear ? 40 : 10)];
            rope.Loose.Tube(Finish.Rope, path, thick);
            rope.Unseen.Beam(Finish.Rope, start, edge, thick);
            for (int piece = 2; piece < path.Length - 1; piece++) DrawWashing(rope.At(path[piece]), piece + 7 * i);
            foot.Bollard();
            foot.Small.Box(Finish.Concrete, 3, 0.6f, 3);
        }
    }

    /// <summary>The underside: layers of earth and rock with torn drains, the same as in the pit that it left.</summary>
    private static void DrawRoot(Draft top, float radius)
    {
        for (int i = 1; i < Root.Length; i++)
        {
            int layer = i;
            top.Skin(new(Surfaces.Earth, PaintColour.Parse(Hole.Strata[i - 1].Colour)), 2, Columns + 1,
                (row, column) => PointOf(layer - row, column * MathF.Tau / Columns));
        }
        foreach (var (i, drain) in top.Fine.Turned(17).Around(7, radius * 0.94f).Index())
            drain.Up(-3 - i % 3).Tipped(90).Lathe(Finish.Brick, [new(0, 0), new(0.45f, 0.6f), new(0.45f, 2.4f), new(0.6f, 2.4f), new(0.6f, 0)]);
        // The ropes that the winch tore.
        foreach (var (i, end) in top.Loose.Turned(40).Around(3, radius * 0.5f).Index())
            end.Tube(Finish.Silver, [new(0, -30, 0), new(0.5f, -55 - 4 * i, 1), new(-1, -70 - 5 * i, 2.5f)], 0.9f, 0.3f);

        Vector3 PointOf(int layer, float angle)
        {
            var (down, inward) = Root[layer];
            // The deeper, the more ragged.
            float rough = MathF.Min(layer, 4) * 0.6f;
            float folds = rough * (1.6f * MathF.Sin(3 * angle + layer) + 1.1f * MathF.Sin(7 * angle + 2 * layer) + 0.8f * MathF.Sin(13 * angle + 5 * layer));
            return Solids.Polar(float.RadiansToDegrees(angle), MathF.Max(0.2f, radius * (1 - inward) + folds), -down + folds * 0.8f);
        }
    }

    /// <summary>A villa whose front faces ahead, over a small garden to the ring road.</summary>
    private static void DrawVilla(Draft at, int number)
    {
        string[] walls = ["#f0ede4", "#f3dfcf", "#dfe8ea", "#f1e6c0"];
        at.House("villa", PaintColour.Parse(walls[number % walls.Length]), 9, 6.4f, 7, rise: 2.6f, Finish.SlateTiles.Colour, isAloft: true);
        var garden = at.Ahead(VillaFront);
        foreach (var side in garden.BothSides())
        {
            side.Small.At(4.2f, 0, 1.4f).Box(Lawn.Darker(0.72f), 0.7f, 1, 2.6f);
            side.Small.At(2.1f, 0, 2.6f).Box(Lawn.Darker(0.72f), 2.6f, 0.8f, 0.6f);
            side.At(DoorTree).Unseen.Box(Finish.Stone, 0.5f, 0.5f, 0.5f);
        }
        // No post has come for weeks, but every flag is up.
        var box = garden.Fine.At(0.95f, 0, 2.7f);
        box.Post(Finish.White, 0.08f, 1.1f);
        box.Up(1.1f).Box(Finish.Flag(number), 0.28f, 0.26f, 0.45f);
        box.At(0.17f, 1.3f, 0).Box(Finish.Red, 0.03f, 0.3f, 0.08f);
        garden.Fine.Up(0.02f).Ahead(1.5f).Patch(Finish.Paving, 1.3f, 3);
    }

    /// <summary>A white fence like that round the Hole, with a gap at every mooring ring.</summary>
    private static void DrawFence(Draft top, float radius)
    {
        const float height = 1.1f;
        float length = 2 * radius * MathF.Tan(MathF.PI / FencePanels);
        foreach (var (i, panel) in top.Around(FencePanels, radius).Index())
        {
            panel.Fine.Right(length / 2).Box(Finish.White, 0.16f, height + 0.15f, 0.16f);
            if (Array.Exists(Moorings, ring => ring.Bearing == i * 360f / FencePanels)) continue;
            panel.Unseen.Box(Finish.White, length, height, 0.15f);
            foreach (float share in (float[])[0.3f, 0.75f]) panel.Fine.Up(height * share).Box(Finish.White, length, 0.1f, 0.05f);
            int pickets = top.IsNear ? 9 : 2;
            foreach (var picket in panel.Loose.Row(pickets, length / pickets))
            {
                float half = length / pickets * 0.3f;
                picket.Sheet(Finish.White, [new(-half, 0, 0), new(half, 0, 0), new(half, height - 0.1f, 0), new(0, height, 0), new(-half, height - 0.1f, 0)]);
            }
        }
    }

    /// <summary>A mooring ring, which the guild put in when the hill was new, and somebody has painted.</summary>
    private static void DrawMooring(Draft at)
    {
        at.Box(Finish.Stone, 3.2f, 0.5f, 2.4f, taper: 0.9f);
        at.Up(0.5f).Bollard();
        at.Fine.At(0, 1.1f, 0.9f).Tipped(70).Hoop(Finish.Iron, 0.8f, 0.16f);
        foreach (var corner in at.Up(0.5f).BothSides()) corner.Fine.Right(1.3f).Post(Finish.Red, 0.1f, 2.4f);
        at.Fine.At(0, 2.3f, -0.1f).Turned(180).Board(Finish.White, Finish.Red, "Mooring", 0.3f);
    }

    private static void DrawTennis(Draft at)
    {
        const float width = 11, length = 24;
        at.Loose.Up(at.Relief).Patch(Finish.Paint("#c8694a"), width, length);
        var lines = at.Fine.Up(2 * at.Relief);
        foreach (var side in lines.Row(2, width - 1.6f)) side.Patch(Finish.White, 0.08f, length - 2);
        foreach (float z in (float[])[-length / 2 + 1, -5, 5, length / 2 - 1]) lines.Ahead(z).Patch(Finish.White, width - 1.6f, 0.08f);
        // The last ball went over the fence. So did the next ones.
        foreach (var post in at.Small.Row(2, width)) post.Post(Finish.ShipGreen, 0.1f, 1.05f);
        at.Fine.Line(Finish.White, new(-width / 2, 1, 0), new(width / 2, 0.98f, 0), 0.05f, 0.1f);
        for (float x = -width / 2 + 0.3f; x < width / 2; x += 0.3f) at.Fine.Beam(Finish.Slate, new(x, 0.1f, 0), new(x, 0.93f, 0), 0.015f);
        at.At(width / 2 + 1.3f, 0, 0).Small.Box(Finish.White, 0.8f, 1.6f, 0.8f, taper: 0.6f);
    }

    /// <summary>The ice-cream van, the only shop up here: a Cloudbank with a hatch in its side.</summary>
    private static void DrawVan(Draft at)
    {
        var (van, pink) = (ParkedKind.Cloudbank, PaintColour.Parse("#f4b9cc"));
        float roof = van.Roof.X, side = van.Body.X / 2 + 0.04f;
        foreach (var (foot, size) in van.Boxes) at.At(foot).Unseen.Box(Finish.Steel, size.X, size.Y, size.Z);
        at.Fit(body =>
        {
            var shown = body.AddChild("Ice-cream van");
            shown.Add(new ModelRenderer { Model = body.World.Models.Get(van.StillModel) }).Values.Set(LookNames.FirstPaint, pink.Light);
            return shown;
        });
        // Over the name of the removal firm that had it before.
        foreach (var name in at.BothSides()) name.Fine.Turned(90).At(1.84f, 1.3f, side - 0.07f).Box(Finish.Cream, 1.6f, 0.64f, 0.14f);
        foreach (int flank in (int[])[-1, 1]) at.Fine.Turned(90 * flank).At(1.84f * flank, 1.42f, side).Letters(Finish.Red, "Ices", 0.42f);
        var hatch = at.Turned(90).At(0, 0, side);
        hatch.Fine.At(0, 1.1f, -0.07f).Box(Finish.WarmLight, 1.8f, 0.8f, 0.14f);
        hatch.Fine.At(0, 1.02f, 0.2f).Box(Finish.White, 2, 0.07f, 0.45f);
        for (int stripe = 0; stripe < 8; stripe++)
        {
            float x = -1 + stripe * 0.25f;
            hatch.Fine.Sheet(
                stripe % 2 == 0 ? Finish.Red : Finish.White,
                [new(x, roof - 0.1f, -0.05f), new(x + 0.25f, roof - 0.1f, -0.05f), new(x + 0.25f, roof - 0.35f, 0.9f), new(x, roof - 0.35f, 0.9f)]);
        }
        hatch.At(0, 1.8f, 0.9f).Glow(9);
        var cone = at.At(0, roof - 0.1f, -0.8f);
        cone.Loose.Lathe(Finish.Amber, [new(0, 0), new(0.42f, 1.1f)]);
        cone.Loose.Up(1.35f).Ball(Finish.Cream, 0.5f);
        cone.Loose.Up(1.85f).Ball(new(Surfaces.Paint, pink), 0.36f);
    }

    /// <summary>The board beside the ice-cream van.</summary>
    private static void DrawPrice(Draft top, string price)
    {
        var board = VanOn(top).At(2.6f, 0, -2.4f).Turned(90);
        board.Small.Up(0.4f).Board(Finish.Slate, Finish.White, "One cone", 0.26f);
        board.Fine.At(0, 0.95f, 0.03f).Board(Finish.Slate, Finish.Amber, price, 0.42f);
        foreach (var leg in board.Fine.Row(2, 1)) leg.Post(Finish.Wood, 0.07f, 1.7f);
    }

    private static Draft VanOn(Draft top) => top.At(Van).Turned(-125);

    /// <summary>Deckchairs in rows, first for a protest and then for the view.</summary>
    private static void DrawDeckchairs(Draft at)
    {
        for (int row = 0; row < 3; row++)
            foreach (var (i, seat) in at.Ahead(-row * 1.7f).Row(4, 1.5f).Index())
            {
                var cloth = Finish.Flag(i + row);
                Vector3 head = new(0.3f, 0.95f, -0.5f), low = new(0.3f, 0.25f, 0.1f), knee = new(0.3f, 0.42f, 0.55f);
                seat.Fine.Turned(i * 7 - 10).Sheet(cloth, [head, low, low with { X = -0.3f }, head with { X = -0.3f }]);
                seat.Fine.Turned(i * 7 - 10).Sheet(cloth, [low, knee, knee with { X = -0.3f }, low with { X = -0.3f }]);
                foreach (var leg in seat.Fine.Turned(i * 7 - 10).Row(2, 0.62f)) leg.Beam(Finish.Wood, new(0, 0, 0.5f), new(0, 0.95f, -0.5f), 0.05f);
            }
    }

    private static void DrawBanner(Draft assembly, Finish ink, string words)
    {
        var banner = assembly.Ahead(-5.4f);
        foreach (var pole in banner.Small.Row(2, 8)) pole.Post(Finish.Wood, 0.1f, 4);
        foreach (var side in banner.Fine.Up(3).Around(2)) side.Board(Finish.White, ink, words, 0.4f);
    }

    /// <summary>A fountain, dry as long as its pipe ends in the open air.</summary>
    private static void DrawFountain(Draft at)
    {
        at.Lathe(Finish.Stone, [new(2.6f, 0), new(2.6f, 0.55f), new(2.2f, 0.55f), new(2.2f, 0.2f), new(0, 0.2f)]);
        at.Column(Finish.Stone, 0.3f, 1.5f);
        at.Up(1.5f).Lathe(Finish.Stone, [new(0.2f, 0), new(1, 0.4f), new(0.85f, 0.4f), new(0, 0.25f)]);
    }

    /// <summary>A pair of socks on a line, of which one is somebody else's.</summary>
    private static void DrawSocks(Draft line, int number)
    {
        for (int side = 0; side < 2; side++)
        {
            var sock = line.At(side * 0.34f - 0.3f, 0, 0);
            var cloth = Finish.Flag(number + side * (number % 3));
            sock.Sheet(cloth, [new(0, 0, 0), new(0.15f, 0, 0), new(0.15f, -0.42f, 0), new(0, -0.42f, 0)]);
            sock.Sheet(cloth, [new(0, -0.36f, 0), new(0.26f, -0.42f, 0), new(0.28f, -0.52f, 0), new(0, -0.54f, 0)]);
        }
    }

    private static void DrawWashing(Draft line, int number)
    {
        var cloth = Finish.Flag(number);
        float wide = 0.9f + number % 3 * 0.4f, drop = 1.1f + number % 4 * 0.3f;
        line.Loose.Sheet(cloth, [new(-wide, 0, 0), new(wide, 0, 0), new(wide * 0.9f, -drop, 0.1f), new(-wide * 0.9f, -drop, 0.1f)]);
    }
}
