using Halyard.Desktop.Rendering.Device;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The shader that lays pictures on surfaces, and the places of what it wants to know.</summary>
internal sealed class DecalShader(ShaderProgram program)
{
    public ShaderProgram Program { get; } = program;
    public int First { get; } = program.Place("first");
    public int HasPicture { get; } = program.Place("hasPicture");
}
