using Halyard.Engine.Logging;
using Microsoft.Win32.SafeHandles;

namespace Halyard.Engine.Models;

/// <summary>
/// Keeps the arrays of meshes on the disk, since most models of a city are seen late or never. The file loses its name as soon as it is open, so that the system
/// clears it away with the program, however that ends.
/// </summary>
/// <param name="folder">Where the file lies. Not among the system's temporary files, which may be in memory.</param>
/// <param name="log">Is told where the disk fails.</param>
internal sealed class MeshFile(string folder, Log log)
{
    private readonly Lock changing = new();

    /// <summary>Places of meshes that are gone, by their length. A model that is read again has the same.</summary>
    private readonly Dictionary<long, Stack<long>> free = [];

    private SafeFileHandle? file;
    private long end;

    /// <summary>Whether the disk has refused something, after which no more is written.</summary>
    private bool isFull;

    /// <summary>The folder of what the program keeps for this user.</summary>
    public static string FolderOfUser
        => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Halyard");

    /// <summary>Writes arrays one after the other. Null where the disk can't take them.</summary>
    public Place? Write(ReadOnlySpan<byte> first, ReadOnlySpan<byte> second, ReadOnlySpan<byte> third)
    {
        if (Take((long)first.Length + second.Length + third.Length) is not { } place) return null;
        try
        {
            RandomAccess.Write(file!, first, place.Start);
            RandomAccess.Write(file!, second, place.Start + first.Length);
            RandomAccess.Write(file!, third, place.Start + first.Length + second.Length);
            return place;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Refuse(error);
            return null;
        }
    }

    private SafeFileHandle Open()
    {
        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, $"{Guid.NewGuid():N}.meshes");
        var file = File.OpenHandle(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
        File.Delete(path);
        return file;
    }

    private Place? Take(long length)
    {
        lock (changing)
        {
            if (isFull) return null;
            try
            {
                file ??= Open();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Refuse(error);
                return null;
            }
            if (free.TryGetValue(length, out var places) && places.TryPop(out long start)) return new(this, start, length);
            end += length;
            return new(this, end - length, length);
        }
    }

    private void Refuse(Exception error)
    {
        isFull = true;
        log.Warn($"Models stay in memory, since they can't be kept on the disk: {error.Message}");
    }

    private void Read(long start, Span<byte> first, Span<byte> second, Span<byte> third)
    {
        try
        {
            Fill(first, start);
            Fill(second, start + first.Length);
            Fill(third, start + first.Length + second.Length);
        }
        catch (IOException error)
        {
            // All triangles are points then.
            first.Clear();
            second.Clear();
            third.Clear();
            log.Error("A model stays invisible, since it can't be read again.", error);
        }
    }

    private void Fill(Span<byte> room, long start)
    {
        for (int done = 0, count; done < room.Length; done += count)
            if ((count = RandomAccess.Read(file!, room[done..], start + done)) == 0) throw new EndOfStreamException();
    }

    private void Return(long start, long length)
    {
        lock (changing)
        {
            if (!free.TryGetValue(length, out var places)) free[length] = places = [];
            places.Push(start);
        }
    }

    /// <summary>Where the arrays of a mesh lie. It is free again once nobody has it any more.</summary>
    internal sealed class Place(MeshFile owner, long start, long length)
    {
        ~Place() => owner.Return(start, length);

        public long Start => start;

        /// <summary>Reads the arrays again, in the order and length in which they were written. Any thread may call it.</summary>
        public void Read(Span<byte> first, Span<byte> second, Span<byte> third)
        {
            owner.Read(start, first, second, third);
            GC.KeepAlive(this);
        }
    }
}
