namespace Halyard.Desktop.Windows;

/// <summary>Thrown when the game can't run on this machine as it is. The message is one sentence for the player.</summary>
internal sealed class StartupException(string message) : Exception(message);
