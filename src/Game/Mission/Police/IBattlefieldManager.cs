using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Police;

public enum BfSourceType { PlayerPoliceAttention = 0, PlayerShoot = 1, PlayerShootHit = 2, NPCShoot = 3, Explosion = 4, PlayerInDangerArea = 5 }

/// <summary>A cause of a battle zone, with its own sphere.</summary>
/// <param name="Since">When it was registered, the last time.</param>
public readonly record struct BattlefieldMemberInfo(int MemberID, BfSourceType SourceType, Vector3 InitCenter, float InitRadius, double Since);

/// <summary>
/// Battle zones: spheres round shots, blasts and the wanted hero. Each <see cref="IBattlefieldReact"/> is told who of its own is in one.
/// </summary>
public interface IBattlefieldManager : IBean
{
    /// <summary>Registers fighting within a radius of a point, for a second.</summary>
    void RegisterSource(int creatorID, BfSourceType sourceType, Vector3 point, float radius);

    /// <summary>Adds the causes of a zone to the list, without emptying it.</summary>
    /// <exception cref="KeyNotFoundException">There is no such zone.</exception>
    void GetBattlefieldMembers(int battlefieldID, List<BattlefieldMemberInfo> members);

    void ResetAllBattlefields();

    int GetBattlefieldsCount();
}
