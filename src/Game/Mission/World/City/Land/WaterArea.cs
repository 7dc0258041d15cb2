using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Land;

/// <summary>What a channel, dock or lake covers.</summary>
public sealed record WaterArea(WaterPlan Plan, Area Area);
