namespace Halyard.Engine.Development;

/// <summary>Thrown when a command can't run as it was written.</summary>
public sealed class CommandException(string message) : Exception(message);
