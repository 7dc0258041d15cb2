using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Halyard.Engine.Preferences;

/// <summary>
/// A text file that survives a crash at any moment (atomic replace). A new version is written beside the old one and replaces it only when it is
/// safely on the disk; the old one stays as a copy. The first line is a checksum, so damage is noticed.
/// </summary>
public sealed partial class SafeFile
{
    /// <summary>Links that lead on to each other. A circle has no end.</summary>
    private const int MostLinks = 40;

    private readonly string written;
    private readonly string copy;

    /// <summary>Versions that could not be opened and still have their own names, where a write would replace them.</summary>
    private readonly List<string> unread = [];

    /// <summary>Endings of copies that are still to be made, where the disk refused them. Nothing is written before.</summary>
    private readonly List<string> owedCopies = [];

    /// <summary>The name under which the newest version was found.</summary>
    private string newest;

    /// <param name="path">The file. A link stays one, and all versions lie beside what it leads to.</param>
    public SafeFile(string path)
    {
        Path = path;
        for (int i = 0; i < MostLinks && new FileInfo(Path).LinkTarget is { } target; i++)
            Path = System.IO.Path.Combine(System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(Path))!, target);
        (written, copy, newest) = (Path + ".new", Path + ".last", Path);
    }

    public string Path { get; }

    /// <summary>The result of the last reading. Whoever finds out later that the text makes no sense to him may set it.</summary>
    public ReadTrouble Trouble { get; set; }

    public void Write(string text)
    {
        // What is locked today may be all there tomorrow, and a new beginning in its place would hide it for good.
        if (Trouble == ReadTrouble.Unreadable) throw new IOException($"{Path} could not be read, so it is left as it is.");
        string folder = System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(Path))!;
        Directory.CreateDirectory(folder);
        for (; unread.Count > 0; unread.RemoveAt(0))
            if (File.Exists(unread[0])) File.Move(unread[0], FreeName(Path + ".unread"));
        KeepCopies();
        // After a crash between the two moves below this is the only copy of the newest version, and it must not be written over.
        if (newest == written && File.Exists(written)) File.Move(written, Path, overwrite: true);
        newest = Path;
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

    /// <summary>Whether the disk would take another version as large as the newest, as far as can be told without writing one.</summary>
    public bool HasRoom()
    {
        try
        {
            using var trial = new FileStream(Path + ".trial", FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0, FileOptions.DeleteOnClose);
            trial.Write(new byte[new FileInfo(newest).Length]);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// Loads the newest intact version. No other is ever overwritten: a damaged one is set aside under a name of its own at once, one that can't be
    /// opened before the next write. The complaint says so.
    /// </summary>
    /// <param name="tryLoad">Takes a text over, or answers false if it makes no sense. Then it counts as damaged.</param>
    /// <param name="complain">Is told what was wrong.</param>
    public void Read(Func<string, bool> tryLoad, Action<string> complain)
    {
        bool isLoaded = false, isDamaged = false, isLocked = false;
        // A crash between the two moves of a write leaves the newest version under its first name.
        foreach (string name in new[] { Path, written, copy })
        {
            try
            {
                isLoaded = Read(name) is { } text && tryLoad(text);
                if (isLoaded)
                {
                    newest = name;
                    break;
                }
                // A new version that was cut off while it was being written is no loss: the one before it is whole.
                if (name == written) continue;
                isDamaged = true;
                string aside = FreeName(Path + ".damaged");
                File.Move(name, aside);
                complain($"{name} is damaged. It was put aside as {aside}, and an older copy takes its place if there is one.");
            }
            catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
            {
                // This version does not exist.
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                isLocked = true;
                unread.Add(name);
                complain($"{name} can't be read ({error.Message}). An older copy takes its place if there is one.");
            }
        }
        Trouble = !isDamaged && !isLocked ? ReadTrouble.None : isLoaded ? ReadTrouble.OlderCopy : isLocked ? ReadTrouble.Unreadable : ReadTrouble.Damaged;
    }

    /// <summary>Copies the newest version to a name of its own, unless such a copy exists. Where that fails, no write comes before it has succeeded.</summary>
    public void KeepCopy(string ending)
    {
        if (!owedCopies.Contains(ending)) owedCopies.Add(ending);
        KeepCopies();
    }

    private void KeepCopies()
    {
        for (; owedCopies.Count > 0; owedCopies.RemoveAt(0))
        {
            if (!File.Exists(newest)) continue;
            string kept = FreeName(Path + owedCopies[0], known => File.ReadAllBytes(known).AsSpan().SequenceEqual(File.ReadAllBytes(newest)));
            if (File.Exists(kept)) continue;
            // A full disk takes half a copy, which must not pass for a whole one.
            File.Copy(newest, kept + ".part", overwrite: true);
            File.Move(kept + ".part", kept);
        }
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

    /// <param name="name">What to begin with.</param>
    /// <param name="isWanted">Whether a name that is taken will do as well.</param>
    private static string FreeName(string name, Predicate<string>? isWanted = null)
    {
        string free = name;
        for (int i = 2; File.Exists(free) && isWanted?.Invoke(free) != true; i++) free = name + i;
        return free;
    }

    /// <summary>Flushes a folder's entry, without which a new name may be lost in a crash. Windows does so by itself.</summary>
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
