/*
 * Adds windows, doors, glass fronts, shutters and arches to a Draft, in whose frame x and y run
 * along the wall and z points out of it. An opening is a counter-clockwise outline, from which
 * Glass makes the flat pane, Surround the raised frame and Bars the glazing bars; the larger
 * pieces combine these with plain solids. Nothing is cut out of a wall, save in Archway, which
 * builds the wall round its hole. No state is kept between calls.
 */
using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>Draws windows, doors and arches on a wall, standing on the middle of their sill.</summary>
internal static class Openings
{
    private const float FrameWidth = 0.16f, FrameDepth = 0.16f, BarWidth = 0.06f;

    /// <summary>Width in metres of the room that one pane of a glass front shows.</summary>
    private const float LobbyWidth = 6.4f;

    /// <summary>Spacing of glazing bars in metres, across and up.</summary>
    private const float PaneWidth = 0.75f, PaneHeight = 0.9f;

    public static void Window(this Draft wall, Vector2[] outline, Finish frame, Finish? glass = null, Finish? bars = null)
    {
        wall.Glass(outline, glass ?? Finish.Room);
        wall.Frame(outline, frame, bars);
    }

    /// <summary>
    /// Adds what stands out from the pane, and only on near walls; from afar the pane remains
    /// alone.
    /// </summary>
    private static void Frame(this Draft wall, Vector2[] outline, Finish frame, Finish? bars = null)
    {
        if (!wall.IsNear) return;
        var (min, max) = BoundsOf(outline);
        wall.Fine.Surround(frame, outline, FrameWidth, FrameDepth);
        wall.Fine.Bars(bars ?? frame, outline, min, max);
        // Surround leaves out edges at y = 0, so an outline that stands there gets a sill instead,
        // its top level with the foot of the opening. Three extra frame widths let it jut out half
        // a width beyond the frame on either side.
        if (min.Y == 0) wall.Fine.At(0, -FrameWidth, 0).Box(frame, max.X - min.X + 3 * FrameWidth, FrameWidth, 3.4f * FrameDepth);
    }

    public static void Windows(this Draft wall, int count, float spacing, Vector2[] outline, Finish frame, Finish? glass = null, Finish? bars = null)
    {
        foreach (var place in wall.Row(count, spacing)) place.Window(outline, frame, glass, bars);
    }

    /// <summary>A pane without a frame. Each shows a room of its own, chosen by its position.</summary>
    public static void Glass(this Draft wall, Vector2[] outline, Finish glass)
    {
        var (min, max) = BoundsOf(outline);
        var place = wall.ToWorld(Vector3.Zero);
        // Hashes the world position to a column from 0 to 30 and a row from 0 to 28, so a pane in
        // the same place gets the same room again. At (10, 4, 2) that is 44 % 31 = 13 and 10 % 29
        // = 10.
        var room = new Vector2((int)MathF.Abs(place.X * 3 + place.Z * 7) % 31, (int)MathF.Abs(place.Y * 2 + place.Z) % 29);
        if (glass == Finish.Lobby) room.Y = (int)Trade.Lobby;
        // The 4 % margin keeps the corners inside their own cell, off the neighbouring rooms. A
        // pane smaller than a room shows just the middle of the picture instead of shrinking it.
        var size = Vector2.Max((max - min) * 1.04f, new(BuildingModeller.Room));
        var middle = (min + max) / 2;
        // Both directions are reversed: whoever faces the wall has x to the left, and the second
        // picture coordinate falls as y rises.
        wall.Loose.Picture(glass, outline.At(wall.Relief), corner => room + new Vector2(0.5f) - (new Vector2(corner.X, corner.Y) - middle) / size);
    }

    /// <summary>A door with two panelled leaves, and a fanlight where the opening is tall.</summary>
    public static void Door(this Draft wall, Vector2[] outline, Finish leaves, Finish frame)
    {
        var (min, max) = BoundsOf(outline);
        // With more than four points, the outline must begin with its two floor corners, followed
        // by the point where the head springs. Arch(2, 3) springs at 2, so the leaves are 2 m high
        // and the head is left for the fanlight.
        float width = max.X - min.X, height = outline.Length > 4 ? outline[2].Y : max.Y;
        wall.Decal(leaves, Outlines.Rectangle(width, height));
        if (outline.Length > 4) wall.Window(outline[2..], frame, Finish.LitGlass, leaves);
        var fine = wall.Fine;
        fine.Surround(frame, outline, FrameWidth * 1.6f, FrameDepth * 1.5f);
        fine.Ahead(0.02f).Decal(Finish.Shadow, Outlines.Rectangle(0.03f, height));
        foreach (var leaf in fine.BothSides())
        {
            leaf.At(width / 4, height * 0.08f, 0).Box(leaves.Darker(0.82f), width * 0.32f, height * 0.28f, 0.14f);
            leaf.At(width / 4, height * 0.46f, 0).Box(leaves.Darker(0.82f), width * 0.32f, height * 0.46f, 0.14f);
            leaf.At(0.08f, 0.95f, 0.08f).Post(Finish.Brass, 0.04f, 0.3f);
        }
    }

    /// <summary>A glass front before a lit hall, with doors in its middle.</summary>
    public static void GlassFront(this Draft wall, float width, float height, Finish frame)
    {
        const float doorHeight = 2.7f, leaf = 1.1f;
        // Rounds up so that no pane is wider than LobbyWidth: a front of 15 m gets 3 panes of 5 m.
        int rooms = (int)MathF.Ceiling(width / LobbyWidth);
        foreach (var room in wall.Row(rooms, width / rooms)) room.Glass(Outlines.Rectangle(width / rooms, height), Finish.Lobby);
        wall.Frame(Outlines.Rectangle(width, height), frame);
        wall.Fine.Surround(frame, Outlines.Rectangle(2 * leaf, doorHeight), 0.3f, 0.4f);
        foreach (var door in wall.Fine.At(0, 0, 0.1f).BothSides())
        {
            door.Right(leaf / 2).Glass(Outlines.Rectangle(leaf, doorHeight), Finish.Lobby);
            // The outline is smaller by the frame's own width on each side, so the iron ends flush
            // with the leaf: 0.96 + 2 * 0.07 = 1.1.
            door.Right(leaf / 2).Surround(Finish.Iron, Outlines.Rectangle(leaf - 0.14f, doorHeight - 0.07f), 0.07f, 0.08f);
            door.At(0.18f, 0.8f, 0.14f).Post(Finish.Brass, 0.04f, 0.8f);
        }
        wall.At(0, doorHeight + 0.5f, 2.5f).Glow(14);
    }

    /// <summary>A round room of glass between posts.</summary>
    public static void GlassDrum(this Draft at, float radius, float height, Finish frame)
    {
        at.Lathe(Finish.LitGlass, [new(radius, 0), new(radius, height)]);
        // About 1.8 m between posts, but at least 8 of them: a radius of 4 gives 14.
        foreach (var post in at.Fine.Around(Math.Max(8, (int)(radius * 3.5f)), radius)) post.Post(frame, 0.14f, height);
        foreach (float share in (float[])[0, 0.65f]) at.Fine.Up(height * share).Hoop(frame, radius, 0.12f);
    }

    /// <summary>A wide roller shutter.</summary>
    public static void Shutter(this Draft wall, float width, float height, Finish finish)
    {
        const float slat = 0.45f;
        wall.Decal(finish, Outlines.Rectangle(width, height));
        wall.Fine.Surround(Finish.Iron, Outlines.Rectangle(width, height), FrameWidth, FrameDepth);
        for (float y = slat; y < height; y += slat) wall.Fine.At(0, y, 0.02f).Decal(finish.Darker(0.7f), Outlines.Rectangle(width, 0.05f));
    }

    /// <summary>A frame round an outline that stands out from the wall.</summary>
    public static void Surround(this Draft wall, Finish finish, Vector2[] outline, float width, float depth)
    {
        if (!wall.IsSeen && !wall.IsSolid) return;
        int count = outline.Length;
        var grown = new Vector2[count];
        for (int i = 0; i < count; i++)
        {
            Vector2 before = Outwards((i + count - 1) % count), after = Outwards(i);
            // Mitres the corner so that the frame is equally wide along both edges. At a right
            // angle the dot product is 0 and the point moves by one width along each normal; on a
            // straight run it is 1 and the point moves by one width in all.
            grown[i] = outline[i] + (before + after) * (width / (1 + Vector2.Dot(before, after)));
            // Where it stands on a floor or a sill it ends level, not mitred.
            if (IsFloor(i) || IsFloor((i + count - 1) % count)) grown[i].Y = 0;
        }
        for (int i = 0; i < count; i++)
        {
            int next = (i + 1) % count;
            // A floor edge gets no frame, which keeps doorways and arches open at the foot.
            if (IsFloor(i)) continue;
            Vector2 a = outline[i], b = outline[next], c = grown[next], d = grown[i];
            // Front, inner side and outer side; the back lies against the wall and is not drawn.
            wall.Face(finish, [new(a, depth), new(b, depth), new(c, depth), new(d, depth)], Vector3.UnitZ);
            wall.Face(finish, [new(a, 0), new(b, 0), new(b, depth), new(a, depth)], new(-Outwards(i), 0));
            wall.Face(finish, [new(d, 0), new(c, 0), new(c, depth), new(d, depth)], new(Outwards(i), 0));
        }

        // The right of an edge is outside only because outlines run counter-clockwise; a clockwise
        // one would turn the frame inwards.
        Vector2 Outwards(int edge) => Lines.Right((outline[(edge + 1) % count] - outline[edge]).Unit());

        bool IsFloor(int edge) => outline[edge].Y == 0 && outline[(edge + 1) % count].Y == 0;
    }

    /// <summary>A piece of wall with an open arch, centred at z = 0.</summary>
    public static void Archway(this Draft at, Finish finish, float width, float height, float thick, Vector2[] opening)
    {
        // Makes the opening run from its right foot over the top to its left foot, whether or not
        // it begins with the left one.
        var inner = opening[0].X < 0 ? [.. opening[1..], opening[0]] : opening;
        // One outline goes up and over the outside, then back through the opening in reverse, so
        // the hole needs no separate contour. This needs an opening with its feet at y = 0.
        at.Slab(finish, [new(width / 2, 0), new(width / 2, height), new(-width / 2, height), new(-width / 2, 0), .. inner.Reverse()], thick);
    }

    /// <summary>A row of archways.</summary>
    public static void Arcade(this Draft at, Finish finish, int bays, float bay, float height, float thick, Finish? mouldings = null)
    {
        var opening = Outlines.Arch(bay * 0.76f, height * 0.86f);
        foreach (var arch in at.Row(bays, bay))
        {
            arch.Archway(finish, bay, height, thick, opening);
            if (mouldings is { } band) arch.Fine.Ahead(thick / 2).Surround(band, opening, 0.25f, 0.08f);
        }
    }

    private static void Bars(this Draft wall, Finish finish, Vector2[] outline, Vector2 min, Vector2 max)
    {
        var size = max - min;
        // Large windows have larger panes.
        float scale = Math.Max(1, MathF.Sqrt(size.X / 3));
        // Up to 3 m wide the scale is 1. At 12 m it is 2, which gives 8 columns of 1.5 m and bars
        // twice as thick. A count of 0 or 1 draws no bar.
        int columns = (int)MathF.Round(size.X / PaneWidth / scale), rows = (int)MathF.Round(size.Y / PaneHeight / scale);
        for (int i = 1; i < columns; i++) Bar(0, min.X + size.X * i / columns);
        for (int i = 1; i < rows; i++) Bar(1, min.Y + size.Y * i / rows);

        // Axis 0 draws an upright bar at an x, axis 1 a level bar at a y, each ending where it
        // meets the outline.
        void Bar(int axis, float place)
        {
            var (from, to) = ChordOf(outline, axis, place);
            Vector2 aside = default;
            aside[axis] = BarWidth * scale / 2;
            float z = 2 * wall.Relief;
            wall.Face(finish, [new(from - aside, z), new(from + aside, z), new(to + aside, z), new(to - aside, z)], Vector3.UnitZ);
        }
    }

    /// <summary>Where a line parallel to an axis enters and leaves an outline.</summary>
    private static (Vector2 From, Vector2 To) ChordOf(Vector2[] outline, int axis, float value)
    {
        Vector2 from = default, to = default;
        for (int i = 0, before = outline.Length - 1; i < outline.Length; before = i++)
        {
            Vector2 a = outline[before], b = outline[i];
            // Keeps the last two crossings, which are the only ones in a convex outline. An edge
            // parallel to the line has both ends on the same side and is skipped, so the division
            // never meets zero. Without a crossing both points stay at the origin.
            if (a[axis] < value != b[axis] < value) (from, to) = (to, Vector2.Lerp(a, b, (value - a[axis]) / (b[axis] - a[axis])));
        }
        return (from, to);
    }

    /// <summary>
    /// Needs at least one point, as Aggregate throws on an empty array.
    /// </summary>
    private static (Vector2 Min, Vector2 Max) BoundsOf(Vector2[] outline) => (outline.Aggregate(Vector2.Min), outline.Aggregate(Vector2.Max));
}
