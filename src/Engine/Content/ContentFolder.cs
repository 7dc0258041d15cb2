namespace Halyard.Engine.Content;

/// <summary>Finds and opens the game's authored files, beside the program or, during development, in the source tree.</summary>
public sealed class ContentFolder(string root)
{
    private volatile string[] layers = [];

    public string Root { get; } = root;

    /// <summary>Searches for a folder "content" beside the running program and in every folder above it.</summary>
    public static ContentFolder Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string candidate = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(candidate)) return new(candidate);
        }
        // Whoever misses a file in it will name the file.
        return new(Path.Combine(AppContext.BaseDirectory, "content"));
    }

    /// <summary>Tells whether a file is still what somebody has read: it changes whenever the file is written.</summary>
    public static long StampOf(string path) => File.GetLastWriteTimeUtc(path).Ticks;

    /// <summary>Adds a folder whose files replace those of the same name below it.</summary>
    public void AddLayer(string folder) => layers = [folder, .. layers];

    /// <summary>The files of a type in a folder and its subfolders, in a fixed order, named like "people/on-foot" for people/on-foot.json.</summary>
    public IEnumerable<string> NamesIn(string folder, string kind = "json")
    {
        string path = Path.Combine(Root, folder);
        if (!Directory.Exists(path)) return [];
        return Directory.EnumerateFiles(path, $"*.{kind}", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(path, file), null).Replace('\\', '/')).Order(StringComparer.Ordinal);
    }

    public string PathOf(string name)
    {
        foreach (string layer in layers)
            if (Path.Combine(layer, name) is var path && File.Exists(path)) return path;
        return Path.Combine(Root, name);
    }
}
