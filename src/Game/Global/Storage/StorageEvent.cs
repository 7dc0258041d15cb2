using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Storage;

public abstract class StorageEvent : BaseEvent;

/// <summary>The player has more or less of something.</summary>
public abstract class StorageChangeCountEvent : StorageEvent;

public readonly record struct StorageEventParameters(string ItemId, int OldValue, int NewValue);
