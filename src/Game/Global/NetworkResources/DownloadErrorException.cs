namespace Halyard.Game.Global.NetworkResources;

/// <summary>Thrown when a download has failed. The next request starts a new one.</summary>
public sealed class DownloadErrorException(string message, Exception? cause = null) : Exception(message, cause);
