using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// A thing that the physics moves, with all colliders at and below its object as one rigid whole. Place and turn are those of the
/// object; whoever writes them puts the body there at once. Speeds are in metres and radians a second.
/// </summary>
public sealed class Body : Component, IShownBetweenSteps, ISettles
{
    /// <summary>A longer way within one step is a jump and not shown as a movement.</summary>
    private const float LongestStride = 2;

    private readonly Action moved;
    private Solid? solid;
    private bool isWaiting;
    private bool isShapeStale = true;

    // Where the body is, and where it was before the last step that moved it.
    private Vector3 position, positionBefore;
    private Quaternion rotation = Quaternion.Identity, rotationBefore = Quaternion.Identity;
    private Vector3 scale;
    private Vector3 centre;
    private long movedAt = -1;

    private Vector3? wantedPosition;
    private Quaternion? wantedRotation;

    // Speeds of a body that is not in the space; it enters with them.
    private Vector3 velocity, angularVelocity;

    private long shownAt = -1;
    private Matrix4x4 shownCorrection = Matrix4x4.Identity;
    private float quickLimit;

    public Body() => moved = Moved;

    /// <summary>In kilograms, whatever the size of the colliders.</summary>
    public float Mass
    {
        get;
        set
        {
            if (!(value > 0) || !float.IsFinite(value)) Refuse(nameof(Mass), value);
            else field = value;
            ShapeChanged();
        }
    } = 1;

    public Vector3 Velocity
    {
        get => solid == null ? velocity : IsKinematic ? VelocityBefore : solid.Rigid.Velocity;
        set
        {
            if (!value.IsFinite()) Refuse(nameof(Velocity), value);
            else if (solid == null) velocity = value;
            else if (!IsKinematic) solid.Rigid.Velocity = value;
        }
    }

    /// <summary>Its direction is the axis, its length the speed in radians a second.</summary>
    public Vector3 AngularVelocity
    {
        get => solid == null ? angularVelocity : solid.Rigid.AngularVelocity;
        set
        {
            if (!value.IsFinite()) Refuse(nameof(AngularVelocity), value);
            else if (solid == null) angularVelocity = value;
            else if (!IsKinematic) solid.Rigid.AngularVelocity = value.ClampLength(SpinLimit);
        }
    }

    /// <summary>The share of its speed that a body would lose in a second if it went on braking as at first.</summary>
    public float Drag
    {
        get;
        set
        {
            field = value;
            if (solid != null) ApplyDrag(solid.Rigid);
        }
    }

    public float AngularDrag
    {
        get;
        set
        {
            field = value;
            if (solid != null) ApplyDrag(solid.Rigid);
        }
    } = 0.05f;

    public bool UsesGravity
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (solid == null || IsKinematic) return;
            // The solver has already laid the coming step's gravity ready.
            solid.Rigid.AffectedByGravity = value;
            AddForNextStep(World.Physics.Gravity * (value ? 1 : -1));
        }
    } = true;

    /// <summary>Moved by the game alone: it pushes others and nothing pushes it.</summary>
    public bool IsKinematic
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (solid == null) return;
            solid.Rigid.Velocity = solid.Rigid.AngularVelocity = default;
            solid.Rigid.MotionType = value ? MotionType.Kinematic : MotionType.Dynamic;
            wantedPosition = null;
            wantedRotation = null;
        }
    }

    public Freeze Freeze
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (solid != null) solid.Rigid.AllowedMotion = Allowed;
        }
    }

    public CollisionMode CollisionMode { get; set; }

    /// <summary>In the object's own space. Unset: the middle of the colliders.</summary>
    public Vector3? CentreOfMass
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ShapeChanged();
        }
    }

    /// <summary>The body turns as hard as a solid box of this size would. Unset: the colliders decide.</summary>
    public Vector3? InertiaSize
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ShapeChanged();
        }
    }

    /// <summary>Radians a second.</summary>
    public float SpinLimit { get; set; } = 7;

    /// <summary>How fast the body is pushed out of things that it is stuck in, in metres a second.</summary>
    public float SeparationLimit { get; set; } = 10;

    public Vector3 WorldCentreOfMass
    {
        get
        {
            if (solid == null) return Transform.ToWorld(CentreOfMass ?? Vector3.Zero);
            World.Physics.Settle();
            return solid.Rigid.Position;
        }
    }

    public bool IsAsleep => solid is not { Rigid.IsActive: true };

    public bool IsMoving
    {
        get
        {
            if (isWaiting) World.Physics.Settle();
            return solid != null ? movedAt == World.Physics.Steps : Above is { IsMoving: true };
        }
    }

    public Matrix4x4 ShownCorrection
    {
        get
        {
            if (solid == null) return Above?.ShownCorrection ?? Matrix4x4.Identity;
            var physics = World.Physics;
            if (shownAt == physics.Showings) return shownCorrection;
            shownAt = physics.Showings;
            var shownRotation = Quaternion.Slerp(rotationBefore, rotation, physics.ShownShare);
            var turn = Quaternion.Normalize(shownRotation * Quaternion.Conjugate(rotation));
            var shownPosition = Vector3.Lerp(positionBefore, position, physics.ShownShare);
            shownCorrection = Matrix4x4.CreateFromQuaternion(turn);
            shownCorrection.Translation = shownPosition - Vector3.Transform(position, turn);
            return shownCorrection;
        }
    }

    /// <summary>The body in the solver; made when the first collider or joint asks for it.</summary>
    internal Solid Solid => solid ?? Enter();

    /// <summary>The next body on the way up to the root, whose movement carries this one's object along.</summary>
    internal Body? Above => Object.Parent?.Transform.Carrier as Body;

    /// <summary>How it moved when the running step began, before anything could stop it.</summary>
    internal Vector3 VelocityBefore { get; private set; }

    internal List<Joint> Joints { get; } = [];

    /// <summary>The middle of the mass as seen from the object, in the object's directions.</summary>
    internal Vector3 Centre => centre;

    /// <summary>Its object was moved along with one above it, though the solver has not moved the body.</summary>
    internal bool IsCarried { get; private set; }

    /// <summary>The step after which the object was last brought to its body.</summary>
    internal long FollowedAt { get; set; }

    /// <summary>Where it last stood on something, to be put back there if it falls out of the world.</summary>
    internal Vector3? LastFooting { get; private set; }

    private MotionAxes Allowed => (MotionAxes)(~((int)Freeze >> 1) & (int)MotionAxes.All);

    public void Push(Vector3 force, ForceMode mode = ForceMode.Force)
    {
        if (!CanBePushed(force)) return;
        var change = mode is ForceMode.Force or ForceMode.Impulse ? force / Mass : force;
        if (mode is ForceMode.Force or ForceMode.Acceleration) AddForNextStep(change);
        else solid!.Rigid.Velocity += Permit(change);
    }

    /// <summary>Pushes at a point of the world, which also turns the body. The two modes without mass act as if multiplied by it.</summary>
    public void PushAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force)
    {
        if (!CanBePushed(force) || !CanBePushed(point)) return;
        Push(force, mode);
        if (mode is ForceMode.Acceleration or ForceMode.VelocityChange) force *= Mass;
        bool lasts = mode is ForceMode.Force or ForceMode.Acceleration;
        Twist(Vector3.Cross(point - WorldCentreOfMass, force), lasts ? ForceMode.Force : ForceMode.Impulse);
    }

    /// <summary>Turns about an axis of the world. In the two modes without mass, 1 is a spin-up by 1 radian a second (squared).</summary>
    public void Twist(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (!CanBePushed(torque)) return;
        World.Physics.Settle();
        ref var data = ref solid!.Rigid.Data;
        Vector3 change = mode is ForceMode.Force or ForceMode.Impulse ? JVector.Transform(torque, data.InverseInertiaWorld) : torque;
        Wake();
        if (mode is ForceMode.Force or ForceMode.Acceleration) data.DeltaAngularVelocity += (JVector)(change * PhysicsSpace.Substep);
        else AngularVelocity += change;
    }

    /// <summary>Turns about the body's own axes.</summary>
    public void TwistLocal(Vector3 torque, ForceMode mode = ForceMode.Force) => Twist(Transform.DirectionToWorld(torque), mode);

    /// <summary>How fast a point of the world moves that is fixed to the body.</summary>
    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - WorldCentreOfMass);

    /// <summary>Moves there within the next step. A kinematic body takes along what stands on it.</summary>
    public void MovePosition(Vector3 position)
    {
        if (!position.IsFinite()) Refuse(nameof(MovePosition), position);
        else if (IsKinematic && solid != null)
        {
            wantedPosition = position;
            Wake();
        }
        else Transform.Position = position;
    }

    public void MoveRotation(Quaternion rotation)
    {
        if (!float.IsFinite(rotation.LengthSquared())) Refuse(nameof(MoveRotation), rotation);
        else if (IsKinematic && solid != null)
        {
            wantedRotation = Quaternion.Normalize(rotation);
            Wake();
        }
        else Transform.Rotation = rotation;
    }

    /// <summary>Stands still until something touches or pushes it.</summary>
    public void Sleep()
    {
        Velocity = AngularVelocity = Vector3.Zero;
        solid?.Rigid.SetActivationState(false);
    }

    public void Wake() => solid?.Rigid.SetActivationState(true);

    /// <summary>Has mass, shapes and joints follow before the solver is next asked.</summary>
    internal void ShapeChanged()
    {
        isShapeStale = true;
        SettleLater();
    }

    internal bool IsJointedTo(Body other)
    {
        foreach (var joint in Joints)
            if (joint.Links(this, other)) return true;
        return false;
    }

    /// <summary>The last moment before the solver moves the body.</summary>
    internal void BeforeStep()
    {
        var rigid = solid!.Rigid;
        if (IsKinematic)
        {
            Steer(rigid);
            return;
        }
        VelocityBefore = rigid.Velocity;
        // Looking along the way costs several times as much as looking at the end of it.
        rigid.EnableCcd = CollisionMode == CollisionMode.Continuous || VelocityBefore.LengthSquared() > quickLimit;
    }

    /// <summary>Takes over from the solver where the body has come to.</summary>
    internal void AfterStep()
    {
        var rigid = solid!.Rigid;
        if (wantedPosition is { } reached) rigid.Data.Position = reached + Vector3.Transform(centre, wantedRotation ?? rotation);
        if (wantedRotation is { } turned) rigid.Data.Orientation = turned;
        wantedPosition = null;
        wantedRotation = null;

        Vector3 middle = rigid.Position;
        Quaternion turn = rigid.Orientation;
        if (!middle.IsFinite() || !float.IsFinite(turn.LengthSquared()))
        {
            Recover(rigid);
            return;
        }
        var spin = (Vector3)rigid.AngularVelocity;
        if (spin.LengthSquared() > SpinLimit * SpinLimit) rigid.Data.AngularVelocity = spin.ClampLength(SpinLimit);

        if (!IsKinematic) middle = rigid.Data.Position = LimitSeparation(middle, rigid.Velocity);
        var place = middle - Vector3.Transform(centre, turn);
        bool isCarried = IsCarried;
        IsCarried = false;
        if (place == position && turn == rotation)
        {
            if (!isCarried) return;
            if (IsKinematic)
            {
                // What the game moves goes along with what carries it: the tower of a tank.
                SettleLater();
                return;
            }
        }
        Remember();
        Transform.Place(place, turn);
        // What was written may come back a little rounded, and must not look like a move by the game.
        (position, rotation) = (Transform.Position, Transform.Rotation);
    }

    internal void RememberFooting()
    {
        if (solid!.Rigid.Contacts.Count > 0) LastFooting = position;
    }

    void ISettles.Settle()
    {
        isWaiting = false;
        if (!IsSwitchedOn) return;
        var rigid = Solid.Rigid;
        if (scale != Transform.Scale) isShapeStale = true;
        var (newPosition, newRotation) = (Transform.Position, Transform.Rotation);
        if (!World.Physics.IsSound(this, newPosition, newRotation))
        {
            Transform.Place(position, rotation);
            return;
        }
        bool isMoved = newPosition != position || newRotation != rotation;
        if (isMoved)
        {
            bool isStride = World.Physics.IsStepping && Vector3.DistanceSquared(newPosition, position) < LongestStride * LongestStride;
            if (isStride) Remember();
            (position, rotation) = (newPosition, newRotation);
            if (!isStride) movedAt = -1;
        }
        if (isShapeStale) MeasureUp(rigid);
        else if (isMoved) Put(rigid);
    }

    protected override void OnEnable()
    {
        Transform.Watch(moved);
        _ = Solid;
        // Colliders that came first stand on their own until now.
        foreach (var collider in Object.AllBelow<Collider>())
            if (collider.Body == this) collider.Changed();
        SettleLater();
    }

    protected override void OnDisable()
    {
        Transform.Unwatch(moved);
        foreach (var joint in Joints) joint.Disconnect();
        if (solid == null) return;
        Collider[] left = [.. solid.Colliders];
        solid.Dissolve();
        solid = null;
        foreach (var collider in left) collider.Changed();
        (velocity, angularVelocity, VelocityBefore) = (default, default, default);
        (wantedPosition, wantedRotation, LastFooting) = (null, null, null);
        isShapeStale = true;
        movedAt = -1;
    }

    private Solid Enter()
    {
        (position, rotation) = (positionBefore, rotationBefore) = (Transform.Position, Transform.Rotation);
        solid = new(World.Physics, this);
        var rigid = solid.Rigid;
        if (IsKinematic) rigid.MotionType = MotionType.Kinematic;
        rigid.AllowedMotion = Allowed;
        rigid.AffectedByGravity = UsesGravity;
        ApplyDrag(rigid);
        Put(rigid);
        if (IsKinematic) return solid;
        if (UsesGravity) AddForNextStep(World.Physics.Gravity);
        (rigid.Velocity, rigid.AngularVelocity) = (velocity, angularVelocity);
        return solid;
    }

    /// <summary>Finds the middle of all colliders, and how hard the whole is to turn.</summary>
    private void MeasureUp(RigidBody rigid)
    {
        isShapeStale = false;
        scale = Transform.Scale;
        var parts = solid!.Colliders;
        float volume = 0, thinnest = float.PositiveInfinity;
        var middle = Vector3.Zero;
        foreach (var part in parts)
        {
            var (by, turn, size) = FromHere(part.Object);
            var form = part.Measure(size).Moved(by, turn);
            part.FormOnBody = form;
            if (part.IsTrigger) continue;
            volume += form.Volume;
            middle += form.Centre * form.Volume;
            thinnest = MathF.Min(thinnest, form.SmallestHalf);
        }
        centre = CentreOfMass * scale ?? (volume > 0 ? middle / volume : Vector3.Zero);
        // A quarter of the smallest extent within one step.
        float quick = thinnest / 2 / Clock.Step;
        quickLimit = quick * quick;
        rigid.SetMassInertia(FindInertia(parts, volume), Mass);
        Put(rigid);
        foreach (var part in parts) solid.Fit(part, part.FormOnBody with { Centre = part.FormOnBody.Centre - centre });
        foreach (var joint in Joints) joint.Changed();
    }

    private JSymmetricMatrix FindInertia(IReadOnlyList<Collider> parts, float volume)
    {
        if (InertiaSize is { } box)
        {
            var squares = box * box * (Mass / 12);
            return new(squares.Y + squares.Z, 0, 0, squares.X + squares.Z, 0, squares.X + squares.Y);
        }
        if (volume == 0) return JSymmetricMatrix.CreateScale(Mass, Mass, Mass);
        var sum = JSymmetricMatrix.Zero;
        foreach (var part in parts)
        {
            if (part.IsTrigger) continue;
            var form = part.FormOnBody;
            float mass = Mass * form.Volume / volume;
            JVector own = form.Inertia * mass, off = form.Centre - centre;
            sum += JSymmetricMatrix.Transform(JSymmetricMatrix.CreateScale(own), JMatrix.CreateFromQuaternion(form.Turn));
            sum += mass * (off.LengthSquared() * JSymmetricMatrix.Identity - JSymmetricMatrix.Outer(off));
        }
        return sum;
    }

    /// <summary>Where an object below is, from local values alone: the way through the world would round differently each time.</summary>
    private (Vector3 By, Quaternion Turn, Vector3 Scale) FromHere(SceneObject below)
    {
        if (below == Object) return (Vector3.Zero, Quaternion.Identity, scale);
        var (by, turn, size) = FromHere(below.Parent!);
        var place = below.Transform;
        return (by + Vector3.Transform(place.LocalPosition * size, turn), turn * place.LocalRotation, size * place.LocalScale);
    }

    private void Put(RigidBody rigid)
    {
        rigid.Data.Orientation = rotation;
        rigid.Position = position + Vector3.Transform(centre, rotation);
    }

    private void Steer(RigidBody rigid)
    {
        if (wantedPosition == null && wantedRotation == null)
        {
            // Game code may also write the place itself, step by step: that moves nobody else, but it is a speed all the same.
            VelocityBefore = IsMoving ? (position - positionBefore) / Clock.Step : Vector3.Zero;
            if ((Vector3)rigid.Velocity != Vector3.Zero) rigid.Velocity = default;
            if ((Vector3)rigid.AngularVelocity != Vector3.Zero) rigid.AngularVelocity = default;
            return;
        }
        var turn = (wantedRotation ?? rotation) * Quaternion.Conjugate(rotation);
        if (turn.W < 0) turn = -turn;
        float angle = 2 * MathF.Acos(MathF.Min(turn.W, 1));
        var target = (wantedPosition ?? position) + Vector3.Transform(centre, wantedRotation ?? rotation);
        VelocityBefore = (target - (Vector3)rigid.Position) / Clock.Step;
        rigid.Velocity = VelocityBefore;
        rigid.AngularVelocity = new Vector3(turn.X, turn.Y, turn.Z).Unit() * (angle / Clock.Step);
    }

    /// <summary>
    /// All of the way that neither the speed before the step nor the one after it explains is the solver freeing the body from others.
    /// </summary>
    private Vector3 LimitSeparation(Vector3 middle, Vector3 velocityAfter)
    {
        float most = SeparationLimit * Clock.Step;
        var start = position + Vector3.Transform(centre, rotation);
        var (slow, fast) = (VelocityBefore * Clock.Step, velocityAfter * Clock.Step);
        var between = fast - slow;
        float length = between.LengthSquared();
        float share = length == 0 ? 0 : Math.Clamp(Vector3.Dot(middle - start - slow, between) / length, 0, 1);
        var explained = start + slow + between * share;
        return Vector3.DistanceSquared(middle, explained) <= most * most ? middle : Vectors.Toward(explained, middle, most);
    }

    private void Remember()
    {
        if (movedAt == World.Physics.Steps) return;
        movedAt = World.Physics.Steps;
        (positionBefore, rotationBefore) = (position, rotation);
    }

    private void Moved()
    {
        if (!World.Physics.IsFollowing) SettleLater();
        else if (!World.Physics.IsFollowingTo(this) && !IsCarried)
        {
            IsCarried = true;
            World.Physics.CarryAlong(this);
        }
    }

    private void SettleLater()
    {
        if (isWaiting || !IsSwitchedOn) return;
        isWaiting = true;
        World.Physics.SettleLater(this);
    }

    private void ApplyDrag(RigidBody rigid)
        => rigid.Damping = (Math.Clamp(Drag * Clock.Step, 0, 1), Math.Clamp(AngularDrag * Clock.Step, 0, 1));

    private void AddForNextStep(Vector3 acceleration)
    {
        Wake();
        solid!.Rigid.Data.DeltaVelocity += (JVector)(Permit(acceleration) * PhysicsSpace.Substep);
    }

    private Vector3 Permit(Vector3 change)
    {
        if (Freeze.HasFlag(Freeze.PositionX)) change.X = 0;
        if (Freeze.HasFlag(Freeze.PositionY)) change.Y = 0;
        if (Freeze.HasFlag(Freeze.PositionZ)) change.Z = 0;
        return change;
    }

    private bool CanBePushed(Vector3 value)
    {
        if (!value.IsFinite()) Refuse(nameof(Push), value);
        return solid != null && !IsKinematic && value.IsFinite();
    }

    private void Refuse(string what, object value) => World.Log.Error($"{this} refused {what} {value}.");

    /// <summary>A body that the solver has lost comes to rest where it last was.</summary>
    private void Recover(RigidBody rigid)
    {
        World.Log.Error($"{this} had no place after a physics step and is back where it was.");
        rigid.Velocity = rigid.AngularVelocity = default;
        Put(rigid);
    }
}
