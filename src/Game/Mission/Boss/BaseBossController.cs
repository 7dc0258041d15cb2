using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Control;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Boss;

/// <summary>
/// Executes the decisions of a boss's behaviour graph: he walks, turns, strikes, shoots and performs special moves. One of these attacks runs at a
/// time, and one can start each time the graph enters a state.
/// </summary>
internal class BaseBossController(BossStatus status, BossPresenter presenter, BossWeaponConfig[] weapons, SpecialMoveConfig[] specialMoves)
    : ISubBean, IPostInject
{
    /// <summary>Seconds after its moment for which a blow can hit. Whoever has stepped back by then is safe.</summary>
    private const float BlowSeconds = 0.15f;

    /// <summary>Seconds before a blow in which he closes in.</summary>
    private const float SlideSeconds = 0.4f;

    /// <summary>Metres before the hero at which a heavy blow bursts. Right below him it would throw him straight up.</summary>
    private const float KnockOffGap = 0.8f;

    /// <summary>Speed in metres a second that he only reaches when he runs at the hero.</summary>
    private const float ChargeSpeed = 5;

    /// <summary>Seconds in which he drops his hand from a salute.</summary>
    private const float StartleSeconds = 0.15f;

    /// <summary>Seconds after a blow of his was broken off in which he stands too firm for that to happen again.</summary>
    private const double FirmSeconds = 7;

    /// <summary>Factor of the damage that he takes with his guard down, from which on it pays to wait for that.</summary>
    private const float HardGuard = 5;

    /// <summary>Seconds before his first shot for which his aim stands still: whoever steps out of the red line then is missed.</summary>
    private const float SteadySeconds = 0.3f;

    /// <summary>Metres from his goal at which he stops, unless it is a narrow place.</summary>
    private const float UsualStopDistance = 1.5f;

    [Inject] private BindoraContext context = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPathfindManager pathfindManager = null!;
    [Inject] private FightTurns fightTurns = null!;

    private readonly Dictionary<int, (double Time, bool IsLocked)> timers = [];
    private BossMovementController movement = null!;
    private MovePathProcess path = null!;
    private BossWeaponConfig? weaponInHand, weaponForActionInUse;
    private SpecialMoveConfig? specialMoveToPerform;
    private Transform? actionTarget;
    private Vector3 actionTargetOffset, aimedAt;

    /// <summary>Where a heavy blow comes down that leaves its target time to step aside.</summary>
    private Vector3? blowPlace;

    /// <summary>The rings there, or round him before his hands burst.</summary>
    private SceneObject? blowMark;

    /// <summary>Where his target stood as he began to close in for a blow.</summary>
    private Vector3? slideGoal;

    /// <summary>The light at the part of him that his open guard lays bare.</summary>
    private readonly ParentedVFXParameters softSpot = new();

    private int actionTargetId;
    private bool isAttackPerformed, isJustChangedState, isToUseFirstAnimation = true, isRotateOnTarget = true;
    private double timeActionStarted = double.NegativeInfinity, brokenOffAt = double.NegativeInfinity;
    private float timeActionLong;

    public BossStatus Status => status;
    public BossPresenter Presenter => presenter;

    /// <summary>Weapons with their rounds.</summary>
    public IReadOnlyList<BossWeaponConfig> Weapons => weapons;

    public Vector3 Position => presenter.Transform.Position;

    /// <summary>People whom he has called, beaten or not.</summary>
    public List<int> Called { get; } = [];

    /// <summary>Marks on the ground of what he has begun.</summary>
    public List<SceneObject> Marks { get; } = [];

    /// <summary>Target position of his movement.</summary>
    public Vector3? MovementPoint { get; set => (field, StopDistance) = (value, UsualStopDistance); }

    /// <summary>Metres from it at which he stops. Set it after the position.</summary>
    public float StopDistance { get; set; } = UsualStopDistance;

    public bool MovementIsAllowed { get; set; }

    public bool HasArrived => path.MovementPoint == null || path.IsEndPointReached(Position);

    /// <summary>Factor of the damage that he takes; above 1 while his guard is down.</summary>
    public float DamageTaken => specialMoveToPerform?.DamageTaken ?? 1;

    /// <summary>Whether hits count for so much more with his guard down that the others hardly matter.</summary>
    public bool HasHardGuard { get; } = specialMoves.Any(move => move.DamageTaken >= HardGuard);

    /// <summary>Whether he strikes, fires, prepares a heavy attack or runs up to one.</summary>
    public bool IsAttacking => weaponForActionInUse != null || specialMoveToPerform is { DamageTaken: <= 1 } || (MovementIsAllowed && movement.Speed >= ChargeSpeed);

    /// <summary>Seconds until his blow lands, less than 0 after it; none without one.</summary>
    public float? SecondsToBlow => weaponForActionInUse is { } weapon && IsMelee(weapon) ? (weapon.Settings.ActionMoment - ActionShare) * timeActionLong
        : specialMoveToPerform is { BurstsAround: true } move ? (move.ResultMoment - ActionShare) * timeActionLong : null;

    /// <summary>The bone at which his open guard shows, if not all of him is as soft.</summary>
    public HumanBone? OpenBone => specialMoveToPerform is { DamageTaken: > 1, OpenBone: var bone and not HumanBone.Hips } ? bone : null;

    /// <summary>Whether his last blow or shot did what it was meant to.</summary>
    public bool HasStruck => isAttackPerformed;

    /// <summary>
    /// Whether he has been kicked while he draws back for a blow, on one leg. Whoever kicks all the time does not keep him from striking.
    /// </summary>
    public bool LosesFooting => status.LastKickTime > timeActionStarted && !isAttackPerformed && Clock.Now - brokenOffAt > FirmSeconds;

    protected Clock Clock => presenter.Clock;
    protected Animator Animator => presenter.Model.Animator;

    /// <summary>Where his blow goes.</summary>
    private Vector3 Goal => blowPlace ?? playerManager.GetPlayerPosition();

    private float ActionShare => (float)(Clock.Now - timeActionStarted) / timeActionLong;

    public void PostInject()
    {
        path = new(status.BossID, pathfindManager, Clock, RequestAgent.Giant);
        movement = new(MissionLayers.Ground(presenter.World.Layers), soundManager, universalDialer, status.BossInfo.StepSound);
        TakeBody();
    }

    public void DeInit()
    {
        EndSigns();
        movement.DeInit();
        path.SetMovementPoint(Position, null, StopDistance);
    }

    /// <summary>Updates a living boss, once a physics step, before his graph.</summary>
    public virtual void ProcessUpdate()
    {
        // The hero may be in another body by now: on the ground, in a car or in another form.
        if (actionTarget != null) (actionTarget, actionTargetOffset) = (playerManager.GetPlayerTransform(), playerManager.GetNPCTargetOffset());
        presenter.Model.Aim = null;
        presenter.AimLine.Hide();
        if (playerManager.isPlayerRagDoll()) Spare();
        if (weaponForActionInUse is { } weapon)
        {
            var goal = actionTarget!.Position + actionTargetOffset;
            float early = (weapon.Settings.ActionMoment - ActionShare) * timeActionLong;
            if (!weapon.Settings.Aim || early is <= 0 or > SteadySeconds)
                aimedAt = weapon.Settings.AimSpeed > 0 ? Vectors.Toward(aimedAt, goal, weapon.Settings.AimSpeed * Clock.Delta) : goal;
            if (weapon.Settings.Aim)
            {
                fightTurns.ClaimFire(actionTargetId);
                presenter.Model.Aim = aimedAt;
                // Whoever sees it has until the first shot to step out of it.
                bool isFiring = ActionShare >= weapon.Settings.ActionMoment, isLaser = weapon.Arms.Weapon.DmgType == DamageType.Energy;
                if (!isFiring || (isLaser && weapon.Arms.CartridgeAmmo > 0)) presenter.AimLine.Show(HandOf(weapon), weapon.Settings.BoneOffset, aimedAt, isFiring);
            }
            UseWeapon(weapon);
        }
        else if (specialMoveToPerform is { } move) Perform(move);
    }

    /// <summary>Executes the graph's decisions in the same step.</summary>
    public void ProcessFixedUpdate()
    {
        path.SetMovementPoint(Position, MovementIsAllowed ? MovementPoint : null, StopDistance);
        path.ProcessUpdate();
        var way = !HasArrived && path.CalculateMovementPoint(Position) is { } next ? (next - Position).Flat().Unit() : Vector3.Zero;
        if (!isRotateOnTarget) movement.Facing = Vector3.Zero;
        else movement.Facing = way != Vector3.Zero ? way
            : ((actionTarget != null ? Goal : MovementPoint ?? Position) - Position).Flat().Unit();
        movement.Move(way);
    }

    /// <summary>Ends the fight of a beaten boss: he leaves as his animation machine shows it.</summary>
    public virtual void BossDie()
    {
        (weaponForActionInUse, specialMoveToPerform) = (null, null);
        EndSigns();
        presenter.PlaceWeaponInHand(null);
        presenter.Model.Aim = null;
        Animator.Set(BossAnimations.IsAim, false);
        Animator.Set(BossAnimations.Die, true);
        // His feet held him on the ground without gravity. From now on he falls back to it, whatever pushes him.
        (presenter.Rigidbody.UsesGravity, Animator.GroundNormal) = (true, Vector3.UnitY);
    }

    /// <summary>Breaks off whatever he does, and waits.</summary>
    public void StandDown()
    {
        if (weaponForActionInUse != null) End(BossAnimations.DoAction);
        if (specialMoveToPerform != null) End(BossAnimations.PerformSpecialMove);
        brokenOffAt = Clock.Now;
        (weaponForActionInUse, specialMoveToPerform, blowPlace, MovementIsAllowed) = (null, null, null, false);
        EndSigns();
        presenter.Model.Aim = null;
    }

    /// <summary>Breaks off his entrance when he is hit. A machine has to finish unfolding.</summary>
    public void Startle()
    {
        if (status.BossInfo.HittableType == HittableType.Blood && Animator.State().NameHash == BossAnimations.Rise) Animator.Play("Ground", over: StartleSeconds);
    }

    /// <summary>Whether his death animation has ended.</summary>
    public virtual bool HasLeft() => Animator.State() is var state && state.NameHash == BossAnimations.Defeat && state.Progress > 0.98f;

    public void StartUseWeapon(Transform target, Vector3 targetOffset, int weaponIndex, int targetId)
    {
        if (!TakeTurn()) return;
        var weapon = weapons[weaponIndex];
        // A fist needs no rounds.
        if (!IsMelee(weapon) && !npcShootManager.IsAvailableToShoot(weapon.Arms)) return;
        Animator.Set(BossAnimations.IsAim, weapon.Settings.Aim);
        Begin(isToUseFirstAnimation ? BossAnimations.DummyAction : BossAnimations.DummyAction1, weapon.Settings.AttackClips, weapon.Settings.AnimationSpeed,
            weapon.Settings.IsToUseLegs);
        Animator.Set(BossAnimations.IsFirstAnimation, isToUseFirstAnimation);
        Animator.Set(BossAnimations.DoAction, true);
        (weaponForActionInUse, isAttackPerformed, isToUseFirstAnimation) = (weapon, false, !isToUseFirstAnimation);
        (actionTarget, actionTargetOffset, actionTargetId, aimedAt) = (target, targetOffset, targetId, target.Position + targetOffset);
        slideGoal = null;
        if (weapon.Settings.MarkRadius > 0) MarkBlow(weapon.Settings);
    }

    public void StartSpecialMove(Transform target, int specialMoveIndex)
    {
        if (!TakeTurn()) return;
        var move = specialMoves[specialMoveIndex];
        Begin(BossAnimations.SpecialMove, move.AnimationClips, move.AnimSpeed, move.IsToUseLegs);
        Animator.Set(BossAnimations.PerformSpecialMove, true);
        (specialMoveToPerform, isAttackPerformed, actionTarget) = (move, false, target);
        if (move.BurstsAround) Mark(Position + presenter.Transform.Forward * status.BossInfo.Radius, StrikeMark.Giant, move.ResultMoment * timeActionLong);
        if (OpenBone is { } bone) vfxManager.Begin(softSpot, VisualEffectType.SoftSpot, presenter.GetBoneTransform(bone));
    }

    /// <summary>Puts a weapon's model into his hand; -1 empties it. During an attack its own weapon stays as it is, also one that he has thrown.</summary>
    public void PlaceWeaponModelInHand(int weaponIndex)
    {
        var weapon = weaponIndex < 0 ? null : weapons[weaponIndex];
        if (weapon == weaponInHand || (weapon != null && weapon == weaponForActionInUse)) return;
        weaponInHand = weapon;
        presenter.PlaceWeaponInHand((NPCWeaponInfo?)weapon?.Arms.Weapon);
    }

    public void ChangeSpeed(float speed) => movement.Speed = speed;

    /// <summary>Whether he turns toward his target and along his way.</summary>
    public void SetRotation(bool rotates) => isRotateOnTarget = rotates;

    /// <summary>Sets a timer to now and some seconds, unless it is locked.</summary>
    public void SetTime(int timerIndex, float bias)
    {
        if (!timers.GetValueOrDefault(timerIndex).IsLocked) timers[timerIndex] = (Clock.Now + bias, false);
    }

    /// <summary>The time to which a timer was set; 0 if it never was.</summary>
    public double GetTime(int timerIndex) => timers.GetValueOrDefault(timerIndex).Time;

    public void LockTimer(bool isLocked, int timerIndex) => timers[timerIndex] = (GetTime(timerIndex), isLocked);

    /// <summary>Notes that his graph has entered a new state, which allows one attack.</summary>
    public void JustChangedState() => isJustChangedState = true;

    /// <summary>Whether he acts or attacks, or makes his entrance.</summary>
    public bool IsOnActionOrAttack() => weaponForActionInUse != null || specialMoveToPerform != null || Animator.State().NameHash == BossAnimations.Rise;

    /// <summary>Called when he has run into somebody, which is enough for a blow without aim.</summary>
    public void HandleBodyContact(int otherId)
    {
        if (weaponForActionInUse is { Settings: { UseRoughDetection: true, MarkRadius: 0 } } weapon && otherId == playerManager.GetPlayerID() && IsFalling(weapon))
            Strike(weapon, Position);
    }

    /// <summary>Takes over the new body after a change of his model.</summary>
    protected void TakeBody()
        => movement.Init(presenter.Rigidbody, presenter.Model.MainCollider, Animator, HumanoidMovementController.DefaultJumpPower);

    /// <summary>Breaks off what would harm a hero who lies, and whatever is marked on the ground. Any other blow that has begun passes over him.</summary>
    private void Spare()
    {
        if ((weaponForActionInUse is { } weapon && (!IsMelee(weapon) || blowMark != null)) || (specialMoveToPerform is { IsStrike: true } && !isAttackPerformed))
            StandDown();
    }

    private static bool IsMelee(BossWeaponConfig weapon) => weapon.Arms.Weapon.WeaponType == WeaponType.Melee;

    private bool TakeTurn()
    {
        if (IsOnActionOrAttack() || !isJustChangedState) return false;
        isJustChangedState = false;
        return true;
    }

    private void Begin(string slot, string[] clips, float speed, bool usesLegs)
    {
        Animator.SetClip(slot, presenter.World.Random.Pick(clips));
        Animator.Set(BossAnimations.AnimationSpeed, speed);
        Animator.Set(BossAnimations.IsToUseLegs, usesLegs);
        (timeActionStarted, timeActionLong) = (Clock.Now, Animator.GetClip(slot)!.Seconds / speed);
    }

    private void UseWeapon(BossWeaponConfig weapon)
    {
        if (ActionShare >= 1)
        {
            weaponForActionInUse = null;
            blowPlace = null;
            End(BossAnimations.DoAction);
            // Asked now, so that an empty gun is reloaded while he walks.
            npcShootManager.IsAvailableToShoot(weapon.Arms);
        }
        else if (IsMelee(weapon))
        {
            if (ActionShare > weapon.Settings.ActionMoment) EndMark();
            if (blowPlace != null || IsInReach(weapon)) CloseIn(weapon.Settings);
            if (IsFalling(weapon) && IsInReach(weapon)) Strike(weapon, HandOf(weapon).Position);
        }
        else if (ActionShare > weapon.Settings.ActionMoment && weapon.Arms.CartridgeAmmo > 0
            && Clock.Now - weapon.Arms.LastShootTime >= 1 / weapon.Arms.ShootSpeed)
            PerformRangeAttack(weapon);
    }

    /// <summary>Slides so that he is where the blow meets its target at the moment when it does. Whoever steps back meanwhile is not followed.</summary>
    private void CloseIn(BossWeaponSettings blow)
    {
        float early = (blow.ActionMoment - ActionShare) * timeActionLong;
        if (blow.ContactDistance == 0 || early is <= 0 or >= SlideSeconds) return;
        var way = ((slideGoal ??= Goal) - Position).Flat();
        float gap = way.Length() - blow.ContactDistance;
        if (gap > 0) Animator.Slide = way.Unit() * (gap / MathF.Max(early, Clock.Delta));
    }

    private void MarkBlow(BossWeaponSettings blow)
    {
        var hero = playerManager.GetPlayerPosition();
        // He may have got out of reach since the decision.
        var place = Position + (hero - Position).Flat().ClampLength(MathF.Sqrt(blow.RangeDetection));
        blowPlace = place.WithY(hero.Y);
        Mark(blowPlace.Value, StrikeMark.Small, blow.ActionMoment * timeActionLong);
    }

    private void Mark(Vector3 place, string rings, float seconds)
    {
        blowMark = presenter.Object.Scene.AddObject(nameof(StrikeMark));
        blowMark.Transform.Position = place;
        blowMark.Add(new StrikeMark(vfxManager, rings) { Seconds = seconds });
        Marks.Add(blowMark);
    }

    private void EndSigns()
    {
        presenter.AimLine.Hide();
        EndMark();
        vfxManager.End(softSpot);
    }

    private void EndMark()
    {
        if (blowMark is not { } mark) return;
        blowMark = null;
        Marks.Remove(mark);
        if (mark.IsAlive) mark.Destroy();
    }

    /// <summary>Whether a blow is in its active phase, has hit nobody yet, and finds the hero on his feet.</summary>
    private bool IsFalling(BossWeaponConfig weapon)
    {
        float late = (ActionShare - weapon.Settings.ActionMoment) * timeActionLong;
        return !isAttackPerformed && !playerManager.isPlayerRagDoll() && IsMelee(weapon) && late is >= 0 and < BlowSeconds;
    }

    private bool IsInReach(BossWeaponConfig weapon)
    {
        var from = blowPlace ?? (weapon.Settings.UseRoughDetection ? Position : HandOf(weapon).Position);
        float reach = blowPlace != null ? weapon.Settings.MarkRadius * weapon.Settings.MarkRadius : weapon.Settings.RangeDetection;
        var hero = playerManager.GetPlayerPosition();
        // He strikes what stands before him, not what has climbed onto a roof or stands behind a wall.
        return (hero - from).Flat().LengthSquared() < reach && MathF.Abs(hero.Y - Position.Y) < presenter.Model.Height 
            && !HumanoidFightController.IsBehindWall(presenter.World, Position, hero);
    }

    private void Strike(BossWeaponConfig weapon, Vector3 place)
    {
        isAttackPerformed = true;
        universalDialer.Dial<IMeleeHitReceiverManager>(actionTargetId).HitMelee(new()
        {
            OwnerId = actionTargetId, OtherId = status.BossID, Damage = weapon.Arms.Weapon.Damage, DamageType = weapon.Arms.Weapon.DmgType, HitPos = place,
            HitDir = presenter.Transform.Forward,
        });
        if (!weapon.Settings.IsKnockOff) return;
        var hero = playerManager.GetPlayerPosition();
        explosionManager.InitExplosion(actionTargetId, ExplosionType.KnockOffExplosion, hero - (hero - Position).Flat().Unit() * KnockOffGap);
    }

    private void PerformRangeAttack(BossWeaponConfig weapon)
    {
        var (arms, hand) = (weapon.Arms, HandOf(weapon));
        var (origin, goal) = (hand.ToWorld(weapon.Settings.BoneOffset), aimedAt);
        switch (arms.Weapon.WeaponType)
        {
            case WeaponType.Range: npcShootManager.NPCShoot(status.BossID, arms, hand, origin, (goal - origin).Unit()); break;
            // Without a lead: whoever keeps running is not hit.
            case WeaponType.Projectile: npcShootManager.ShootProjectile(status.BossID, arms, hand, origin, goal, Vector3.Zero); break;
            case WeaponType.Thrower or WeaponType.Grenade:
                npcShootManager.ThrowGrenade(status.BossID, arms, hand, origin, playerManager.GetPlayerPosition());
                PlaceWeaponModelInHand(-1);
                break;
        }
        arms.LastShootTime = Clock.Now;
    }

    private Transform HandOf(BossWeaponConfig weapon) => presenter.Muzzle ?? presenter.GetBoneTransform(weapon.Settings.PerformBone);

    private void Perform(SpecialMoveConfig move)
    {
        if (!isAttackPerformed && ActionShare > move.ResultMoment)
        {
            isAttackPerformed = true;
            EndMark();
            move.Perform(context, this);
            soundManager.Play(move.SpecialMoveSoundType, Position, 0);
        }
        if (ActionShare < 1) return;
        specialMoveToPerform = null;
        vfxManager.End(softSpot);
        End(BossAnimations.PerformSpecialMove);
    }

    private void End(int action)
    {
        foreach (int flag in (ReadOnlySpan<int>)[action, BossAnimations.IsAim, BossAnimations.IsToUseLegs]) Animator.Set(flag, false);
    }
}
