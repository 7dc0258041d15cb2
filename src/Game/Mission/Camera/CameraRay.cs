using System.Numerics;

namespace Halyard.Game.Mission.Camera;

/// <summary>A ray from the camera through a point of the picture.</summary>
public readonly record struct CameraRay(Vector3 Origin, Vector3 Direction);
