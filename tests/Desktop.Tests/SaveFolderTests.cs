/*
 * Tests the lock on the save folder and the crash report against a real temporary folder, which is
 * made for each test and deleted with its contents afterwards.
 */
using Halyard.Desktop.Windows;

namespace Halyard.Desktop.Tests;

public sealed class SaveFolderTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("halyard-save-");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_second_copy_of_the_game_is_turned_away_until_the_first_has_ended()
    {
        using (SaveFolderLock.Take(folder.FullName))
            Assert.Contains("already running", Assert.Throws<StartupException>(() => SaveFolderLock.Take(folder.FullName)).Message);
        // The using block above has released the first lock, so the same folder can be taken
        // again.
        using var next = SaveFolderLock.Take(folder.FullName);
        Assert.NotNull(next);
    }

    [Fact]
    public void A_folder_that_cannot_be_written_stops_neither_the_start_nor_the_crash_report()
    {
        string blocked = Path.Combine(folder.FullName, "saves");
        // A file at the folder's path keeps a folder from being created or written there.
        File.WriteAllText(blocked, "in the way");
        Assert.Null(SaveFolderLock.Take(blocked));
        Assert.Contains(blocked, Assert.Throws<StartupException>(() => SaveFolderLock.Take(blocked, mustWrite: true)).Message);

        string report = CrashReport.Write(blocked, new InvalidOperationException("The mast fell."), new())!;
        Assert.Contains("The mast fell.", File.ReadAllText(report));
        // The report cannot lie inside the blocked path, so the test removes it itself.
        File.Delete(report);
    }
}
