namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>The menu has opened and play stands still.</summary>
public abstract class PauseActivateEvent : PauseEvent;
