using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Storage;

public abstract class StorageEvent : BaseEvent;

/// <summary>Raised when the count of an item has changed.</summary>
public abstract class StorageChangeCountEvent : StorageEvent;

public readonly record struct StorageEventParameters(string ItemId, int OldValue, int NewValue);
