using System.Numerics;
using Halyard.City.Look.Structures;

namespace Halyard.City.Look.Landmarks.LanternRow;

/// <summary>Models the dance floor of the saloon, the band's stage behind it, and the padded wall at which every dance ends.</summary>
internal static class SaloonStage
{
    private const float FloorAt = 14.6f, Radius = 4.9f, Platform = 0.45f;

    /// <summary>Whether a point of the saloon's floor lies under the dance floor or the stage.</summary>
    public static bool Covers(Vector3 place) => Vector3.Distance(place, new(0, 0, FloorAt)) < Radius + 0.6f || place.Z > KeelSaloon.Length / 2 - 4;

    public static void Draw(Draft deck)
    {
        DrawDanceFloor(deck.Ahead(FloorAt));
        DrawLanding(deck.At(KeelSaloon.Width / 2, 0, FloorAt).Turned(-90));
        DrawStage(deck.Ahead(KeelSaloon.Length / 2).Turned(180));
    }

    private static void DrawDanceFloor(Draft floor)
    {
        const float tile = 1.1f;
        const int across = 9;
        var top = floor.Fine;
        top.Cylinder(Finish.Brass, Radius + 0.2f, 0.02f);
        top.Up(0.02f).Cylinder(Finish.Glaze("#14282c"), Radius + 0.1f, 0.012f);
        for (int i = 0; i < across * across; i++)
        {
            int column = i % across - across / 2, row = i / across - across / 2;
            if (new Vector2(column, row).Length() * tile > Radius - 0.5f) continue;
            int pattern = ((column * 3 + row * 5) % 7 + 7) % 7;
            var finish = pattern == 0 ? Finish.Light("#135a56") : pattern == 3 ? Finish.Light("#7d4a10") : Finish.Glaze((column + row) % 2 == 0 ? "#1b3f44" : "#234f52");
            top.At(column * tile, 0.03f, row * tile).Box(finish, tile - 0.06f, 0.012f, tile - 0.06f);
        }
        // It hangs true, and so not over the middle.
        var hook = floor.Up(KeelSaloon.Height).Rolled(-KeelSaloon.Lean);
        hook.Fine.Beam(Finish.Silver, Vector3.Zero, new(0, -1, 0), 0.03f);
        hook.Up(-1.4f).Moving("Mirror ball", new(Vector3.UnitY, 24), DrawMirrorBall);
        foreach (var (i, lamp) in hook.Up(-0.6f).Around(4, 3.4f).Index()) lamp.Glow(8, i % 2 == 0 ? new(1, 0.6f, 0.22f) : new(0.2f, 0.9f, 0.85f));
    }

    private static void DrawMirrorBall(Draft at)
    {
        const float radius = 0.42f;
        at.Ball(Finish.Silver.Darker(0.7f), radius);
        for (int row = -3; row <= 3; row++)
            foreach (var facet in at.Around(14 - Math.Abs(row) * 3))
                facet.Tipped(-row * 22).Ahead(radius + 0.01f).Decal(row % 2 == 0 ? Finish.Silver : Finish.WhiteLight,
                    [new(-0.06f, -0.06f), new(0.06f, -0.06f), new(0.06f, 0.06f), new(-0.06f, 0.06f)]);
    }

    /// <summary>The padded wall: cushions as high as a dancer, worn where most of them arrive.</summary>
    private static void DrawLanding(Draft wall)
    {
        const float cushion = 1.2f;
        foreach (var (i, column) in wall.Row(7, cushion).Index())
            for (int row = 0; row < 2; row++)
            {
                var pad = column.At(0, 0.1f + row * cushion, 0.06f);
                bool isWorn = i is 2 or 3 or 4;
                var cloth = (i + row) % 2 == 0 ? Finish.Paint("#c77f26") : Finish.Paint("#1f7a70");
                pad.At(0, 0, 0.12f).Box(isWorn ? cloth.Darker(1.15f) : cloth, cushion - 0.05f, cushion - 0.05f, isWorn ? 0.16f : 0.26f);
                pad.Fine.At(0, cushion / 2, isWorn ? 0.21f : 0.26f).Ball(Finish.Brass, 0.05f);
            }
        // Left behind by somebody who was in a hurry to sit down.
        foreach (var shoe in wall.Fine.At(1.9f, 0, 0.7f).Row(2, 0.2f)) shoe.Turned(25).Box(Finish.Red, 0.1f, 0.09f, 0.27f, taper: 0.8f);
    }

    private static void DrawStage(Draft bow)
    {
        const float width = 11, depth = 3.6f;
        bow.Ahead(depth / 2).Box(Finish.Glaze("#5d3a22"), width, Platform, depth, top: Finish.Planks);
        foreach (var bulb in bow.At(0, Platform * 0.5f, depth + 0.05f).Row(12, 0.9f)) bulb.Bulb(Finish.WarmLight, 0.11f);
        foreach (float x in (float[])[-KeelSaloon.Width / 2 + 0.3f, width / 2 - 0.4f])
            SaloonFurniture.DrawCurtain(bow.At(x, 0, 0.5f), KeelSaloon.Width / 2 - width / 2 + 0.2f, KeelSaloon.Height - 0.3f);
        bow.At(0, 3.3f, 0.1f).Letters(Finish.Light("#f0a030"), "Even Keel", 1);
        bow.Fine.At(0, 3.05f, 0.14f).Beam(Finish.TealLight, new(-3.4f, 0, 0), new(3.4f, 0, 0), 0.06f);
        var boards = bow.Up(Platform);
        DrawPiano(boards.At(-3.6f, 0, 1.2f));
        DrawDrums(boards.At(0.4f, 0, 1.2f));
        DrawHorn(boards.At(3.4f, 0, 1.3f));
        bow.At(0, 3.6f, depth + 0.5f).Glow(10);
    }

    /// <summary>The piano on castors, and for that reason on a rope.</summary>
    private static void DrawPiano(Draft at)
    {
        var wood = Finish.Glaze("#2a1c16");
        at.Box(wood, 1.5f, 1.25f, 0.5f);
        at.At(0, 0.62f, 0.42f).Box(wood, 1.5f, 0.12f, 0.36f);
        at.Fine.At(0, 0.74f, 0.43f).Box(Finish.White, 1.34f, 0.02f, 0.16f);
        foreach (var (i, key) in at.Fine.At(0, 0.76f, 0.39f).Row(24, 0.055f).Index()) if (i % 7 is not (2 or 6)) key.Box(Finish.Shadow, 0.025f, 0.02f, 0.09f);
        at.Fine.Line(Finish.Rope, new(0.75f, 0.9f, 0), new(-2.2f, 1.5f, -0.9f), 0.05f, sag: 0.05f);
        at.Fine.Line(Finish.Rope, new(0.75f, 0.5f, 0), new(-2.2f, 1.1f, -0.9f), 0.05f, sag: 0.05f);
    }

    private static void DrawDrums(Draft at)
    {
        at.Up(0.36f).Tipped(90).Up(-0.25f).Cylinder(Finish.Teal, 0.36f, 0.5f);
        at.Fine.At(0, 0.36f, 0.26f).Decal(Finish.Cream, Outlines.Circle(0.33f));
        foreach (var drum in at.Up(0.55f).Row(2, 1)) drum.Cylinder(Finish.Amber, 0.22f, 0.22f);
        foreach (var plate in at.Fine.At(0, 1.15f, -0.1f).Row(2, 1.4f))
        {
            plate.Tipped(14).Cylinder(Finish.Brass, 0.26f, 0.012f);
            plate.Beam(Finish.Silver, new(0, -1.15f, 0), Vector3.Zero, 0.025f);
        }
    }

    /// <summary>A gramophone, for the nights on which the band has slid off.</summary>
    private static void DrawHorn(Draft at)
    {
        at.Box(Finish.Glaze("#6b4226"), 0.7f, 0.8f, 0.6f);
        at.Fine.Up(0.8f).Cylinder(Finish.Shadow, 0.24f, 0.03f);
        at.Fine.At(0, 0.95f, -0.1f).Tipped(55).Lathe(Finish.Brass, [.. Outlines.Curve(new(0.03f, 0), new(0.06f, 0.4f), new(0.14f, 0.7f), new(0.5f, 0.95f))]);
        at.Fine.At(0, 0.95f, -0.1f).Tipped(55).Lathe(Finish.Brass.Darker(0.7f), [.. Outlines.Curve(new(0.5f, 0.95f), new(0.14f, 0.7f), new(0.06f, 0.4f), new(0.03f, 0))]);
    }
}
