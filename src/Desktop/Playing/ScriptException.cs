namespace Halyard.Desktop.Playing;

/// <summary>A line of a script could not be done, or did not hold.</summary>
internal sealed class ScriptException(string message) : Exception(message);
