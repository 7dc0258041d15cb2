using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Halyard.Engine.Preferences;

/// <summary>
/// A text file that survives a crash at any moment. A new version is written beside the old one and replaces it only when it is safely on
/// the disk; the old one stays as a copy. The first line is a check over the rest, so damage is noticed.
/// </summary>
public sealed partial class SafeFile(string path)
{
    private readonly string written = path + ".new";
    private readonly string copy = path + ".last";

    public string Path { get; } = path;

    public void Write(string text)
    {
        string folder = System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(Path))!;
        Directory.CreateDirectory(folder);
        using (var file = new FileStream(written, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            file.Write(Encoding.UTF8.GetBytes($"{CheckOf(text)}\n{text}"));
            file.Flush(flushToDisk: true);
        }
        if (Read(written) != text) throw new IOException($"{written} does not hold what was written to it.");
        if (File.Exists(Path)) File.Move(Path, copy, overwrite: true);
        File.Move(written, Path, overwrite: true);
        FlushFolder(folder);
    }

    /// <summary>
    /// The newest version that is whole, or nothing if there never was one. A damaged one is put aside under a name of its own, and the
    /// complaint says so.
    /// </summary>
    public string? Read(Action<string> complain)
    {
        // A crash between the two moves of a write leaves the newest version under its first name.
        foreach (string name in new[] { Path, written, copy })
        {
            if (!File.Exists(name)) continue;
            if (Read(name) is { } text) return text;
            // A new version that was cut off while it was being written is no loss: the one before it is whole.
            if (name == written) continue;
            string aside = FreeName(Path + ".damaged");
            File.Move(name, aside);
            complain($"{name} is damaged. It was put aside as {aside}, and an older copy takes its place if there is one.");
        }
        return null;
    }

    private static string? Read(string name)
    {
        string all = File.ReadAllText(name);
        int end = all.IndexOf('\n');
        if (end < 0) return null;
        string text = all[(end + 1)..];
        return all.AsSpan(0, end).SequenceEqual(CheckOf(text)) ? text : null;
    }

    private static string CheckOf(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    private static string FreeName(string name)
    {
        string free = name;
        for (int i = 2; File.Exists(free); i++) free = name + i;
        return free;
    }

    /// <summary>A new name is only safe when its folder is on the disk too. Windows sees to that itself.</summary>
    private static void FlushFolder(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        int handle = Open(folder, 0);
        if (handle < 0) return;
        _ = Flush(handle);
        _ = Close(handle);
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string name, int flags);

    [LibraryImport("libc", EntryPoint = "fsync")]
    private static partial int Flush(int handle);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int handle);
}
