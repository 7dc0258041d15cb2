namespace Halyard.Game.Content;

/// <summary>The base of all table records: the first column is their name, the others are their properties.</summary>
public abstract class ContentInfo : IInfo
{
    private string name = "";

    public string GetName() => name;

    /// <summary>The models that the record uses, so that the content check can look for their files. Empty names are skipped.</summary>
    public virtual IEnumerable<string> GetModels() => [];

    /// <summary>The clips of people that the record names, for the content check. Empty names are skipped.</summary>
    public virtual IEnumerable<string> GetClips() => [];

    public override string ToString() => name;

    internal void SetName(string to) => name = to;

    internal ContentInfo Copy() => (ContentInfo)MemberwiseClone();
}
