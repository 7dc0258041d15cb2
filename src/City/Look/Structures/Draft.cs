using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Structures;

/// <summary>
/// A drawing frame for structures: x to its right, y up, z ahead, in metres. What is drawn is seen from everywhere and is solid, unless the draft is
/// <see cref="Fine"/>, <see cref="Loose"/> or <see cref="Unseen"/>. Whatever hangs on a wall faces ahead, with the wall at z = 0.
/// </summary>
internal readonly record struct Draft(Drawing Drawing, Matrix4x4 Frame)
{
    public bool IsSeen { get; private init; } = true;

    public bool IsSolid { get; private init; } = Drawing.IsNear;

    private bool IsTrim { get; init; }

    public bool IsNear => Drawing.IsNear;

    /// <summary>Distance in metres from a wall at which a flat thing doesn't z-fight.</summary>
    public float Relief => IsNear ? 0.04f : 0.25f;

    /// <summary>For trim that is only visible from near and not solid.</summary>
    public Draft Fine => this with { IsSeen = IsSeen && IsNear, IsSolid = false, IsTrim = true };

    /// <summary>For small things that are visible from near and solid.</summary>
    public Draft Small => this with { IsSeen = IsSeen && IsNear };

    /// <summary>For visible parts that are not solid.</summary>
    public Draft Loose => this with { IsSolid = false };

    /// <summary>For an invisible collider that replaces many parts.</summary>
    public Draft Unseen => this with { IsSeen = false };

    public Draft Mirrored => Stretched(-1, 1, 1);

    public Draft At(float x, float y, float z) => At(new(x, y, z));

    public Draft At(Vector3 place) => Within(Matrix4x4.CreateTranslation(place));

    public Draft Up(float metres) => At(0, metres, 0);

    public Draft Ahead(float metres) => At(0, 0, metres);

    public Draft Right(float metres) => At(metres, 0, 0);

    /// <summary>Rotated to the right by some degrees.</summary>
    public Draft Turned(float degrees) => Within(Matrix4x4.CreateRotationY(float.DegreesToRadians(degrees)));

    /// <summary>Tilted forward; at 90 degrees what stood upright points ahead.</summary>
    public Draft Tipped(float degrees) => Within(Matrix4x4.CreateRotationX(float.DegreesToRadians(degrees)));

    /// <summary>Tilted to the right.</summary>
    public Draft Rolled(float degrees) => Within(Matrix4x4.CreateRotationZ(float.DegreesToRadians(-degrees)));

    public Draft Stretched(float x, float y, float z) => Within(Matrix4x4.CreateScale(x, y, z));

    public Draft Towards(Vector3 way) => Within(Matrix4x4.CreateFromQuaternion(Rotations.Look(way)));

    /// <summary>This frame and its mirror image, in which lettering would be reversed.</summary>
    public Draft[] BothSides() => [this, Mirrored];

    /// <summary>Copies rotated by equal steps all the way round, and moved outwards.</summary>
    public Draft[] Around(int count, float radius = 0)
    {
        var all = new Draft[count];
        for (int i = 0; i < count; i++) all[i] = Turned(i * 360f / count).Ahead(radius);
        return all;
    }

    /// <summary>Copies side by side, centred on this one.</summary>
    public Draft[] Row(int count, float spacing)
    {
        var all = new Draft[count];
        for (int i = 0; i < count; i++) all[i] = Right((i - (count - 1) / 2f) * spacing);
        return all;
    }

    /// <summary>Frames on the sides of a box, facing outwards: front, right, back, left.</summary>
    public (Draft Wall, float Length)[] Walls(float width, float depth)
        => [(Ahead(depth / 2), width), (Turned(90).Ahead(width / 2), depth),
            (Turned(180).Ahead(depth / 2), width), (Turned(270).Ahead(width / 2), depth)];

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, Frame);

    public Vector3 WayOf(Vector3 direction) => Vector3.TransformNormal(direction, Frame).Unit();

    /// <summary>The nearest point on the centre line of any bridge or pier.</summary>
    public Vector3 NearestDeck(Vector3 point)
    {
        Matrix4x4.Invert(Frame, out var inwards);
        return Vector3.Transform(Drawing.Workshop.NearestDeck(ToWorld(point)), inwards);
    }

    /// <summary>The point of the ground, or of the sea bed, below or above a point.</summary>
    public Vector3 Ground(Vector3 point)
    {
        var place = ToWorld(point);
        return point with { Y = point.Y + Drawing.Workshop.City.Ground.At(new(place.X, place.Z)) + FootWays.KerbHeight - place.Y };
    }

    /// <summary>Whether a wall with its foot between two points would block cars or people. For a pillar both are the same.</summary>
    public bool WouldBlock(Vector3 from, Vector3 to, float thickness, float height)
        => Drawing.Workshop.Ways.AreBlockedBy(ToWorld(from), ToWorld(to), thickness, height);

    public Draft OnGround => At(Ground(Vector3.Zero));

    /// <summary>A flat convex face that faces a direction.</summary>
    public void Face(Finish finish, ReadOnlySpan<Vector3> corners, Vector3 towards)
    {
        if (Begin(finish) is not var (sketch, surface, colour)) return;
        Span<Vector3> placed = stackalloc Vector3[corners.Length];
        for (int i = 0; i < corners.Length; i++) placed[i] = ToWorld(corners[i]);
        sketch.Plate(surface, colour, placed, WayOf(towards));
    }

    /// <summary>A face that faces ahead, with texture coordinates.</summary>
    public void Picture(Finish finish, ReadOnlySpan<Vector3> corners, Func<Vector3, Vector2> texcoordOf)
    {
        if (Begin(finish) is not var (sketch, surface, colour)) return;
        Span<Vector3> placed = stackalloc Vector3[corners.Length];
        Span<Vector2> texcoords = stackalloc Vector2[corners.Length];
        for (int i = 0; i < corners.Length; i++) (placed[i], texcoords[i]) = (ToWorld(corners[i]), texcoordOf(corners[i]));
        if (Vector3.Dot(MeshSketch.NormalOf(placed), WayOf(Vector3.UnitZ)) < 0)
        {
            placed.Reverse();
            texcoords.Reverse();
        }
        sketch.Face(surface, colour, placed, texcoords);
    }

    public void Beam(Finish finish, Vector3 from, Vector3 to, float thick, float? end = null)
    {
        if (Begin(finish) is var (sketch, surface, colour))
            Bodies.Beam(sketch, surface, colour, ToWorld(from), ToWorld(to), thick, end ?? thick, WayOf(Vector3.UnitX));
    }

    /// <summary>
    /// A surface of revolution: a profile (radius, height) about the vertical axis; its outside lies to the right of its direction. A part of the
    /// circle is centred ahead.
    /// </summary>
    public void Lathe(Finish finish, ReadOnlySpan<Vector2> profile, float degrees = 360, int? sides = null)
    {
        if (Begin(finish) is not var (sketch, surface, colour)) return;
        float widest = 0;
        foreach (var point in profile) widest = Math.Max(widest, point.X);
        Bodies.Lathe(sketch, surface, colour, Frame, profile, sides ?? (int)MathF.Ceiling(SidesFor(widest) * degrees / 360), degrees);
    }

    /// <summary>A smooth surface through a grid of points. With rows going up and columns along x it faces ahead.</summary>
    public void Skin(Finish finish, int rows, int columns, Func<int, int, Vector3> pointAt)
    {
        if (Begin(finish) is not var (sketch, surface, colour)) return;
        var net = new Vector3[rows, columns];
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++) net[row, column] = pointAt(row, column);
        Bodies.Skin(sketch, surface, colour, Frame, net);
    }

    /// <summary>Number of sides that make something of a radius look round.</summary>
    public int SidesFor(float radius) => IsNear ? 4 + 2 * (int)(6 * MathF.Sqrt(radius)) : 4 + 2 * (int)(2.4f * MathF.Sqrt(radius));

    /// <summary>Adds a scene object at this frame, for a lamp or anything else that is not drawn.</summary>
    public void Fit(Func<SceneObject, SceneObject> add)
    {
        if (!IsNear) return;
        var (place, rotation) = (Frame.Translation, Rotations.Look(WayOf(Vector3.UnitZ), WayOf(Vector3.UnitY)));
        Drawing.Fittings.Add(body =>
        {
            var fitted = add(body).Transform;
            (fitted.LocalPosition, fitted.LocalRotation) = (place, rotation);
        });
    }

    /// <summary>A part that moves about this frame and is not solid. Parts of one name are drawn only once.</summary>
    public void Moving(string name, EndlessTurn motion, Action<Draft> draw)
    {
        if (!IsNear) return;
        if (!Drawing.MovingParts.TryGetValue(name, out var part))
            Drawing.MovingParts[name] = part = Drawing.Workshop.Make(name, Matrix4x4.Identity, at => draw(at.Loose));
        Fit(body => part.AddTo(body).Add(new Turning(motion)).Object);
    }

    /// <summary>A part that is not solid and becomes see-through before the camera.</summary>
    public void GivingWay(string name, Action<Draft> draw)
    {
        if (!IsNear) return;
        var part = Drawing.Workshop.Make(name, Frame, at => draw(at.Loose)) with { GivesWay = true };
        Drawing.Fittings.Add(body => part.AddTo(body));
    }

    /// <summary>Prepares the mesh for faces of a finish. Null where this draft would leave no trace.</summary>
    public (MeshSketch Sketch, string Surface, Vector4 Colour)? Begin(Finish finish)
    {
        if (!IsSeen && !IsSolid) return null;
        var sketch = Drawing.Sketch;
        (sketch.IsSolid, sketch.IsHidden, sketch.IsTrim, sketch.MadeOf) = (IsSolid, !IsSeen, IsTrim && !finish.Shines, finish.MadeOf);
        finish = Drawing.Simplify(finish);
        return (sketch, finish.Surface, finish.Colour.Light);
    }

    private Draft Within(in Matrix4x4 inner) => this with { Frame = inner * Frame };
}
