using Halyard.Desktop.Windows;

namespace Halyard.Desktop;

/// <summary>Locks a save folder against a second copy of the game: each would overwrite the other's progress.</summary>
internal static class SaveFolderLock
{
    /// <summary>
    /// Locks the folder until the result is disposed or the process ends, however it ends. Null in a folder that can't be written: nothing can be
    /// lost there, and the game itself tells the player that it can't save.
    /// </summary>
    /// <param name="mustWrite">Whether the player has asked for this folder: then it is an error if it can't be written.</param>
    /// <exception cref="StartupException">Another copy holds it, or it must be written and can't.</exception>
    public static IDisposable? Take(string folder, bool mustWrite = false)
    {
        string file = Path.Combine(folder, "running.lock");
        if (mustWrite) Probe(folder);
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException) when (File.Exists(file))
        {
            throw new StartupException($"Halyard is already running with the saved game in {folder}. Close it there first.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static void Probe(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            string file = Path.Combine(folder, Path.GetRandomFileName());
            File.WriteAllText(file, "");
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartupException($"Saved games can't be written to {folder}.");
        }
    }
}
