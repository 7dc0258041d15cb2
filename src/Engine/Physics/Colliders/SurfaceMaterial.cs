namespace Halyard.Engine.Physics;

/// <summary>
/// How a surface rubs and bounces. Two surfaces rub with the geometric mean of their frictions, so one without any glides on
/// everything, and bounce like the livelier one.
/// </summary>
public sealed record SurfaceMaterial(float Friction, float Bounce = 0)
{
    /// <summary>What a collider is made of unless told otherwise.</summary>
    public static SurfaceMaterial Default { get; } = new(0.6f);

    public static SurfaceMaterial Smooth { get; } = new(0);
}
