/*
 * Tells listeners whether the shop has just been locked or unlocked.
 */
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Shop;

public readonly record struct ShopLockEventParameters(bool IsLocked);

public abstract class ShopLockEvent : BaseEvent;
