using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The goal for an object.</summary>
public enum TargetType : byte
{
    /// <summary>No goal; the object is only there.</summary>
    None = 0,
    ToBeDestroy = 10,

    /// <summary>Carried into its box, from any side, or through its lid or floor.</summary>
    ReachSpace = 20, ReachSpaceFromTop = 22, ReachSpaceFromBottom = 24,
    PushFarAwayFromPlayer = 30, PullToPlayer = 40,

    /// <summary>Something to carry about; it comes back when it is lost.</summary>
    ForGrab = 50,
}

/// <summary>A box in world space.</summary>
internal sealed class QuestBounds(QuestData data)
{
    private readonly Vector3 size = data.Vector("size");

    public QuestPoint At { get; } = data.Point("at");

    /// <param name="local">As seen from the middle of its floor.</param>
    public bool Contains(Vector3 local) => MathF.Abs(local.X) <= size.X / 2 && MathF.Abs(local.Z) <= size.Z / 2 && local.Y >= 0 && local.Y <= size.Y;

    public bool IsInUpperHalf(Vector3 local) => local.Y > size.Y / 2;
}

/// <summary>A person, a vehicle or a prop of a stage, by its record.</summary>
internal sealed class GravigunItem(QuestData data)
{
    public Key<NPCInfo>? NpcName { get; } = data.Has("npcName") ? data.Key<NPCInfo>("npcName") : null;
    public Key<VehicleInfo>? VehicleName { get; } = data.Has("vehicleName") ? data.Key<VehicleInfo>("vehicleName") : null;
    public Key<PDOInfo>? PropName { get; } = data.Has("npcName") || data.Has("vehicleName") ? null : data.Key<PDOInfo>("propName");

    /// <summary>All that may knock a prop loose.</summary>
    public PDOInteractionTypes MeansOfActivation { get; } = data.Choice("meansOfActivation", PDOInteractionTypes.Any);

    public QuestPoint At { get; } = data.Point("at");
    public TargetType TargetType { get; } = data.Choice("targetType", TargetType.None);

    /// <summary>Whether the object has a goal.</summary>
    public bool IsTarget => TargetType is not (TargetType.None or TargetType.ForGrab);

    /// <summary>Box into which the object has to be carried.</summary>
    public QuestBounds? Target { get; } = data.Find("target") is { } target ? new(target) : null;

    /// <summary>A model that takes its place for the rest of the quest once it has reached its target, and where that stands.</summary>
    public (string Prefab, QuestPoint At)? Stays { get; } = data.Find("stays") is { } stays ? (stays.Name("prefab", NameKind.Model), stays.Point("at")) : null;

    public NPCBehaviourType BehaviourType { get; } = data.Choice("behaviourType", NPCBehaviourType.Frozen);

    /// <summary>Radius in metres that is cleared before it appears.</summary>
    public float ClearAreaRadius { get; } = data.Number("clearAreaRadius", 1);

    public bool FailQuestIfDestroy { get; } = data.Flag("failQuestIfDestroy");

    /// <summary>Share of its health with which a vehicle comes.</summary>
    public float Health { get; } = data.Number("health", 1);

    /// <summary>Whether another one appears if it was lost or carried too far away.</summary>
    public bool RespawnIfFarAwayFromSpawn { get; } = data.Flag("respawnIfFarAwayFromSpawn", true);

    public string EffectType { get; } = data.Value.Text("effectType", "AttractionEffects/SpawnEffect");
}

/// <summary>A stage of a telekinesis task, as its file describes it.</summary>
internal sealed class GravigunTaskContainer(QuestData data)
{
    public GravigunItem[] Items { get; } = data.List("items", item => new GravigunItem(item));

    public int TargetCount => Items.Count(item => item.IsTarget);

    /// <summary>Models that stand in the way.</summary>
    public (string Prefab, QuestPoint At)[] Prefabs { get; } = data.List("prefabs", prefab => (prefab.Name("prefab", NameKind.Model), prefab.Point("at")));

    public IEnumerable<string> Models => [.. Prefabs.Select(prefab => prefab.Prefab), .. Items.Select(item => item.Stays?.Prefab).OfType<string>()];

    /// <summary>Boxes outside of which an object counts as lost.</summary>
    public QuestBounds[] Bounds { get; } = data.List("bounds", bounds => new QuestBounds(bounds));
}
