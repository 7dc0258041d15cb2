using System.Globalization;
using Halyard.Engine;

namespace Halyard.Game.Mission.Moves.Selfie;

/// <summary>Saves a screenshot to the player's album.</summary>
public static class ScreenshotHelper
{
    private const string AlbumName = "velmor";

    /// <summary>Takes a picture of the current frame. Call it at the end of a frame.</summary>
    /// <param name="done">Told the file, or nothing where it could not be written.</param>
    public static void TryCaptureScreenshot(World world, Action<string?> done)
    {
        string name = string.Create(CultureInfo.InvariantCulture, $"screen_{world.Calendar.GetLocalNow():yyyy-MM-dd_HH-mm-ss}");
        // Two pictures may be taken within one second.
        if (!TryGetSavePath(world, name + ".png", out string file) || (File.Exists(file) && !TryGetSavePath(world, name + "_{0}.png", out file))) done(null);
        else world.Picture.Album.Ask(file, isSaved => done(isSaved ? file : null));
    }

    /// <summary>Where a picture lies, in few words: the last folders, such as "Halyard/pictures/velmor".</summary>
    public static string PlaceOf(string file) => string.Join('/', file.Split(Path.DirectorySeparatorChar)[..^1].TakeLast(3));

    /// <param name="filenameFormatted">A "{0}" in it takes the first number from 1 that no file has.</param>
    public static bool TryGetSavePath(World world, string filenameFormatted, out string file)
    {
        file = "";
        if (world.Picture.Album.Folder is not { } folder) return false;
        int number = 1;
        do file = Path.Combine(folder, AlbumName, string.Format(CultureInfo.InvariantCulture, filenameFormatted, number++));
        while (filenameFormatted.Contains("{0}", StringComparison.Ordinal) && File.Exists(file));
        return true;
    }
}
