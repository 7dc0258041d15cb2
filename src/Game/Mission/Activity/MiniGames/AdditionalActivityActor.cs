using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Activity.MiniGames;

/// <summary>
/// The base of mini-games' control modes. A game sets itself up in <see cref="BeginGame"/>, cleans up in <see cref="PlayerActor.Stop"/>, and ends
/// through <see cref="FinishGame"/> or <see cref="FailGame"/>, as does whatever interrupts it.
/// </summary>
public abstract class AdditionalActivityActor<TObject, TSettings> : PlayerActor, IAdditionalActivityActor, IAvailableToDefaultActor, IPostResolved
    where TObject : class, IAdditionalActivityObject where TSettings : class, IAdditionalActivityParameters
{
    private readonly EventController<ActivityActorFinishEvent, ActivityActorFinishData> eventController = new();

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;

    EventController<ActivityActorFinishEvent, ActivityActorFinishData> IEventController<ActivityActorFinishEvent, ActivityActorFinishData>.Events
        => eventController;

    private double startTime;

    protected TObject ActivityObject { get; private set; } = null!;

    protected TSettings Settings { get; private set; } = null!;

    protected int Score { get; set; }

    protected ComplexPlayerPresenter Hero { get; private set; } = null!;

    protected ActorInputs Inputs { get; private set; } = null!;

    protected IPlayerManager Player => playerManager;

    protected IPedestrianManager Crowd => pedestrianManager;

    protected IRagdollPlayerActor Ragdoll => ragdollPlayerActor;

    protected ISoundManager Sounds => soundManager;

    protected ICameraManager Camera => cameraManager;

    public virtual void PostResolved() => Inputs = new(inputManager);

    public bool Validate(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters)
        => activityObject is TObject && parameters is TSettings;

    public sealed override void Play() => throw new NotSupportedException($"{this} needs a place.");

    public void Play(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters)
    {
        if (!Validate(activityObject, parameters)) throw new ArgumentException("Wrong type", $"{parameters}");
        (ActivityObject, Settings, Score) = ((TObject)activityObject, (TSettings)parameters, 0);
        startTime = Clock.Now;
        Begin(currentActorProcessor);
        BeginGame();
    }

    /// <summary>Puts the camera where it sees the game.</summary>
    /// <param name="mode">The name of a camera that the player can't turn all the way round.</param>
    /// <param name="view">The direction in which it looks.</param>
    /// <param name="movesThere">Whether it travels there, or cuts.</param>
    protected void WatchHero(string mode, Vector3 view, bool movesThere = false)
    {
        cameraManager.SetMode(mode);
        (cameraManager.GetCurrentMode() as HardControlThirdPersonCameraBehaviour)?.LookOnDirection(view);
        cameraManager.SetFollowTarget(Hero.Transform, isInterpolateCameraPosition: movesThere);
    }

    /// <summary>Sets the game up. The hero stands still and upright by now.</summary>
    protected virtual void BeginGame()
    {
        Hero = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        Hero.GetAnimator().MovesBody = false;
        Hero.GetAnimator().Set(PlayerAnimationsContainer.HasWeaponHash, false);
        Hero.NavMeshAgent.IsEnabled = false;
        var body = Hero.Rigidbody;
        (body.IsKinematic, body.UsesGravity, body.Freeze, body.Velocity) = (false, true, Freeze.RotationX | Freeze.RotationZ, Vector3.Zero);
        playerManager.ResetReduceDamageConfig();
    }

    protected void FinishGame()
    {
        if (!IsStopped()) End(isWon: true, isThrown: false);
    }

    /// <param name="isThrown">He was knocked out of it; else the player gave up or was called away.</param>
    protected void FailGame(bool isThrown)
    {
        if (!IsStopped()) End(isWon: false, isThrown);
    }

    /// <summary>Starts the control mode that follows.</summary>
    protected virtual void HandOn(bool isWon, bool isThrown) => defaultPlayerActor.Play();

    /// <summary>Tells the running quest.</summary>
    protected virtual void Report(IQuestAction quest, bool isWon) => quest.FinishMiniGame(isWon, Score);

    protected override void Stop()
    {
        Inputs.StopListening();
        Hero.Rigidbody.IsKinematic = false;
        base.Stop();
    }

    /// <summary>Ends the game; every way out goes through here. Listeners find the next control mode running and the HUD as it was.</summary>
    private void End(bool isWon, bool isThrown)
    {
        Stop();
        soundManager.Play(isWon ? SoundType.QuestComplete : SoundType.QuestFail, 0);
        HandOn(isWon, isThrown);
        eventController.RaiseEvent<ActivityActorFinishEvent>(new(ActivityObject, isWon, Score, startTime));
        Report(questReceiver.GetActionReceiver(), isWon);
    }

    public override bool IsCanRegenStamina() => false;

    public override bool IsCanRegenBreath() => false;

    // What interrupts a game.

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        base.PlayerHit(damage, damageType, hitPos, hitDir);
        FailGame(isThrown: true);
    }

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        FailGame(isThrown: true);
        currentActorProcessor.GetCurrentActor().PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    /// <summary>Ends the game when the hero dies; a quest that it belongs to hears of it by itself.</summary>
    public override void PlayerDie() => HandOver(ragdollPlayerActor);

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        FailGame(isThrown: false);
        return currentActorProcessor.GetCurrentActor().TeleportPlayer(pos, rot, isForceTeleport);
    }

    public void SetupDefaultActor() => FailGame(isThrown: false);

    public override void OnQuestRestart() => FailGame(isThrown: false);
}
