namespace Halyard.Game.Global.Sound;

/// <summary>Marks callers that mute the world.</summary>
public interface ISoundPauseChanger;
