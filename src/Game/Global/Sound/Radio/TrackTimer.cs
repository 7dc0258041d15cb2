namespace Halyard.Game.Global.Sound.Radio;

/// <summary>Position of a station when the player left it, so that it can advance meanwhile.</summary>
internal readonly record struct TrackTimer(int LastTrackNumber, double TrackProgress, double LastListeningTime);
