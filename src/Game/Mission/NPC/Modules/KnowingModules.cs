/*
 * Tells other systems about people: which fraction somebody belongs to, whose colliders a
 * projectile must pass, and where the living policemen are. All three modules look people up by id
 * in the table of their base class. The policeman module also keeps a list of its own, which the
 * add and remove handlers hold in step with that table.
 */
using Halyard.Engine.Physics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.NPC.Modules;

public sealed class SmartNpcFractionContainer : SmartNpcModule, IFractionEntityContainer
{
    public bool TryGetEntityFraction(int id, out FractionType fraction)
    {
        // For an unknown id this is merely the enum's default, so callers must go by the returned
        // value.
        fraction = Find(id)?.Info.Fraction ?? default;
        return IsContainsParentId(id);
    }
}

/// <summary>Disables collisions between a person and what he fires or throws.</summary>
public sealed class SmartNpcIgnoreCollidersManager : SmartNpcModule, IIgnoreCollisionManager
{
    /// <summary>
    /// Created on first use, because a field initializer cannot read the instance's clock and
    /// world.
    /// </summary>
    private IgnoreCollisionCollection CollisionCollection => field ??= new(Clock, World.Physics);

    public void SetIgnoreCollider(int id, Collider colliderToIgnore, bool ignore)
    {
        // Removal goes by the collider alone, so it works even after the person has left the
        // table. Adding needs his model's colliders and does nothing without him.
        if (!ignore) CollisionCollection.Remove(colliderToIgnore);
        else if (Find(id) is { } npc) CollisionCollection.Add(colliderToIgnore, npc.Presenter.GetModelColliders());
    }

    protected override void OnStep() => CollisionCollection.UpdateTimeOuts();
}

/// <summary>Reports the policemen with behaviour graphs to the police.</summary>
public sealed class SmartNpcPolicemanHolder : SmartNpcModule, IPolicemanHolder
{
    /// <summary>
    /// Holds the dead too until they are removed; they are skipped when positions are read.
    /// </summary>
    private readonly List<NPCContainer> policemen = [];

    public PoliceBranch Branch => PoliceBranch.SmartPeople;

    public void GetAlivePolicemenPositions(List<Policeman> positions)
    {
        positions.Clear();
        foreach (var npc in policemen)
            if (!npc.Status.IsDead)
                positions.Add(new(npc.Id, npc.GetInstancePosition(), npc.Info.IsTransformer ? PolicemanType.Transformer : PolicemanType.Npc) { Person = npc.Info });
    }

    /// <summary>Always false, since those whom this manager holds are active already.</summary>
    public bool MakePolicemanActive(int id) => false;

    /// <summary>
    /// True for a dead policeman as well, as long as he is in the table.
    /// </summary>
    public bool IsIDPoliceman(int id) => Find(id)?.Info.Fraction == FractionType.Police;

    public bool IsPlayerDetector() => true;

    protected override void AddEntityHandler(NPCContainer entity)
    {
        if (entity.Info.Fraction == FractionType.Police) policemen.Add(entity);
    }

    protected override void RemoveEntityHandler(NPCContainer entity) => policemen.Remove(entity);
}
