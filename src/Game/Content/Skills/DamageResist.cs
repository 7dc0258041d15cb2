/*
 * Pairs a damage type with the fraction ignored. Resists uses the first matching entry, so 0.25
 * turns 40 damage into 30.
 */
using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

public readonly record struct DamageResist(DamageType DamageType, [MinMaxRange(0, 1)] float Resist);
