using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>A person to spawn, or several of the same kind around one point.</summary>
internal sealed class QuestNPCSpawn(QuestData data)
{
    /// <summary>Metres within which ground is looked for on which he can walk.</summary>
    private const float Reach = 4;

    private readonly QuestPoint spawnPosition = data.Point("at");
    private readonly int count = data.Whole("count", 1);
    private readonly float spread = data.Number("spread", 3);

    public Key<NPCInfo>? NPCName { get; } = data.Has("npcName") ? data.Key<NPCInfo>("npcName") : null;

    /// <summary>A robot, in place of a person.</summary>
    public Key<TransformerInfo>? TransformerName { get; } = data.Has("npcName") ? null : data.Key<TransformerInfo>("transformerName");

    public NPCBehaviourType BehaviourType { get; } = data.Choice("behaviourType", NPCBehaviourType.ChaseAndAttackPlayer);

    /// <summary>Model of somebody who also plays in a film, so that one knows him again; empty for any of his kind.</summary>
    public string Body { get; } = ReadBody(data);

    public int Count => count;

    /// <summary>Whether the quest fails when he is beaten.</summary>
    public bool IsVIP { get; } = data.Flag("isVIP");

    /// <summary>The point itself, or a ring around it on which each has room.</summary>
    public IEnumerable<Standpoint> Locate(QuestHelpersContainer helpers)
    {
        var centre = helpers.Locate(spawnPosition);
        if (count == 1) return [centre];
        return Enumerable.Range(0, count).Select(index =>
        {
            var (sin, cos) = MathF.SinCos(index * MathF.Tau / count);
            var place = centre.Position + spread * new Vector3(sin, 0, cos);
            return centre with { Position = helpers.World.Navigation[NavigationKinds.People].Nearest(place, Reach) ?? place };
        });
    }

    private static string ReadBody(QuestData data)
    {
        string body = data.Name("body", NameKind.Model, "");
        if (body != "" && data.Names?.Find<NPCInfo>(data.Value.Text("npcName", "")) is { } kind
            && data.Names.Find<NPCSkinInfo>(kind.SkinType.Name)?.Body.Contains(body) != true)
            data.Value.Get("body").Fault($"Nobody of \"{kind.GetName()}\" has the body \"{body}\".");
        return body;
    }
}

/// <summary>Spawns people, to fight or to protect, in place of those of the same side whom the quest has spawned before.</summary>
internal sealed class SpawnQuestNPCTask(QuestData data) : InstantTask(data)
{
    private static readonly Vector3 TargetOffset = new(0, 2.1f, 0), TransformersTargetOffset = new(0, 5, 0);

    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private readonly QuestNpcRelation spawnNpcsRelation = data.Choice("spawnNpcsRelation", QuestNpcRelation.Enemy);
    private readonly QuestNPCSpawn[] spawnsNPC = data.List("spawnsNPC", npc => new QuestNPCSpawn(npc));
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 1);

    /// <summary>How many people it brings whom the hero has to beat.</summary>
    public int Enemies => spawnNpcsRelation == QuestNpcRelation.Enemy ? spawnsNPC.Sum(spawn => spawn.Count) : 0;

    protected override void Do()
    {
        Helpers.NpcHelper.RemoveAllNpcsFromQuest(spawnNpcsRelation);
        foreach (var spawn in spawnsNPC)
            foreach (var point in spawn.Locate(Helpers))
            {
                Helpers.SpawnCleaner.Clear(point.Position, clearAreaRadius);
                int id = spawn.NPCName is { } person
                    ? Helpers.NpcHelper.SpawnQuestNPC(person, point, spawn.BehaviourType, spawnNpcsRelation, spawn.IsVIP, body: spawn.Body)
                    : Helpers.NpcHelper.SpawnQuestTransformer(spawn.TransformerName!.Value, point, spawn.BehaviourType, spawnNpcsRelation, spawn.IsVIP);
                DetermineTeammateBehaviour(id, spawn);
            }
    }

    private void DetermineTeammateBehaviour(int id, QuestNPCSpawn spawn)
    {
        if (spawn.BehaviourType == NPCBehaviourType.ChaseAndAttackPlayerAndTeammate) npcManager.AddTargetForTeammate(id);
        if (Helpers.NpcHelper.Find(id) is not { IsTeammate: true }) return;
        float health = spawn.NPCName is { } person ? databaseManager.GetInfo(person).MaxHealth : 1;
        questDataAdapter.EnableSlider(true, SliderType.Teammate);
        questDataAdapter.UpdateSliderValues(health, health);
        if (Helpers.NpcHelper.GetTargetNpcTransform(id) is { } body)
            targetMarkManager.SetTarget(TargetMarkType.TeammateTarget, id, body.Position,
                spawn.NPCName != null ? TargetOffset : TransformersTargetOffset);
    }
}

/// <summary>Spawns people at the points of streets that are nearest to the hero, but not too near, and from which they can walk to him.</summary>
internal sealed class SpawnQuestNpcInRandomPointTask(QuestData data) : InstantTask(data)
{
    [Inject] private IRoadManager roadManager = null!;

    private readonly QuestNpcRelation spawnNpcsRelation = data.Choice("spawnNpcsRelation", QuestNpcRelation.Enemy);
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 1), minDistanceToPlayer = data.Number("minDistanceToPlayer", 15);
    private readonly (Key<NPCInfo> NPCName, NPCBehaviourType BehaviourType)[] npcSpawns
        = data.List("npcSpawns", npc => (npc.Key<NPCInfo>("npcName"), npc.Choice("behaviourType", NPCBehaviourType.ChaseAndAttackPlayer)));

    /// <summary>How many people it brings whom the hero has to beat, besides those who are there.</summary>
    public int Enemies => spawnNpcsRelation == QuestNpcRelation.Enemy ? npcSpawns.Length : 0;

    protected override void Do()
    {
        foreach (var ((name, behaviour), point) in npcSpawns.Zip(StreetsOnFoot.Find(World, roadManager, PlayerPosition, minDistanceToPlayer)))
        {
            Helpers.SpawnCleaner.Clear(point.Point, clearAreaRadius);
            Helpers.NpcHelper.SpawnQuestNPC(name, new(point.Point, point.Rotation), behaviour, spawnNpcsRelation, failQuestIfDestroy: false);
        }
    }
}

internal sealed class SpawnTurretsTask(QuestData data) : InstantTask(data)
{
    private readonly Key<TurretInfo> kind = data.Has("kind") ? data.Key<TurretInfo>("kind") : new("Turret/Guard");
    private readonly QuestPoint[] turrets = data.Points("turrets");

    protected override void Do() => Helpers.QuestTurretsHelper.SpawnTurrets(kind, turrets.Select(Locate));
}

/// <summary>Removes all people of the quest.</summary>
internal sealed class ReleaseAllSpawnedNPCTask(QuestData data) : InstantTask(data)
{
    protected override void Do() => Helpers.NpcHelper.RemoveAllNpcsFromQuest();
}
