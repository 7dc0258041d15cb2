using Halyard.Game.Content;
using Halyard.Game.Global.Adverts.Posters;

namespace Halyard.Game.Global.Adverts.InHouse;

/// <summary>An app that in-house adverts promote.</summary>
[Database("apps", "App")]
public sealed class AppInfo : ContentInfo
{
    /// <summary>The poster with its name, icon and splash pictures.</summary>
    public required Key<PosterInfo> Poster { get; init; }

    public required string PackageName { get; init; }

    /// <summary>Number of reviews.</summary>
    public int FeedbackCount { get; init; }

    /// <summary>Rating in stars out of five.</summary>
    public float Rate { get; init; }
}
