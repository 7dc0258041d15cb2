using Halyard.Desktop.Rendering.Device;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The decal shader with the locations of its uniforms.</summary>
internal sealed class DecalShader(ShaderProgram program)
{
    public ShaderProgram Program { get; } = program;
    public int First { get; } = program.Place("first");
    public int HasPicture { get; } = program.Place("hasPicture");
    public int IsCarried { get; } = program.Place("isCarried");
}
