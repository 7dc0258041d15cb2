using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Objects;

/// <summary>
/// Position, rotation and scale of an object. Left-handed: x right, y up, z ahead; metres and degrees. Scales multiply along the axes, so a rotated
/// child of a stretched parent keeps its right angles.
/// </summary>
public sealed class Transform
{
    private readonly SceneObject owner;
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;

    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 scale = Vector3.One;
    private Matrix4x4 matrix = Matrix4x4.Identity;
    private bool isStale;
    private bool isMatrixStale = true;
    private ITransformWatcher? watcher;

    /// <summary>All but the first who watches, since most have no other.</summary>
    private List<ITransformWatcher>? otherWatchers;
    private int watchers;

    internal Transform(SceneObject owner) => this.owner = owner;

    public SceneObject Object => owner;

    /// <summary>Incremented when the world transform may have changed since somebody last read it.</summary>
    public int Version { get; private set; }

    /// <summary>The nearest body on this object or above it, with whose interpolation the object is drawn.</summary>
    public IShownBetweenSteps? Carrier { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            Moved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            Moved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            Moved();
        }
    }

    public Vector3 LocalEuler
    {
        get => localRotation.ToEuler();
        set => LocalRotation = Rotations.Euler(value);
    }

    public Vector3 Position
    {
        get
        {
            Refresh();
            return position;
        }
        set
        {
            if (owner.Parent is { } parent) value = parent.Transform.ToLocal(value);
            LocalPosition = value;
        }
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return rotation;
        }
        set
        {
            if (owner.Parent is { } parent) value = Quaternion.Conjugate(parent.Transform.Rotation) * value;
            LocalRotation = Quaternion.Normalize(value);
        }
    }

    /// <summary>Scale in world space, along the object's own axes.</summary>
    public Vector3 Scale
    {
        get
        {
            Refresh();
            return scale;
        }
    }

    public Vector3 Euler
    {
        get => Rotation.ToEuler();
        set => Rotation = Rotations.Euler(value);
    }

    /// <summary>The forward direction. Setting it keeps the object upright, without roll.</summary>
    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Rotations.Look(value);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>The local-to-world matrix, for row vectors.</summary>
    public ref readonly Matrix4x4 Matrix
    {
        get
        {
            Refresh();
            if (isMatrixStale)
            {
                matrix = Rotations.Compose(position, rotation, scale);
                isMatrixStale = false;
            }
            return ref matrix;
        }
    }

    /// <summary>The <see cref="Matrix"/> interpolated between two physics steps: where the object is drawn.</summary>
    public Matrix4x4 ShownMatrix => Carrier is { IsMoving: true } carrier ? Matrix * carrier.ShownCorrection : Matrix;

    public Vector3 ShownPosition => Carrier is { IsMoving: true } carrier ? Vector3.Transform(Position, carrier.ShownCorrection) : Position;

    public Vector3 ToWorld(Vector3 point)
    {
        Refresh();
        return position + Vector3.Transform(point * scale, rotation);
    }

    public Vector3 ToLocal(Vector3 point)
    {
        Refresh();
        return Vector3.Transform(point - position, Quaternion.Conjugate(rotation)).DivideBy(scale);
    }

    /// <summary>Rotates a direction to world space, without position and scale.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);

    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(Rotation));

    /// <summary>Sets position and rotation in world space.</summary>
    public void Place(Vector3 position, Quaternion rotation)
    {
        if (owner.Parent is { } parent)
        {
            position = parent.Transform.ToLocal(position);
            rotation = Quaternion.Conjugate(parent.Transform.Rotation) * rotation;
        }
        localPosition = position;
        localRotation = Quaternion.Normalize(rotation);
        Moved();
    }

    public void Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        localScale = owner.Parent is { } parent ? scale.DivideBy(parent.Transform.Scale) : scale;
        Place(position, rotation);
    }

    /// <summary>Resets the local transform to the identity.</summary>
    public void Reset()
    {
        localPosition = Vector3.Zero;
        localRotation = Quaternion.Identity;
        localScale = Vector3.One;
        Moved();
    }

    public void LookAt(Vector3 point, Vector3? up = null) => Rotation = Rotations.Look(point - Position, up ?? Vector3.UnitY);

    public void Turn(Vector3 axis, float degrees) => Rotation = Rotations.About(axis, degrees) * Rotation;

    /// <summary>
    /// Tells somebody of every change of the world transform, including changes of a parent. Colliders have to follow at once.
    /// </summary>
    internal void Watch(ITransformWatcher added)
    {
        if (watcher == null) watcher = added;
        else (otherWatchers ??= []).Add(added);
        CountWatchers(1);
    }

    internal void Unwatch(ITransformWatcher removed)
    {
        if (watcher == removed)
        {
            watcher = otherWatchers is [var next, ..] ? next : null;
            if (watcher != null) otherWatchers!.RemoveAt(0);
        }
        else otherWatchers?.Remove(removed);
        CountWatchers(-1);
    }

    internal void TellWatchers()
    {
        watcher?.TransformChanged();
        for (int i = 0; i < otherWatchers?.Count; i++) otherWatchers[i].TransformChanged();
    }

    internal void ParentChanging() => owner.Parent?.Transform.CountWatchers(-watchers);

    internal void ParentChanged()
    {
        owner.Parent?.Transform.CountWatchers(watchers);
        SpreadCarrier(owner.Find<IShownBetweenSteps>() ?? owner.Parent?.Transform.Carrier);
        Moved();
    }

    internal void SpreadCarrier(IShownBetweenSteps? carrier)
    {
        Carrier = carrier;
        foreach (var child in owner.ChildList) child.Transform.SpreadCarrier(child.Find<IShownBetweenSteps>() ?? carrier);
    }

    private void Moved()
    {
        // What is stale has stale children, and nobody has looked since. Only watchers, here or below, hear of every move.
        if (isStale && isMatrixStale && watchers == 0) return;
        isStale = true;
        isMatrixStale = true;
        Version++;
        TellWatchers();
        var children = owner.ChildList;
        for (int i = 0; i < children.Count; i++) children[i].Transform.Moved();
    }

    /// <summary>Updates the number of watchers at or below this transform and its parents.</summary>
    private void CountWatchers(int change)
    {
        if (change == 0) return;
        for (var place = owner; place != null; place = place.Parent) place.Transform.watchers += change;
    }

    private void Refresh()
    {
        if (!isStale) return;
        isStale = false;
        if (owner.Parent is not { } parent)
        {
            (position, rotation, scale) = (localPosition, localRotation, localScale);
            return;
        }
        var above = parent.Transform;
        above.Refresh();
        position = above.position + Vector3.Transform(localPosition * above.scale, above.rotation);
        rotation = above.rotation * localRotation;
        scale = above.scale * localScale;
    }
}
