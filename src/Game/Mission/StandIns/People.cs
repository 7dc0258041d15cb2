/*
 * Answers every question about pedestrians, other characters, melee targets and robot cars as for
 * an empty city. Lookups say false or leave their lists empty, and commands do nothing, so callers
 * run their usual paths and find nobody.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.StandIns;

/// <summary>Robots that drive about as cars.</summary>
public interface ITransformerManager : IBean
{
    bool IsTransformer(int id);

    /// <summary>Wakes one up: nobody gets into it.</summary>
    void MakeSmart(int id);
}

/// <summary>The city has no people yet.</summary>
public sealed class NoPeople : Component, INPCManager, IPedestrianManager, IMeleeTargetManager, ITransformerManager
{
    public bool IsContainsParentId(int id) => false;

    /// <summary>
    /// The list is null whenever the result is false, so callers must test the result first.
    /// </summary>
    public bool GetChildrensIds(int id, out IReadOnlyList<int>? ids)
    {
        ids = null;
        return false;
    }

    public bool IsContainsChildId(int id) => false;

    /// <summary>
    /// Clearing matters as the caller owns the list: ids from an earlier query would otherwise pass
    /// for people found now.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

    /// <summary>
    /// Infinitely far away, so a test for nearness to any real place fails, which the world's
    /// origin could pass.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => new(float.PositiveInfinity);

    public bool IsNPCInRagdoll(int id) => false;

    public void StayNPCInRagdoll(int id) { }

    public bool IsNpcTransformer(int id) => false;

    public void AddTargetForTeammate(int attackerId) { }

    public void RemoveAllNotQuestActorNPC() { }

    public void GetTargetsInRange(Vector3 position, float distance, List<int> result, bool isIgnoreRagdoll) => result.Clear();

    public Vector3 GetTargetPosition(int id) => Vector3.Zero;

    public bool IsTransformer(int id) => false;

    public void MakeSmart(int id) { }
}
