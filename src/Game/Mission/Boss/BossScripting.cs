/*
 * Lets play scripts spawn, find and fight bosses through the boss manager. PostResolved registers
 * the bout action, which calls back into Find for its target, and OnDestroy removes that same
 * instance. TrySpawn gives null for a key without a boss record, and otherwise wraps the new boss
 * for the script to watch.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Boss;

/// <summary>Adds bosses to play scripts: "cheat spawn", the name "boss" for the nearest who fights, and the action "bout".</summary>
[Singleton]
internal sealed class BossScripting : Component, ISpawnKind, IScriptTargets, IPostResolved
{
    [Inject] private BindoraContext context = null!;
    [Inject] private BossManager bossManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    private BoutAction bout = null!;

    public void PostResolved() => World.Actions.Add(bout = context.InjectDependenciesTo(new BoutAction(this)));

    /// <summary>Spawns a boss who faces the hero.</summary>
    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
        => databaseManager.FindInfo<BossInfo>(key) == null ? null
            : new Spawned(bossManager.Find(bossManager.SpawnBoss(new(key), place, Rotations.Yaw(180) * rotation))!);

    /// <summary>
    /// Skips only the dead, so one who has given up but lives still counts. When none is left MinBy
    /// yields null, and that ends the loop of the bout.
    /// </summary>
    public Vector3? Find(string name) => name != "boss" ? null : bossManager.Containers.Where(boss => !boss.Status.IsDead)
        .MinBy(boss => Vector3.DistanceSquared(boss.Place.Position, playerManager.GetPlayerPosition()))?.Chest;

    protected override void OnDestroy() => World.Actions.Remove(bout);

    private sealed class Spawned(BossContainer boss) : ISpawned
    {
        /// <summary>
        /// The presenter is pooled and outlives the boss: DeInit clears its ID and a later Setup
        /// gives it another, and either one differs from his.
        /// </summary>
        public bool IsGone => boss.Presenter.ID != boss.Id;
        public Vector3 Centre => boss.Chest;
        public float Health => boss.Status.CurrentHP;
        public string State => boss.Status.IsDead ? "Dead" : boss.BehaviourController.CurrentStateName;
    }
}
