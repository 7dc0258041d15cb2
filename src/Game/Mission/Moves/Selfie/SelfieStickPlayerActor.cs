using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Moves.Selfie;

/// <summary>
/// The control mode for selfies. The look input turns him, and the trigger takes a picture. He takes the stick in hand by himself, and puts it back.
/// </summary>
[Singleton]
public sealed class SelfieStickPlayerActor : MoveActor, ISelfieStickPlayerActor, ITimeScaleChanger
{
    /// <summary>Real seconds for which the game holds the picture.</summary>
    private const float ScreenTime = 0.75f;

    private const float ActivateDelay = 0.25f, RotateSmoothFadeSpeed = 5, PoseSeconds = 0.3f;

    /// <summary>What he does with his free arm, from which moment of the gesture, the face that goes with it, and how far the telephone looks down.</summary>
    private static readonly (string Arm, float From, Expression Face, float Angle)[] Poses =
    [
        ("Wave", 0, new(0.5f), 6), ("Strength", 0.5f, new(1), 4), ("Salute", 0.6f, new(0.2f), 10), ("HandUp", 0, new(0, Worry: 1), 20),
        ("Fist", 0, new(0, Anger: 1), 4), ("Hang", 0, new(-1), 14),
    ];

    [Inject] private ISelfieStickView selfieStickView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ITimeScaleManager timeManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;

    private float activateTimer;
    private float look;

    /// <summary>Remaining angle in degrees, and the last angular speed in degrees a second.</summary>
    private float turn, turnRate;

    private bool screening;

    /// <summary>Whether the stick covers what he had in hand before.</summary>
    private bool coversWeapon;

    private int pose;

    protected override string AnimatorController => "people/selfie";

    private bool IsActivated => activateTimer <= 0;

    public override void Play()
    {
        TakeBody();
        TakeStick();
        Hero.GetMainCollider().Material = new(1);
        (Rigidbody.Velocity, Rigidbody.UsesGravity) = (Vector3.Zero, true);
        (activateTimer, look, turn, turnRate) = (ActivateDelay, 0, 0, 0);
        commonGameView.Close();
        Panel.Close();
        selfieStickView.Tell("");
        Inputs.OnPress(InputType.SelfieStick, PutAway);
        Inputs.OnPress(InputType.DoSelfie, TakePicture);
        Inputs.OnPress(InputType.Jump, ChangePose);
        Inputs.OnChange(InputType.Horizontal, value => look = value);
    }

    public override void ProcessUpdate()
    {
        if (IsActivated)
        {
            FollowLook();
            // He and whoever is in the picture look into the telephone.
            var lens = Camera.GetGameCameraTransform().Position;
            Animator.Life?.Focus = lens;
            pedestrianManager.PoseFor(lens);
            return;
        }
        activateTimer -= Clock.Delta;
        if (!IsActivated) return;
        Camera.SetMode(CameraBehaviourNames.SelfieStickCameraName);
        // The camera is nearer than those for which he fades.
        Camera.SetFollowTarget(Hero.GetCameraTarget(), isInterpolateCameraPosition: false);
        Strike(0);
        selfieStickView.Open();
    }

    public override void ProcessFixedUpdate()
    {
        Hero.Transform.Turn(Vector3.UnitY, turn);
        turn = 0;
        if (IsInDeepWater) SetupDefaultActor();
    }

    public override bool IsOnGround() => true;

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision) => FallIfKnocked(otherID, collision);

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        if (IsStopped()) return;
        PutAwayAtOnce();
        OnFoot.PlayerHit(damage, damageType, hitPos, hitDir);
    }

    protected override void Stop()
    {
        StopRoutines();
        if (screening) timeManager.Resume(this);
        screening = false;
        if (Animator.Life is { } life) (life.Expression, life.Focus) = (default, null);
        pedestrianManager.PoseFor(null);
        if (coversWeapon) playerWeaponManager.Unequip(ShotSlot.Shoot);
        coversWeapon = false;
        selfieStickView.Close();
        commonGameView.Open();
        Panel.Open();
        base.Stop();
    }

    /// <summary>Turns him by the look input. A mouse turns him by exactly what the hand does; after a stick or a finger the turn dies away.</summary>
    private void FollowLook()
    {
        float step = CameraManager.StepOf(Clock);
        bool coasts = look == 0 && World.Input.LastDevice != Device.Keyboard;
        turnRate = coasts ? Numbers.Lerp(turnRate, 0, step * RotateSmoothFadeSpeed) : float.RadiansToDegrees(-look * Camera.GetSpeedMultiplier());
        turn += turnRate * step;
    }

    private void TakeStick()
    {
        if (PlayerActorUtils.IsSelfieStick(playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot))) return;
        if (PlayerActorUtils.FindSelfieStick(databaseManager, storageManager) is not { } stick) return;
        playerWeaponManager.Equip(stick, ShotSlot.Shoot, cover: true);
        coversWeapon = true;
        Hero.ShowWeapon(true);
    }

    private void ChangePose()
    {
        if (IsActivated && !screening) Strike((pose + 1) % Poses.Length);
    }

    /// <summary>Another pose for the next picture.</summary>
    private void Strike(int newPose)
    {
        pose = newPose;
        var (arm, from, face, angle) = Poses[pose];
        Animator.Play(arm, Animator.FindLayer("LeftArm"), PoseSeconds, from);
        Animator.Life?.Expression = face;
        (Camera.GetCurrentMode() as SelfieStickCameraBehaviour)?.Angle = angle;
    }

    private void PutAway()
    {
        if (IsActivated) PutAwayAtOnce();
    }

    private void PutAwayAtOnce()
    {
        SetupDefaultActor();
        Camera.ResetCameraToDefaultPosition();
    }

    private void TakePicture()
    {
        if (IsActivated && !screening) StartRoutine(Screen());
    }

    private IEnumerator<Wait> Screen()
    {
        screening = true;
        timeManager.Pause(this);
        selfieStickView.Close();
        Sounds.PlayOneShotUI(SoundType.Shutter);
        yield return Wait.EndOfFrame;
        ScreenshotHelper.TryCaptureScreenshot(World, file => selfieStickView.Tell(
            file == null ? localizationManager.Translate("The picture could not be saved")
                : $"{localizationManager.Translate("Picture saved")}  {ScreenshotHelper.PlaceOf(file)}"));
        yield return Wait.RealSeconds(ScreenTime);
        timeManager.Resume(this);
        selfieStickView.Open();
        screening = false;
        Strike((pose + 1) % Poses.Length);
    }
}
