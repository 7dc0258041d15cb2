/*
 * Answers the calls of the people and melee target managers for a city without people: queries
 * find nobody, and commands do nothing.
 */
using System.Numerics;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.NPC;

/// <summary>The city has no people yet.</summary>
public sealed class NoPeople : EmptyIdOwner, INPCManager, IMeleeTargetManager
{
    public bool IsNPCInRagdoll(int id) => false;

    public void StayNPCInRagdoll(int id) { }

    public bool IsNpcTransformer(int id) => false;

    public void AddTargetForTeammate(int attackerId) { }

    public bool RefreshTeammateHealth(float share) => false;

    public void RemoveAllNotQuestActorNPC() { }

    /// <summary>
    /// The caller's list is emptied, so that hits from an earlier query are not taken for new ones.
    /// </summary>
    public void GetTargetsInRange(Vector3 position, float distance, List<int> result, bool isIgnoreRagdoll) => result.Clear();

    public Vector3 GetTargetPosition(int id) => Vector3.Zero;
}
