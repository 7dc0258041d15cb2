using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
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
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.NPC;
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

    /// <summary>Metres within which people count for the picture, and degrees to either side that it shows.</summary>
    private const float CrowdDistance = 18, HalfView = 28;

    /// <summary>Directions that he compares, and metres of open ground that are worth as much as one person.</summary>
    private const int Views = 12;
    private const float OpenGround = 6;

    /// <summary>Metres that he keeps free ahead, for the telephone, and to either side, for his arms, and how fast he steps away from a wall.</summary>
    private const float RoomAhead = 1.5f, RoomAside = 0.75f, StepSpeed = 3;

    /// <summary>Half the width of that room, and metres to his right at which the telephone is held.</summary>
    private const float HalfWidth = 0.25f, PhoneAside = 0.15f;

    /// <summary>Open ground that a view must offer for each metre which the telephone lacks.</summary>
    private const float LackOfRoom = 20;

    /// <summary>What he does with his free arm, from which moment of the gesture, the face that goes with it, and how far the telephone looks down.</summary>
    private static readonly (string Arm, float From, Expression Face, float Angle)[] Poses =
    [
        ("Wave", 0, new(0.5f), 6), ("Strength", 0.5f, new(1), 4), ("Salute", 0.6f, new(0.2f), 10), ("HandUp", 0, new(0, Worry: 1), 20),
        ("Fist", 0, new(0, Anger: 1), 4), ("Hang", 0, new(-1), 14),
    ];

    private static readonly Vector3 FlashColour = new(7.5f, 6.9f, 6);

    [Inject] private ISelfieStickView selfieStickView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IInputManager inputManager = null!;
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

    /// <summary>Degrees by which he turns while he raises the stick.</summary>
    private float turnToCrowd;

    private bool screening;

    /// <summary>Whether the stick covers what he had in hand before.</summary>
    private bool coversWeapon;

    private int pose;

    protected override string AnimatorController => "people/selfie";

    private Lamp PhoneLight => field ??= Object.AddChild("Phone light").Add(new Lamp { Reach = 5 });

    private bool IsActivated => activateTimer <= 0;

    private Vector3 Eyes => Hero.Transform.Position + Vector3.UnitY * 1.5f;

    public override void PostResolved()
    {
        base.PostResolved();
        inputManager.SubscribeToInputEvent(InputType.SelfieStick, value =>
        {
            if (value == 1) Refuse();
        }, callWithLastInput: false);
    }

    public override void Play()
    {
        TakeBody();
        TakeStick();
        Hero.GetMainCollider().Material = new(1);
        (Rigidbody.Velocity, Rigidbody.UsesGravity) = (Vector3.Zero, true);
        (activateTimer, look, turn, turnRate) = (ActivateDelay, 0, 0, 0);
        turnToCrowd = FindBestView();
        commonGameView.Close();
        Panel.Close();
        selfieStickView.Clear();
        Inputs.OnPress(InputType.SelfieStick, PutAway);
        Inputs.OnPress(InputType.MiniGameEnd, PutAway);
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
            ShineFrom(lens);
            return;
        }
        turn += turnToCrowd * MathF.Min(Clock.Delta, activateTimer) / ActivateDelay;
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
        KeepRoom();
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
        PhoneLight.IsEnabled = false;
        if (coversWeapon) playerWeaponManager.Unequip(ShotSlot.Shoot);
        coversWeapon = false;
        selfieStickView.Close();
        commonGameView.Open();
        Panel.Open();
        base.Stop();
    }

    /// <summary>Lights faces with the telephone once the sun is down.</summary>
    private void ShineFrom(Vector3 lens)
    {
        float night = Numbers.InverseLerp(0.1f, -0.1f, SunPath.At(World.Picture.Hour).Y);
        (PhoneLight.IsEnabled, PhoneLight.Colour, PhoneLight.Transform.Position) = (night > 0, FlashColour * night, lens);
    }

    /// <summary>Answers the key where he swims, drives, flies or lies. On his feet he answers it himself.</summary>
    private void Refuse()
    {
        if (!commonGameView.IsActive() || currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor or ISelfieStickPlayerActor) return;
        commonGameUIController.CreateInGameLocalisationMessage("SelfieNeedsRest", MessageType.Undefined);
    }

    /// <summary>Turns him by the look input. A mouse turns him by exactly what the hand does; after a stick or a finger the turn dies away.</summary>
    private void FollowLook()
    {
        float step = CameraManager.StepOf(Clock);
        bool coasts = look == 0 && World.Input.LastDevice != Device.Keyboard;
        turnRate = coasts ? Numbers.Lerp(turnRate, 0, step * RotateSmoothFadeSpeed) : float.RadiansToDegrees(-look * Camera.GetSpeedMultiplier());
        turn += turnRate * step;
    }

    /// <summary>Finds the turn after which he has the most people behind him, and else the most open street.</summary>
    private float FindBestView()
    {
        var (place, physics) = (Hero.Transform, World.Physics);
        var (eyes, walls) = (Eyes, MissionLayers.Cover(World.Layers));
        List<NPCTarget> people = [];
        pedestrianManager.FillNPCTargetsList(people);
        people.RemoveAll(one => one.Transform is not { } body || Vector3.Distance(body.Position, eyes) > CrowdDistance
            || physics.IsBlocked(eyes, body.Position + Vector3.UnitY * 1.5f, walls));
        var (best, most) = (0f, float.NegativeInfinity);
        for (int i = 0; i < Views; i++)
        {
            float angle = Numbers.TurnBetween(0, i * 360f / Views);
            var back = Vector3.Transform(-place.Forward.Flat().Unit(), Rotations.Yaw(angle));
            var wall = physics.Ray(eyes, back, CrowdDistance, walls);
            float worth = people.Count(one => Vectors.Angle((one.Transform!.Position - eyes).Flat(), back) < HalfView)
                + ((wall.Found ? Vector3.Distance(wall.Point, eyes) : CrowdDistance) - PhoneAway(-back).Length() * LackOfRoom) / OpenGround;
            // Of two that are alike he takes the one for which he turns less.
            if (worth - MathF.Abs(angle) / 1000 is var value && value > most) (best, most) = (angle, value);
        }
        return best;
    }

    /// <summary>Steps away from walls that are too near for the stick or his arms, but over no edge.</summary>
    private void KeepRoom()
    {
        var (ahead, right) = (Hero.Transform.Forward, Hero.Transform.Right);
        var away = PhoneAway(ahead) + Away(Eyes, right, RoomAside) + Away(Eyes, -right, RoomAside);
        bool hasGround = World.Physics.Ray(Eyes + away.Unit() * 0.5f, -Vector3.UnitY, 2, MissionLayers.Cover(World.Layers)).Found;
        var step = hasGround ? away.Unit() * MathF.Min(StepSpeed, away.Length() / Clock.Delta) : Vector3.Zero;
        Rigidbody.Velocity = step with { Y = Rigidbody.Velocity.Y };
    }

    private Vector3 PhoneAway(Vector3 ahead) => Away(Eyes + Vector3.Cross(Vector3.UnitY, ahead) * PhoneAside, ahead, RoomAhead);

    /// <summary>The way off whatever stands too near in one direction, be it as thin as the post of a porch.</summary>
    private Vector3 Away(Vector3 from, Vector3 way, float room)
        => World.Physics.Sweep(Probe.Sphere(from, HalfWidth), way, room - HalfWidth, MissionLayers.Cover(World.Layers)) is { Found: true } wall
            ? wall.Normal.Flat().Unit() * (room - HalfWidth - wall.Distance) : Vector3.Zero;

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
        ScreenshotHelper.TryCaptureScreenshot(World, ShowPicture);
        yield return Wait.RealSeconds(ScreenTime);
        timeManager.Resume(this);
        if (!selfieStickView.IsActive()) selfieStickView.Open();
        screening = false;
        Strike((pose + 1) % Poses.Length);
    }

    /// <param name="file">None where it could not be saved.</param>
    private void ShowPicture(string? file)
    {
        if (IsStopped()) return;
        selfieStickView.Open();
        if (file != null) selfieStickView.ShowPicture(Image.ReadSaved(file));
        selfieStickView.Tell(file == null ? localizationManager.Translate("The picture could not be saved")
            : $"{localizationManager.Translate("Picture saved")} {ScreenshotHelper.PlaceOf(file)}");
    }
}
