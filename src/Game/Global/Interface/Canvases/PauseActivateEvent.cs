namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>Raised when the menu has opened and the mission is paused.</summary>
public abstract class PauseActivateEvent : PauseEvent;
