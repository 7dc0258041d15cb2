using System.Numerics;

namespace Halyard.Game.Mission.Camera;

/// <summary>A straight line into the picture.</summary>
public readonly record struct CameraRay(Vector3 Origin, Vector3 Direction);
