namespace Halyard.Game.Content;

/// <summary>A record that players read about; its texts are looked for by these keys.</summary>
public interface ITitled : IInfo
{
    string TitleKey { get; }

    /// <summary>Empty where a name says it all.</summary>
    string DescriptionKey { get; }
}
