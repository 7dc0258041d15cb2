/*
 * Overrides AmmunitionBoxInfo.DefaultAmmunitionRate for one ammo type; the first matching entry
 * wins.
 */
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

public readonly record struct AmmoRate(Key<AmmoInfo> Ammo, [MinMaxRange(0, 1)] float Rate);
