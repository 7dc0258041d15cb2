using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Open ground with a use: a field, a garden, a car park.</summary>
/// <param name="IsKerbed">Whether it is a part of a larger yard, set off by a kerb. Nothing is placed on it besides what that yard asks for.</param>
public readonly record struct Yard(Area Area, string Surface, PaintColour Tint, bool IsKerbed = false);
