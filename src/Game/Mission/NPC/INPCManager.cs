using Halyard.Game.Bindora;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.NPC;

/// <summary>People who think for themselves.</summary>
public interface INPCManager : IBean, ICheckID
{
    bool IsNPCInRagdoll(int id);

    /// <summary>Whoever is kicked does not get up.</summary>
    void StayNPCInRagdoll(int id);

    bool IsNpcTransformer(int id);

    /// <summary>The hero's companion takes this one on.</summary>
    void AddTargetForTeammate(int attackerId);

    /// <summary>Heals the hero's companion by a share of his greatest health. False if there is nobody to heal.</summary>
    bool RefreshTeammateHealth(float share);

    void RemoveAllNotQuestActorNPC();
}
