using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>A camera that looks along its object's z axis.</summary>
public sealed class Eye : Component
{
    /// <summary>Vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.15f;
    public float Far { get; set; } = 4000;
    public LayerMask Sees { get; set; } = LayerMask.Everything;

    /// <summary>Drawing order; a camera with a higher one draws over the others.</summary>
    public int Order { get; set; }

    /// <summary>Height of the view in metres for an orthographic camera, else 0.</summary>
    public float FlatHeight { get; set; }

    /// <summary>Draws into a render target instead of the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>A plain background colour in place of the sky; its opacity counts in a render target.</summary>
    public Vector4? Background { get; set; }

    /// <summary>Direction to a shadowless light that replaces the sun, for render targets.</summary>
    public Vector3? StudioLight { get; set; }

    /// <summary>The camera's subject: models that give way become see-through in front of it, and close to the camera.</summary>
    public Followed? Follows { get; set; }

    /// <summary>Motion blur of a fast drive; none where nothing rushes past.</summary>
    public Rush? Rush { get; set; }

    /// <summary>The space before the camera of a film or talk in which nothing stands.</summary>
    public FreeRoom? KeepsFree { get; set; }

    /// <summary>Aspect ratio: width divided by height.</summary>
    public float Aspect => Target is { } target
        ? target.Width / (float)target.Height
        : World.Picture.Width / (float)Math.Max(1, World.Picture.Height);

    /// <summary>Half the view's width and height at a distance of one metre; for an orthographic camera at any distance.</summary>
    public Vector2 HalfView
    {
        get
        {
            float height = FlatHeight > 0 ? FlatHeight / 2 : MathF.Tan(FieldOfView * MathF.PI / 360);
            return new(height * Aspect, height);
        }
    }

    /// <summary>
    /// Converts a world position to view coordinates: fractions from the lower left corner, and the depth in metres. For a point behind the camera z
    /// is negative and the position is mirrored, so that marks at the rim of the screen find their side.
    /// </summary>
    public Vector3 ToView(Vector3 point)
    {
        var local = Vector3.Transform(point - Transform.ShownPosition, Quaternion.Conjugate(Transform.Rotation));
        float ahead = MathF.Abs(local.Z) < 1e-5f ? 1e-5f : local.Z;
        var half = HalfView * (FlatHeight > 0 ? 1 : ahead);
        return new(local.X / half.X / 2 + 0.5f, local.Y / half.Y / 2 + 0.5f, local.Z);
    }

    /// <summary>Converts view coordinates and a depth in metres to a world position.</summary>
    public Vector3 FromView(Vector3 place)
    {
        var half = HalfView * (FlatHeight > 0 ? 1 : place.Z);
        var local = new Vector3((place.X * 2 - 1) * half.X, (place.Y * 2 - 1) * half.Y, place.Z);
        return Transform.ShownPosition + Vector3.Transform(local, Transform.Rotation);
    }

    /// <summary>Whether a point lies within the view, occluded or not.</summary>
    public bool IsInView(Vector3 point)
    {
        var place = ToView(point);
        return place.Z > Near && place.Z < Far && place.X is >= 0 and <= 1 && place.Y is >= 0 and <= 1;
    }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
