namespace Halyard.Desktop.Rendering.Device;

/// <summary>Thrown when a shader does not compile or link.</summary>
internal sealed class ShaderException(string message) : Exception(message);
