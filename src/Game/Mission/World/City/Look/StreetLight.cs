/*
 * Pairs a spot with the plan of the light there.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

internal readonly record struct StreetLight(Vector3 Place, LightPlan Plan);
