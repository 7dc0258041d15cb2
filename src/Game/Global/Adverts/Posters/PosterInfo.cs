using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Adverts.Posters;

/// <summary>The poster of one of the city's makers. The record's name is the key of its slogan; "About" before it, that of the small print.</summary>
[Database("posters", "Poster")]
public sealed class PosterInfo : ContentInfo, ITitled
{
    public required string Maker { get; init; }

    /// <summary>The picture of its emblem in content/pictures.</summary>
    [SelectiveString(KeyLists.Icons)]
    public required string Emblem { get; init; }

    public required Vector4 Ground { get; init; }
    public required Vector4 Letters { get; init; }

    public string TitleKey => GetName();
    public string DescriptionKey => "About " + GetName();
}
