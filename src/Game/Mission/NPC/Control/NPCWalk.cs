/*
 * Turns a walker's path, fights and dodges into movement of his body. PostInject makes the path
 * and the steering once; Init makes the movement and fight controllers for each new body, so
 * whatever reaches the fight controller has to wait for it. Each Step advances the path, then lets
 * Strike claim the step for a melee attack, and Walk runs only if it does not. Walk gets its input
 * from Wish, where the steering bends the wished direction, and hands it to the movement
 * controller. JumpAside and StepOnJumper leave flags that a later Walk takes up.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>Moves a person on foot: along his path, sideways while he aims, with melee attacks, dodges and fall damage.</summary>
internal sealed class NPCWalk(NPCController owner) : NPCLocomotion(owner), IPostInject
{
    /// <summary>
    /// Vertical metres a second. A landing at -8 does nothing, one at -10 hurts.
    /// </summary>
    private const float MinVelocityToHardLanding = -9;

    /// <summary>Difference in height in metres from which he aims up or down.</summary>
    private const float MinDeltaToAimLift = 0.5f;

    /// <summary>Pace of a step out of the line of fire; 1 is a run.</summary>
    private const float SidestepPace = 0.45f;

    /// <summary>Metres that a leap aside carries him.</summary>
    private const float LeapLength = 2.4f;

    /// <summary>Damage per metre a second of a landing, by that speed.</summary>
    private static readonly Curve DamageLandingMultiplier = Curve.Ease(-20, 5, MinVelocityToHardLanding, 2);
    private static readonly SurfaceMaterial HighFriction = new(1), ZeroFriction = new(0);

    /// <summary>Whoever comes together has ids in a row, so that a gang has each of them.</summary>
    private static readonly FightingStyle[] Styles = [FightingStyle.Hasty, FightingStyle.Guarded, FightingStyle.Booted];
    /// <summary>
    /// Tag of the animator state that Strike compares with, beside the panic flag.
    /// </summary>
    private static readonly int PanicTag = AnimationName.Hash("Panic");

    [Inject] private BindoraContext context = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IUniversalDialer dialer = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPathfindManager pathfindManager = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private StreetVoices voices = null!;

    /// <summary>
    /// Null until Init, which is why OnGround and IsJumpAside ask with a null check and answer
    /// false before it.
    /// </summary>
    private HumanoidMovementController movementController = null!;
    private NPCFightController fightController = null!;
    /// <summary>
    /// jumpAside is a request to the next Walk. inAirFromJumper lasts from the jumper to the
    /// landing. wasInAir is what the last Walk saw, so that a landing shows as a change.
    /// </summary>
    private bool jumpAside, inAirFromJumper, wasInAir;

    /// <inheritdoc cref="NPCFightController.IsAboutToStrike"/>
    public bool IsAboutToStrike => fightController.IsAboutToStrike;

    /// <inheritdoc cref="HumanoidFightController.SecondsToHit"/>
    public float? SecondsToHit => fightController.SecondsToHit;

    /// <inheritdoc cref="NPCFightController.HasCompany"/>
    public bool HasCompany => fightController.HasCompany;

    /// <summary>
    /// Outlives the body: DeInit only clears its goal.
    /// </summary>
    public MovePathProcess Path { get; private set; } = null!;
    public NPCSteering Steering { get; private set; } = null!;
    public override Vector3? Goal => Path.MovementPoint;
    public override bool IsAtGoal => Path.IsEndPointReached(Place.Position);
    public bool OnGround => movementController?.OnGround == true;
    public bool IsJumpAside => movementController?.IsJumpAside == true;

    private Animator Animator => Presenter.GetAnimator();

    /// <summary>
    /// Needs the injected fields, so the constructor would be too early. NPCSteering has injected
    /// fields of its own, which the context fills here.
    /// </summary>
    public void PostInject()
    {
        Path = new(Owner.Status.NPCID, pathfindManager, ((Component)context).Clock);
        Steering = context.InjectDependenciesTo(new NPCSteering(Owner));
    }

    /// <summary>Creates both controllers anew: their state from before a fall would be wrong after it.</summary>
    public override void Init()
    {
        var ground = MissionLayers.Ground(World.Layers);
        movementController = new(HighFriction, ZeroFriction, ground, soundManager, dialer);
        movementController.Init(Presenter.Rigidbody, Presenter.GetMainCollider(), Animator, HumanoidMovementController.DefaultJumpPower);
        // Whoever is not police gets his style by id: 6, 7 and 8 leave 0, 1 and 2 when divided by
        // 3, hence Hasty, Guarded and Booted.
        fightController = new(dialer, ground, soundManager, explosionManager, playerManager, databaseManager, npcManager, fightTurns, voices)
        {
            IsFighterTransformer = Owner.Status.NPCInfo.IsTransformer,
            IsConstable = Owner.Status.NPCInfo.Fraction == FractionType.Police,
            // Constables arrest, and have been taught one way to do it.
            OwnStyle = Owner.Status.NPCInfo.Fraction == FractionType.Police ? FightingStyle.Plain : Styles[Owner.Status.NPCID % Styles.Length],
            Voice = PersonVoice.IsHuman(Owner.Status.NPCInfo.VocalizeHit) ? PersonVoice.Of(Owner.Status.NPCInfo, Owner.Status.VisualConfig) : null,
        };
        fightController.Init(Presenter.Rigidbody, Animator, Presenter.ID, Presenter);
        // A body lost in mid-air would otherwise leave wasInAir set, and the new one could be
        // taken for landing.
        jumpAside = inAirFromJumper = wasInAir = false;
    }

    /// <summary>
    /// Must run while he still has his body, because SetGoal reads Place. His guard is taken back
    /// from fightTurns, which is not made anew with the body.
    /// </summary>
    public override void DeInit()
    {
        fightTurns.LowerGuard(Owner.Status.NPCID);
        movementController.DeInit();
        SetGoal(null, -1);
    }

    public override void SetGoal(Vector3? point, float stopDistance) => Path.SetMovementPoint(Place.Position, point, stopDistance);

    /// <summary>Jumps to the side that leads away, else to either, but not over an edge if the other side has ground.</summary>
    public void JumpAside(Vector3 away, Action? landed)
    {
        // A positive product means that away lies to his right. Straight ahead gives 0, and so the
        // left.
        bool toRight = away == Vector3.Zero ? World.Random.Chance(0.5f) : Vector3.Dot(Place.Right, away) > 0;
        if (!Steering.HasGround(Place.Right * (toRight ? LeapLength : -LeapLength))) toRight = !toRight;
        // Looks again, since the side may just have changed. With no ground on either he stays
        // put, and landed is not kept.
        if (!Steering.HasGround(Place.Right * (toRight ? LeapLength : -LeapLength))) return;
        // This only asks for the jump. Until Walk has passed it on, jumpAside also keeps Strike
        // from claiming the step, so no blow can hold it up.
        Animator.Set(HumanoidAnimationsContainer.JumpAsideDirectionHash, toRight);
        (jumpAside, movementController.OnJumpAsideAction) = (true, landed);
    }

    /// <inheritdoc cref="NPCFightController.Cover"/>
    public void Cover() => fightController.Cover();

    /// <inheritdoc cref="NPCFightController.StrikeBack"/>
    public void StrikeBack() => fightController.StrikeBack();

    /// <inheritdoc cref="NPCFightController.AvoidKick"/>
    public bool AvoidKick() => fightController.AvoidKick();

    /// <inheritdoc cref="NPCFightController.GiveWay"/>
    public void GiveWay() => fightController.GiveWay();

    /// <summary>
    /// The flag keeps Walk from treating the landing as a hard one, however fast he comes down.
    /// </summary>
    public void StepOnJumper(Vector3 force)
    {
        movementController.ApplyAdditionalJump(force);
        inAirFromJumper = true;
    }

    public override void Step()
    {
        Path.ProcessUpdate();
        if (!Strike()) Walk();
    }

    /// <summary>
    /// True when the fight controller has used this step. Otherwise the fight is stopped first, and
    /// Approach follows if he is able and holds a melee weapon.
    /// </summary>
    private bool Strike()
    {
        // Either sign is enough, so he does not strike while the panic clip still plays after the
        // flag has dropped.
        bool isPanicking = Animator.GetFlag(HumanoidAnimationsContainer.PanicStateHash) || Animator.State().TagHash == PanicTag;
        bool isAble = OnGround && !isPanicking && !jumpAside && !IsJumpAside && !Owner.Status.IsNumb && !Owner.InHitState && !Owner.IsDancing;
        // He does not follow his enemy over an edge.
        bool wants = Owner.InFightState && !(fightController.IsChase && !Steering.HasGround(Place.Forward * NPCSteering.EdgeDistance));
        var weapon = Owner.Arms.CurrentWeapon as NPCMeleeWeaponInfo;
        if (isAble && weapon != null && fightController.Step(weapon, Owner.MeleeTarget, wants)) return true;
        fightController.Stop();
        if (isAble && weapon != null) fightController.Approach(weapon, Owner.MeleeTarget);
        return false;
    }

    private void Walk()
    {
        var input = Wish();
        (input.JumpAsideInput, input.JumperMovement, jumpAside) = (jumpAside, inAirFromJumper, false);
        // Read before MoveProcess, so that it is the speed he comes down with, whatever the
        // controller then does to the body.
        float fallSpeed = Presenter.Rigidbody.Velocity.Y;
        // Only the level part of the point is used, so holding him there neither lifts nor sinks
        // him.
        if (Owner.CurrentPositionPoint is { } held) movementController.SetCurrentPosition(held.WithY(Place.Position.Y));
        movementController.MoveProcess(input);

        if (wasInAir && OnGround)
        {
            // This test needs the jumper's flag, which may therefore be cleared only after it.
            if (!inAirFromJumper && fallSpeed < MinVelocityToHardLanding) LandHard(fallSpeed);
            inAirFromJumper = false;
        }

        wasInAir = !OnGround;
    }

    /// <summary>
    /// The wish stays a level vector until the end, as Steer works on one. Aiming, he faces his
    /// target and the wish is split into forward and side input; otherwise he turns to where he
    /// walks, or on the spot to what he looks at.
    /// </summary>
    private HumanoidMovementInput Wish()
    {
        var input = new HumanoidMovementInput { LookDirection = Place.Forward, MoveSpeedInfluence = 1, AimInput = Owner.IsAiming };
        var point = Path.CalculateMovementPoint(Place.Position);
        bool isOnWay = point != null && !IsAtGoal;
        float pace = input.AimInput ? 1 : Owner.ForwardInputWithoutAim * Owner.Status.NPCInfo.MovementSpeed;
        var wish = isOnWay ? Toward(point!.Value) * pace : Vector3.Zero;
        // A full step aside on top of a run would be about 1.1 long; the clamp keeps it from
        // making him faster.
        if (input.AimInput) wish = (wish + Place.Right * (Owner.SideInput * SidestepPace)).ClampLength(1);
        // Numb, he neither turns nor steers: he goes on the way he faces, as long as there is
        // ground ahead.
        if (Owner.Status.IsNumb)
            return input with { ForwardInput = isOnWay && Steering.HasGround(Place.Forward * NPCSteering.EdgeDistance) ? pace : 0 };
        // Steer moves even somebody who stands, to make room for neighbours, which would spoil a
        // dance or a held position.
        if (!Owner.IsDancing && Owner.CurrentPositionPoint == null)
        {
            float metres = isOnWay ? (point!.Value - Place.Position).Flat().Length() : 0;
            wish = Steering.Steer(wish, Path.HasPath, isFar: isOnWay && Path.IsFarToNavmeshMovepoint(Place.Position, point!.Value), metres);
        }

        var faced = Owner.IsDancing || Owner.InHitState ? null : Owner.Arms.ShootTarget?.Position ?? Owner.CurrentLookPoint;
        if (input.AimInput)
        {
            input.LookDirection = faced is { } target ? Toward(target) : Place.Forward;
            // The animation gets 10 degrees at most: a target 90 degrees aside gives 10, one 4
            // degrees aside gives 4.
            float turn = Math.Clamp(Vectors.SignedAngle(Place.Forward, input.LookDirection, Vector3.UnitY), -10, 10);
            Animator.Set(PlayerAnimationsContainer.AimTurnRightHash, turn, 0.1f, World.Clock.Delta);
            // Relies on a ShootTarget being there whenever he aims.
            input.AimVerticalAngle = VerticalAngle(Owner.Arms.ShootTarget!.Position - Place.Position);
            (input.ForwardInput, input.SideInput) = (Vector3.Dot(wish, input.LookDirection), Vector3.Cross(input.LookDirection, wish).Y);
        }
        else if (wish != Vector3.Zero) (input.LookDirection, input.ForwardInput) = (wish.Unit(), wish.Length());
        else if (faced is { } seen) (input.LookDirection, input.IsSkipAim) = (Toward(seen), true);

        return input;
    }

    /// <summary>
    /// Positive is up: a target 3 metres away and 3 higher gives 45 degrees, one 3 lower gives -45.
    /// </summary>
    private static float VerticalAngle(Vector3 way) => MathF.Abs(way.Y) > MinDeltaToAimLift ? Vectors.Angle(way.Flat(), way) * MathF.Sign(way.Y) : 0;

    /// <summary>
    /// The speed is negative, hence the minus sign in the damage: -20 gives 5 * 20 = 100, and just
    /// past -9 it is about 18.
    /// </summary>
    private void LandHard(float speed)
    {
        int id = Presenter.ID;
        dialer.Dial<IHitReceiverManager>(id).Hit(new()
        {
            OwnerId = id, OtherId = RuntimeIDUtils.UndefinedID, Damage = -DamageLandingMultiplier[speed] * speed, HitPos = Place.Position,
            HitDir = -Vector3.UnitY,
        });
        // Ordered with OrderExecute.Delay, as Walk is still in the middle of his step.
        npcManager.DropNPCToRagdoll(id, OrderExecute.Delay, Vector3.Zero, RuntimeIDUtils.UndefinedID);
    }
}
