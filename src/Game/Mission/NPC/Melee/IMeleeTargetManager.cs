using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>Whom a fist can reach.</summary>
public interface IMeleeTargetManager : IBean
{
    /// <summary>Empties the list and fills it with the ids of all within a distance.</summary>
    void GetTargetsInRange(Vector3 position, float distance, List<int> result, bool isIgnoreRagdoll);

    Vector3 GetTargetPosition(int id);
}
