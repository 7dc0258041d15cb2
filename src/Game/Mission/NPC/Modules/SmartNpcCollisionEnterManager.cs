/*
 * Decides what a collision does to a person. CollisionEnter first drops contacts that are ignored,
 * too light or between people on their feet, then takes the measured strength as damage. Somebody
 * in the Smart state is shattered or dropped to a ragdoll before the hit; somebody already limp
 * just takes the hit. Crimes and knock-down events are reported only for the hero's car.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.NPC.Modules;

/// <summary>Knocks people over in hard collisions, with damage.</summary>
public sealed class SmartNpcCollisionEnterManager : SmartNpcModule, ICollisionEnterManager
{
    private const float MinMassForParticleOnCollision = 500, ForceForHitSound = 60;
    private static readonly ForceCheckParameters ForceCheckParameters = new(BigMassForceMultiplier: 4, MinVelocityMagForBigMassMultiplier: 0.2f);

    [Inject] private INPCManager npcManager = null!;
    [Inject] private NPCHitEffects effects = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    /// <summary>
    /// Sound of the last impact on anybody, shared by all people here; -1 until there has been one.
    /// </summary>
    private int hitSoundId = -1;

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (Find(ownerID) is not { } npc || npcManager.IsNPCWithIdIgnoreOtherId(ownerID, otherID)) return;
        // Two who walk do not knock each other over.
        if (npc.RagdollController?.GetStandUpState() == true || Find(otherID) is { CurrentState: not NPCState.Ragdoll }) return;
        // Applies only to those on their feet: for a limp body, the force test below decides
        // alone.
        if (npc.CurrentState == NPCState.Smart && ModelUtils.IsMereTouch(collision)) return;
        // The strength found here serves as damage, as the measure against his health and as the
        // threshold for the sound.
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, npc.Presenter.GetTransform().Forward, ForceCheckParameters, out float strength)) return;

        // Tells whether the hero is driving at all, while isHeroCar tells whether his car is what
        // struck.
        var conditions = playerManager.IsPlayerCarDrive() ? HitCondition.PlayerInCar : HitCondition.None;
        bool isHeroCar = playerManager.IsCarIDPlayer(otherID);
        if (npc.CurrentState == NPCState.Smart)
        {
            // Somebody frozen breaks here, and the method ends without a crime, an event or a hit.
            if (!npc.Info.IsTransformer && npc.TryShatter(playerManager.GetPlayerID(), conditions)) return;
            npcManager.DropNPCToRagdoll(ownerID, OrderExecute.Delay, Vector3.Zero, otherID);
            if (isHeroCar && !NPCHits.IsNudge(npc, strength)) policeManager.PlayerCreateCriminal(Criminal.KnockNPCOnCar, ownerID, playerManager.GetPlayerPosition());
        }

        // Must come before the hit is passed on, since IsDoomed looks at the hits that wait. At 40
        // health a strength of 50 sends the event, but not if a hit of 50 is first in the queue
        // already.
        if (isHeroCar && !npc.Status.IsDead && strength >= npc.Status.CurrentHP && !IsDoomed(npc))
            factManager.SendEvent(new KnockDownContainer(ownerID));
        var hit = new HitParams
        {
            OwnerId = ownerID, OtherId = otherID, Damage = strength, DamageType = DamageType.Collision, HitPos = collision.Point,
            HitDir = collision.RelativeVelocity.Unit(),
        };
        hit.ChangeOptionalCondition(conditions, true);
        npc.Hit(hit);
        // Only a body of 500 or more makes an impact. Above a strength of 60 it does so each time;
        // a strength of 30 does so only once the last sound has ended.
        if (collision.OtherBody is { Mass: >= MinMassForParticleOnCollision } && (strength > ForceForHitSound || !soundManager.IsPlaying(hitSoundId)))
            hitSoundId = effects.EmitImpact(npc, collision.Point);
    }

    /// <summary>Whether a hit that will kill him waits already, so that he has been counted.</summary>
    private static bool IsDoomed(NPCContainer npc) => npc.HitsOrders.TryPeek(out var waiting) && waiting.Damage >= npc.Status.CurrentHP;
}
