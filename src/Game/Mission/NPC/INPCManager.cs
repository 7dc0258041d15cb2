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

    void RemoveAllNotQuestActorNPC();
}
