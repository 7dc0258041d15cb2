/*
 * One saved rental: an item and its remaining seconds of use.
 */
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Storage;

[SavedAs("rental")]
public readonly record struct RentContainer(string ItemId, float SecondsLeft);
