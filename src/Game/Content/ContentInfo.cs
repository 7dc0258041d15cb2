namespace Halyard.Game.Content;

/// <summary>Base of the records that are read from a table: the first column is their name, the others are their properties.</summary>
public abstract class ContentInfo : IInfo
{
    private string name = "";

    public string GetName() => name;

    /// <summary>The models that it names, so that the content check can look for their files. Empty names are passed over.</summary>
    public virtual IEnumerable<string> GetModels() => [];

    public override string ToString() => name;

    internal void SetName(string to) => name = to;
}
