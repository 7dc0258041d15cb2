using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Upkeep;

/// <summary>Updates the controllers of standing people, and the balloons of hanging ones.</summary>
internal sealed class NPCControllerUpdater : IFixedUpdatableLogic
{
    public void FixedUpdate(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people)
        {
            if (npc.IsWithoutGround = LacksGround(npc))
            {
                npc.SetNextState(NPCState.Smart);
                ((SmartNPCPresenter)npc.Presenter).Rigidbody.Sleep();
                continue;
            }
            npc.Controller.ProcessFixedUpdate();
            npc.AerostatController?.ProceedFixedUpdate();
        }
    }

    private static bool LacksGround(NPCContainer npc)
        => npc is { CurrentState: NPCState.Smart or NPCState.Ragdoll, RemovableInactiveSector: false, Status.IsDead: false }
            && npc.Presenter.Object.World.Companion<LocationGround>().IsComing(npc.GetInstancePosition());
}

/// <summary>Updates behaviour graphs and facial expressions, and lets one person call out now and then.</summary>
internal sealed class NPCBehaviorUpdater : IFixedUpdatableLogic
{
    /// <summary>The shortest and the longest time in seconds between two taunts of all people together.</summary>
    private const float TauntDeltaTime = 5, LongestTauntDeltaTime = 12;

    /// <summary>Metres from which on a taunt is lost in the noise of the town.</summary>
    private const float Earshot = 25;

    /// <summary>Seconds for which somebody who has cried out needs his breath to run.</summary>
    private const float OutOfBreath = 3;

    /// <summary>Metres from where shots aim to a face.</summary>
    private const float FaceHeight = 0.35f;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private NPCHitEffects voices = null!;

    private double nextTauntTime = double.NegativeInfinity;
    private int lastTaunter;

    public void FixedUpdate(NPCRegistry people, Clock clock)
    {
        NPCContainer? taunter = null;
        foreach (var npc in people)
        {
            if (npc.IsWithoutGround) continue;
            if (npc.CurrentState == NPCState.Smart && MayAct(npc)) npc.BehaviourController.ProcessUpdate();
            if (npc.CurrentState != NPCState.Smart) continue;
            var target = npcManager.GetBestTargetForNPC(npc.Id);
            var model = npc.Presenter.ModelHelperInstance;
            model.Pose.Gaze = npc.Status.IsNumb || npc.Controller.IsDancing
                ? null : target.Transform?.Position + target.ShootOffset + Vector3.UnitY * FaceHeight;
            model.Animator.Life!.Expression = target.Transform != null ? new(0, Anger: 1)
                : new(0, Worry: npc.IsPanicking ? 1 : 0);
            // They take turns, or the first of a gang would do all the shouting. Whom nobody hears leaves his turn to others.
            if (target.Transform != null && npc.Info.VocalizeTaunt != "None" && IsInEarshot(npc)
                && !(clock.Now - npc.CriedOutAt < OutOfBreath)
                && (taunter == null || (taunter.Id <= lastTaunter && npc.Id > lastTaunter)))
                taunter = npc;
        }

        if (taunter is not { CurrentState: NPCState.Smart } || clock.Now < nextTauntTime) return;
        float silence = taunter.Presenter.Object.World.RandomFor("Taunts").Range(TauntDeltaTime, LongestTauntDeltaTime);
        (nextTauntTime, lastTaunter) = (clock.Now + silence, taunter.Id);
        bool isAfraid = taunter.IsPanicking && PersonVoice.IsHuman(taunter.Info.VocalizeHit);
        if (isAfraid) taunter.CriedOutAt = clock.Now;
        voices.Say(taunter, isAfraid ? PersonVoice.Fear : taunter.Info.VocalizeTaunt);
    }

    private static bool IsInEarshot(NPCContainer npc)
        => Vector3.Distance(npc.GetInstancePosition(), npc.Presenter.Object.World.Sound.ListenerPosition) < Earshot;

    private bool MayAct(NPCContainer npc) => !npc.Status.IsNumb
        && !statusEffectManager.IsThisStatusActive(npc.Id, StatusEffectType.Dance)
        && !statusEffectManager.IsThisStatusActive(npc.Id, StatusEffectType.Telekinetic);
}

/// <summary>Updates ragdolls.</summary>
internal sealed class NPCRagdollControllerUpdater : IFixedUpdatableLogic
{
    public void FixedUpdate(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people) npc.RagdollController?.ProcessUpdate();
    }
}

/// <summary>Regenerates people's balance, far faster while they lie.</summary>
internal sealed class EquilibriumRegenerationUpdater() : PeriodicLogic(EquilibriumRegenerationPeriodInSeconds)
{
    private const float EquilibriumRegenerationPeriodInSeconds = 1, RagdollEquilibriumRegenMultiplier = 6;

    protected override void Run(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people)
        {
            float gain = npc.Info.MaxEquilibrium * npc.Info.EquilibriumRegeneration
                * (npc.CurrentState == NPCState.Ragdoll ? RagdollEquilibriumRegenMultiplier : 1);
            npc.Status.CurrentEquilibriumPoints = Math.Clamp(npc.Status.CurrentEquilibriumPoints + gain, 0, npc.Info.MaxEquilibrium);
        }
    }
}

/// <summary>Drowns people in water, since none can swim.</summary>
internal sealed class NPCWaterCheck : IFixedUpdatableLogic
{
    [Inject] private IWaterManager waterManager = null!;

    public void FixedUpdate(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people)
        {
            if (npc.Status.IsDead || waterManager.GetNpcWaterInteractionType(npc.GetInstancePosition()) != WaterInteractionType.Underwater) continue;
            // Past his resistances. Whoever has thrown him in is found as for any fall.
            npc.HitsOrders.Enqueue(new()
            {
                OwnerId = npc.Id, OtherId = RuntimeIDUtils.UndefinedID, Damage = npc.Status.CurrentHP, DamageType = DamageType.Water,
                HitPos = npc.GetInstancePosition(),
            });
        }
    }
}
