namespace Halyard.Engine;

/// <summary>The folder with everything that was authored: models, sounds, records, texts.</summary>
public static class ContentFolder
{
    /// <summary>Beside the program or, while developing, at the top of the repository.</summary>
    public static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(path)) return path;
        }
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
