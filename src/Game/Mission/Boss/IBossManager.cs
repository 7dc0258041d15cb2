using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Boss;

/// <summary>Holds the bosses who fight.</summary>
public interface IBossManager : IBean
{
    /// <summary>Answers his id.</summary>
    int SpawnBoss(Key<BossInfo> bossName, Vector3 pos, Quaternion rot);

    /// <summary>Takes him out of the world.</summary>
    void RemoveBoss(int id);

    /// <summary>None for an id that it does not hold.</summary>
    Vector3? GetBossPosition(int id);
}

/// <summary>No boss ever comes.</summary>
public sealed class NoBosses : Component, IStandIn, IBossManager
{
    public int SpawnBoss(Key<BossInfo> bossName, Vector3 pos, Quaternion rot) => RuntimeIDUtils.UndefinedID;

    public void RemoveBoss(int id) { }

    public Vector3? GetBossPosition(int id) => null;
}
