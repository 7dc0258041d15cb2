namespace Halyard.Game.Global.Sound.Radio;

/// <summary>Where a station was when the player left it, so that it can go on meanwhile.</summary>
internal readonly record struct TrackTimer(int LastTrackNumber, double TrackProgress, double LastListeningTime);
