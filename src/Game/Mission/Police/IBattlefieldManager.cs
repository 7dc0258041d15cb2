using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Police;

public enum BfSourceType { PlayerPoliceAttention = 0, PlayerShoot = 1, PlayerShootHit = 2, NPCShoot = 3, Explosion = 4, PlayerInDangerArea = 5 }

public interface IBattlefieldManager : IBean
{
    /// <summary>Somebody fights within a radius of a point.</summary>
    void RegisterSource(int creatorID, BfSourceType sourceType, Vector3 point, float radius);

    void ResetAllBattlefields();

    /// <summary>Empties the list and fills it with the ids of those who fight there.</summary>
    void GetBattlefieldMembers(int battlefieldID, List<int> members);
}
