namespace Halyard.Engine.Physics;

/// <summary>
/// Friction and bounciness of a surface. Two surfaces combine to the geometric mean of their frictions, so one without any glides on everything, and
/// to the larger bounciness.
/// </summary>
public sealed record SurfaceMaterial(float Friction, float Bounce = 0)
{
    /// <summary>The material of a collider that sets none.</summary>
    public static SurfaceMaterial Default { get; } = new(0.6f);

    public static SurfaceMaterial Smooth { get; } = new(0);
}
