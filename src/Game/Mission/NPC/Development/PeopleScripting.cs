using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC.Fractions;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.NPC.Development;

/// <summary>Adds people to play scripts: "cheat spawn", the names "nearest" and "enemy", and the action "fight".</summary>
[Singleton]
internal sealed class PeopleScripting : Component, ISpawnKind, IScriptTargets, IPostResolved
{
    /// <summary>Metres that a spawned person needs.</summary>
    private const float Width = 0.9f;

    [Inject] private BindoraContext context = null!;
    [Inject] private NPCRegistry registry = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IFractionManager fractionManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    [Inject] private FightTurns fightTurns = null!;

    private FightAction fight = null!;

    /// <summary>Living people who attack the hero, belong to a hostile faction or are marked as enemies.</summary>
    public IEnumerable<NPCContainer> Enemies => Living.Where(npc
        => npc.IsAfter(playerManager.GetPlayerID()) || fractionManager.GetRelation(FractionType.Player, npc.Info.Fraction) == Relation.Hostile
            || IsMarked(npc));

    /// <summary>The hero's companions, and those who have something to say in a quest.</summary>
    public IEnumerable<NPCContainer> Friends => Living.Where(npc => npc.Status.IsTeammate() || npc.Info.PreferredBehaviour == NPCBehaviourType.QuestActor1);

    private IEnumerable<NPCContainer> Living
    {
        get
        {
            foreach (var npc in registry)
                if (!npc.Status.IsDead) yield return npc;
        }
    }

    /// <summary>Whether a quest wants him beaten.</summary>
    public bool IsMarked(NPCContainer npc)
    {
        // PERF: asked for everybody in each frame of a fight, where closures would be most of what is allocated.
        var marks = targetMarkManager.Marks;
        for (int i = 0; i < marks.Count; i++)
            if (marks[i].TargetID == npc.Id && marks[i].MarkName == TargetMarkType.EnemyTarget) return true;
        return false;
    }

    /// <summary>Whether blows would bounce off his guard.</summary>
    public bool IsGuarded(NPCContainer npc) => fightTurns.RaisesGuard(npc.Id);

    public static Vector3 CentreOf(NPCContainer npc) => npc.GetInstancePosition() + NPCTargetSelection.TargetOf(npc).ShootOffset;

    /// <summary>The state of his graph while he stands.</summary>
    public static string StateOf(NPCContainer npc)
        => npc.Status.IsDead ? "Dead" : npc.CurrentState == NPCState.Smart ? npc.BehaviourController.CurrentStateName : $"{npc.CurrentState}";

    public void PostResolved() => World.Actions.Add(fight = context.InjectDependenciesTo(new FightAction(this)));

    /// <summary>Spawns a person who faces the hero, beside whoever stands there already: two in one place would throw each other into the air.</summary>
    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        if (databaseManager.FindInfo<NPCInfo>(key) is not { } kind) return null;
        if (kind is { ModelTemplate: "", SkinType.IsNone: true }) throw new CommandException($"{key} has no model.");
        // The hero may just have been teleported, and people vanish outside the active sectors.
        sectorManager.UpdateActiveSectorsNow();
        var aside = Vector3.Transform(Vector3.UnitX, rotation) * Width;
        while (Living.Any(npc => Vector3.Distance(npc.GetInstancePosition(), place) < Width)) place += aside;
        return new Spawned(registry.Find(npcManager.SpawnSmartNPC(key, place, Rotations.Yaw(180) * rotation))!);
    }

    public Vector3? Find(string name) => Nearest(name switch { "nearest" => Living, "enemy" => Enemies, _ => [] }) is { } npc ? CentreOf(npc) : null;

    public NPCContainer? Nearest(IEnumerable<NPCContainer> people)
        => people.MinBy(npc => Vector3.DistanceSquared(npc.GetInstancePosition(), playerManager.GetPlayerPosition()));

    protected override void OnDestroy() => World.Actions.Remove(fight);

    private sealed class Spawned(NPCContainer npc) : ISpawned
    {
        public bool IsGone => npc.CurrentState == NPCState.None;
        public Vector3 Centre => CentreOf(npc);
        public float Health => npc.Status.CurrentHP;
        public string State => StateOf(npc);
    }
}
