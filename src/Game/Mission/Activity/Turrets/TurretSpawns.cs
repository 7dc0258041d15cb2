/*
 * Lets a script or cheat put up a turret by the key of its kind, and find the one nearest to the
 * player. Spawned turrets are handed to StaticTurretManager as quest turrets, so they go when the
 * quest's do.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Activity.Turrets;

/// <summary>Adds turrets to "cheat spawn", and the name "turret" for the nearest one.</summary>
[Singleton]
internal sealed class TurretSpawns : Component, ISpawnKind, IScriptTargets
{
    [Inject] private StaticTurretManager staticTurretManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        // Null tells the caller that the key names no turret.
        if (databaseManager.FindInfo<TurretInfo>(key) == null) return null;
        int id = generatorID.GetUniqueID();
        // Turned half round: a yaw of 30 degrees becomes 210.
        staticTurretManager.SpawnQuestTurrets([new(id, new(key), new(place, Rotations.Yaw(180) * rotation))]);
        return new Spawned(staticTurretManager.Find(id)!, id);
    }

    /// <summary>
    /// With no turrets up, MinBy yields null and so does this.
    /// </summary>
    public Vector3? Find(string name) => name != "turret" ? null
        : staticTurretManager.All.MinBy(turret => Vector3.Distance(turret.Transform.Position, playerManager.GetPlayerPosition()))?.Transform.Position;

    private sealed class Spawned(AutoTurret turret, int id) : ISpawned
    {
        /// <summary>
        /// The turret object can serve again under another id, so the id tells whether it is still
        /// the spawned one.
        /// </summary>
        public bool IsGone => turret.ID != id;
        public Vector3 Centre => turret.Transform.Position + Vector3.UnitY;
        public float Health => turret.Health;
        public string State => !turret.IsWorking ? "Dead" : turret.HasTarget ? "Out" : "Waiting";
    }
}
