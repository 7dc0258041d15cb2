/*
 * Keeps a flying person in the air and steers him toward a goal without a path. Init builds the
 * movement controller on his body and starts the jets; DeInit stops both and drops the goal, so
 * Step may run only between the two. Each Step turns the goal, a wall sweep, the wanted height and
 * the current dodge into one input for the movement controller, which moves the body. The dodge
 * comes from CheckStrafe, which runs at its own slower pace and leaves its result in
 * strafeDirection for the steps between.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>Flies a person with a jetpack: he keeps his height, avoids obstacles, and dodges when the hero fires at anybody.</summary>
internal sealed class NPCFlight(NPCController owner) : NPCLocomotion(owner)
{
    /// <summary>Metres above the ground or above his goal, and around the goal within which he has arrived.</summary>
    private const float FlyHeight = 5;

    /// <summary>Share of the full climb for each metre that he is too low.</summary>
    private const float ClimbPerMetre = 0.25f;

    /// <summary>Metres ahead at which he begins to climb over a wall, and below him at which he gives up looking for ground.</summary>
    private const float WallDistance = 5, DeepestGround = 200;

    /// <summary>
    /// A dodge is measured in checks: a check takes StrafeLengthDelta off StrafeLength, so 0.5 goes
    /// to 0.3, 0.1 and -0.1, and the next check without a threat ends it.
    /// </summary>
    private const float StrafePeriod = 1, StrafeLength = 0.5f, StrafeLengthDelta = 0.2f, FocusDistance = 40;

    /// <summary>
    /// SprintSpeed doubles as the distance in metres that must be free ahead before he sprints.
    /// </summary>
    private static readonly FlyParameters Parameters = new(NormalSpeed: 7, SprintSpeed: 55, FlyAcceleration: 8);
    private static readonly int FlyingHash = AnimationName.Hash("Flying");

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    /// <summary>
    /// Kept so that DeInit can stop the very effect that Init started.
    /// </summary>
    private readonly ParentedVFXParameters jets = new();
    private FlyHumanoidMovementController flyMovementController = null!;
    private SlowUpdateProc strafeCheck = null!;
    private Vector3? targetPosition;
    private StrafeDirection strafeDirection;
    private float strafeLength;

    public override Vector3? Goal => targetPosition;
    /// <summary>
    /// Measured on the level, as he hovers above the goal. Without a goal it is false.
    /// </summary>
    public override bool IsAtGoal => targetPosition is { } goal && (goal - Place.Position).Flat().Length() <= FlyHeight;

    public override void Init()
    {
        flyMovementController = new(Parameters, soundManager);
        flyMovementController.Init(Presenter.Rigidbody, Presenter.GetAnimator());
        strafeCheck = new(CheckStrafe, StrafePeriod);
        Presenter.GetAnimator().Set(FlyingHash, true);
        jets.Set("Other/JetpackFlame", Presenter.GetBoneTransform(HumanBone.Chest), new(0, -0.24f, -0.19f));
        vfxManager.PlayEffect(jets);
    }

    public override void DeInit()
    {
        vfxManager.StopEffect(jets);
        flyMovementController.DeInit();
        targetPosition = null;
    }

    /// <summary>
    /// The stop distance has no effect in the air; IsAtGoal goes by FlyHeight.
    /// </summary>
    public override void SetGoal(Vector3? point, float stopDistance) => targetPosition = point;

    public override void Step()
    {
        strafeCheck.ProceedOnFixedUpdate();
        var way = targetPosition is { } goal && !IsAtGoal ? Toward(goal) : Vector3.Zero;
        bool isWalled = way != Vector3.Zero && IsBlocked(way, WallDistance);
        var faced = Owner.Arms.ShootTarget?.Position ?? Owner.CurrentLookPoint;
        // Chosen before a wall clears the way, so he goes on facing where he wants to go while he
        // climbs.
        var look = faced is { } point ? Toward(point) : way != Vector3.Zero ? way : Place.Forward.Flat().Unit();
        if (isWalled) way = Vector3.Zero;
        float dodge = Owner.SideInput + strafeDirection switch { StrafeDirection.Right => 1, StrafeDirection.Left => -1, _ => 0 };
        flyMovementController.MoveProcess(new()
        {
            // He leans into any forward input, and sinks along a look that points down, so both are kept plain.
            ForwardInput = MathF.Max(0, Vector3.Dot(way, look)),
            SideInput = Math.Clamp(Vector3.Cross(look, way).Y + dodge, -1, 1),
            SprintInput = Owner.SprintInputWithoutAim && !Owner.IsAiming && way != Vector3.Zero && !IsBlocked(way, Parameters.SprintSpeed),
            LookDirection = look,
            NeedRotate = !Owner.Status.IsNumb,
            UpInput = isWalled ? 0.6f : Math.Clamp((WantedHeight() - Place.Position.Y) * ClimbPerMetre, -0.6f, 1),
            AimInput = Owner.IsAiming,
        });
    }

    /// <summary>
    /// The sphere gives him width; a ray would slip through gaps too narrow for his body.
    /// </summary>
    private bool IsBlocked(Vector3 way, float metres)
        => World.Physics.Sweep(Probe.Sphere(Place.Position + Vector3.UnitY * 0.3f, 0.6f), way, metres, MissionLayers.Ground(World.Layers)).Found;

    /// <summary>
    /// The higher of floor and target counts, and a shoot target goes before the goal: ground at 2
    /// and a goal at 12 give 17. Step climbs by the difference, at half strength when he is 2
    /// metres too low and in full from 4.
    /// </summary>
    private float WantedHeight()
    {
        var position = Place.Position;
        var ground = World.Physics.Ray(position + Vector3.UnitY * 0.5f, -Vector3.UnitY, DeepestGround, MissionLayers.Ground(World.Layers));
        // With no ground in reach the floor is put FlyHeight below him, so without a higher target
        // he holds his height.
        float floor = ground.Found ? ground.Point.Y : position.Y - FlyHeight;
        // Over water his height counts from the surface, not from the ground beneath it.
        if (waterManager.IsInWater(position.WithY(floor + 0.1f), out float surface)) floor = surface;
        return MathF.Max(floor, (Owner.Arms.ShootTarget?.Position ?? targetPosition)?.Y ?? floor) + FlyHeight;
    }

    /// <summary>
    /// StrafeChance is rolled only once the last dodge has run out. While the hero keeps firing at
    /// somebody, each check renews the length and keeps the side. When he stops attacking, the next
    /// check ends the dodge at once.
    /// </summary>
    private void CheckStrafe()
    {
        if (!playerManager.IsAttacking()) strafeDirection = StrafeDirection.None;
        else if (npcManager.IsContainsParentId(cameraManager.GetCameraFocus(FocusDistance).HitId))
        {
            float chance = Owner.Status.NPCInfo.StrafeChance;
            if (chance <= 0 || (strafeLength <= 0 && !World.Random.Chance(chance))) return;
            if (strafeDirection == StrafeDirection.None) strafeDirection = World.Random.Chance(0.5f) ? StrafeDirection.Right : StrafeDirection.Left;
            strafeLength = StrafeLength;
        }
        else if (strafeLength < 0) strafeDirection = StrafeDirection.None;

        strafeLength -= StrafeLengthDelta;
    }
}
