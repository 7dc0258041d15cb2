using System.Numerics;
using Halyard.Engine.Objects;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Halyard.Engine.Physics;

/// <summary>
/// A constraint between the body of its object and another one, or a fixed point in the world. Limits are relative to the pose in which the two were
/// built or last connected, so a ragdoll may come to life in any pose.
/// </summary>
public abstract class Joint : Component, ISettles
{
    /// <summary>Softness of the limits; with the solver's own one, a strong push would bend a knee forwards.</summary>
    private protected const float LimitSoftness = 1e-5f;

    private readonly List<Constraint> constraints = [];
    private Body? own;
    private Vector3 restPosition;
    private Quaternion restRotation = Quaternion.Identity;
    private bool isWaiting;

    /// <summary>The other body. Null connects to the world.</summary>
    public Body? Connected
    {
        get;
        set
        {
            if (field == value) return;
            if (IsSwitchedOn) Unlink();
            field = value;
            if (own == null) return;
            Rest();
            if (IsSwitchedOn) Link();
        }
    }

    /// <summary>The anchor shared by both bodies, in the object's local space.</summary>
    public Vector3 Anchor { get; set => Change(ref field, value); }

    /// <summary>Friction of the joint in newton metres. Bones without any dangle like bells and never come to rest; a few do for a person.</summary>
    public float Friction { get; set => Change(ref field, value); }

    /// <summary>Whether the two bodies collide with each other. Neighbouring bones overlap and must not.</summary>
    public bool Collides { get; set; }

    internal bool Links(Body a, Body b) => !Collides && ((own == a && Connected == b) || (own == b && Connected == a));

    /// <summary>Marks the joint for an update before the next query or step.</summary>
    internal void Changed()
    {
        if (isWaiting || !IsSwitchedOn) return;
        isWaiting = true;
        World.Physics.SettleLater(this);
    }

    /// <summary>Drops the constraints when a body leaves the space.</summary>
    internal void Disconnect()
    {
        foreach (var constraint in constraints)
            if (constraint.IsValid) World.Physics.Solver.Remove(constraint);
        constraints.Clear();
    }

    /// <summary>Sets a property that the solver has to follow.</summary>
    private protected void Change<T>(ref T property, T value)
    {
        property = value;
        Changed();
    }

    /// <summary>
    /// Creates the constraints. Both bodies are in their rest pose, with the joint at <paramref name="anchor"/>, rotated by <paramref name="turn"/>.
    /// </summary>
    private protected abstract void Build(RigidBody connected, RigidBody own, Vector3 anchor, Quaternion turn);

    /// <summary>Adds friction: a motor with a target speed of zero and limited strength.</summary>
    private protected void Resist(RigidBody connected, RigidBody own)
    {
        if (Friction <= 0) return;
        var servo = Constrain<AngularServo>(connected, own);
        servo.Initialize();
        servo.Bias = 0;
        servo.MaximumTorque = Friction;
    }

    private protected T Constrain<T>(RigidBody connected, RigidBody own) where T : Constraint, new()
    {
        var constraint = World.Physics.Solver.CreateConstraint<T>(connected, own);
        constraints.Add(constraint);
        return constraint;
    }

    void ISettles.Settle()
    {
        isWaiting = false;
        Disconnect();
        if (!IsSwitchedOn || own is not { IsSwitchedOn: true } || Connected is { IsSwitchedOn: false }) return;
        var position = restPosition;
        var rotation = restRotation;
        if (Connected != null)
        {
            var other = Connected.Transform;
            position = other.Position + Vector3.Transform(position, other.Rotation);
            rotation = other.Rotation * rotation;
        }
        // The solver measures a joint in the pose that it finds, so it finds the one at rest.
        var rigid = own.Solid.Rigid;
        var (truePosition, trueRotation) = (rigid.Data.Position, rigid.Data.Orientation);
        rigid.Data.Position = position + Vector3.Transform(own.Centre, rotation);
        rigid.Data.Orientation = rotation;
        var back = rotation * Quaternion.Conjugate(own.Transform.Rotation);
        var anchor = position + Vector3.Transform(Transform.ToWorld(Anchor) - own.Transform.Position, back);
        Build(Connected?.Solid.Rigid ?? World.Physics.Solver.NullBody, rigid, anchor, back * Transform.Rotation);
        (rigid.Data.Position, rigid.Data.Orientation) = (truePosition, trueRotation);
    }

    protected override void OnCreate()
    {
        own = Object.FindUpwards<Body>() ?? throw new InvalidOperationException($"{this} has no body at or above it to hold.");
        Rest();
    }

    protected override void OnEnable()
    {
        if (Connected == null) Rest();
        Link();
    }

    protected override void OnDisable() => Unlink();

    private void Link()
    {
        own?.Joints.Add(this);
        Connected?.Joints.Add(this);
        Changed();
    }

    private void Unlink()
    {
        Disconnect();
        own?.Joints.Remove(this);
        Connected?.Joints.Remove(this);
    }

    private void Rest()
    {
        (restPosition, restRotation) = (own!.Transform.Position, own.Transform.Rotation);
        if (Connected is not { } other) return;
        restPosition = other.Transform.DirectionToLocal(restPosition - other.Transform.Position);
        restRotation = Quaternion.Conjugate(other.Transform.Rotation) * restRotation;
    }
}
