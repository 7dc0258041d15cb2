using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>The area of a channel, dock or lake.</summary>
public sealed record WaterArea(WaterPlan Plan, Area Area);
