using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Landmarks.Masts;

/// <summary>Models a tower of blue glass in a white rim, with an eye to fly through, and a terrace at the bottom of the eye.</summary>
internal static class Needle
{
    private const float EyeCentre = 176, EyeHalfHeight = 38, EyeHalfWidth = 13.5f;
    private const float FootHalfWidth = 10, WidestHalf = 22, Rim = 2.4f, LobbyHeight = 8;
    private const int PiecesBelowEye = 22;

    /// <summary>Size in metres of the facade's texture.</summary>
    private const float FrontSize = 4 * BuildingModeller.Room;

    private static readonly Finish Glass = new("glass", PaintColour.Parse("#7db4da")), Blue = Finish.Glaze("#35658f"), Edge = Finish.Light("#bfe6ff");

    public static void Draw(Draft at, SitePlan site)
    {
        float half = site.Depth / 2, top = site.Height - Rim;
        var white = Finish.Paint(site.Paint).Floodlit;
        var outer = OuterEdge(top);
        var eye = Outlines.Arc(new(0, EyeCentre), new(EyeHalfWidth, EyeHalfHeight), 90, -90, 28);
        foreach (var side in at.BothSides())
        {
            DrawRim(side, white, outer, half, Rim, 0, 65);
            DrawRim(side, Blue, outer, half, Rim, 65, 115);
            DrawRim(side, white, outer, half, Rim, 115, 180);
            // Whoever climbs there would sink into a pipe that is not solid, and into rings that stand out from the round rim.
            side.Right(Rim).Tube(Edge, outer[..^6].At(0), 0.6f);
            foreach (var ring in outer[1..PiecesBelowEye]) side.Loose.At(ring.X + Rim - 0.3f, ring.Y, 0).Box(white, 0.8f, 0.6f, half * 0.4f);
            DrawRim(side, white, eye, half, bulge: 1, 0, 180);
            foreach (var face in (Draft[])[side, side.Stretched(1, 1, -1)])
            {
                DrawFront(face.Ahead(half), white, top, site.Terrace ?? 0);
                face.Loose.Tube(Edge, eye.At(half + 0.2f), 0.7f);
                face.Loose.Tube(white, outer.At(half), 0.9f);
            }
        }
        at.Tube(white, [new(0, top, 0), new(0, top + 22, 0)], 1.6f, 0.2f);
        at.Up(top + 22).Bulb(Finish.RedLight, size: 1.4f);
        if (site.Terrace is { } floor) DrawTerrace(at, white, floor, half);
        DrawLobby(at, site);
    }

    private static float OuterAt(float height, float top)
    {
        if (height < EyeCentre) return float.Lerp(FootHalfWidth, WidestHalf, Numbers.SmoothStep(0, 1, MathF.Pow(height / EyeCentre, 1.5f)));
        return WidestHalf * MathF.Sqrt(Math.Max(0, 1 - MathF.Pow((height - EyeCentre) / (top - EyeCentre), 2)));
    }

    private static float InnerAt(float height) => EyeHalfWidth * MathF.Sqrt(Math.Max(0, 1 - MathF.Pow((height - EyeCentre) / EyeHalfHeight, 2)));

    private static Vector2[] OuterEdge(float top) =>
    [
        .. Enumerable.Range(0, PiecesBelowEye).Select(i => i * EyeCentre / PiecesBelowEye).Select(y => new Vector2(OuterAt(y, top), y)),
        .. Outlines.Arc(new(0, EyeCentre), new(WidestHalf, top - EyeCentre), 0, 90, 20),
    ];

    /// <summary>A section of a flattened pipe that bulges to the right of its path, from the front at 0 degrees to the back at 180.</summary>
    private static void DrawRim(Draft at, Finish finish, Vector2[] way, float half, float bulge, float from, float to)
        => at.Skin(finish, way.Length, 4, (row, column) =>
        {
            var outwards = Lines.Right((way[Math.Min(row + 1, way.Length - 1)] - way[Math.Max(row - 1, 0)]).Unit());
            if (way[row].X < 0.01f) outwards = new(0, MathF.Sign(outwards.Y));
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(float.Lerp(from, to, column / 3f)));
            return new(way[row] + outwards * (sin * bulge), cos * half);
        });

    /// <summary>The terrace. Its rails leave a gap, front and back, for those who come up the glass.</summary>
    private static void DrawTerrace(Draft at, Finish white, float floor, float half)
    {
        const float thick = 0.6f, wayIn = 1.8f, fromEdge = 0.3f;
        float side = InnerAt(floor);
        at.Up(floor - thick).Box(white, 2 * side, thick, 2 * half, top: Finish.Paving);
        foreach (var wing in at.Up(floor).BothSides())
            foreach (float edge in (float[])[half - fromEdge, fromEdge - half])
                wing.Railing(Finish.Silver, new(wayIn, 0, edge), new(side - 0.5f, 0, edge));
    }

    private static void DrawFront(Draft wall, Finish white, float top, float terrace)
    {
        const int slices = 122, slicesToBand = 13;
        for (int i = 0; i < slices; i++)
        {
            float low = i * top / slices, high = (i + 1) * top / slices;
            // The lower end of the eye is glazed.
            var (from, to) = high <= terrace ? (0, 0) : (InnerAt(low), InnerAt(high));
            Vector3[] corners = [new(from, low, 0), new(to, high, 0),
                new(OuterAt(high, top), high, 0), new(OuterAt(low, top), low, 0)];
            wall.Picture(Glass, corners, corner => new Vector2(corner.X, -corner.Y) / FrontSize);
            if (i % slicesToBand == 0) wall.Beam(white, corners[0], corners[3], 0.8f);
        }
        wall.Right(0.25f).Box(white, 0.5f, EyeCentre - EyeHalfHeight, 0.4f);
    }

    private static void DrawLobby(Draft at, SitePlan site)
    {
        float width = site.Width - 8, depth = site.Depth + 4;
        at.Block(Finish.White, width, LobbyHeight, depth);
        at.Up(LobbyHeight).Box(Finish.White, width + 5, 0.7f, depth + 4, top: Finish.Felt);
        foreach (var (wall, length) in at.Walls(width, depth))
        {
            wall.GlassFront(length - 2, LobbyHeight - 1.2f, Finish.White);
            wall.At(0, LobbyHeight + 0.7f, 1.5f).RoofLetters(Edge, site.Name, 1.8f);
        }
    }
}
