/*
 * Pairs a pit's plan with the ground area it covers.
 */
using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Land;

public sealed record PitArea(PitPlan Plan, Area Area);
