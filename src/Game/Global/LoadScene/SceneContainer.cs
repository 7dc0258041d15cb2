using Halyard.Game.Content;

namespace Halyard.Game.Global.LoadScene;

/// <summary>A scene that the game can load. Missions contain the rules and the hero, locations the place.</summary>
[Database("scenes", "SceneNames")]
public sealed class SceneContainer : ContentInfo
{
    public required SceneType SceneType { get; init; }

    /// <summary>The package that has to be downloaded first; empty for what comes with the game.</summary>
    public string BundleName { get; init; } = "";

    public QuestLocationType QuestType { get; init; } = QuestLocationType.Undefined;

    public string SceneName => GetName();
}
