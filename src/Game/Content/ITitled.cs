namespace Halyard.Game.Content;

/// <summary>A record with texts for players, given by their keys.</summary>
public interface ITitled : IInfo
{
    string TitleKey { get; }

    /// <summary>Empty where a name says it all.</summary>
    string DescriptionKey { get; }
}
