using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>The place of a story character. Talks and films refer to him by the <see cref="Name"/>.</summary>
public sealed class QuestActorSpawn(string name, QuestData data)
{
    public string Name => name;

    public Key<IInfo> NPCName { get; } = data.Key<IInfo>("npc");

    /// <summary>Text key of the character's name.</summary>
    public string TitleKey { get; } = data.Name("name", NameKind.Text);

    /// <summary>The position; null for somebody who is only ever on the phone.</summary>
    public QuestPoint? Point { get; } = data.FindPoint("at");

    public string GameMode { get; } = data.Name("gameModeType", NameKind.GameMode, GameModeType.GlobalGame);

    /// <summary>Quests during which he stands here; if empty, he always does.</summary>
    public string[] During { get; } = data.NameList("during", NameKind.Quest);
}
