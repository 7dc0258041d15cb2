/*
 * Gives one kind of rounds its own share, from 0 to 1.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Weapon;

public readonly record struct AmmoRate(Key<AmmoInfo> Ammo, [MinMaxRange(0, 1)] float Rate);
