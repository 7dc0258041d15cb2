using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Open ground with a use: a field, a garden, a car park.</summary>
public readonly record struct Yard(Area Area, string Surface, PaintColour Tint);
