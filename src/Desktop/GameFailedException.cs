namespace Halyard.Desktop;

/// <summary>Thrown after an error in a part of the game, where the game is not to go on without it.</summary>
internal sealed class GameFailedException(Exception error) : Exception($"A part of the game has failed: {error.Message}", error);
