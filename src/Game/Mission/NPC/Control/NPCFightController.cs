using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>
/// A person's melee attacks, one after the other at the rate of his weapon. Between them he keeps his guard up and faces his enemy.
/// </summary>
internal sealed class NPCFightController(IUniversalDialer dialer, LayerMask groundLayerMask, ISoundManager soundManager,
    IExplosionManager explosionManager, IPlayerManager playerManager, IDatabaseManager databaseManager)
    : HumanoidFightController(dialer, groundLayerMask, soundManager, explosionManager, playerManager)
{
    /// <summary>Degrees a second by which he follows his enemy between two blows.</summary>
    private const float TurnSpeed = 360;

    /// <summary>Seconds in which a run dies away into the last steps before a blow.</summary>
    private const float SlowDownTime = 0.15f;

    private NPCMeleeWeaponInfo? weapon;
    private double nextBlowAt;
    private bool isFighting;

    /// <summary>Updates the fight for one physics step. False when he has nothing more to do; a blow that has begun is completed.</summary>
    public bool Step(NPCMeleeWeaponInfo inHand, (int Id, Vector3 Position) target, bool wants)
    {
        if (inHand != weapon) Take(inHand);
        if (!IsReadyToWork || (!wants && (!IsProcessed || IsChase))) return false;
        isFighting = true;
        SetTarget(target.Id, target.Position);
        double now = Body.Clock.Now;
        if (!IsProcessed && now < nextBlowAt)
        {
            Place.Rotation = Rotations.Toward(Place.Rotation, Rotations.Look((target.Position - Place.Position).Flat()),
                TurnSpeed * Body.Clock.Delta);
            ControlledAnimator.Set(HumanoidAnimationsContainer.ForwardHash, 0, SlowDownTime, Body.Clock.Delta);
            ControlledAnimator.Set(HumanoidAnimationsContainer.FightHash, true);
            return true;
        }

        float pace = ControlledAnimator.GetNumber(HumanoidAnimationsContainer.ForwardHash);
        bool wasChase = IsChase;
        MoveAndAttackProcess();
        if (wasChase && !IsChase) nextBlowAt = now + 1 / inHand.FireRate;
        if (wasChase && IsChase)
        {
            float step = ControlledAnimator.GetNumber(HumanoidAnimationsContainer.ForwardHash);
            ControlledAnimator.Set(HumanoidAnimationsContainer.ForwardHash,
                Numbers.Lerp(pace, step, Numbers.Approach(SlowDownTime, Body.Clock.Delta)));
            ControlledAnimator.Set(HumanoidAnimationsContainer.FightHash, false);
        }

        if (!IsToReleaseController) return OnGround;
        Release();
        ControlledAnimator.Set(HumanoidAnimationsContainer.FightHash, wants);
        return true;
    }

    public void Stop()
    {
        if (!isFighting) return;
        isFighting = false;
        Release();
        Reset();
    }

    private void Take(NPCMeleeWeaponInfo inHand)
    {
        Stop();
        weapon = inHand;
        SetMeleeFightMoveInfos(inHand.MeleeFightMoveInfos.Select(databaseManager.GetInfo));
        SetWeapon(inHand, muzzle: null);
    }
}
