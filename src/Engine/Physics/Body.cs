using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>
/// A thing that the physics moves, with all colliders at and below its object as one rigid whole. Place and turn are those of the
/// object; whoever writes them puts the body there at once. Speeds are in metres and radians a second.
/// </summary>
public sealed class Body : Component, IShownBetweenSteps
{
    /// <summary>In kilograms, whatever the size of the colliders.</summary>
    public float Mass { get; set; } = 1;

    public Vector3 Velocity { get; set; }

    /// <summary>Its direction is the axis, its length the speed in radians a second.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>The share of its speed that a body would lose in a second if it went on braking as at first.</summary>
    public float Drag { get; set; }

    public float AngularDrag { get; set; } = 0.05f;

    public bool UsesGravity { get; set; } = true;

    /// <summary>Moved by the game alone: it pushes others and nothing pushes it.</summary>
    public bool IsKinematic { get; set; }

    public Freeze Freeze { get; set; }

    public CollisionMode CollisionMode { get; set; }

    /// <summary>In the object's own space. Unset: the middle of the colliders.</summary>
    public Vector3? CentreOfMass { get; set; }

    /// <summary>The body turns as hard as a solid box of this size would. Unset: the colliders decide.</summary>
    public Vector3? InertiaSize { get; set; }

    /// <summary>Radians a second.</summary>
    public float SpinLimit { get; set; } = 7;

    /// <summary>How fast the body is pushed out of things that it is stuck in, in metres a second.</summary>
    public float SeparationLimit { get; set; } = 10;

    public Vector3 WorldCentreOfMass => Transform.ToWorld(CentreOfMass ?? Vector3.Zero);

    public bool IsAsleep => false;

    public bool IsMoving => false;

    public Matrix4x4 ShownCorrection => Matrix4x4.Identity;

    public void Push(Vector3 force, ForceMode mode = ForceMode.Force) { }

    /// <summary>Pushes at a point of the world, which also turns the body. The two modes without mass act as if multiplied by it.</summary>
    public void PushAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force) { }

    /// <summary>Turns about an axis of the world. In the two modes without mass, 1 is a spin-up by 1 radian a second (squared).</summary>
    public void Twist(Vector3 torque, ForceMode mode = ForceMode.Force) { }

    /// <summary>Turns about the body's own axes.</summary>
    public void TwistLocal(Vector3 torque, ForceMode mode = ForceMode.Force) => Twist(Transform.DirectionToWorld(torque), mode);

    /// <summary>How fast a point of the world moves that is fixed to the body.</summary>
    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - WorldCentreOfMass);

    /// <summary>Moves there within the next step. A kinematic body takes along what stands on it.</summary>
    public void MovePosition(Vector3 position) => Transform.Position = position;

    public void MoveRotation(Quaternion rotation) => Transform.Rotation = rotation;

    public void Sleep() => Velocity = AngularVelocity = Vector3.Zero;

    public void Wake() { }
}
