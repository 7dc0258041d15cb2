namespace Halyard.Engine.Content;

/// <summary>Where the game's authored data lies: beside the program, or in the source tree while it is being developed.</summary>
public sealed class ContentFolder(string root)
{
    private volatile string[] layers = [];

    public string Root { get; } = root;

    /// <summary>Looks for a folder "content" beside the running program and in every folder above it.</summary>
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

    /// <summary>What lies in this folder counts before what lies below it.</summary>
    public void AddLayer(string folder) => layers = [folder, .. layers];

    /// <summary>The files of a kind in a folder and below it, in a fixed order, as "people/on-foot" names people/on-foot.json.</summary>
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
