using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>Open ground with a use: a field, a garden, a car park.</summary>
public readonly record struct Yard(Area Area, string Surface, Colour Tint);
