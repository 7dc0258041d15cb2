using System.Numerics;
using Halyard.Engine.Objects;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>What the colliders of a body add up to: where its middle is and how hard it is to turn.</summary>
internal sealed class BodyBuild(Body body)
{
    private const float CentreTolerance = 0.005f;

    private float volume;

    /// <summary>Size in the world for which the sums hold.</summary>
    public Vector3 Scale { get; private set; }

    /// <summary>The middle of the mass as seen from the object, in the object's directions.</summary>
    public Vector3 Centre { get; private set; }

    /// <summary>Metres through the thickest of its parts, the last one to get through a wall. Endless where nothing is solid.</summary>
    public float Thickness { get; private set; }

    /// <summary>From the middle of the mass to the farthest point of any collider.</summary>
    public float Reach { get; private set; }

    /// <summary>Adds the colliders up anew. True if the middle is elsewhere now.</summary>
    public bool Measure(ReadOnlySpan<Collider> parts)
    {
        Scale = body.Transform.Scale;
        (volume, Thickness) = (0, 0);
        var middle = Vector3.Zero;
        foreach (var part in parts)
        {
            var form = part.FormOnBody = FormOf(part);
            if (part.IsTrigger) continue;
            volume += form.Volume;
            middle += form.Centre * form.Volume;
            Thickness = MathF.Max(Thickness, 2 * form.SmallestHalf);
        }
        if (Thickness == 0) Thickness = float.PositiveInfinity;
        var before = Centre;
        if (body.CentreOfMass is { } authored) Centre = authored * Scale;
        else
        {
            middle = volume > 0 ? middle / volume : Vector3.Zero;
            // A limb that swings would otherwise shift the whole at every step.
            if (Vector3.DistanceSquared(middle, Centre) > CentreTolerance * CentreTolerance) Centre = middle;
        }
        Reach = 0;
        foreach (var part in parts) Reach = MathF.Max(Reach, Vector3.Distance(part.FormOnBody.Centre, Centre) + part.FormOnBody.Reach);
        return Centre != before;
    }

    /// <summary>The shape of a collider as seen from the body.</summary>
    public Form FormOf(Collider part)
    {
        var (by, turn, size) = FromBody(part.Object);
        return part.FindForm(size).Moved(by, turn);
    }

    public JSymmetricMatrix Inertia(ReadOnlySpan<Collider> parts)
    {
        if (body.InertiaSize is { } box)
        {
            var squares = box * box * (body.Mass / 12);
            return new(squares.Y + squares.Z, 0, 0, squares.X + squares.Z, 0, squares.X + squares.Y);
        }
        if (volume == 0) return JSymmetricMatrix.CreateScale(body.Mass, body.Mass, body.Mass);
        var sum = JSymmetricMatrix.Zero;
        foreach (var part in parts)
        {
            if (part.IsTrigger) continue;
            var form = part.FormOnBody;
            float mass = body.Mass * form.Volume / volume;
            JVector own = form.Inertia * mass, off = form.Centre - Centre;
            sum += JSymmetricMatrix.Transform(JSymmetricMatrix.CreateScale(own), JMatrix.CreateFromQuaternion(form.Turn));
            // A part that lies off the middle is swung round it as well.
            sum += mass * (off.LengthSquared() * JSymmetricMatrix.Identity - JSymmetricMatrix.Outer(off));
        }
        return sum;
    }

    /// <summary>Where an object below is, from local values alone: the way through the world would round differently each time.</summary>
    private (Vector3 By, Quaternion Turn, Vector3 Scale) FromBody(SceneObject below)
    {
        if (below == body.Object) return (Vector3.Zero, Quaternion.Identity, Scale);
        var (by, turn, size) = FromBody(below.Parent!);
        var place = below.Transform;
        return (by + Vector3.Transform(place.LocalPosition * size, turn), turn * place.LocalRotation, size * place.LocalScale);
    }
}
