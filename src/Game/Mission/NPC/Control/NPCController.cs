using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Control;

public enum StrafeDirection { None = 0, Right = 5, Left = 10 }

/// <summary>
/// The body of a person with a behaviour graph. The graph sets targets here, and once a physics step they become the input of his movement, his
/// jetpack or his fists. It never decides anything.
/// </summary>
public sealed class NPCController(NPCStatus npcStatus, NPCWeaponConfig[] weapons) : ISubBean, IPostInject
{
    private const int HitStunInMeleeFightProbability = 50;
    private const float RolloutCooldown = 3, ShotHitCooldown = 3, IgnoreCollisionWithDriverTime = 3, MakesRoomSeconds = 1;

    /// <summary>Seconds from one stagger under fire to the next, or nobody would ever get to shoot.</summary>
    private const double StaggerCooldown = 2;

    /// <summary>Share of those staggers that drive him back a metre.</summary>
    private const float StumbleChance = 0.3f;

    /// <summary>Seconds after a shot that made him stagger for which he reels.</summary>
    private const double ReelSeconds = 1;

    /// <summary>Metres beside the spine from which on a hit throws back the shoulder.</summary>
    private const float Shoulder = 0.07f;

    /// <summary>Numbers of the reactions to a hit: staggering back, doubled up, at the shoulders, at the head, driven back a metre, and a leg that gives way.</summary>
    private const int StaggerBack = 0, HitBelly = 3, HitShoulderLeft = 4, HitShoulderRight = 5, HitCrown = 6, Stumble = 7, HitLegLeft = 8, HitLegRight = 9;

    /// <summary>Metres above his feet up to which a shot hits a leg, the belly and the chest.</summary>
    private const float Legs = 0.85f, Belly = 1.12f, Chest = 1.48f;

    /// <summary>The same for a blow that comes straight on, from his left and from his right: his head and chest go along with it.</summary>
    private static readonly int[] Straight = [StaggerBack, HitBelly, HitCrown], FromLeft = [2, HitShoulderLeft], FromRight = [1, HitShoulderRight];
    private static readonly int HitTag = AnimationName.Hash(HumanoidAnimationsContainer.HitStateAnimationTag);

    [Inject] private BindoraContext context = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;

    private SmartNPCPresenter? presenter;
    private NPCLocomotion locomotion = null!;
    private double lastRolloutTime = double.NegativeInfinity;
    private double lastShootAttackedTime = double.NegativeInfinity, staggeredAt = double.NegativeInfinity;
    private (double From, double Until) reels = (double.PositiveInfinity, double.NegativeInfinity);
    private (int Driver, int Vehicle, double Until)? ignored;
    private double makesRoomUntil = double.NegativeInfinity;
    private bool wasDucking;

    public NPCStatus Status => npcStatus;
    public NPCArms Arms { get; private set; } = null!;

    /// <summary>Whether he has a standing body; for a ragdoll, his targets have no effect.</summary>
    public bool IsSetUp => presenter != null;

    public MapIconType CurrentMapIcon { get; set; }

    /// <summary>Marks somebody who is one too many, for behaviour graphs.</summary>
    public bool IsExcess { get; set; }

    public float ForwardInputWithoutAim { get; set; } = 1;

    /// <summary>Steps aside while he aims.</summary>
    public float SideInput { get; set; }

    /// <summary>Whether a flyer hurries.</summary>
    public bool SprintInputWithoutAim { get; set; }

    /// <summary>Point to which he turns while he stands.</summary>
    public Vector3? CurrentLookPoint { get; set; }

    /// <summary>A position to which he is pulled, as to the door of a car.</summary>
    public Vector3? CurrentPositionPoint { get; set; }

    /// <summary>Whether obstacles before him slow him less.</summary>
    public bool IsToIgnoreFrontBlockers { get; set; }

    /// <summary>Whether he ducks in this step; his behaviour says so in each.</summary>
    public bool IsDucking { get; set; }

    /// <summary>Whether he dances of his own accord.</summary>
    public bool WantsToDance { get; set; }

    public bool IsBlockedInFront => locomotion is NPCWalk { Steering.FrontBlocked: true };
    public bool IsBlockedAround => locomotion is NPCWalk { Steering: { FrontBlocked: true, LeftBlocked: true, RightBlocked: true } };
    public bool IsAsideJumpProgress => locomotion is NPCWalk { IsJumpAside: true };
    public bool OnGround => locomotion is NPCWalk { OnGround: true };

    /// <summary>Whether no recent hit keeps him from shooting.</summary>
    public bool IsAllowToShoot => Clock.Now - lastShootAttackedTime >= ShotHitCooldown;

    public bool IsDancing { get; private set; }

    /// <summary>Whether a hit reaction is playing.</summary>
    public bool InHitState { get; private set; }

    /// <summary>Whether an earlier shot has made him stagger. The pellets of one shot arrive together, so none of them finds him so.</summary>
    public bool IsReeling => Clock.Now > reels.From && Clock.Now < reels.Until;

    /// <inheritdoc cref="HumanoidFightController.SecondsToHit"/>
    public float? SecondsToHit => presenter == null ? null : (locomotion as NPCWalk)?.SecondsToHit;

    /// <summary>Whether he wants to strike.</summary>
    public bool InFightState { get; private set; }

    /// <summary>The target of melee attacks, and its position.</summary>
    public (int Id, Vector3 Position) MeleeTarget { get; private set; } = (RuntimeIDUtils.UndefinedID, default);

    /// <summary>Whether his gun is raised.</summary>
    public bool IsAiming => Arms.ShootTarget != null && Arms.HoldsGun && IsAllowToShoot && !IsDancing;

    internal SmartNPCPresenter Presenter
        => presenter ?? throw new InvalidOperationException($"There is no presenter. On the ground: {OnGround}");
    private Animator Animator => Presenter.GetAnimator();
    private Clock Clock => ((Component)context).Clock;

    public void PostInject()
    {
        Arms = context.InjectDependenciesTo(new NPCArms(this, weapons));
        locomotion = context.InjectDependenciesTo<NPCLocomotion>(
            npcStatus.NPCInfo.NpcPrototype == NPCPrototype.Fly ? new NPCFlight(this) : new NPCWalk(this));
    }

    /// <summary>Gives him a body, or takes it away. The weapon in his hand stays the same.</summary>
    public void SetPresenter(SmartNPCPresenter? body)
    {
        if (presenter != null) locomotion.DeInit();
        presenter = body;
        (InFightState, InHitState, CurrentLookPoint, CurrentPositionPoint) = (false, false, null, null);
        if (body == null) return;
        locomotion.Init();
        Arms.Init();
    }

    /// <summary>Updates him for one physics step.</summary>
    public void ProcessFixedUpdate()
    {
        if (presenter == null) return;
        IsDancing = WantsToDance || statusEffectManager.IsThisStatusActive(npcStatus.NPCID, StatusEffectType.Dance);
        Animator.Set(HumanoidAnimationsContainer.DanceTypeHash, IsDancing ? npcStatus.NPCID % HumanoidAnimationsContainer.DanceAnimationCount : -1);
        if (IsDancing) SetMovementPoint(null);
        if (IsDucking != wasDucking) Animator.Set(HumanoidAnimationsContainer.DuckParameterHash, IsDucking);
        (wasDucking, IsDucking) = (IsDucking, false);
        Arms.Step();
        locomotion.Step();
        // A hard landing may have beaten him, and a quest may have taken him away for it.
        if (presenter == null) return;

        InHitState = Animator.State().TagHash == HitTag;
        Animator.Set(HumanoidAnimationsContainer.InHitStateHash, InHitState);
        Animator.Set(HumanoidAnimationsContainer.HitByShotHash, !IsAllowToShoot && !IsDancing);
        if (!(Clock.Now > ignored?.Until)) return;
        ignored = null;
        Animator.Release(HumanoidAnimationsContainer.GetDriverFromCarHash);
    }

    public Vector3 GetNPCPosition() => Presenter.GetSourcePosition();

    /// <summary>Speed over the ground in metres a second.</summary>
    public float Speed => presenter?.Rigidbody.Velocity.Flat().Length() ?? 0;

    public Quaternion GetNPCRotation() => Presenter.GetSourceRotation();

    /// <summary>Sends him somewhere, which ends his wish to strike.</summary>
    /// <param name="point">None stops him.</param>
    /// <param name="stopDistance">0 or less for the usual one.</param>
    public void SetMovementPoint(Vector3? point, float stopDistance = -1)
    {
        if (presenter == null) return;
        InFightState = false;
        locomotion.SetGoal(point, stopDistance);
    }

    public Vector3? GetMovementPoint() => locomotion.Goal;

    public bool EndOfPathReached() => locomotion.IsAtGoal;

    /// <summary>None for somebody who flies.</summary>
    internal NPCSteering? Steering => (locomotion as NPCWalk)?.Steering;

    public bool HasNoWay => (locomotion as NPCWalk)?.Path.FallsShort == true;

    public IReadOnlyList<Vector3> GetPoints() => (locomotion as NPCWalk)?.Path.GetPoints() ?? [];

    public void SetSideInput(StrafeDirection direction)
        => SideInput = direction switch { StrafeDirection.Right => 1, StrafeDirection.Left => -1, _ => 0 };

    public void SetMeleeTarget(int targetId, Vector3 targetPosition) => MeleeTarget = (targetId, targetPosition);

    public void MeleeFight() => (InFightState, lastShootAttackedTime) = (true, double.NegativeInfinity);

    public void TogglePanic(bool isOn) => DoCustomAnimationAction(HumanoidAnimationsContainer.PanicStateHash, isOn);

    public void DoCustomAnimationAction(int parameter, bool value) => presenter?.GetAnimator().Set(parameter, value);

    public void DoCustomAnimationAction(int trigger) => presenter?.GetAnimator().Pull(trigger);

    public bool IsCanRollout() => Clock.Now - lastRolloutTime > RolloutCooldown && Clock.Now >= reels.Until;

    /// <param name="away">Where he is safe; zero leaves the side to chance.</param>
    /// <param name="landed">Called when the leap is over.</param>
    /// <param name="makesRoom">Whether he makes room for the hero's car, which then hurts him no more as it drives off.</param>
    public void JumpAside(Vector3 away = default, Action? landed = null, bool makesRoom = false)
    {
        if (presenter == null || !IsCanRollout() || locomotion is not NPCWalk walk) return;
        lastRolloutTime = Clock.Now;
        if (makesRoom) makesRoomUntil = Clock.Now + MakesRoomSeconds;
        walk.JumpAside(away, landed);
    }

    public void NPCStepOnJumper(Vector3 force) => (locomotion as NPCWalk)?.StepOnJumper(force);

    public void OpenDoor(int driverId, int vehicleId) => ReachIntoCar(HumanoidAnimationsContainer.NpcOpenDoorHash, driverId, vehicleId);

    public void GrabDriverFromVehicle(int driverId, int vehicleId)
        => ReachIntoCar(HumanoidAnimationsContainer.GetDriverFromCarHash, driverId, vehicleId);

    /// <summary>Whether he is just getting out of the way of the hero's car.</summary>
    public bool MakesRoom => Clock.Now < makesRoomUntil;

    public bool IsIgnoreCollisionWithId(int id) => ignored is { } those && (those.Driver == id || those.Vehicle == id);

    public float GetDamagePercentTakenPerSecond() => presenter == null ? 0 : npcStatus.GetDamagePerLastSecond(Clock.Now) / npcStatus.MaxHP;

    /// <summary>
    /// Plays the reaction to a blow: always with a gun in his hand or while he draws back for his own, else about every other time, or he only steps back.
    /// One of several is only stopped by a blow that is meant for him. Whoever is driven back covers himself afterwards, except after a counter.
    /// </summary>
    /// <param name="point">Where it lands.</param>
    /// <param name="staggers">Whether it drives him back for certain.</param>
    /// <param name="isAimed">Whether it was meant for him, so that it can break off his own.</param>
    /// <param name="isCounter">Whether it met him in the middle of his own.</param>
    public bool TakeMeleeHit(Vector3 point, bool staggers, bool isAimed, bool isCounter = false)
    {
        if (presenter == null) return false;
        var (random, walk) = (presenter.World.Random, locomotion as NPCWalk);
        if (staggers)
        {
            if (InFightState && !isCounter) walk?.Cover();
            PlayHit(Stumble);
            return true;
        }

        bool isShaken = walk is { IsAboutToStrike: true } ? isAimed || !walk.HasCompany
            : Arms.HoldsGun || random.Range(0, 100) <= HitStunInMeleeFightProbability;
        if (!isShaken)
        {
            walk?.GiveWay();
            return false;
        }

        PlayHit(ReactionAt(point));
        return true;
    }

    /// <inheritdoc cref="NPCFightController.AvoidKick"/>
    public bool AvoidKick()
        => !InHitState && !IsDancing && !npcStatus.IsNumb && !Arms.HoldsGun && !Arms.IsBehindShield && locomotion is NPCWalk walk && walk.AvoidKick();

    /// <summary>Answers a blow that his guard has taken.</summary>
    public void StrikeBack() => (locomotion as NPCWalk)?.StrikeBack();

    /// <summary>
    /// Plays the reaction to a hard shot or one at his head, which breaks off his aim. Each one stops somebody who comes with bare hands or a bat; with a gun
    /// he gets to shoot while he reels.
    /// </summary>
    public void Flinch(bool isHead)
    {
        if (presenter != null && !InHitState && !wasDucking && !(IsReeling && Arms.HoldsGun)) PlayHit(isHead ? HitCrown : StaggerBack);
    }

    /// <summary>
    /// Makes him stagger, and reel for a while. Says whether one sees him begin. Shots drive him back only now and then; else one sees where the last has
    /// hit him.
    /// </summary>
    /// <param name="shotAt">Where it has; none for a blow.</param>
    public bool Stagger(Vector3? shotAt = null)
    {
        reels = (Clock.Now < reels.Until ? reels.From : Clock.Now, Clock.Now + ReelSeconds);
        // Whoever has ducked behind something does not get up for it.
        if (presenter == null || (shotAt != null && wasDucking) || Clock.Now - staggeredAt < StaggerCooldown) return false;
        staggeredAt = Clock.Now;
        PlayHit(shotAt is { } point && !presenter.World.Random.Chance(StumbleChance) ? ReactionToShotAt(point) : Stumble);
        return true;
    }

    /// <summary>Blocks his shooting for a while after a hit.</summary>
    public void StartBlockProcess()
    {
        if (npcStatus.NPCInfo.ActivateShootHitted) lastShootAttackedTime = Clock.Now;
    }

    /// <summary>One of the reactions that fit the place of a hit.</summary>
    private int ReactionAt(Vector3 point)
    {
        float aside = presenter!.Transform.ToLocal(point).X;
        return presenter.World.Random.Pick(aside > Shoulder ? FromRight : aside < -Shoulder ? FromLeft : Straight);
    }

    /// <summary>The reaction that fits the part of the body in which a shot has hit him.</summary>
    private int ReactionToShotAt(Vector3 point)
    {
        var place = presenter!.Transform.ToLocal(point);
        return place.Y < Legs ? place.X < 0 ? HitLegLeft : HitLegRight
            : place.Y > Chest ? HitCrown
            : MathF.Abs(place.X) > Shoulder ? place.X < 0 ? HitShoulderLeft : HitShoulderRight
            : place.Y < Belly ? HitBelly : ReactionAt(point);
    }

    private void PlayHit(int reaction)
    {
        Animator.Set(HumanoidAnimationsContainer.HitByMeleeTypeHash, reaction);
        Animator.Pull(HumanoidAnimationsContainer.HitByMeleeHash);
    }

    private void ReachIntoCar(int trigger, int driverId, int vehicleId)
    {
        DoCustomAnimationAction(trigger);
        ignored = (driverId, vehicleId, Clock.Now + IgnoreCollisionWithDriverTime);
    }
}
