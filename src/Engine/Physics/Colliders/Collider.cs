using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>
/// A collision shape or, with <see cref="IsTrigger"/>, a volume that reports what enters it. It belongs to the nearest <see cref="Physics.Body"/> at
/// or above its object; without one it is static, and may still be moved with its object.
/// </summary>
public abstract class Collider : Component, ISettles, ITransformWatcher
{
    private List<Collider>? ignored;
    private bool isWaiting;
    private bool isSound = true;

    private protected Collider() { }

    public bool IsTrigger
    {
        get;
        set
        {
            if (field == value) return;
            if (IsSwitchedOn) Leave();
            field = value;
            if (IsSwitchedOn) Enter();
        }
    }

    /// <summary>A trigger that others detect but that detects nothing itself. Most triggers are, and each detection costs time.</summary>
    public bool IsOnlyFound { get; init; }

    public SurfaceMaterial Material
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Solid?.RubAnew();
        }
    } = SurfaceMaterial.Default;

    /// <summary>The material for sounds, wherever a mesh has none of its own.</summary>
    public Substance Substance { get; set; }

    /// <summary>Whether nothing else uses its mesh. Once the collider is destroyed, other meshes get the memory.</summary>
    public bool OwnsMesh { get; init; }

    /// <summary>The body that this shape belongs to, if any. A disabled body leaves its shapes to the one above it.</summary>
    public Body? Body
    {
        get
        {
            var body = IsAlive ? Transform.Carrier as Body : null;
            while (body is { IsEnabled: false }) body = body.Above;
            return body;
        }
    }

    /// <summary>Bounding box in world space.</summary>
    public Box Bounds
    {
        get
        {
            World.Physics.Settle();
            if (Piece == null) return LocalBounds.Through(Transform.Matrix);
            // The solver's own box also holds where the shape will be after its next step.
            Piece.CalculateBoundingBox(Piece.RigidBody!.Orientation, Piece.RigidBody.Position, out var box);
            return new(box.Min, box.Max);
        }
    }

    /// <summary>The rigid whole in the solver that this shape is part of, while it is in the space.</summary>
    internal Solid? Solid { get; set; }

    /// <summary>The shape in the solver; null for meshes, whose triangles have one each.</summary>
    internal ConvexPiece? Piece
    {
        get;
        set
        {
            if (field != null) World.Physics.Spare(field);
            field = value;
        }
    }

    /// <summary>The object's layer when the solver was last updated.</summary>
    internal int KnownLayer { get; private set; }

    /// <summary>The shape relative to its body's position.</summary>
    internal Form FormOnBody { get; set; }

    /// <summary>The mesh of a static collider.</summary>
    internal virtual SolidMesh? StandingMesh => null;

    /// <summary>How far static triangles reach down.</summary>
    internal virtual float StandingDepth => 0;

    private protected abstract Box LocalBounds { get; }

    /// <summary>The nearest point on or in the shape; for meshes that of their bounding box.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        World.Physics.Settle();
        if (Piece != null) return SpaceQueries.ClosestOn(Piece, point);
        var bounds = Bounds;
        return Vector3.Clamp(point, bounds.Min, bounds.Max);
    }

    /// <summary>Sets a property that the solver has to follow.</summary>
    private protected void Change<T>(ref T property, T value)
    {
        property = value;
        Changed();
    }

    /// <summary>The convex shape in the collider's local space, scaled to world size.</summary>
    private protected abstract Form Measure(Vector3 scale);

    internal Form FindForm(Vector3 scale)
    {
        var form = Measure(scale);
        bool wasSound = isSound;
        isSound = form.IsSound;
        if (isSound) return form;
        if (wasSound) World.Log.Error($"{this} can't have the size {form.Half * 2} at {form.Centre} and shrinks to a point.");
        return Form.Sphere(Vector3.Zero, 0, Vector3.One);
    }

    internal bool Ignores(Collider other) => ignored != null && ignored.Contains(other);

    internal bool IgnoresPartOf(Body body) => ignored != null && ignored.Exists(other => other.Body == body);

    internal void Ignore(Collider other, bool ignore)
    {
        if (!ignore) ignored?.Remove(other);
        else if (!Ignores(other)) (ignored ??= []).Add(other);
    }

    /// <summary>Marks the collider for an update before the next query or step.</summary>
    internal void Changed()
    {
        // The solver knows of the moves that it made itself.
        if (isWaiting || !IsSwitchedOn || World.Physics.IsFollowing) return;
        isWaiting = true;
        World.Physics.SettleLater(this);
    }

    void ITransformWatcher.TransformChanged() => Changed();

    void ISettles.Settle()
    {
        isWaiting = false;
        if (!IsSwitchedOn) return;
        if (KnownLayer != Object.Layer)
        {
            KnownLayer = Object.Layer;
            Solid?.MeetAnew(this);
        }
        var body = Body;
        if (Solid == null || Solid.Body != body)
        {
            Solid?.Remove(this);
            Solid = body != null ? body.Solid : World.Physics.FindPlace(hasLand: !IsTrigger && StandingMesh != null);
            Solid.Add(this);
        }
        if (body == null) Solid.Stand(this);
        else if (!body.HasShape(this)) body.ShapeChanged();
    }

    protected override void OnEnable()
    {
        Transform.Watch(this);
        Enter();
    }

    protected override void OnDisable()
    {
        Transform.Unwatch(this);
        Leave();
        if (ignored == null) return;
        foreach (var other in ignored) other.ignored?.Remove(this);
        ignored.Clear();
    }

    protected override void OnDestroy()
    {
        if (OwnsMesh) StandingMesh?.Empty();
    }

    private void Enter()
    {
        KnownLayer = Object.Layer;
        if (IsTrigger && !IsOnlyFound) World.Physics.Triggers.Add(this);
        Changed();
    }

    private void Leave()
    {
        if (IsTrigger && !IsOnlyFound) World.Physics.Triggers.Remove(this);
        Solid?.Remove(this);
        Solid = null;
    }
}
