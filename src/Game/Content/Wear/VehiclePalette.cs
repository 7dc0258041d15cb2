using System.Numerics;

namespace Halyard.Game.Content;

/// <summary>The two colours of a car's paint.</summary>
public readonly record struct VehiclePalette(Vector4 ColorRedChannel, Vector4 ColorGreenChannel);
