using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Halyard.Engine.Models;

internal static class GltfFile
{
    /// <summary>Reads a glTF file that the art scripts have checked. A missing image stays empty, so that the rest can be shown.</summary>
    /// <param name="path">Where it lies.</param>
    /// <param name="readImage">Reads an image beside it; without that they are left out.</param>
    public static ModelRoot Read(string path, Func<string, byte[]>? readImage = null)
    {
        string folder = Path.GetDirectoryName(path)!;
        var context = ReadContext.Create(name => readImage == null ? default : new(readImage(Path.Combine(folder, name))));
        context.Validation = ValidationMode.Skip;
        using var file = File.OpenRead(path);
        return context.ReadSchema2(file);
    }
}
