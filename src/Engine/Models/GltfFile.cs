using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Halyard.Engine.Models;

internal static class GltfFile
{
    /// <summary>Reads a glTF file that the art scripts have checked. A missing image stays empty, so that the rest can be shown.</summary>
    public static ModelRoot Read(string path)
    {
        string folder = Path.GetDirectoryName(path)!;
        var context = ReadContext.Create(name => File.Exists(Path.Combine(folder, name)) ? new(File.ReadAllBytes(Path.Combine(folder, name))) : default);
        context.Validation = ValidationMode.Skip;
        return context.ReadSchema2(Path.GetFileName(path));
    }
}
