using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>Lets a living ragdoll get up once he has his balance back. Whoever has no room for it dies.</summary>
public sealed class NPCRagdollController(NPCContainer npc, RagdollNPCPresenter presenter)
    : BaseRagdollController(presenter, presenter.GetAnimator(), MissionLayers.Ground(presenter.World.Layers))
{
    /// <summary>Progress of the clip from which he can act again: at once, since he has an enemy.</summary>
    protected override float NormalizedTimeForStandUp => 0;

    protected override bool AdditionalStandUpCondition()
        => !npc.Status.IsDead && npc.Status.CurrentEquilibriumPoints >= npc.Status.NPCInfo.MaxEquilibrium;

    protected override void OnFailWakeupAttempt()
        => npc.Hit(new() { OwnerId = npc.Id, OtherId = npc.Status.LastHit.DamagerId, Damage = npc.Status.CurrentHP, DamageType = DamageType.Fall });

    protected override void EndStandUp() => npc.SetNextState(NPCState.Smart);
}
