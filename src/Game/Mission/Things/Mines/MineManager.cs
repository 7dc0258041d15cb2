using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon.Projectiles;

namespace Halyard.Game.Mission.Things.Mines;

/// <summary>The position of a mine in a location.</summary>
public sealed class MineSpawn : Component;

/// <summary>Places a mine at each position while the hero is far away, and a new one some time after it has exploded.</summary>
public sealed class MineManager : HelperManager<MineSpawn>
{
    private const string MineWeaponName = "NPCWeapon/Mine";
    private const float UpdateInterval = 0.1f, CooldownInterval = 120;

    /// <summary>Distance that the hero must be away for a point's first mine, and for each later one, in metres.</summary>
    private const float MaxPlayerDistance = 150, MinPlayerDistance = 100;

    private readonly Dictionary<MineSpawn, MineContainer> containers = [];
    private readonly SlowUpdateProc slowUpdateProc;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCShootManager shootManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    public MineManager() => slowUpdateProc = new(UpdateMines, UpdateInterval);

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    private void UpdateMines()
    {
        for (int i = 0; i < AllObjects.Count; i++)
        {
            var point = AllObjects[i];
            float distance = Vector3.Distance(playerManager.GetPlayerPosition(), point.Transform.Position);
            if (!containers.TryGetValue(point, out var laid))
            {
                if (distance > MaxPlayerDistance) Lay(point);
            }
            else if (laid.IsAlive) laid.LastSeen = Clock.Now;
            else if (distance > MinPlayerDistance && Clock.Now - laid.LastSeen >= CooldownInterval) Lay(point);
        }
    }

    private void Lay(MineSpawn point)
    {
        var (id, place) = (generatorID.GetUniqueID(), point.Transform.Position);
        var weapon = new NPCWeaponConfig(databaseManager.GetInfo<NPCWeaponInfo>(MineWeaponName));
        containers[point] = new(id, shootManager.ShootProjectile(id, weapon, point.Transform, place, place, Vector3.Zero)) { LastSeen = Clock.Now };
    }

    private sealed class MineContainer(int id, Projectile? mineObject)
    {
        /// <summary>Whether a mine still lies there. One that has gone off is back in its pool, or already lies elsewhere under another id.</summary>
        public bool IsAlive => mineObject is { IsRunning: true } && mineObject.OwnerID == id;

        public double LastSeen { get; set; }
    }
}
