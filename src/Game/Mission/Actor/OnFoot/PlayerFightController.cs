using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Melee combat of the hero. It selects targets automatically, and hits everything else in front of him.</summary>
public sealed class PlayerFightController(IMeleeTargetManager meleeTargetManager, IUniversalDialer dialer, LayerMask groundLayerMask,
    ISoundManager soundManager, IExplosionManager explosionManager, IStatsManager statsManager, INPCManager npcManager,
    FightTurns turns) : HumanoidFightController(dialer, groundLayerMask, soundManager, explosionManager, playerManager: null, turns)
{
    private const float MaxChaseDistance = 5, SelectTargetAngle = 30, MaxSourceDistance = 3;

    /// <summary>Advantage in degrees or metres that another target needs to replace the present one.</summary>
    private const float DeltaAngle = 10, DistanceRatio = 0.75f;

    private readonly List<int> targets = [];
    private readonly List<ISourceWithID> targetsInFrontPlayer = [];
    private double currentAimTime = double.NegativeInfinity;
    private float weaponDelayTime;
    private bool isInBrawl;

    /// <summary>The target that his last blow did not reach, perhaps since something stands between them. Others are hit before it.</summary>
    private int outOfReach = Nobody;

    /// <summary>Whether he can hold his blows back in a brawl, so that they hit only his attackers. Robots and giants can't.</summary>
    public bool IsCareful { get; set; }

    /// <summary>Whether somebody has no part in a fight.</summary>
    public Predicate<int> IsBystander { get; init; } = _ => false;

    /// <summary>Called when a blow of his lands.</summary>
    public Action? Landed { get; init; }

    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    /// <summary>Notes that he is aiming a gun right now.</summary>
    public void NoteAiming() => currentAimTime = Body.Clock.Now;

    public void SourceInFrontPlayer(ISourceWithID source)
    {
        if (!targetsInFrontPlayer.Contains(source)) targetsInFrontPlayer.Add(source);
    }

    public void SourceOutFrontPlayer(ISourceWithID source) => targetsInFrontPlayer.Remove(source);

    public override void MoveAndAttackProcess()
    {
        base.MoveAndAttackProcess();
        if (IsTargetInRagdoll && CurrentTarget != outOfReach) npcManager.StayNPCInRagdoll(CurrentTarget);
    }

    protected override void SelectTarget()
    {
        meleeTargetManager.GetTargetsInRange(Place.Position, MaxChaseDistance, targets, isIgnoreRagdoll: false);
        isInBrawl = IsCareful && targets.Exists(target => Turns.IsAttacking(target, Id));
        if (isInBrawl) targets.RemoveAll(IsBystander);
        if (outOfReach != Nobody && targets.Count > 1) targets.Remove(outOfReach);
        if (!targets.Contains(CurrentTarget)) CurrentTarget = targets.Count == 0 ? Nobody : SelectTargetInAngle();
        IsTargetInRagdoll = CurrentTarget != Nobody && npcManager.IsNPCInRagdoll(CurrentTarget);
        IsEnemyTransformer = CurrentTarget != Nobody && npcManager.IsNpcTransformer(CurrentTarget);
    }

    protected override bool IsGroundLevelKick() => CurrentTarget != Nobody && (IsTargetInRagdoll || (IsFighterTransformer && !IsEnemyTransformer));

    protected override float GetCurrentAnimationSpeed(MeleeFightMoveInfo move)
        => move.AnimationSpeed * (1 + statsManager.GetStatValue(StatTypes.MeleeAttackSpeed));

    protected override Vector3 GetTargetPosition() => meleeTargetManager.GetTargetPosition(CurrentTarget);

    protected override Vector3 GetHitPosition() => WeaponMuzzleTransform?.Position ?? base.GetHitPosition();

    /// <summary>A player wants to feel that he has struck, even with a hammer.</summary>
    protected override float LongestWindUp => 0.46f;

    protected override float LungeShare => 0.6f;

    /// <summary>Always true: the player wants his own blow to land, so the hero steps up to his enemy.</summary>
    protected override bool MayCloseIn() => true;

    protected override void OnLanded()
    {
        outOfReach = Nobody;
        Landed?.Invoke();
    }

    protected override void OnMissed() => outOfReach = CurrentTarget;

    /// <summary>Lowers the gun some time after the last shot or blow.</summary>
    protected override void UpdateAim()
    {
        if (Body.Clock.Now - currentAimTime >= weaponDelayTime) ControlledAnimator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, false);
    }

    protected override void TryOtherHit()
    {
        var hitPosition = GetHitPosition();
        for (int i = targetsInFrontPlayer.Count - 1; i >= 0; i--)
        {
            var source = targetsInFrontPlayer[i];
            if (!source.GetMainObjectTransform().Object.IsAlive)
            {
                targetsInFrontPlayer.RemoveAt(i);
                continue;
            }
            // To its nearest side: the middle of a long car is out of reach for whoever stands before it. The weapon may have changed since
            // somebody came near.
            var side = source.GetSourceCollider()?.ClosestPoint(Place.Position) ?? source.GetMainObjectPosition();
            if (Vector3.Distance(side, Place.Position) > MaxSourceDistance || source.GetID() == CurrentTarget || !CanStrikeAside(source)) continue;
            var place = Vector3.Lerp(source.GetMainObjectPosition(), Place.Position, 0.4f);
            Hit(source.GetID(), place.WithY(hitPosition.Y));
        }
    }

    /// <summary>
    /// Whether a blow also hits this one. Only blades hit several people at a time. In a brawl he spares whoever has no part in it, and the car beside
    /// which it takes place.
    /// </summary>
    private bool CanStrikeAside(ISourceWithID source) => source.GetSourceOwnerType() switch
    {
        SourceOwnerType.NPC => CurWeapon?.DmgType == DamageType.Slice && !(isInBrawl && IsBystander(source.GetID())),
        SourceOwnerType.Vehicle => !isInBrawl,
        _ => true,
    };

    /// <summary>Selects the target nearest to the view; one behind him only if nobody stands in front.</summary>
    private int SelectTargetInAngle()
    {
        bool hasSomebodyAhead = targets.Exists(target => AngleTo(target) < SelectTargetAngle);
        int best = Nobody;
        float bestAngle = 0, bestDistance = 0;
        foreach (int target in targets)
        {
            float angle = AngleTo(target), distance = Vector3.Distance(meleeTargetManager.GetTargetPosition(target), Place.Position);
            if (hasSomebodyAhead && angle >= SelectTargetAngle) continue;
            float lessAngle = bestAngle - angle, lessDistance = bestDistance - distance;
            bool isBetter = best == Nobody || (lessAngle > 0 && lessDistance > 0) || (lessAngle >= DeltaAngle && lessDistance >= -DistanceRatio)
                || (lessAngle >= -DeltaAngle && lessDistance >= DistanceRatio);
            if (isBetter) (best, bestAngle, bestDistance) = (target, angle, distance);
        }
        return best;
    }

    private float AngleTo(int target) => Vectors.Angle((meleeTargetManager.GetTargetPosition(target) - Place.Position).Flat(), Place.Forward.Flat());
}
