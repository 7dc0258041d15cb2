using System.Numerics;

namespace Halyard.Game.Mission.Camera;

/// <summary>Where a camera wants to be and to look.</summary>
public record struct DummyStats
{
    public Quaternion ReqRotation { get; set; }
    public Vector3 ReqPosition { get; set; }

    /// <summary>Downward, in radians from -pi to pi.</summary>
    public float RotationX { get; set; }

    /// <summary>Heading in radians.</summary>
    public float RotationY { get; set; }
}
