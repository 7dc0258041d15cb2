using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>A camera: it sees along its object's z axis.</summary>
public sealed class Eye : Component
{
    /// <summary>Height of the view in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.15f;
    public float Far { get; set; } = 4000;
    public LayerMask Sees { get; set; } = LayerMask.Everything;

    /// <summary>Eyes draw in this order; later ones over earlier ones.</summary>
    public int Order { get; set; }

    /// <summary>Height of the view in metres for a view without perspective, else 0.</summary>
    public float FlatHeight { get; set; }

    /// <summary>Draws into a picture of its own instead of the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>A plain colour in place of the sky; its opacity counts in a picture of its own.</summary>
    public Vector4? Background { get; set; }

    /// <summary>For a picture of its own: the way to a light that takes the sun's place at every hour, and casts no shadows.</summary>
    public Vector3? StudioLight { get; set; }

    /// <summary>Width of the view divided by its height.</summary>
    public float Aspect => Target is { } target
        ? target.Width / (float)target.Height
        : World.Picture.Width / (float)Math.Max(1, World.Picture.Height);

    /// <summary>Half the view's width and height, one metre ahead; without perspective, anywhere.</summary>
    public Vector2 HalfView
    {
        get
        {
            float height = FlatHeight > 0 ? FlatHeight / 2 : MathF.Tan(FieldOfView * MathF.PI / 360);
            return new(height * Aspect, height);
        }
    }

    /// <summary>
    /// Share of the view from its lower left corner, and metres straight ahead. For a point behind the eye z is negative
    /// and the place is mirrored, so that marks at the rim of the screen find their side.
    /// </summary>
    public Vector3 ToView(Vector3 point)
    {
        var local = Vector3.Transform(point - Transform.ShownPosition, Quaternion.Conjugate(Transform.Rotation));
        float ahead = MathF.Abs(local.Z) < 1e-5f ? 1e-5f : local.Z;
        var half = HalfView * (FlatHeight > 0 ? 1 : ahead);
        return new(local.X / half.X / 2 + 0.5f, local.Y / half.Y / 2 + 0.5f, local.Z);
    }

    /// <summary>The point of the world at a share of the view, so many metres straight ahead.</summary>
    public Vector3 FromView(Vector3 place)
    {
        var half = HalfView * (FlatHeight > 0 ? 1 : place.Z);
        var local = new Vector3((place.X * 2 - 1) * half.X, (place.Y * 2 - 1) * half.Y, place.Z);
        return Transform.ShownPosition + Vector3.Transform(local, Transform.Rotation);
    }

    /// <summary>Whether a point lies within the view; what stands before it does not count.</summary>
    public bool IsInView(Vector3 point)
    {
        var place = ToView(point);
        return place.Z > Near && place.Z < Far && place.X is >= 0 and <= 1 && place.Y is >= 0 and <= 1;
    }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
