namespace Halyard.Game.Global.NetworkResources;

/// <summary>A download has failed. The next question begins a new one.</summary>
public sealed class DownloadErrorException(string message, Exception? cause = null) : Exception(message, cause);
