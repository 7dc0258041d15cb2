using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// A rigid body made of all colliders on its object and below. Position and rotation are those of the object; setting them teleports the body.
/// Velocities are in metres and radians a second.
/// </summary>
public sealed class Body : Component, IShownBetweenSteps, ISettles, ITransformWatcher
{
    /// <summary>Distance within one step, in metres, above which a movement is a teleport and not interpolated.</summary>
    private const float LongestStride = 2;

    /// <summary>How far around a body, and for how long ahead of it, mesh colliders are activated.</summary>
    private const float GroundMargin = 0.5f, GroundSeconds = 0.4f;

    /// <summary>
    /// The most metres ahead of it. PERF: the region is a box along the axes, so that a fast car on a slanting street would activate whole blocks.
    /// </summary>
    private const float GroundReach = 6;

    private readonly BodyTrack track = new();
    private readonly BodyBuild build;
    private Solid? solid;

    /// <summary>What it was in the solver before it left. PERF: people and cars of the streets come and go all the time.</summary>
    private Solid? former;

    private bool isWaiting;
    private bool isShapeStale = true;

    private float quickLimit;

    private Vector3? wantedPosition;
    private Quaternion? wantedRotation;

    // Speeds of a body that is not in the space; it enters with them.
    private Vector3 velocity, angularVelocity;

    public Body() => build = new(this);

    /// <summary>Mass in kilograms, independent of the size of the colliders.</summary>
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
            else if (!IsKinematic)
            {
                if (value != Vector3.Zero) Wake();
                solid.Rigid.Velocity = value;
            }
        }
    }

    /// <summary>Angular velocity in radians a second: its direction is the axis.</summary>
    public Vector3 AngularVelocity
    {
        get => solid == null ? angularVelocity : solid.Rigid.AngularVelocity;
        set
        {
            if (!value.IsFinite()) Refuse(nameof(AngularVelocity), value);
            else if (solid == null) angularVelocity = value;
            else if (!IsKinematic)
            {
                if (value != Vector3.Zero) Wake();
                solid.Rigid.AngularVelocity = value.ClampLength(SpinLimit);
            }
        }
    }

    /// <summary>
    /// The velocity that gravity and forces will add in the coming step. Whatever holds a thing still, like the brakes of a parked car, has to cancel
    /// this too.
    /// </summary>
    public Vector3 ComingVelocityChange
    {
        get => solid == null ? Vector3.Zero : (Vector3)solid.Rigid.Data.DeltaVelocity * PhysicsSpace.Substeps;
        set
        {
            if (!value.IsFinite()) Refuse(nameof(ComingVelocityChange), value);
            else if (solid != null && !IsKinematic) solid.Rigid.Data.DeltaVelocity = value / PhysicsSpace.Substeps;
        }
    }

    /// <summary>Linear drag: the fraction of its speed that a body would lose in a second if it went on braking as at first.</summary>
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

    /// <summary>A kinematic body is moved by the game alone: it pushes others and nothing pushes it.</summary>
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
            solid?.Rigid.AllowedMotion = Allowed;
        }
    }

    public CollisionMode CollisionMode { get; set; }

    /// <summary>Centre of mass in the object's local space. Unset: computed from the colliders.</summary>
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

    /// <summary>Size of a solid box whose moment of inertia the body takes. Unset: computed from the colliders.</summary>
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

    /// <summary>Seconds at rest before the body may fall asleep, together with all that it touches.</summary>
    public float RestSeconds { get; init; } = 1;

    /// <summary>Largest angular speed in radians a second.</summary>
    public float SpinLimit { get; set; } = 7;

    /// <summary>Largest speed in metres a second at which the body is pushed out of overlaps.</summary>
    public float SeparationLimit { get; set; } = 10;

    /// <summary>Whether nothing can push the body's middle through a wall, floor or ceiling, nor turn it faster than it may spin.</summary>
    public bool StaysBeforeWalls { get; init; }

    /// <summary>Whether it and others like it drive each other aside, and none climbs another beside which it stands.</summary>
    public bool PushesAside { get; init; }

    /// <summary>Whether it can neither slow down nor lift a body that <see cref="PushesAside"/>, such as a limb below a car.</summary>
    public bool IsRolledOver { get; init; }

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
            return solid != null ? track.HasMovedIn(World.Physics.Steps) : Above is { IsMoving: true };
        }
    }

    public Matrix4x4 ShownCorrection => solid != null ? track.Correction(World.Physics) : Above?.ShownCorrection ?? Matrix4x4.Identity;

    /// <summary>The body in the solver, created when the first collider or joint asks for it.</summary>
    internal Solid Solid => solid ?? Enter();

    /// <summary>The nearest body above this one, whose movement carries this one's object along.</summary>
    internal Body? Above => Object.Parent?.Transform.Carrier as Body;

    /// <summary>Velocity at the start of the running step, before any collision.</summary>
    internal Vector3 VelocityBefore { get; private set; }

    internal List<Joint> Joints { get; } = [];

    /// <summary>The region in which mesh colliders are active for this body.</summary>
    internal Box Region { get; private set; } = Box.Empty;

    /// <summary>Centre of mass relative to the object's position, in the object's orientation.</summary>
    internal Vector3 Centre => build.Centre;

    /// <summary>Whether the object was moved along with one above it, though the solver has not moved the body.</summary>
    internal bool IsCarried { get; private set; }

    /// <summary>The step after which the object was last synchronised with its body.</summary>
    internal long FollowedAt { get; set; }

    /// <summary>The position where it last stood on something. It is put back there if it falls out of the world.</summary>
    internal Vector3? LastFooting { get; private set; }

    private MotionAxes Allowed => (MotionAxes)(~((int)Freeze >> 1) & (int)MotionAxes.All);

    public void Push(Vector3 force, ForceMode mode = ForceMode.Force)
    {
        if (!CanBePushed(force)) return;
        var change = mode is ForceMode.Force or ForceMode.Impulse ? force / Mass : force;
        if (mode is ForceMode.Force or ForceMode.Acceleration) AddForNextStep(change);
        else Velocity += Permit(change, (int)Freeze);
    }

    /// <summary>Applies a force at a world position, which also adds torque. The two modes without mass act as if multiplied by it.</summary>
    public void PushAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force)
    {
        if (!CanBePushed(force) || !CanBePushed(point)) return;
        Push(force, mode);
        if (mode is ForceMode.Acceleration or ForceMode.VelocityChange) force *= Mass;
        bool lasts = mode is ForceMode.Force or ForceMode.Acceleration;
        Twist(Vector3.Cross(point - WorldCentreOfMass, force), lasts ? ForceMode.Force : ForceMode.Impulse);
    }

    /// <summary>Applies torque about an axis in world space. In the two modes without mass, 1 is a spin-up by 1 radian a second (squared).</summary>
    public void Twist(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (!CanBePushed(torque)) return;
        World.Physics.Settle();
        ref var data = ref solid!.Rigid.Data;
        Vector3 change = mode is ForceMode.Force or ForceMode.Impulse ? JVector.Transform(torque, data.InverseInertiaWorld) : torque;
        Wake();
        if (mode is ForceMode.Force or ForceMode.Acceleration) data.DeltaAngularVelocity += (JVector)(Permit(change, (int)Freeze >> 3) * PhysicsSpace.Substep);
        else AngularVelocity += Permit(change, (int)Freeze >> 3);
    }

    /// <summary>Applies torque in the body's local space.</summary>
    public void TwistLocal(Vector3 torque, ForceMode mode = ForceMode.Force) => Twist(Transform.DirectionToWorld(torque), mode);

    /// <summary>Velocity of a point that is fixed to the body, given in world space.</summary>
    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - WorldCentreOfMass);

    /// <summary>Moves to a position within the next step. A kinematic body takes along what stands on it.</summary>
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

    /// <summary>Puts the body to sleep until something touches or pushes it.</summary>
    public void Sleep()
    {
        Velocity = AngularVelocity = Vector3.Zero;
        solid?.Rigid.SetActivationState(false);
    }

    public void Wake()
    {
        if (solid == null) return;
        if (!solid.Rigid.IsActive) World.Physics.WokenUp(this);
        solid.Rigid.SetActivationState(true);
    }

    /// <summary>Marks mass, shapes and joints for an update before the next query or step.</summary>
    internal void ShapeChanged()
    {
        isShapeStale = true;
        SettleLater();
    }

    /// <summary>Whether a collider has the same shape as when the body was last built; moving the whole changes none of them.</summary>
    internal bool HasShape(Collider part) => part.Piece != null && part.FormOnBody == build.FormOf(part);

    internal bool IsJointedTo(Body other)
    {
        foreach (var joint in Joints)
            if (joint.Links(this, other)) return true;
        return false;
    }

    /// <summary>Prepares the body right before the solver moves it.</summary>
    internal void BeforeStep()
    {
        var rigid = solid!.Rigid;
        if (IsKinematic)
        {
            Steer(rigid);
            return;
        }
        VelocityBefore = rigid.Velocity;
        KeepGroundSolid(rigid.Position);
        bool isQuick = VelocityBefore.LengthSquared() > quickLimit;
        rigid.EnableCcd = CollisionMode == CollisionMode.Continuous || (isQuick && (Joints.Count == 0 || IsWallAhead(rigid.Position)));
    }

    /// <summary>
    /// Whether anything that stands is in the way of a limb within the coming step. PERF: looking along the way for each triangle of the ground takes the
    /// solver ten times as long as looking at the end of it, and the limbs of those whom a car has knocked down are all thin and fast.
    /// </summary>
    private bool IsWallAhead(Vector3 middle)
        => World.Physics.FindWall(this, middle, middle + VelocityBefore * Clock.Step + VelocityBefore.Unit() * build.Reach).Found;

    /// <summary>Takes over the body's new position from the solver.</summary>
    internal void AfterStep()
    {
        var rigid = solid!.Rigid;
        if (wantedPosition != null || wantedRotation != null) Arrive(rigid);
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
        bool isHeldBack = StaysBeforeWalls && !IsKinematic;
        // What is wedged in a corner would swing round in one step, and its far end through the wall.
        if (isHeldBack) turn = rigid.Data.Orientation = Rotations.Toward(track.Rotation, turn, float.RadiansToDegrees(SpinLimit * Clock.Step));

        var place = middle - Vector3.Transform(Centre, turn);
        if (isHeldBack) place += StopAtWalls(rigid, middle);
        bool isCarried = IsCarried;
        IsCarried = false;
        if (track.IsAt(place, turn))
        {
            if (!isCarried) return;
            if (IsKinematic)
            {
                // What the game moves goes along with what carries it: the tower of a tank.
                SettleLater();
                return;
            }
        }
        Transform.Place(place, turn);
        // What was written may come back a little rounded, and must not look like a move by the game.
        track.Go(Transform.Position, Transform.Rotation, World.Physics.Steps);
    }

    internal void RememberFooting()
    {
        if (solid!.Rigid.Contacts.Count > 0) LastFooting = track.Position;
    }

    void ISettles.Settle()
    {
        isWaiting = false;
        if (!IsSwitchedOn) return;
        var rigid = Solid.Rigid;
        var (position, rotation) = (Transform.Position, Transform.Rotation);
        if (!World.Physics.IsSound(this, position, rotation))
        {
            Transform.Place(track.Position, track.Rotation);
            return;
        }
        bool isMoved = !track.IsAt(position, rotation);
        if (isMoved)
        {
            bool isStride = World.Physics.IsStepping && Vector3.DistanceSquared(position, track.Position) < LongestStride * LongestStride;
            if (isStride) track.Go(position, rotation, World.Physics.Steps);
            else track.Jump(position, rotation);
        }
        if (isShapeStale || build.Scale != Transform.Scale) Rebuild(rigid, isMoved);
        else if (isMoved) Put(rigid);
    }

    protected override void OnEnable()
    {
        Transform.Watch(this);
        _ = Solid;
        // Colliders that came first stand on their own until now.
        var below = World.Physics.Listed;
        Object.CollectBelow(below);
        foreach (var collider in below)
            if (collider.Body == this) collider.Changed();
        below.Clear();
        SettleLater();
        foreach (var joint in Joints) joint.Changed();
    }

    protected override void OnDisable()
    {
        Transform.Unwatch(this);
        foreach (var joint in Joints) joint.Disconnect();
        if (solid == null) return;
        World.Physics.Land.Remove(this);
        Region = Box.Empty;
        var left = World.Physics.Listed;
        left.AddRange(solid.Colliders);
        solid.Dissolve();
        (former, solid) = (solid, null);
        foreach (var collider in left) collider.Changed();
        left.Clear();
        (velocity, angularVelocity, VelocityBefore) = (default, default, default);
        (wantedPosition, wantedRotation, LastFooting) = (null, null, null);
        isShapeStale = true;
    }

    private Solid Enter()
    {
        track.Jump(Transform.Position, Transform.Rotation);
        former?.Enter(this);
        (solid, former) = (former ?? new(World.Physics, this), null);
        World.Physics.Land.Add(this);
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

    private void Rebuild(RigidBody rigid, bool isMoved)
    {
        isShapeStale = false;
        var parts = solid!.Colliders;
        bool isShifted = build.Measure(parts);
        // With half of its thickness in a step it could come out on the other side of a wall.
        float quick = build.Thickness * 0.45f / Clock.Step;
        quickLimit = quick * quick;
        rigid.SetMassInertia(build.Inertia(parts), Mass);
        if (isMoved || isShifted) Put(rigid);
        foreach (var part in parts) solid.Fit(part, part.FormOnBody with { Centre = part.FormOnBody.Centre - Centre });
        if (!isShifted) return;
        foreach (var joint in Joints) joint.Changed();
    }

    private void Put(RigidBody rigid)
    {
        bool keepsInertia = IsKinematic || (Freeze & Freeze.Rotation) == Freeze.Rotation || (Quaternion)rigid.Orientation == track.Rotation;
        var middle = track.Position + Vector3.Transform(Centre, track.Rotation);
        rigid.Data.Orientation = track.Rotation;
        if (keepsInertia) World.Physics.Shift(rigid, middle);
        else rigid.Position = middle;
    }

    /// <summary>Activates the mesh colliders where the body will be, since they are solid only near bodies.</summary>
    private void KeepGroundSolid(Vector3 middle)
    {
        var own = new Box(middle - new Vector3(build.Reach), middle + new Vector3(build.Reach));
        var way = VelocityBefore * Clock.Step;
        if (Region.Contains(own.With(new Box(own.Min + way, own.Max + way)))) return;
        way = (VelocityBefore * GroundSeconds).ClampLength(MathF.Max(GroundReach, 2 * way.Length()));
        var next = own.With(new Box(own.Min + way, own.Max + way));
        next = new(next.Min - new Vector3(GroundMargin), next.Max + new Vector3(GroundMargin));
        World.Physics.Land.Move(Region, next);
        Region = next;
    }

    /// <summary>Sets the velocity that brings a kinematic body to its target.</summary>
    private void Steer(RigidBody rigid)
    {
        if (wantedPosition == null && wantedRotation == null)
        {
            // Game code may also write the place itself, step by step: that moves nobody else, but it is a speed all the same.
            VelocityBefore = IsMoving ? track.Way / Clock.Step : Vector3.Zero;
            if ((Vector3)rigid.Velocity != Vector3.Zero) rigid.Velocity = default;
            if ((Vector3)rigid.AngularVelocity != Vector3.Zero) rigid.AngularVelocity = default;
            return;
        }
        var rotation = wantedRotation ?? track.Rotation;
        var turn = rotation * Quaternion.Conjugate(track.Rotation);
        if (turn.W < 0) turn = -turn;
        float angle = 2 * MathF.Acos(MathF.Min(turn.W, 1));
        var target = (wantedPosition ?? track.Position) + Vector3.Transform(Centre, rotation);
        VelocityBefore = (target - (Vector3)rigid.Position) / Clock.Step;
        rigid.Velocity = VelocityBefore;
        rigid.AngularVelocity = new Vector3(turn.X, turn.Y, turn.Z).Unit() * (angle / Clock.Step);
    }

    /// <summary>Snaps a kinematic body to its target; the solver leaves it a hair beside.</summary>
    private void Arrive(RigidBody rigid)
    {
        var rotation = wantedRotation ?? track.Rotation;
        rigid.Data.Orientation = rotation;
        rigid.Data.Position = (wantedPosition ?? track.Position) + Vector3.Transform(Centre, rotation);
        wantedPosition = null;
        wantedRotation = null;
    }

    /// <summary>
    /// Limits the depenetration speed: movement that neither the velocity before the step nor the one after it explains is the solver pushing the
    /// body out of others.
    /// </summary>
    private Vector3 LimitSeparation(Vector3 middle, Vector3 velocityAfter)
    {
        float most = SeparationLimit * Clock.Step;
        var start = track.Position + Vector3.Transform(Centre, track.Rotation);
        var (slow, fast) = (VelocityBefore * Clock.Step, velocityAfter * Clock.Step);
        var between = fast - slow;
        float length = between.LengthSquared();
        float share = length == 0 ? 0 : Math.Clamp(Vector3.Dot(middle - start - slow, between) / length, 0, 1);
        var explained = start + slow + between * share;
        return Vector3.DistanceSquared(middle, explained) <= most * most ? middle : Vectors.Toward(explained, middle, most);
    }

    /// <summary>Returns the way back to this side of a wall that the body has crossed since the last step.</summary>
    private Vector3 StopAtWalls(RigidBody rigid, Vector3 middle)
    {
        var start = track.PositionBefore(World.Physics.Steps) + Vector3.Transform(Centre, track.Rotation);
        var velocity = (Vector3)rigid.Velocity;
        var end = WallGuard.Stop(this, start, middle, ref velocity);
        if (end == middle) return Vector3.Zero;
        (rigid.Data.Position, rigid.Data.Velocity) = (end, velocity);
        return end - middle;
    }

    void ITransformWatcher.TransformChanged()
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
        solid!.Rigid.Data.DeltaVelocity += (JVector)(Permit(acceleration, (int)Freeze) * PhysicsSpace.Substep);
    }

    /// <summary>Zeroes the frozen axes: one bit each, those of the position first.</summary>
    private static Vector3 Permit(Vector3 change, int frozen)
        => new((frozen & 2) == 0 ? change.X : 0, (frozen & 4) == 0 ? change.Y : 0, (frozen & 8) == 0 ? change.Z : 0);

    private bool CanBePushed(Vector3 value)
    {
        if (!value.IsFinite()) Refuse(nameof(Push), value);
        return solid != null && !IsKinematic && value.IsFinite();
    }

    private void Refuse(string what, object value) => World.Log.Error($"{this} refused {what} {value}.");

    /// <summary>Restores a body whose state has become invalid to where it last was.</summary>
    private void Recover(RigidBody rigid)
    {
        World.Log.Error($"{this} had no place after a physics step and is back where it was.");
        rigid.Velocity = rigid.AngularVelocity = default;
        Put(rigid);
    }
}
