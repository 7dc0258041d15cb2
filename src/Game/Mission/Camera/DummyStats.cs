using System.Numerics;

namespace Halyard.Game.Mission.Camera;

/// <summary>The wanted position and target of a camera.</summary>
public record struct DummyStats
{
    public Quaternion ReqRotation { get; set; }
    public Vector3 ReqPosition { get; set; }

    /// <summary>Downward, in radians from -pi to pi.</summary>
    public float RotationX { get; set; }

    /// <summary>Heading in radians.</summary>
    public float RotationY { get; set; }
}
