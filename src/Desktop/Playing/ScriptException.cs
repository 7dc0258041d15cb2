namespace Halyard.Desktop.Playing;

/// <summary>Thrown when a line of a script can't be carried out or its assertion fails.</summary>
internal sealed class ScriptException(string message) : Exception(message);
