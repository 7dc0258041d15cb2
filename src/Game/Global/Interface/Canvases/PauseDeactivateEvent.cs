namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>Raised when the mission resumes.</summary>
public abstract class PauseDeactivateEvent : PauseEvent;
