using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>What a channel, dock or lake covers.</summary>
public sealed record WaterArea(WaterPlan Plan, Area Area);
