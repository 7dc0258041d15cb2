/*
 * Pairs a light's plan with its position.
 */
using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>
/// StreetLights keys lamps by exact Place, so lights at equal places share one.
/// </summary>
public readonly record struct StreetLight(Vector3 Place, LightPlan Plan);
