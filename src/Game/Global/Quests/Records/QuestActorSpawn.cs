using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>A spot where somebody of the story stands. Talks and films name him by the spot's <see cref="Name"/>.</summary>
public sealed class QuestActorSpawn(string name, QuestData data)
{
    public string Name => name;

    public Key<IInfo> NPCName { get; } = data.Key<IInfo>("npc");

    /// <summary>Text key of the name that players read.</summary>
    public string TitleKey { get; } = data.Name("name", NameKind.Text);

    /// <summary>None for somebody who is only ever on the phone.</summary>
    public QuestPoint? Point { get; } = data.FindPoint("at");

    public string GameMode { get; } = data.Name("gameModeType", NameKind.GameMode, GameModeType.GlobalGame);

    /// <summary>The quests during which he stands here; with none, he always does.</summary>
    public string[] During { get; } = data.NameList("during", NameKind.Quest);
}
