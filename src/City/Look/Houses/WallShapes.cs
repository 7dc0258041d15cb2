using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Adds simple shapes to a wall, in the coordinates of its <see cref="WallFrame"/>: to the right, up, and out.</summary>
internal readonly struct WallShapes(MeshSketch sketch, WallFrame wall)
{
    /// <summary>Distance in metres from a wall at which paint on it doesn't z-fight from afar.</summary>
    public const float Proud = 0.06f;

    /// <summary>The three axes of a wall.</summary>
    public static readonly Vector3 Across = Vector3.UnitX, Up = Vector3.UnitY, Out = Vector3.UnitZ;

    /// <summary>Direction along the wall in world space.</summary>
    public Vector3 Right => new(wall.Along.X, 0, wall.Along.Y);

    /// <summary>A flat polygon that faces a direction.</summary>
    public void Face(PaintColour colour, Vector3 towards, ReadOnlySpan<Vector3> corners, string surface = Surfaces.Paint)
    {
        Span<Vector3> placed = stackalloc Vector3[corners.Length];
        for (int i = 0; i < corners.Length; i++) placed[i] = InWorld(corners[i]);
        sketch.Plate(surface, colour.Light, placed, Right * towards.X + Up * towards.Y + wall.Normal * towards.Z);
    }

    /// <summary>A rectangle parallel to the wall that faces outwards.</summary>
    public void Panel(float left, float right, float low, float high, float front, PaintColour colour, string surface = Surfaces.Paint)
        => Face(colour, Out, [new(left, low, front), new(left, high, front), new(right, high, front), new(right, low, front)], surface);

    /// <summary>A rectangle on the wall itself with a part of a texture.</summary>
    /// <param name="foot">Brightness of its lower edge: near the ground a wall sees little of the sky.</param>
    public void Picture(string surface, PaintColour colour, float left, float right, float low, float high, Vector2 lowLeft, Vector2 upRight, float foot = 1)
    {
        var (light, shade) = (colour.Light, colour.Darker(foot).Light);
        sketch.Face(surface, [shade, light, light, shade],
            [wall.At(left, low), wall.At(left, high), wall.At(right, high), wall.At(right, low)],
            [lowLeft, new(lowLeft.X, upRight.Y), upRight, new(upRight.X, lowLeft.Y)]);
    }

    /// <summary>A box between two distances from the wall. One that starts at the wall has no back face.</summary>
    public void Block(float left, float right, float low, float high, float back, float front, PaintColour colour, string surface = Surfaces.Paint)
    {
        StandOut(left, right, low, high, front);
        Panel(left, right, low, high, front, colour, surface);
        Sides(left, right, low, high, front, colour, back, surface);
        if (back != 0) Face(colour, -Out, [new(left, low, back), new(left, high, back), new(right, high, back), new(right, low, back)], surface);
    }

    /// <summary>The four narrow sides of something that stands out from the wall.</summary>
    public void Sides(float left, float right, float low, float high, float front, PaintColour colour, float back = 0, string surface = Surfaces.Paint)
    {
        Face(colour, Up, [new(left, high, back), new(left, high, front), new(right, high, front), new(right, high, back)], surface);
        Face(colour, -Up, [new(left, low, back), new(left, low, front), new(right, low, front), new(right, low, back)], surface);
        Face(colour, -Across, [new(left, low, back), new(left, high, back), new(left, high, front), new(left, low, front)], surface);
        Face(colour, Across, [new(right, low, back), new(right, high, back), new(right, high, front), new(right, low, front)], surface);
    }

    /// <summary>A ledge that is flat on top and slopes back to the wall below: half the triangles of a block.</summary>
    public void Corbel(float left, float right, float low, float high, float front, PaintColour colour)
    {
        StandOut(left, right, low, high, front);
        Face(colour, Up, [new(left, high, 0), new(left, high, front), new(right, high, front), new(right, high, 0)]);
        Face(colour, Out, [new(left, low, 0), new(left, high, front), new(right, high, front), new(right, low, 0)]);
        Face(colour, -Across, [new(left, low, 0), new(left, high, 0), new(left, high, front)]);
        Face(colour, Across, [new(right, low, 0), new(right, high, 0), new(right, high, front)]);
    }

    /// <summary>A pointed leaf, folded along its middle, that leans to the right by an angle and out of the wall.</summary>
    public void Leaf(Vector3 middle, float lean, float size, float shade)
    {
        var (sine, cosine) = MathF.SinCos(lean);
        Vector3 tip = new Vector3(sine, cosine, 0.35f) * size, side = new Vector3(cosine, -sine, 0) * size * 0.6f, foot = middle - tip + Out * size * 0.25f;
        Face(Paints.Leaf.Darker(shade), Out, [foot, middle - side, middle + tip]);
        Face(Paints.Leaf.Darker(0.85f * shade), Out, [foot, middle + side, middle + tip]);
    }

    /// <summary>
    /// An awning: a thin sheet from the wall outwards and down, with a hem that hangs from its edge. One that is lifted lies on another.
    /// </summary>
    public void Awning(float left, float right, float high, float front, float drop, float hem, PaintColour colour, float lift = 0)
    {
        (high, front) = (high + lift, front + lift);
        float edge = high - drop;
        if (lift == 0) StandOut(left, right, edge - hem, high, front);
        ReadOnlySpan<Vector3> cloth = [new(left, edge, front), new(left, high, 0), new(right, high, 0), new(right, edge, front)];
        Face(colour, Up, cloth);
        Panel(left, right, edge - hem - lift, edge, front, colour);
        if (lift > 0) return;
        Face(colour.Darker(0.85f), -Up, cloth);
        Face(colour.Darker(0.85f), -Out, [cloth[0], cloth[3], cloth[3] - Up * hem, cloth[0] - Up * hem]);
    }

    /// <summary>White stripes on an awning.</summary>
    public void Stripes(float left, float right, float high, float front, float drop, float hem)
    {
        const float stripe = 0.32f, lift = 0.012f;
        int pairs = Math.Max(2, (int)((right - left) / (2 * stripe)));
        float step = (right - left) / (2 * pairs + 1);
        for (int i = 0; i < pairs; i++) Awning(left + (2 * i + 1) * step, left + (2 * i + 2) * step, high, front, drop, hem, Paints.White, lift);
    }

    public void Bar(Vector3 from, Vector3 to, float thick, PaintColour colour)
        => Bodies.Beam(sketch, Surfaces.Paint, colour.Light, InWorld(from), InWorld(to), thick, thick);

    /// <summary>A strip along the wall that glows at night.</summary>
    public void Glow(float left, float right, float low, float high, float front, PaintColour colour)
        => Cutouts.Glow(sketch, colour,
            [wall.At(left, low, front), wall.At(left, high, front), wall.At(right, high, front), wall.At(right, low, front)]);

    /// <summary>A lantern: four panes in an iron frame that narrows downwards, below a pointed cap. From its middle to its tip it measures a size.</summary>
    public void Lantern(Vector3 middle, float size)
    {
        const float foot = 0.38f, shoulder = 0.6f, cap = 0.76f, drop = 0.85f, rise = 0.35f, pane = 0.8f;
        Vector3 low = middle - Up * (drop * size), high = middle + Up * (rise * size), tip = middle + Up * size;
        Span<Vector3> glass = stackalloc Vector3[4], floor = stackalloc Vector3[4], brim = stackalloc Vector3[4];
        var ahead = Out * size;
        for (int i = 0; i < 4; i++)
        {
            var left = new Vector3(-ahead.Z, 0, ahead.X);
            ReadOnlySpan<Vector3> side = [low + (ahead + left) * foot, high + (ahead + left) * shoulder, high + (ahead - left) * shoulder, low + (ahead - left) * foot];
            Face(Paints.Iron, ahead, side);
            var centre = (side[0] + side[1] + side[2] + side[3]) / 4;
            for (int corner = 0; corner < 4; corner++) glass[corner] = InWorld(Vector3.Lerp(centre, side[corner], pane) + ahead * 0.04f);
            Cutouts.Glow(sketch, Paints.Lamplight, glass);
            (floor[i], brim[i]) = (side[0], high + (ahead + left) * cap);
            Face(Paints.Iron, ahead + Up * size, [brim[i], tip, high + (ahead - left) * cap]);
            ahead = left;
        }
        Face(Paints.Iron, -Up, floor);
        Face(Paints.Iron, -Up, brim);
    }

    /// <summary>Railings round the three free sides of a balcony.</summary>
    public void Railings(float left, float right, float floor, float front, PaintColour colour)
    {
        StandOut(left, right, floor, floor + Cutouts.RailingHeight, front);
        Cutouts.Railing(sketch, wall.At(left, floor), wall.At(left, floor, front), colour);
        Cutouts.Railing(sketch, wall.At(left, floor, front), wall.At(right, floor, front), colour);
        Cutouts.Railing(sketch, wall.At(right, floor, front), wall.At(right, floor), colour);
    }

    public Vector3 InWorld(Vector3 point) => wall.At(point.X, point.Y, point.Z);

    private void StandOut(float left, float right, float low, float high, float front)
    {
        if (front > Proud) sketch.Protrusions?.Add(new(wall.From + wall.Along * left, wall.From + wall.Along * right, low, high, front));
    }
}
