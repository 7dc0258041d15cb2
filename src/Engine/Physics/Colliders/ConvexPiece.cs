using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>A collider's convex shape in the solver. It can be resized in place, so things may grow without being rebuilt.</summary>
internal sealed class ConvexPiece : RigidBodyShape, IPiece
{
    /// <summary>Collision margin in metres: a ray down the seam between two boxes must find at least one of them.</summary>
    private const float Margin = 0.001f;

    private FormKind kind;
    private JVector half;
    private JVector centre;
    private JMatrix turn;
    private bool isTurned;
    private Vector3[] corners = [];

    public Collider Owner { get; private set; } = null!;

    public Solid Whole { get; private set; } = null!;

    public bool IsTrigger { get; private set; }

    /// <summary>Whether it belongs to something that can move.</summary>
    public bool IsOfBody { get; private set; }

    public Form Form { get; private set; }

    /// <summary>Becomes the shape of a collider, before it enters the solver.</summary>
    public void Serve(Collider owner, in Form form)
    {
        this.Renew();
        (Owner, Whole, IsTrigger) = (owner, owner.Solid!, owner.IsTrigger);
        IsOfBody = Whole.Body != null;
        Fit(form);
    }

    /// <summary>
    /// Forgets its collider once it has left the solver, which remembers moved shapes for many steps more: a single one would keep the whole last
    /// city in memory while the next one comes.
    /// </summary>
    public void LetGo() => (Owner, Whole, Form, corners) = (null!, null!, default, []);

    public void Fit(in Form form)
    {
        Form = form;
        kind = form.Kind;
        half = form.Half;
        centre = form.Centre;
        isTurned = form.Turn != Quaternion.Identity;
        turn = JMatrix.CreateFromQuaternion(form.Turn);
        corners = form.Corners ?? [];
        UpdateWorldBoundingBox();
    }

    public override void GetCenter(out JVector point) => point = centre;

    // PERF: the solver calls this some dozen times for each pair of neighbours.
    public override void SupportMap(in JVector direction, out JVector result)
    {
        if (!isTurned)
        {
            Farthest(direction, out result);
            result += centre;
            return;
        }
        JVector.TransposedTransform(direction, turn, out var way);
        Farthest(way, out var found);
        JVector.Transform(found, turn, out result);
        result += centre;
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        var middle = position + JVector.Transform(centre, orientation);
        if (kind == FormKind.Sphere)
        {
            box = new(middle - half, middle + half);
            return;
        }
        var axes = JMatrix.CreateFromQuaternion(orientation);
        if (isTurned) axes *= turn;
        JVector reach;
        if (kind == FormKind.Capsule)
        {
            var along = JVector.Transform(new(0, half.Y, 0), axes);
            reach = JVector.Abs(along) + new JVector(half.X);
        }
        else
        {
            JMatrix.Absolute(axes, out var sizes);
            reach = JVector.Transform(half, sizes) + new JVector(Margin);
        }
        box = new(middle - reach, middle + reach);
    }

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        if (kind != FormKind.Box) return base.LocalRayCast(origin, direction, out normal, out lambda);
        var (from, way) = (origin - centre, direction);
        if (isTurned) (from, way) = (JVector.TransposedTransform(from, turn), JVector.TransposedTransform(way, turn));
        normal = default;
        lambda = 0;
        float exit = float.PositiveInfinity;
        int side = -1;
        for (int i = 0; i < 3; i++)
        {
            float speed = way[i], start = from[i], reach = half[i];
            if (speed == 0)
            {
                if (MathF.Abs(start) > reach) return false;
                continue;
            }
            float enter = (-MathF.CopySign(reach, speed) - start) / speed;
            float leave = (MathF.CopySign(reach, speed) - start) / speed;
            exit = MathF.Min(exit, leave);
            if (enter > lambda) (lambda, side) = (enter, i);
            if (lambda > exit || exit < 0) return false;
        }
        if (side < 0) return true;
        normal[side] = -MathF.Sign(way[side]);
        if (isTurned) normal = JVector.Transform(normal, turn);
        return true;
    }

    private void Farthest(in JVector direction, out JVector result)
    {
        switch (kind)
        {
            case FormKind.Box:
                result = new(MathF.CopySign(half.X, direction.X), MathF.CopySign(half.Y, direction.Y), MathF.CopySign(half.Z, direction.Z));
                return;
            case FormKind.Hull:
                result = FarthestCorner(direction);
                return;
            default:
                result = JVector.Normalize(direction) * half.X;
                if (kind == FormKind.Capsule) result.Y += MathF.CopySign(half.Y, direction.Y);
                return;
        }
    }

    private JVector FarthestCorner(Vector3 direction)
    {
        var best = corners[0];
        float reach = Vector3.Dot(best, direction);
        for (int i = 1; i < corners.Length; i++)
        {
            float other = Vector3.Dot(corners[i], direction);
            if (other <= reach) continue;
            (best, reach) = (corners[i], other);
        }
        return best;
    }
}
