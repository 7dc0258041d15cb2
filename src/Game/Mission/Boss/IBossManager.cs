using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Boss;

/// <summary>Holds the bosses who fight.</summary>
public interface IBossManager : IBean
{
    /// <summary>Spawns a boss and returns his id.</summary>
    int SpawnBoss(Key<BossInfo> bossName, Vector3 pos, Quaternion rot);

    /// <summary>Removes him without reporting his defeat.</summary>
    void RemoveBoss(int id);

    /// <summary>Tells the share of his health, in percent, at which he gives up. His bar is empty then.</summary>
    void ExpectEnd(int id, float healthPercent);

    /// <summary>Whether his health has gone down to that share. Nobody can hurt him then.</summary>
    bool HasGivenUp(int id);

    /// <summary>Whether he has no health left.</summary>
    bool IsBeaten(int id);

    /// <summary>Ends his fight before a talk or a film: whom he has called and what he has left about is gone, and he stays.</summary>
    void EndFight(int id);

    /// <summary>Position of a boss; null for an id that it does not hold.</summary>
    Vector3? GetBossPosition(int id);

    /// <summary>Aim point of a boss; null for an id that it does not hold.</summary>
    Transform? GetTargetTransform(int id);

    /// <summary>Transform of a boss of this kind, standing or beaten; null without one.</summary>
    Transform? FindBoss(BossInfo info);

    /// <summary>The nearest one who still stands within so many metres, as a person would attack him; nobody without one.</summary>
    NPCTarget FindTarget(Vector3 place, float within);

    /// <summary>Shows an effect that goes along with something.</summary>
    void PlayEffect(string effect, Transform parent);
}
