using System.Buffers.Binary;
using System.Collections;
using System.Text;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Halyard.Engine.Models;

internal static class GltfFile
{
    /// <summary>Bytes of the header of a .glb file, and of that of each part in it.</summary>
    private const int Header = 12, PartHeader = 8;

    /// <summary>The name under which the library asks for the binary part of a file.</summary>
    private const string OwnBuffer = "own";

    /// <summary>Reads a .glb file that the art scripts have checked. A missing image stays empty, so that the rest can be shown.</summary>
    /// <param name="path">Where it lies.</param>
    /// <param name="readImage">Reads an image beside it; without that they are left out.</param>
    public static ModelRoot Read(string path, Func<string, byte[]>? readImage = null)
    {
        string folder = Path.GetDirectoryName(path)!;
        using var file = File.OpenRead(path);
        file.Position = Header;
        byte[] text = ReadPart(file), buffer = file.Position < file.Length ? ReadPart(file) : [];
        // PERF: of a .glb file the library looks through every object for extensions, which leaves more behind than all else that it does. It can be told not to,
        // but only if it takes text and binary part for two files.
        var context = ReadContext.CreateFromDictionary(new FilesBeside(Find), checkExtensions: false);
        context.Validation = ValidationMode.Skip;
        var root = context.ReadTextSchema2(new MemoryStream(buffer.Length > 0 ? NameBuffer(text) : text));
        return root.IncompatibleExtensions.FirstOrDefault() is { } unknown ? throw new InvalidDataException($"It needs the unknown extension {unknown}.") : root;

        ArraySegment<byte> Find(string name) => name == OwnBuffer ? buffer : readImage == null ? default(ArraySegment<byte>) : readImage(Path.Combine(folder, name));
    }

    private static byte[] ReadPart(FileStream file)
    {
        Span<byte> header = stackalloc byte[PartHeader];
        file.ReadExactly(header);
        int length = BinaryPrimitives.ReadInt32LittleEndian(header);
        if (length < 0 || length > file.Length - file.Position) throw new InvalidDataException("The file is cut off.");
        byte[] part = GC.AllocateUninitializedArray<byte>(length);
        file.ReadExactly(part);
        return part;
    }

    /// <summary>Gives the first buffer a name. In a .glb file it has none.</summary>
    private static byte[] NameBuffer(byte[] text)
    {
        int buffers = text.AsSpan().IndexOf("\"buffers\""u8);
        int start = buffers < 0 ? -1 : text.AsSpan(buffers).IndexOf((byte)'{');
        if (start < 0) return text;
        int at = buffers + start + 1;
        return [.. text.AsSpan(0, at), .. Encoding.UTF8.GetBytes($"\"uri\":\"{OwnBuffer}\","), .. text.AsSpan(at)];
    }

    /// <summary>Files that are only read once the library asks for them.</summary>
    private sealed class FilesBeside(Func<string, ArraySegment<byte>> read) : IReadOnlyDictionary<string, ArraySegment<byte>>
    {
        public IEnumerable<string> Keys => [];
        public IEnumerable<ArraySegment<byte>> Values => [];
        public int Count => 0;
        public ArraySegment<byte> this[string key] => read(key);
        public bool ContainsKey(string key) => true;
        public bool TryGetValue(string key, out ArraySegment<byte> value)
        {
            value = read(key);
            return true;
        }

        public IEnumerator<KeyValuePair<string, ArraySegment<byte>>> GetEnumerator() => throw new NotSupportedException();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }
}
