namespace Halyard.Engine.Content;

/// <summary>Where the game's authored data lies: beside the program, or in the source tree while it is being developed.</summary>
public sealed class ContentFolder(string root)
{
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

    public string PathOf(string name) => Path.Combine(Root, name);
}
