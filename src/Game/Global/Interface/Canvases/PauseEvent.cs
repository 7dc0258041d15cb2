using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Interface.Canvases;

public abstract class PauseEvent : BaseEvent;

/// <summary>The menu has opened and play stands still.</summary>
public abstract class PauseActivateEvent : PauseEvent;

/// <summary>Play goes on.</summary>
public abstract class PauseDeactivateEvent : PauseEvent;

public readonly record struct PauseEventParametrs;
