/*
 * Pairs a car with a relative weight, which DistrictManager scales by distance.
 */
using Halyard.Game.Content;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Location.Districts;

public readonly record struct CarWithChance(Key<CarForSpawn> SpawnCar, float Chance);
