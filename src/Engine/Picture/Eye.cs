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

    public Vector4? Background { get; set; }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
