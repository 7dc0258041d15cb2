namespace Halyard.Engine.Development;

/// <summary>An order that can't be carried out as it was written.</summary>
public sealed class CommandException(string message) : Exception(message);
