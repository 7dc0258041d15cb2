using Halyard.Game.Content;

namespace Halyard.Game.Global.LoadScene;

/// <summary>The mission and the location of a game mode. The record's name is that of the mode.</summary>
[Database("game-modes", "GameModeName")]
public sealed class SceneLink : ContentInfo
{
    public required Key<SceneContainer> MissionScene { get; init; }
    public required Key<SceneContainer> LocationScene { get; init; }

    /// <summary>Whether nobody calls the hero there, since what callers ask for lies in the city.</summary>
    public bool PhoneDisabled { get; init; }

    public string GameMode => GetName();
}
