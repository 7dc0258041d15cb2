namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>Play goes on.</summary>
public abstract class PauseDeactivateEvent : PauseEvent;
