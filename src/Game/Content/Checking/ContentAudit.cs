using Halyard.Engine.Content;

namespace Halyard.Game.Content.Checking;

/// <summary>What a subject needs to check its own files and records during the content check.</summary>
public sealed class ContentAudit(ContentFolder content, Catalogue catalogue)
{
    private readonly List<Faults> files = [];

    public ContentFolder Content => content;

    /// <summary>All records. Tell what is wrong with one through <see cref="Catalogue.AddFault"/>.</summary>
    public Catalogue Catalogue => catalogue;

    public IEnumerable<string> Faults => files.SelectMany(file => file.All);

    /// <summary>Collects the mistakes of a file, named by its path below the content folder.</summary>
    public Faults FaultsOf(string file)
    {
        files.Add(new($"content/{file}"));
        return files[^1];
    }
}
