using System.Numerics;
using Halyard.Engine.Objects;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>Mass properties of a body, computed from its colliders: centre of mass and moment of inertia.</summary>
internal sealed class BodyBuild(Body body)
{
    private const float CentreTolerance = 0.005f;

    private float volume;

    /// <summary>The world scale for which the values hold.</summary>
    public Vector3 Scale { get; private set; }

    /// <summary>Centre of mass relative to the object's position, in the object's orientation.</summary>
    public Vector3 Centre { get; private set; }

    /// <summary>Thickness in metres of the body's thickest part, the last one to get through a wall. Infinite where nothing is solid.</summary>
    public float Thickness { get; private set; }

    /// <summary>Bounding radius around the centre of mass.</summary>
    public float Reach { get; private set; }

    /// <summary>Recomputes the values. True if the centre of mass has moved.</summary>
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

    /// <summary>The shape of a collider in the body's space.</summary>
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

    /// <summary>
    /// The transform of a descendant relative to the body, from local values alone: the way through world space would round differently each time.
    /// </summary>
    private (Vector3 By, Quaternion Turn, Vector3 Scale) FromBody(SceneObject below)
    {
        if (below == body.Object) return (Vector3.Zero, Quaternion.Identity, Scale);
        var (by, turn, size) = FromBody(below.Parent!);
        var place = below.Transform;
        return (by + Vector3.Transform(place.LocalPosition * size, turn), turn * place.LocalRotation, size * place.LocalScale);
    }
}
