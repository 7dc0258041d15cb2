using Halyard.Engine.Content;

namespace Halyard.Game.Content.Checking;

/// <summary>The context for a subject's own part of the content check.</summary>
public sealed class ContentAudit(ContentFolder content, Catalogue catalogue)
{
    private readonly List<Faults> files = [];

    public ContentFolder Content => content;

    /// <summary>All records. Report faults through <see cref="Catalogue.AddFault"/>.</summary>
    public Catalogue Catalogue => catalogue;

    public IEnumerable<string> Faults => files.SelectMany(file => file.All);

    /// <summary>Collects the faults of a file, named by its path below the content folder.</summary>
    public Faults FaultsOf(string file)
    {
        files.Add(new($"content/{file}"));
        return files[^1];
    }
}
