namespace Halyard.Desktop.Rendering.Device;

/// <summary>The graphics driver refuses a shader.</summary>
internal sealed class ShaderException(string message) : Exception(message);
