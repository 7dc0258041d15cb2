/*
 * Ties a pit of the plan to the outline that Shores computes for it.
 */
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

public sealed record PitArea(PitPlan Plan, Area Area);
