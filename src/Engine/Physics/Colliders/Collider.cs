using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>
/// A collision shape with its friction. A solid shape, or with <see cref="IsTrigger"/> a space that notices what enters it. It belongs to the
/// nearest <see cref="Physics.Body"/> at or above its object; without one it stands still, and may still be put elsewhere by moving its object.
/// </summary>
public abstract class Collider : Component, ISettles
{
    private readonly Action changed;
    private List<Collider>? ignored;
    private bool isWaiting;
    private bool isSound = true;

    private protected Collider() => changed = Changed;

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

    /// <summary>A trigger that others find but that looks for nobody itself. Most things have one, and each look costs time.</summary>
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

    /// <summary>Counts wherever a mesh doesn't know better.</summary>
    public Substance Substance { get; init; }

    /// <summary>The body that this shape is a part of, if any. A body that is switched off leaves its shapes to the one above it.</summary>
    public Body? Body
    {
        get
        {
            var body = IsAlive ? Transform.Carrier as Body : null;
            while (body is { IsEnabled: false }) body = body.Above;
            return body;
        }
    }

    /// <summary>The upright box around the shape in the world.</summary>
    public Box Bounds
    {
        get
        {
            World.Physics.Settle();
            if (Piece == null) return LocalBounds.Through(Transform.Matrix);
            var box = Piece.WorldBoundingBox;
            return new(box.Min, box.Max);
        }
    }

    /// <summary>The whole that this shape is a part of, while it is in the space.</summary>
    internal Solid? Solid { get; set; }

    /// <summary>The shape in the solver; none for triangles, which have one each.</summary>
    internal Piece? Piece { get; set; }

    /// <summary>The layer of the object when the solver last followed it.</summary>
    internal int KnownLayer { get; private set; }

    /// <summary>The shape within its body, measured from the body's own place.</summary>
    internal Form FormOnBody { get; set; }

    /// <summary>Triangles to stand still with.</summary>
    internal virtual SolidMesh? StandingMesh => null;

    /// <summary>How far the triangles reach down.</summary>
    internal virtual float StandingDepth => 0;

    private protected abstract Box LocalBounds { get; }

    /// <summary>The place on or in the shape that is nearest to a point; for triangles that in the box around them.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        World.Physics.Settle();
        if (Piece != null) return SpaceQueries.ClosestOn(Piece, point);
        var bounds = Bounds;
        return Vector3.Clamp(point, bounds.Min, bounds.Max);
    }

    /// <summary>The shape as a convex one in the collider's own space, with its size in the world.</summary>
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

    internal void Ignore(Collider other, bool ignore)
    {
        if (!ignore) ignored?.Remove(other);
        else if (!Ignores(other)) (ignored ??= []).Add(other);
    }

    /// <summary>Has the solver follow before it is next asked.</summary>
    internal void Changed()
    {
        // The solver knows of the moves that it made itself.
        if (isWaiting || !IsSwitchedOn || World.Physics.IsFollowing) return;
        isWaiting = true;
        World.Physics.SettleLater(this);
    }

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
            Solid = body != null ? body.Solid : new(World.Physics);
            Solid.Add(this);
        }
        if (body == null) Solid.Stand(this);
        else if (!body.HasShape(this)) body.ShapeChanged();
    }

    protected override void OnEnable()
    {
        Transform.Watch(changed);
        Enter();
    }

    protected override void OnDisable()
    {
        Transform.Unwatch(changed);
        Leave();
        if (ignored == null) return;
        foreach (var other in ignored) other.ignored?.Remove(this);
        ignored.Clear();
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
