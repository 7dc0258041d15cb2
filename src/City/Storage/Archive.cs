using System.Runtime.InteropServices;

namespace Halyard.City.Storage;

/// <summary>
/// A binary serialiser that writes and reads with the same lines of code: each call takes a value by reference and stores it, or fills it. So the two
/// can't drift apart.
/// </summary>
internal sealed class Archive
{
    private readonly BinaryWriter? writer;
    private readonly BinaryReader? reader;

    private Archive(BinaryWriter? writer, BinaryReader? reader) => (this.writer, this.reader) = (writer, reader);

    public static Archive Into(Stream stream) => new(new(stream), null);

    public static Archive From(Stream stream) => new(null, new(stream));

    public void Text(ref string text)
    {
        writer?.Write(text);
        if (reader != null) text = string.Intern(reader.ReadString());
    }

    public void Value<T>(ref T value) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(new Span<T>(ref value));
        writer?.Write(bytes);
        reader?.BaseStream.ReadExactly(bytes);
    }

    public void Values<T>(ref T[] values) where T : unmanaged
    {
        int count = Count(values);
        if (reader != null) values = count == 0 ? [] : GC.AllocateUninitializedArray<T>(count);
        var bytes = MemoryMarshal.AsBytes(values.AsSpan());
        writer?.Write(bytes);
        reader?.BaseStream.ReadExactly(bytes);
    }

    /// <summary>Stores an array whose elements need a call each; it gets every element and returns what it becomes.</summary>
    public void Each<T>(ref T[] values, Func<Archive, T, T> each)
    {
        int count = Count(values);
        if (reader != null) values = count == 0 ? [] : new T[count];
        for (int i = 0; i < count; i++) values[i] = each(this, values[i]);
    }

    private int Count<T>(T[] values)
    {
        int count = writer != null ? values.Length : 0;
        Value(ref count);
        return count;
    }
}
