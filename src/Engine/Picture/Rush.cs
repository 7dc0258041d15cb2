using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>Motion blur of a camera that follows a fast vehicle: the street is drawn out along the way, and the vehicle's box stays sharp.</summary>
/// <param name="Way">Metres that the camera moves while a picture is exposed.</param>
/// <param name="Place">Middle of the vehicle's box, with its rotation and its half size.</param>
public readonly record struct Rush(Vector3 Way, Vector3 Place, Quaternion Turn, Vector3 Half);
