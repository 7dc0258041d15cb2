using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.NPC.Melee;

[Singleton]
public sealed class MeleeTargetManager : Component, IMeleeTargetManager
{
    /// <summary>Radius in metres from which on a blow meets the legs of a body and not its middle, and how much further out they are.</summary>
    private const float Straddling = 1.1f, Stance = 0.8f;

    [Inject] private IMeleeTargetHolder[] meleeTargetHolders = null!;

    private readonly Dictionary<int, IBaseNPCPresenter> targets = [];

    public void GetTargetsInRange(Vector3 position, float distance, List<int> result, bool isIgnoreRagdoll)
    {
        result.Clear();
        foreach (var holder in meleeTargetHolders)
        {
            holder.GetPresenters(targets);
            foreach (var (id, presenter) in targets)
            {
                if (presenter is IRagdoll && isIgnoreRagdoll) continue;
                if (Vector3.DistanceSquared(PlaceOf(presenter), position) <= distance * distance) result.Add(id);
            }
        }
    }

    public float GetDistanceToTarget(int targetId, Vector3 position)
    {
        targets.Clear();
        HolderOf(targetId)?.GetPresenters(targets);
        return targets.TryGetValue(targetId, out var presenter) ? Vector3.Distance(PlaceOf(presenter), position) : float.PositiveInfinity;
    }

    public Vector3? GetTargetPosition(int id) => HolderOf(id)?.GetTargetTransform(id)?.Position;

    public float GetTargetGirth(int id)
        => HolderOf(id)?.GetTargetTransform(id)?.Object.Find<CapsuleCollider>() is { Radius: >= Straddling } ? Stance : 0;

    /// <summary>Position of a target. The presenter of somebody who lies stays where he fell, so his body counts.</summary>
    private static Vector3 PlaceOf(IBaseNPCPresenter presenter)
        => (presenter is IRagdoll lying ? lying.GetBoneTransform(HumanBone.Hips) : presenter.GetTransform()).Position;

    private IMeleeTargetHolder? HolderOf(int id)
    {
        foreach (var holder in meleeTargetHolders)
            if (holder.IsContainsParentId(id)) return holder;
        return null;
    }
}
