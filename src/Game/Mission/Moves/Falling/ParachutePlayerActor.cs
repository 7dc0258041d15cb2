using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;

namespace Halyard.Game.Mission.Moves.Falling;

/// <summary>The control mode for gliding under a canopy, from which he can shoot, or under a wing, which needs both hands.</summary>
[Singleton]
public sealed class ParachutePlayerActor : MoveActor, IParachutePlayerActor
{
    private const float MinVelocityToRagdoll = 15, DamageCoefficient = 2, AimingSpeedShare = 0.5f, SteerDampTime = 0.2f;

    /// <summary>Least cosine of the angle between his heading and a target.</summary>
    private const float LeastFacing = 0.5f;

    /// <summary>Height in metres above his soles, and upward part of the normal, up to and from which he meets something with his feet.</summary>
    private const float KneeHeight = 0.6f, LeastUp = 0.5f;

    /// <summary>Speed in metres a second and time in seconds by which hanging on something is detected.</summary>
    private const float CaughtSpeed = 0.5f, CaughtSeconds = 1;

    /// <summary>Sink rate in metres a second from which on he rolls instead of running out his speed, and the metres that he needs for either.</summary>
    private const float RollSpeed = 4.6f, RollWay = 2, RunOutWay = 6.6f;

    /// <summary>Seconds in which the pose of the flight passes into that of the landing.</summary>
    private const float LandingBlend = 0.12f;

    /// <summary>Pitch of the wind in a calm glide, and how much it grows by with the sink rate in metres a second and with full steering.</summary>
    private const float WindPitch = 0.65f, WindBySink = 0.12f, WindBySteering = 0.2f, WindTime = 0.3f;

    /// <summary>Volume of the wind that rushes in as he folds the canopy in the air, and the seconds in which that of his fall takes over.</summary>
    private const float RushVolume = 0.75f, RushSeconds = 3;

    /// <summary>Volume of a canopy that folds, next to one that opens.</summary>
    private const float FoldingVolume = 0.4f;

    /// <summary>Input from which on the cloth is heard.</summary>
    private const float PullInput = 0.6f;

    private const string ClothSound = "Film/Cloth";

    private static readonly int ParachuteHash = AnimationName.Hash("Parachute"), GliderHash = AnimationName.Hash("Glider");

    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IFreeFallPlayerActor freeFallActor = null!;
    [Inject] private ISwimmingPlayerActor swimmingActor = null!;

    private CarriedWeapon weapon = null!;
    private ParachuteMovementController movementController = null!;
    private ParachuteViewHelper? parachuteViewHelper;
    private ParachuteSupportInfo parachuteInfo = null!;
    private int ambientHash, engineHash;
    private float caughtTime, windPitch, windVolume;
    private Vector2 pulled;

    public override string Tip => TipType.Glide;

    protected override string AnimatorController => CarriedMachine;

    private bool IsGlider => parachuteInfo.ParachuteType == ParachuteControlType.Glider;

    private bool IsAiming => weapon.NeedAim && (Inputs.IsHeld(InputType.Aim) || weapon.IsFiring);

    public override void PostResolved()
    {
        base.PostResolved();
        weapon = Context.InjectDependenciesTo(new CarriedWeapon { TurnAngleLimit = 90, Allows = _ => !IsGlider });
    }

    public ParachuteSupportInfo? GetCurrentParachute() => slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) as ParachuteSupportInfo;

    public override void Play()
    {
        if (GetCurrentParachute() is not { } worn)
        {
            freeFallActor.Play();
            return;
        }
        parachuteInfo = worn;
        TakeBody();
        Animator.Restart();
        Animator.Set(ParachuteHash, true);
        Animator.Set(GliderHash, IsGlider);
        Rigidbody.UsesGravity = false;
        movementController = new(Rigidbody, worn, Ground, new(Player.GetWallLayerMask(), Except: Hero.Object));
        (caughtTime, windPitch, windVolume, pulled) = (0, WindPitch, WindInEars.VolumeAt(Rigidbody.Velocity.Length()), Vector2.Zero);
        (parachuteViewHelper ??= Hero.Object.Add(new ParachuteViewHelper(Hero))).Open();
        weapon.Start(Hero);
        Follow(CameraBehaviourNames.ParachuteCameraName, FreeFallConfigType.Default);

        Inputs.FollowMove();
        Inputs.FollowButton(InputType.Aim, evenIfDownAlready: true);
        Inputs.OnPress(InputType.WrapUpParachute, SetupDefaultActor);
        ShowControls(RightControlPanelType.Parachute);
        Panel.ToggleWrapUpParachuteButton(true);
        (ambientHash, engineHash) = (Sound(worn.AmbientSound), Sound(worn.EngineSound));
        Sound(worn.OpenSound);
        Statistics.SendSimpleEvent(GameStatisticsType.UseParachute, 1);
    }

    public override void ProcessUpdate()
    {
        Camera.SetConfig(IsAiming ? FreeFallConfigType.Shooting : weapon.HasRangeWeapon ? FreeFallConfigType.Armed : FreeFallConfigType.Default);
        bool canShoot = IsCanShoot() && weapon.HasRangeWeapon;
        Panel.ToggleCrosshair(canShoot);
        Panel.ChangeRightControlPanel(canShoot ? RightControlPanelType.Parachute : RightControlPanelType.Ragdoll);
        weapon.Process(IsAiming);
    }

    public override void ProcessFixedUpdate()
    {
        caughtTime = Rigidbody.Velocity.Length() < CaughtSpeed ? caughtTime + Clock.Delta : 0;
        movementController.SlowDownParachute(IsAiming ? AimingSpeedShare : 1);
        movementController.MoveProcess(Inputs.Move, Camera.GetLookDirection());
        Animator.Set(PlayerAnimationsContainer.SideInputHash, Inputs.Move.X, SteerDampTime, Clock.Delta);
        Animator.Set(PlayerAnimationsContainer.ForwardInputHash, Inputs.Move.Y, SteerDampTime, Clock.Delta);
        parachuteViewHelper!.Steering = Inputs.Move;
        Blow();
        if (IsInDeepWater) HandOverAtSpeed(swimmingActor);
        else if (movementController.IsOnGround) Land();
        else if (caughtTime > CaughtSeconds) SetupDefaultActor();
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex == 0) weapon.Pose();
    }

    public override bool IsCanShoot() => !IsGlider && Vector3.Dot(Camera.GetGameCameraForward().Flat().Unit(), Hero.Transform.Forward) > LeastFacing;

    public override void ApplyWeapon(IWeapon? weapon) => this.weapon.Apply(weapon);

    public override void OnRedressFinished()
    {
        if (GetCurrentParachute() != parachuteInfo) HandOverAtSpeed(freeFallActor);
    }

    public override void PlayerStepOnJumper(Vector3 force)
    {
        SetupDefaultActor();
        OnFoot.PlayerStepOnJumper(force);
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        float speed = collision.RelativeVelocity.Length();
        if (IsStopped() || speed < MinVelocityToRagdoll || IsUnderfoot(collision)) return;
        PlayerActorUtils.Hurt(Player, speed * DamageCoefficient, DamageType.Simple, Feet, -Vector3.UnitY);
        ThrowToRagdoll();
    }

    /// <summary>Whether he has come down on something: the edge of a car's roof is ground to him, on which he lands in the next moment.</summary>
    private bool IsUnderfoot(in Contact collision)
    {
        var (point, normal) = VehicleUtils.GetCollisionHitEffectCoords(collision);
        return normal.Y > LeastUp || point.Y < Feet.Y + KneeHeight;
    }

    protected override void Stop()
    {
        parachuteViewHelper!.RunWrapupAnimation();
        weapon.Stop();
        Rigidbody.Velocity = Vector3.Zero;
        Panel.ToggleWrapUpParachuteButton(false);
        EndWind();
        Sounds.Stop(engineHash);
        Sounds.SetVolume(Sound(parachuteInfo.OpenSound), FoldingVolume);
        base.Stop();
    }

    /// <summary>The wind follows his speed, and the cloth cracks when he pulls at it.</summary>
    private void Blow()
    {
        float wish = WindPitch + WindBySink * -Rigidbody.Velocity.Y + WindBySteering * MathF.Abs(Inputs.Move.X);
        float change = Numbers.Approach(WindTime, Clock.Delta);
        windPitch = Numbers.Lerp(windPitch, wish, change);
        windVolume = Numbers.Lerp(windVolume, WindInEars.VolumeAt(Rigidbody.Velocity.Length()), change);
        Sounds.SetParams(ambientHash, windVolume, windPitch);
        if (Vector2.Distance(Inputs.Move, pulled) < PullInput) return;
        if (Inputs.Move.Length() > PullInput) Sounds.Play(ClothSound, Hero.Transform, 0);
        pulled = Inputs.Move;
    }

    private void EndWind()
    {
        if (movementController.IsOnGround || IsInDeepWater)
        {
            Sounds.Stop(ambientHash);
            return;
        }
        Sounds.SetParams(ambientHash, RushVolume, 1);
        Sounds.CrossfadeTo(ambientHash, "", RushSeconds);
    }

    /// <summary>Runs out his speed, or rolls where he comes down hard or has no room; the canopy stays behind.</summary>
    private void Land()
    {
        bool rolls = -Rigidbody.Velocity.Y > RollSpeed || !HasRoomToRun();
        SetupDefaultActor();
        // He stands on the ground only now.
        parachuteViewHelper!.LayDown(rolls ? RollWay : RunOutWay, IsGlider);
        Animator.Release(PlayerAnimationsContainer.ResetHash);
        Animator.Play(rolls ? "LandRolling" : "RunOut", over: LandingBlend);
    }

    private bool HasRoomToRun()
    {
        Vector3 chest = Feet + Vector3.UnitY, end = chest + Hero.Transform.Forward * RunOutWay;
        return !World.Physics.IsBlocked(chest, end, Ground) && World.Physics.Ray(end, -Vector3.UnitY, 2, Ground).Found;
    }

    private int Sound(Key<SoundInfo> sound) => sound.IsNone ? -1 : Sounds.Play(sound.Name, Hero.Transform, 0);
}
