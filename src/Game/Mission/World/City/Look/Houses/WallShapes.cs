using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Houses;

/// <summary>Simple things on a wall, measured as <see cref="WallFrame"/> does: to the right, up, and out.</summary>
internal readonly struct WallShapes(MeshSketch sketch, WallFrame wall)
{
    /// <summary>Metres before a wall at which paint on it doesn't flicker from afar.</summary>
    public const float Proud = 0.06f;

    public Vector3 Right => new(wall.Along.X, 0, wall.Along.Y);

    /// <summary>A face along the wall that looks outwards.</summary>
    public void Panel(float left, float right, float low, float high, float outwards, Colour colour, string surface = Surfaces.Paint)
        => sketch.Plate(surface, colour.Light, [wall.At(left, low, outwards), wall.At(left, high, outwards), wall.At(right, high, outwards), wall.At(right, low, outwards)], wall.Normal);

    /// <summary>The same with a part of a picture on it.</summary>
    public void Picture(string surface, Vector4 colour, float left, float right, float low, float high, Vector2 lowLeft, Vector2 upRight, float outwards = 0)
        => sketch.Face(surface, colour,
            [wall.At(left, low, outwards), wall.At(left, high, outwards), wall.At(right, high, outwards), wall.At(right, low, outwards)],
            [lowLeft, new(lowLeft.X, upRight.Y), upRight, new(upRight.X, lowLeft.Y)]);

    /// <summary>A box between two distances from the wall. One that begins at the wall has no back.</summary>
    public void Block(float left, float right, float low, float high, float back, float front, Colour colour, string surface = Surfaces.Paint)
    {
        var light = colour.Light;
        Panel(left, right, low, high, front, colour, surface);
        sketch.Plate(surface, light, [wall.At(left, high, back), wall.At(left, high, front), wall.At(right, high, front), wall.At(right, high, back)], Vector3.UnitY);
        sketch.Plate(surface, light, [wall.At(left, low, back), wall.At(left, low, front), wall.At(right, low, front), wall.At(right, low, back)], -Vector3.UnitY);
        sketch.Plate(surface, light, [wall.At(left, low, back), wall.At(left, high, back), wall.At(left, high, front), wall.At(left, low, front)], -Right);
        sketch.Plate(surface, light, [wall.At(right, low, back), wall.At(right, high, back), wall.At(right, high, front), wall.At(right, low, front)], Right);
        if (back != 0) sketch.Plate(surface, light, [wall.At(left, low, back), wall.At(left, high, back), wall.At(right, high, back), wall.At(right, low, back)], -wall.Normal);
    }

    /// <summary>A ledge that is flat on top and slopes back to the wall below: half the triangles of a block.</summary>
    public void Corbel(float left, float right, float low, float high, float front, Colour colour)
    {
        var light = colour.Light;
        sketch.Plate(Surfaces.Paint, light, [wall.At(left, high), wall.At(left, high, front), wall.At(right, high, front), wall.At(right, high)], Vector3.UnitY);
        sketch.Plate(Surfaces.Paint, light, [wall.At(left, low), wall.At(left, high, front), wall.At(right, high, front), wall.At(right, low)], wall.Normal);
        sketch.Plate(Surfaces.Paint, light, [wall.At(left, low), wall.At(left, high), wall.At(left, high, front)], -Right);
        sketch.Plate(Surfaces.Paint, light, [wall.At(right, low), wall.At(right, high), wall.At(right, high, front)], Right);
    }

    /// <summary>A thin sheet from the wall outwards and down, with a hem that hangs from its edge.</summary>
    public void Awning(float left, float right, float high, float front, float drop, float hem, Colour colour, float lift = 0)
    {
        float edge = high - drop + lift;
        ReadOnlySpan<Vector3> cloth = [wall.At(left, edge, front + lift), wall.At(left, high + lift), wall.At(right, high + lift), wall.At(right, edge, front + lift)];
        sketch.Plate(Surfaces.Paint, colour.Light, cloth, Vector3.UnitY);
        Panel(left, right, edge - hem - lift, edge, front + lift, colour);
        if (lift == 0) sketch.Plate(Surfaces.Paint, colour.Darker(0.85f).Light, cloth, -Vector3.UnitY);
    }

    /// <summary>White stripes on such an awning.</summary>
    public void Stripes(float left, float right, float high, float front, float drop, float hem)
    {
        const float stripe = 0.32f, lift = 0.012f;
        int pairs = Math.Max(2, (int)((right - left) / (2 * stripe)));
        float step = (right - left) / (2 * pairs + 1);
        for (int i = 0; i < pairs; i++) Awning(left + (2 * i + 1) * step, left + (2 * i + 2) * step, high, front, drop, hem, Paints.White, lift);
    }

    public void Bar(Vector3 from, Vector3 to, float thick, Colour colour)
        => Bodies.Beam(sketch, Surfaces.Paint, colour.Light, wall.At(from.X, from.Y, from.Z), wall.At(to.X, to.Y, to.Z), thick, thick);

    /// <summary>A strip along the wall that shines at night.</summary>
    public void Glow(float left, float right, float low, float high, float outwards, Colour colour)
        => Cutouts.Glow(sketch, colour, [wall.At(left, low, outwards), wall.At(left, high, outwards), wall.At(right, high, outwards), wall.At(right, low, outwards)]);

    /// <summary>Railings round the three free sides of a balcony.</summary>
    public void Railings(float left, float right, float floor, float front, Colour colour, bool isStone = false)
    {
        Cutouts.Railing(sketch, wall.At(left, floor), wall.At(left, floor, front), colour, isStone);
        Cutouts.Railing(sketch, wall.At(left, floor, front), wall.At(right, floor, front), colour, isStone);
        Cutouts.Railing(sketch, wall.At(right, floor, front), wall.At(right, floor), colour, isStone);
    }
}
