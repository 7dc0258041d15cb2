namespace Halyard.Game.Global.Sound;

/// <summary>Somebody who makes the world fall silent.</summary>
public interface ISoundPauseChanger;
