using Halyard.Desktop.Windows;

namespace Halyard.Desktop;

/// <summary>Keeps a second copy of the game out of a save folder: each would write its own progress over the other's.</summary>
internal static class SaveFolderLock
{
    /// <summary>
    /// Holds the folder until the answer is disposed or the process ends, however it ends. Null in a folder that can't be written:
    /// nothing can be lost there, and the game itself tells the player that it can't save.
    /// </summary>
    /// <exception cref="StartupException">Another copy holds it.</exception>
    public static IDisposable? Take(string folder)
    {
        string file = Path.Combine(folder, "running.lock");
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
}
