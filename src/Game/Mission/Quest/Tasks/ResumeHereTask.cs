using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// Marks how far the hero has come: whoever loses the quest later and tries again begins here, and not with the way before it. The quest has been
/// cleaned up meanwhile: of the tasks before this one only those run again that set the scene.
/// One with a name is kept: whoever leaves the game during the tutorial goes on here.
/// </summary>
internal sealed class ResumeHereTask(QuestData data) : AbstractTask(data)
{
    [Inject] private IGlobalQuestManager globalQuestManager = null!;

    private readonly QuestPoint at = data.Point("at");

    /// <summary>What the hero has put there on the way before it.</summary>
    private readonly (string Prefab, QuestPoint At)[] prefabs = data.List("prefabs", prefab => (prefab.Name("prefab", NameKind.Model), prefab.Point("at")));

    /// <summary>Whether the quest begins here, and the hero has to be brought.</summary>
    private bool isFirst;

    /// <summary>Whether it was reached before the game was left.</summary>
    public bool IsKept => Name != "" && globalQuestManager.IsQuestFinished(Name);

    public override IEnumerable<string> GetModels(World world) => prefabs.Select(prefab => prefab.Prefab);

    /// <summary>Lets the quest begin here: the scene and the hour are those that the tasks before it have set.</summary>
    public void BeginQuest(IEnumerable<AbstractTask> before)
    {
        isFirst = true;
        foreach (var task in before)
        {
            if (task.SetsScene) task.StartTask(static _ => { });
            if (task.Hour is { } hour) World.Picture.Hour = hour;
        }
    }

    protected override void SetUpTask()
    {
        if (Name != "") globalQuestManager.FinishStep(Name);
        foreach (var (prefab, point) in isFirst ? prefabs : []) Helpers.CustomPrefabHelper.SpawnCustomPrefab(prefab, isSolid: true, Locate(point));
        if (isFirst && !Helpers.PlayerHelper.TeleportPlayer(Locate(at), isForceTeleport: true)) FailQuest();
        else FinishTask();
    }
}
