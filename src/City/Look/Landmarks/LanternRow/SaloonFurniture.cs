/*
 * Furnishes the saloon from one entry point, which gets the deck frame already rolled by the
 * ship's lean and hands each piece its own place on it. Pieces drawn straight in that frame lean
 * with the ship, while the card tables and the plumb line roll back by the same angle and so stand
 * true. Where a level piece must still meet the floor, the height between the two is worked out
 * from the slope. Variety comes from remainders of running numbers, not from chance, so the room
 * looks the same each time it is built.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Landmarks.LanternRow;

/// <summary>
/// Models the tables, machines and bar of the saloon. The tables stand level on the leaning floor, with notebooks under their low legs.
/// </summary>
internal static class SaloonFurniture
{
    private static readonly Finish Felt = Finish.Paint("#1f7a70"), Wood = Finish.Glaze("#6b4226"), Velvet = Finish.Paint("#a8551f"), Teal = Finish.Glaze("#1d6f6c"),
        Plum = Finish.Glaze("#5b2a63"), Amber = Finish.Light("#f0a030");

    /// <summary>
    /// The frame must be rolled by exactly KeelSaloon.Lean, with its origin on the floor amidships,
    /// as the level pieces undo that angle and the rest is placed from the saloon's own width.
    /// </summary>
    public static void Draw(Draft deck)
    {
        DrawCardTable(Level(deck, 4, -12), seats: 6);
        // The turn comes after the levelling, so it goes about a true vertical and the table stays
        // level.
        DrawCardTable(Level(deck, 4, -4.5f).Turned(90), seats: 5, degrees: 200);
        DrawWheel(deck.At(KeelSaloon.Width / 2 - 0.5f, 0, 3.3f).Turned(-90));
        foreach (var machine in deck.At(-KeelSaloon.Width / 2 + 0.5f, 0, -10).Turned(90).Row(7, 1.25f)) DrawSlotMachine(machine);
        DrawBar(deck.At(-KeelSaloon.Width / 2, 0, 4.2f).Turned(90));
        DrawPlumb(deck.At(-4.2f, 0, -17.2f));
        DrawStore(deck.At(KeelSaloon.Width / 2, 0, -19.3f).Turned(-90));
        DrawStrays(deck);
    }

    public static void DrawPalm(Draft at)
    {
        at.Lathe(Finish.Brass, [new(0, 0), new(0.24f, 0), new(0.34f, 0.5f), new(0.3f, 0.5f), new(0, 0.45f)]);
        for (int i = 0; i < 9; i++)
        {
            // The golden angle keeps leaves from lying above one another, and the remainder gives
            // three tiers with rises of 1.5, 1.2 and 0.9 m.
            var leaf = at.Fine.Up(0.45f).Turned(i * Solids.GoldenAngle);
            float rise = 1.5f - i % 3 * 0.3f;
            leaf.Skin(Finish.Paint("#3c7a4a"), 2, 6, (row, column) => Frond(row, column / 5f, rise));
            // The same surface with its rows swapped, so that it faces the other way and the leaf
            // shows from below as well. A frond is highest at about 0.79 of its length, where the
            // sine peaks, and droops from there to a pointed tip.
            leaf.Skin(Finish.Paint("#2c6440"), 2, 6, (row, column) => Frond(1 - row, column / 5f, rise));
        }

        static Vector3 Frond(int row, float along, float rise)
            => new((row - 0.5f) * 0.26f * MathF.Sin((0.15f + 0.85f * along) * MathF.PI), rise * MathF.Sin(along * 2), along * 0.85f);
    }

    /// <summary>A level drawing frame on the leaning floor.</summary>
    private static Draft Level(Draft deck, float x, float z) => deck.At(x, 0, z).Rolled(-KeelSaloon.Lean);

    /// <summary>Height of a level position above the floor.</summary>
    private static float Drop(Draft level, Vector3 place)
    {
        // The direction is taken in the saloon's axes, so this holds for turned tables, too. The
        // floor falls towards positive X: a place 0.5 m to the low side is 0.5 times tan 7°, about
        // 6 cm, above it, and one uphill gives a negative height.
        var towards = level.WayOf(place);
        return towards.X * place.Length() * MathF.Tan(float.DegreesToRadians(KeelSaloon.Lean));
    }

    /// <summary>
    /// The frame must be level, with its origin on the floor. Degrees is the arc over which the
    /// seats are spread.
    /// </summary>
    private static void DrawCardTable(Draft at, int seats, float degrees = 360)
    {
        const float top = 0.86f, radius = 1.15f, legs = 0.7f, book = 0.04f;
        // Only the top is stretched into an oval. Legs, stakes and stools use the plain frame, so
        // their distances are true metres.
        var board = at.Up(top).Stretched(1, 1, 1.35f);
        board.Lathe(Wood, [new(0, -0.16f), new(radius * 0.9f, -0.16f), new(radius + 0.1f, 0), new(radius + 0.1f, 0.05f), new(radius - 0.05f, 0.05f), new(0, 0.05f)]);
        board.Fine.Up(0.055f).Lathe(Felt, [new(radius - 0.07f, 0), new(0, 0.004f)]);
        board.Fine.Up(0.063f).Hoop(Finish.Cream, radius * 0.68f, 0.014f);
        // All legs are as long as the one that stands highest.
        float highest = legs * MathF.Sqrt(0.5f) * MathF.Tan(float.DegreesToRadians(KeelSaloon.Lean));
        foreach (float angle in (float[])[45, 135, 225, 315])
        {
            var foot = Solids.Polar(angle, legs);
            // Each leg ends at the height where the floor meets the uphill feet, about 6 cm above
            // the origin.
            at.At(foot).Small.Beam(Wood, new(0, highest, 0), new(0, top - 0.1f, 0), 0.13f);
            var pile = at.At(foot).Fine.Up(-Drop(at, foot));
            // The gap is the leg's end less the floor below it. Uphill that is 0.061 - 0.061, so
            // no books; on the low side it is 0.122 m, which rounds to three books of 4 cm.
            // Changing the legs or the lean changes the count by itself.
            int books = (int)MathF.Round((highest + Drop(at, foot)) / book);
            for (int i = 0; i < books; i++) pile.Up(i * book).Turned(i * 23).Box(i % 3 == 1 ? Finish.Red : Finish.Slate, 0.2f, book - 0.004f, 0.27f);
        }
        for (int seat = 0; seat < seats; seat++)
        {
            // Puts each seat in the middle of its share of the arc, centred on 180. Six seats on
            // 360 degrees give 30, 90 and on to 330; five on 200 give 100, 140, 180, 220 and 260,
            // which leaves the side at 0 free.
            float turn = (seat + 0.5f) * degrees / seats - degrees / 2 + 180;
            var place = at.Turned(turn).Ahead(1.05f);
            DrawStake(place.At(0, top + 0.06f, turn % 180 < 90 ? -0.05f : 0), seat);
            var chair = at.At(Solids.Polar(turn, 2.05f, 0));
            // The stool stays upright but is lowered to the floor at its own place, up to 25 cm
            // below the table's origin on the low side and as much above it uphill.
            DrawStool(chair.Up(-Drop(at, Solids.Polar(turn, 2.05f))), 0.62f);
        }
        at.Fine.At(0, top + 0.06f, 0).Turned(20).Box(Finish.White, 0.09f, 0.05f, 0.13f);
        at.Up(2.6f).Glow(5.5f);
    }

    /// <summary>A player's stake: two cards and a tower of chips.</summary>
    private static void DrawStake(Draft at, int number)
    {
        // The second card starts 4 mm higher, which is just the thickness of the first, so it lies
        // on top.
        foreach (int card in (int[])[-1, 1]) at.Fine.At(card * 0.05f, 0.002f * card + 0.004f, 0.05f).Turned(card * 9).Box(Finish.White, 0.075f, 0.004f, 0.11f);
        // One to three towers by seat number. Seat 4 has two, 0.138 and 0.066 m high, from the
        // remainders 6 and 2.
        for (int tower = 0; tower <= number % 3; tower++)
            at.Fine.At(0.16f + tower * 0.075f, 0, -0.04f * tower).Cylinder(tower % 2 == 0 ? Finish.Amber : Finish.Teal, 0.032f,
                0.03f + (number * 5 + tower * 3) % 7 * 0.018f);
    }

    private static void DrawStool(Draft at, float height)
    {
        // The origin is the stool's foot, so the caller's frame decides whether it stands upright,
        // leans or lies. The cushion ends 7 cm above the given height.
        at.Fine.Cylinder(Finish.Brass, 0.2f, 0.03f);
        at.Small.Beam(Finish.Brass, Vector3.Zero, new(0, height, 0), 0.05f);
        at.Small.Up(height - 0.04f).Lathe(Velvet, [new(0, 0), new(0.2f, 0), new(0.22f, 0.05f), new(0.16f, 0.1f), new(0, 0.11f)]);
    }

    /// <summary>A roulette wheel, which turns by itself towards its low side, and back again.</summary>
    private static void DrawWheel(Draft at)
    {
        const float radius = 1.45f, axle = 2.1f;
        at.Box(Wood, 1.3f, 0.35f, 0.8f);
        foreach (var leg in at.BothSides()) leg.Beam(Wood, new(0.5f, 0.3f, -0.1f), new(0.08f, axle, -0.1f), 0.16f);
        // An undrawn block fills the whole square of the wheel, from 0.65 to 3.55 m above the
        // floor.
        at.Unseen.At(0, axle - radius, 0).Box(Wood, 2 * radius, 2 * radius, 0.2f);
        var hub = at.At(0, axle, 0.08f);
        hub.Moving("Wheel of Fortune", new(Vector3.UnitZ, 9, Swing: 140), DrawFace);
        // The pointer belongs to the stand and not to the hub, so it keeps still while the wheel
        // moves. Half a turn makes it point down at the rim.
        at.Fine.At(0, axle + radius + 0.3f, 0.2f).Rolled(180).Slab(Finish.Brass, Outlines.Triangle(0.2f, 0.34f), 0.05f);
        at.At(0, axle + 0.8f, 1.6f).Glow(6);

        static void DrawFace(Draft hub)
        {
            const int fields = 10;
            Finish[] colours = [Finish.Amber, Finish.Teal, Finish.Cream, Finish.Red, Finish.Teal.Darker(0.6f)];
            hub.Tipped(90).Lathe(Wood, [new(0, -0.08f), new(radius + 0.08f, -0.08f), new(radius + 0.08f, 0.02f), new(0, 0.02f)]);
            for (int i = 0; i < fields; i++)
            {
                var field = hub.Rolled(i * 360f / fields);
                // Each field spans 18 degrees to either side of its frame's upward axis. Ten
                // fields share five colours, so opposite fields match.
                field.Ahead(0.01f).Decal(colours[i % colours.Length], [Vector2.Zero,
                    .. Outlines.Arc(Vector2.Zero, new(radius), 90 - 180f / fields, 90 + 180f / fields, 4)]);
                // Half a field further round lies the border to the next one, where the peg
                // belongs.
                field.Rolled(180f / fields).At(0, radius, 0.08f).Ball(Finish.Brass, 0.05f);
                field.At(0, radius * 0.72f, 0.06f).Bulb(Finish.WarmLight, 0.1f);
            }
            hub.Ahead(0.06f).Ball(Finish.Brass, 0.17f);
        }
    }

    /// <summary>A slot machine that shows three plums.</summary>
    private static void DrawSlotMachine(Draft at)
    {
        at.Box(Wood, 0.86f, 0.62f, 0.66f);
        at.Up(0.62f).Box(Teal, 0.8f, 0.95f, 0.58f);
        // This frame lies on the front face of the body, at half its depth of 0.58 m, so what
        // follows is measured from that face.
        var front = at.At(0, 0.62f, 0.29f);
        front.Fine.Up(0.36f).Surround(Finish.Brass, Outlines.Rectangle(0.6f, 0.3f), 0.05f, 0.05f);
        foreach (var (i, reel) in front.Fine.Up(0.36f).Row(3, 0.2f).Index())
        {
            reel.Decal(Finish.Cream.Floodlit, Outlines.Rectangle(0.18f, 0.3f));
            reel.At(0, 0.15f + (i - 1) * 0.012f, 0.05f).Ball(Plum, 0.06f);
            reel.At(0.01f, 0.21f, 0.05f).Beam(Finish.ShipGreen, Vector3.Zero, new(0.03f, 0.05f, 0), 0.015f);
        }
        front.Fine.At(0, 0.1f, 0.06f).Box(Finish.Brass, 0.5f, 0.05f, 0.14f);
        var head = at.At(0, 1.57f, 0);
        head.Slab(Amber, Outlines.Arch(0.8f, 0.46f, rise: 0.3f), 0.4f, edge: Finish.Brass);
        head.Fine.Ahead(0.22f).Stretched(1, 1, 0.5f).Decal(Finish.Glaze("#16282f"), Outlines.Arch(0.66f, 0.38f, rise: 0.24f));
        foreach (var plum in head.Fine.At(0, 0.14f, 0.26f).Row(3, 0.17f)) plum.Ball(Finish.Light("#c070d8"), 0.055f);
        at.Fine.Beam(Finish.Silver, new(0.46f, 0.9f, 0), new(0.46f, 1.4f, 0.1f), 0.035f);
        at.Fine.At(0.46f, 1.42f, 0.11f).Ball(Finish.Red, 0.06f);
    }

    /// <summary>The bar, which stands uphill, where nothing rolls off unnoticed. The bottles are tied.</summary>
    private static void DrawBar(Draft wall)
    {
        const float length = 9, reach = 2.3f;
        wall.Fine.At(0, 1, 0.1f).Decal(Finish.Glaze("#16363a"), Outlines.Rectangle(length, 2.6f));
        foreach (int shelf in (int[])[0, 1, 2])
        {
            var board = wall.At(0, 1.15f + shelf * 0.62f, 0.25f);
            board.Fine.Box(Wood, length, 0.05f, 0.4f);
            board.Fine.At(0, -0.02f, 0.21f).Box(Amber, length, 0.025f, 0.02f);
            // The remainder leaves gaps that differ by shelf: places 0, 11, 22 and 33 on the
            // lowest, 9, 20 and 31 on the next, and 7, 18 and 29 on the top one. The bottles also
            // stand up to 8 cm out of line.
            foreach (var (i, place) in board.Fine.Up(0.05f).Row(34, 0.255f).Index())
                if ((i * 7 + shelf * 3) % 11 != 0) DrawBottle(place.Ahead((i * 13 + shelf) % 5 * 0.02f), i * 5 + shelf * 2);
            // The rope must pass in front of the bottles: the furthest forward, 8 cm out with a
            // radius of 6.6 cm, reaches 14.6 cm.
            board.Fine.Line(Finish.Rope, new(-length / 2, 0.2f, 0.17f), new(length / 2, 0.2f, 0.17f), 0.025f, sag: 0.03f);
        }
        wall.At(0, 3.15f, 0.12f).Board(Finish.Glaze("#16282f"), Finish.TealLight, "Second Wind", 0.4f);
        var counter = wall.Ahead(reach);
        counter.Box(Wood, length, 1.02f, 0.6f);
        counter.Up(1.02f).Box(Finish.Brass.Darker(0.9f), length + 0.2f, 0.06f, 0.78f);
        foreach (var panel in counter.Ahead(0.3f).Row(6, length / 6))
        {
            panel.Fine.Up(0.16f).Surround(Finish.Brass, Outlines.Rectangle(1.2f, 0.68f), 0.04f, 0.04f);
            panel.Fine.Up(0.16f).Decal(Finish.Teal, Outlines.Rectangle(1.2f, 0.68f));
        }
        counter.Fine.Beam(Finish.Brass, new(-length / 2, 0.2f, 0.48f), new(length / 2, 0.2f, 0.48f), 0.05f);
        foreach (var stool in counter.Ahead(0.85f).Row(6, 1.4f)) DrawStool(stool, 0.78f);
        foreach (var (i, cup) in counter.At(0, 1.08f, 0).Row(4, 2.1f).Index())
        {
            cup.Fine.Cylinder(Finish.White, 0.09f, 0.012f);
            // Some cups here weigh too little, and one gets used to it.
            cup.Fine.Rolled(-KeelSaloon.Lean).Up(i == 1 ? 0.14f : 0.012f)
                .Lathe(Finish.White, [new(0, 0), new(0.035f, 0), new(0.055f, 0.08f), new(0.046f, 0.08f), new(0, 0.03f)]);
        }
        foreach (var lamp in wall.At(0, 2.7f, reach).Row(3, 3))
        {
            // The rod runs along the deck's own upright, so the plain difference in height reaches
            // the ceiling.
            lamp.Fine.Beam(Finish.Brass, Vector3.Zero, new(0, KeelSaloon.Height - 2.7f, 0), 0.025f);
            lamp.Fine.Lathe(Finish.Amber, [new(0.24f, 0), new(0.07f, 0.2f), new(0, 0.22f)]);
            lamp.At(0, -0.02f, 0).Bulb(Finish.WarmLight, 0.12f);
            lamp.Up(-0.25f).Glow(5);
        }
    }

    private static void DrawBottle(Draft at, int number)
    {
        string[] glass = ["#2f7d4a", "#a8551f", "#3a8f99", "#7a2f3a", "#d9b04a"];
        // The number must not be negative, as it picks the glass. The bar passes five times the
        // place plus twice the shelf, so the colour depends on the shelf alone, while width and
        // height vary along it.
        float radius = 0.05f + number % 3 * 0.008f, height = 0.2f + number % 4 * 0.03f;
        at.Lathe(Finish.Glaze(glass[number % glass.Length]), [new(0, 0), new(radius, 0), new(radius, height), new(0.02f, height + 0.06f), new(0.02f, height + 0.13f),
            new(0, height + 0.13f)], sides: 7);
    }

    /// <summary>A plumb bob over a dial on the floor: the ship's only honest instrument.</summary>
    private static void DrawPlumb(Draft floor)
    {
        const float radius = 1.05f, clear = 0.5f;
        floor.Fine.Cylinder(Finish.Brass, radius, 0.03f);
        floor.Fine.Up(0.03f).Cylinder(Finish.Glaze("#16363a"), radius - 0.08f, 0.012f);
        for (int ring = 1; ring < 4; ring++) floor.Fine.Up(0.045f).Hoop(Finish.Brass, ring * 0.25f, 0.018f);
        var line = floor.Up(KeelSaloon.Height).Rolled(-KeelSaloon.Lean);
        // The hook is straight above the dial along the deck's upright, but by the plumb line only
        // 5.4 times cos 7°, about 5.36 m, above its centre. The lean also moves it 0.66 m to the
        // low side, so the bob hangs between the second and third rings.
        float length = KeelSaloon.Height * MathF.Cos(float.DegreesToRadians(KeelSaloon.Lean)) - clear;
        line.Fine.Beam(Finish.Rope, Vector3.Zero, new(0, -length, 0), 0.025f);
        line.Up(-length).Small.Lathe(Finish.Brass, [new(0, -0.4f), new(0.17f, 0), new(0.13f, 0.16f), new(0.04f, 0.22f), new(0, 0.24f)]);
        for (int post = 0; post < 6; post++)
        {
            // The last post's end is at 360 degrees, which closes the ring of ropes at the first.
            var (from, to) = (Solids.Polar(post * 60, 1.45f), Solids.Polar(post * 60 + 60, 1.45f));
            DrawRopePost(floor.At(from));
            floor.Fine.Line(Velvet, from + Vector3.UnitY * 0.85f, to + Vector3.UnitY * 0.85f, 0.045f, sag: 0.2f);
            // An undrawn sheet, 1 m high, fills the space between the posts down to the floor.
            floor.Unseen.Sheet(Velvet, [from, from + Vector3.UnitY, to + Vector3.UnitY, to]);
        }
    }

    private static void DrawRopePost(Draft at)
    {
        at.Fine.Cylinder(Finish.Brass, 0.14f, 0.03f);
        at.Small.Beam(Finish.Brass, Vector3.Zero, new(0, 0.9f, 0), 0.04f);
        at.Fine.Up(0.92f).Ball(Finish.Brass, 0.05f);
    }

    /// <summary>The store behind a curtain that does not quite close, with the reason why the ship leans.</summary>
    private static void DrawStore(Draft wall)
    {
        const float width = 4.6f, depth = 1.3f;
        foreach (int shelf in (int[])[0, 1, 2])
        {
            var board = wall.At(0, 0.15f + shelf * 0.62f, 0.6f);
            board.Fine.Skin(Finish.Planks, 2, 9, (row, column) => Bent(row == 0 ? 0.4f : -0.4f, column / 8f));
            // The sacks use the same curve as the board, so they follow its sag, which is 35 cm in
            // the middle and nothing at the ends.
            for (int sack = 0; sack < 10; sack++) board.At(Bent(0, (sack + 0.5f) / 10)).Turned(sack * 40).Fit(Sack);
        }
        foreach (var post in wall.Ahead(depth).Row(2, width)) post.Box(Wood, 0.2f, 3.1f, 0.2f);
        wall.At(0, 3.1f, depth).Box(Wood, width + 0.3f, 0.25f, 0.24f);
        wall.Unseen.Ahead(depth / 2).Box(Wood, width, 2, depth);
        DrawCurtain(wall.At(-width / 2, 0, depth), width * 0.28f, 3.05f);
        // Curtains hang to the right of their origin. Starting at 0.22 of the width and covering
        // 0.28, this one ends at the right post and mirrors the first, with about 2 m open between
        // them.
        DrawCurtain(wall.At(width * 0.22f, 0, depth), width * 0.28f, 3.05f);
        wall.At(0, 2.6f, depth * 0.7f).Glow(3.5f);

        static Vector3 Bent(float ahead, float along) => new((along - 0.5f) * width, -0.35f * 4 * along * (1 - along), ahead);

        static Engine.Objects.SceneObject Sack(Engine.Objects.SceneObject body)
        {
            var sack = body.AddChild("Small grey sack");
            sack.Add(new ModelRenderer { Model = body.World.Models.Get("city/grey_sack") });
            return sack;
        }
    }

    /// <summary>A curtain that hangs to the right of the frame's origin.</summary>
    public static void DrawCurtain(Draft at, float width, float height)
    {
        // Four columns to a fold catch the wave at its crests, troughs and crossings. A width of
        // 1.29 m gives five folds and 21 columns, the last column closing the final fold.
        int folds = Math.Max(3, (int)(width / 0.22f)), columns = folds * 4 + 1;
        foreach (int side in (int[])[0, 1])
            at.Loose.Skin(side == 0 ? Velvet : Velvet.Darker(0.8f), 2, columns, (row, column) =>
            {
                float along = column / (columns - 1f);
                // For the second side the exclusive or swaps top and bottom, which turns the
                // surface to face the other way.
                return new(along * width, (row ^ side) * height, 0.07f * MathF.Sin(along * folds * MathF.Tau));
            });
    }

    /// <summary>Draws wheeled and round things, which have all rolled to the low wall.</summary>
    private static void DrawStrays(Draft deck)
    {
        var low = deck.Right(KeelSaloon.Width / 2);
        // A tip of about 90 degrees lays the stool down, and the height of 0.22 m is the radius of
        // its cushion, so it rests on the rim.
        foreach (var (z, tip) in (ReadOnlySpan<(float, float)>)[(-15.6f, 96), (-14.9f, 88), (-8.2f, 92)])
            DrawStool(low.At(-0.28f, 0.22f, z).Turned(z * 50).Tipped(tip), 0.62f);
        // A trolley that has been chained up, and has taken the chain along.
        var trolley = low.At(-0.55f, 0, -1.2f);
        foreach (float y in (float[])[0.25f, 0.8f]) trolley.Small.Up(y).Box(Finish.Brass, 0.6f, 0.04f, 1);
        foreach (var corner in trolley.Fine.Row(2, 0.54f))
            foreach (float z in (float[])[-0.46f, 0.46f]) corner.Ahead(z).Beam(Finish.Brass, new(0, 0.05f, 0), new(0, 0.9f, 0), 0.035f);
        // The cups stand on the upper shelf, whose top is at 0.84 m, in two staggered rows towards
        // the low side.
        for (int i = 0; i < 6; i++)
            trolley.Fine.At(0.2f - i % 2 * 0.16f, 0.84f, i * 0.15f - 0.38f).Lathe(Finish.White, [new(0, 0), new(0.035f, 0), new(0.055f, 0.08f), new(0, 0.03f)]);
        // Chips lie along the foot of the wall from -18 to 11.9 m, in three rows between 8 and 26
        // cm from it.
        for (int i = 0; i < 14; i++)
            low.Fine.At(-0.08f - i % 3 * 0.09f, 0, -18 + i * 2.3f).Turned(i * Solids.GoldenAngle)
                .Cylinder(i % 2 == 0 ? Finish.Amber : Finish.Cream, 0.035f, 0.01f + i % 4 * 0.01f);
    }
}
