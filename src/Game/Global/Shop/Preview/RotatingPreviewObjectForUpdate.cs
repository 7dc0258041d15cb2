using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>Rotates a decoration of the shop's set, also in a pause.</summary>
public sealed class RotatingPreviewObjectForUpdate : Component
{
    public required Vector3 RotateVector { get; init; }

    /// <summary>Angular speed in degrees a second.</summary>
    public required float Speed { get; init; }

    protected override void OnFrame()
        => Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Rotations.About(RotateVector.Unit(), Speed * Clock.UnscaledDelta));
}
