using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Mission.Forms;

/// <summary>
/// The control mode for a transformation. A <see cref="TransformationPresenter"/> replaces the hero meanwhile and keeps his velocity; his own body is
/// attached to it, invisible. At the end of the animation the next control mode takes over.
/// </summary>
[Singleton]
public sealed class TransformerTransitionActor : PlayerActor, ITransformerTransitionActor, IForceChangeTransformerState, IAvailableToDefaultActor, IPostResolved
{
    /// <summary>Longest change in seconds, whatever his animation does.</summary>
    private const double MostSeconds = 5;

    /// <summary>
    /// Metres a second upwards for one who is under way: he changes in the air, and lands on wheels or feet when the last panel falls into place.
    /// </summary>
    private const float Leap = 5.4f;

    /// <summary>Metres a second at which he leaps as high as he will.</summary>
    private const float FullLeapSpeed = 5;

    /// <summary>Seconds in which he steps aside to where there is room.</summary>
    private const float StepSeconds = 0.7f;

    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IDrivingActor[] drivingActors = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private VehicleDepot vehicleDepot = null!;

    private ChangingArchetypeInfo form = null!;
    private TransformationPresenter change = null!;
    private HeavyFeet feet = null!;
    private SceneObject? home;
    private double latestEnd;
    private float fallSpeed;

    /// <summary>The velocity with which he steps aside, and when he is there.</summary>
    private (Vector3 Velocity, double End) aside;
    private int sound = -1;
    private float? soundStopped;

    public TransformerState TransformerState => form is not TransformerArchetypeInfo ? TransformerState.None
        : change.IsToVehicle ? TransformerState.TransformationToVehicle : TransformerState.TransformationToRobot;

    private ComplexPlayerPresenter Hero => (ComplexPlayerPresenter)Presenter!;

    public void PostResolved()
    {
        feet = context.InjectDependenciesTo(new HeavyFeet(Clock));
        foreach (var info in databaseManager.GetAllInfoByType<ChangingArchetypeInfo>()) World.Preload.Machines(info.TransitionAnimator);
    }

    public override void Play() => throw new NotSupportedException("There must be a shape to change into.");

    public void Play(bool closes, Vector3 velocity, Vector3 angularVelocity, Vector3 step = default)
    {
        form = (ChangingArchetypeInfo)playerManager.GetArchetype();
        Begin(currentActorProcessor);
        var body = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        change = poolManager.GetFromPool<TransformationPresenter>(TemplateOf(form), body.Transform.Position, body.Transform.Rotation);
        change.Begin(playerManager.GetPlayerID(), toVehicle: !closes, closes && form is TransformerArchetypeInfo ? null : body.GetAnimator());
        float leap = Leap * MathF.Min(1, velocity.Flat().Length() / FullLeapSpeed);
        // A submarine must not jump out of the water that it needs.
        float rise = BecomesSubmarine(closes) ? MathF.Min(velocity.Y, 0) : MathF.Max(velocity.Y, leap);
        aside = (step / StepSeconds, Clock.Now + StepSeconds);
        change.Throw(velocity.WithY(rise) + aside.Velocity, angularVelocity, SizeAfter(closes), body.Rigidbody.Mass);
        fallSpeed = 0;
        ModelUtils.TogglePlayerComponentsOnPresenter(body, enable: false, toggleModel: true);
        body.Rigidbody.IsEnabled = false;
        home = body.Object.Parent;
        body.Object.SetParent(change.Object);

        // The camera moves back in time for a larger body.
        if (!closes && form is TransformerArchetypeInfo robot) cameraManager.FollowVehicle(databaseManager.GetInfo(robot.VehicleName), change.Transform, glides: true);
        else
        {
            var larger = form is MutantArchetypeInfo mutant && closes ? databaseManager.GetInfo(mutant.NextArchetypeName) : form;
            cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, larger.NoAimCameraConfigName);
            cameraManager.SetFollowTarget(change.Transform, isInterpolateCameraPosition: true);
        }
        (latestEnd, soundStopped) = (Clock.Now + MostSeconds, null);
        sound = form.TransformationSound.IsNone ? -1 : soundManager.Play(form.TransformationSound.Name, change.Transform, 0);
    }

    public override void ProcessFixedUpdate()
    {
        float speed = -change.Body.Velocity.Y;
        if (fallSpeed > 1 && speed < fallSpeed / 2) feet.Land(change.Transform.Position, fallSpeed);
        fallSpeed = speed;
        if (aside.Velocity != Vector3.Zero && Clock.Now >= aside.End) EndStep();
    }

    public override void ProcessUpdate()
    {
        if (!change.HasArrived && Clock.Now < latestEnd) return;
        var (velocity, angularVelocity) = (change.Body.Velocity, change.Body.AngularVelocity);
        Stop();
        if (form is TransformerArchetypeInfo robot && change.IsToVehicle) BecomeVehicle(robot, velocity, angularVelocity);
        else
        {
            playerManager.NextArchetypeForm();
            defaultPlayerActor.Play(velocity);
        }
    }

    /// <summary>Pauses the sound of the change with the game.</summary>
    public override void ProcessLateUpdate()
    {
        if (IsStopped() || timeScaleManager.IsPause() == (soundStopped != null)) return;
        if (soundStopped is { } time)
        {
            soundStopped = null;
            sound = soundManager.Play(form.TransformationSound.Name, change.Transform, 0);
            soundManager.SetPlayTime(sound, time);
        }
        else if (soundManager.IsPlaying(sound))
        {
            soundStopped = soundManager.GetPlayTime(sound);
            soundManager.Stop(sound);
        }
    }

    public void ChangeTransformerState() { }

    /// <summary>Starts the mode on foot, where he looks for room if he has grown.</summary>
    public void SetupDefaultActor()
    {
        if (TryStop()) defaultPlayerActor.Play(Vector3.Zero);
    }

    public override void OnQuestRestart() => SetupDefaultActor();

    public override void PlayerResurrect() => SetupDefaultActor();

    /// <summary>Does nothing: between two shapes the hero shows no wounds.</summary>
    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) { }

    public override void PlayerDie()
    {
        if (TryStop()) ragdollPlayerActor.Play(defaultPlayerActor, Vector3.Zero);
    }

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        if (IsStopped() || !isForceTeleport) return false;
        SetupDefaultActor();
        return defaultPlayerActor.TeleportPlayer(pos, rot, isForceTeleport);
    }

    public override Vector3 GetPlayerVelocity() => IsStopped() ? Vector3.Zero : change.Body.Velocity;

    protected override void Stop()
    {
        soundManager.Stop(sound);
        Hero.Object.SetParent(home);
        Hero.Transform.Rotation = Rotations.Look(change.Transform.Forward.Flat());
        Hero.Rigidbody.IsEnabled = true;
        ModelUtils.TogglePlayerComponentsOnPresenter(Hero, enable: true, toggleModel: true);
        change.DeInit();
        poolManager.ReturnToPool(change);
        base.Stop();
    }

    /// <summary>Takes back what the step has added to his speed, unless something has stopped him.</summary>
    private void EndStep()
    {
        var way = aside.Velocity.Unit();
        change.Body.Velocity -= way * Math.Clamp(Vector3.Dot(change.Body.Velocity, way), 0, aside.Velocity.Length());
        aside = default;
    }

    private void BecomeVehicle(TransformerArchetypeInfo robot, Vector3 velocity, Vector3 angularVelocity)
    {
        var status = vehicleDepot.Create(databaseManager.GetInfo(robot.VehicleName), Hero.Transform.Position, Hero.Transform.Rotation);
        (status.LastVelocity, status.LastAngularVelocity) = (velocity, angularVelocity);
        var driver = Array.Find(drivingActors, actor => actor.CanDrive(status)) ?? throw new InvalidOperationException($"Nobody can drive {status.Info}.");
        driver.Play(new(vehicleDepot, status, vehicleDepot.FamilyOf(status.Info).Driven), robot);
    }

    private bool BecomesSubmarine(bool closes)
        => !closes && form is TransformerArchetypeInfo robot && databaseManager.GetInfo(robot.VehicleName).Kind.IsAtHomeUnderWater;

    /// <summary>Size of the shape that he changes into.</summary>
    private Vector3 SizeAfter(bool closes)
    {
        if (form is TransformerArchetypeInfo robot && !closes) return databaseManager.GetInfo(robot.VehicleName).VehicleDimensions;
        float height = playerManager.GetModelHeight(), width = height / 3;
        return new(width, height, width);
    }

    /// <summary>Template of the body inside the parts: of man and monster the one that does not consist of them.</summary>
    private Template TemplateOf(ChangingArchetypeInfo info)
    {
        string own = databaseManager.GetInfo(info.PlayerModelName).Model;
        string bearer = info is not MutantArchetypeInfo mutant ? "" : own != info.TransitionModel ? own
            : databaseManager.GetInfo(databaseManager.GetInfo(mutant.NextArchetypeName).PlayerModelName).Model;
        return TransformationPresenter.Template(info.TransitionModel, info.TransitionAnimator, bearer);
    }
}
