/*
 * Keeps the one control mode that steers the hero and forwards updates, hits, collisions and
 * questions to it. A mode registers itself through ProcessNewActor as it starts, and the one
 * before must have stopped by then. The first is the mode on foot, started once dependencies are
 * resolved. Most questions go through Actor, which throws before that; the updates and a few
 * others read the field directly and put up with its being empty.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Actor;

/// <summary>Runs the active control mode, and passes hits and other events on to it.</summary>
[Singleton]
public sealed class CurrentActorProcessor : Component, ICurrentActorProcessor, IPlayerHittable, IIKReactable, IPostResolved
{
    private readonly EventController<PlayerActorChangeEvent, PlayerActorEventParameters> eventController = new();

    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    /// <summary>
    /// Set only by ProcessNewActor and never back to null, so a mode that has stopped stays here
    /// until the next one registers.
    /// </summary>
    private IPlayerActor? currentActor;

    EventController<PlayerActorChangeEvent, PlayerActorEventParameters>
        IEventController<PlayerActorChangeEvent, PlayerActorEventParameters>.Events => eventController;

    public string KeySituation => currentActor?.KeySituation ?? KeySituations.Foot;

    private IPlayerActor Actor => currentActor ?? throw new InvalidOperationException("No control mode has started yet.");

    public void PostResolved()
    {
        // The present body and all later ones are tied to this object before the first mode
        // starts, since a mode can change the body as it starts.
        playerManager.GetCurrentPlayerPresenter().SetIKReactable(this);
        playerManager.AddListener<PlayerPresenterChangeEvent>(news => news.PresenterParameters.NewPresenter.SetIKReactable(this),
            EventContextType.Scene);
        defaultPlayerActor.Play();
    }

    public void ProcessNewActor(IPlayerActor actor)
    {
        if (actor == null) throw new ArgumentNullException(nameof(actor), "Try set empty actor to processor");
        // Comes before the comparison below, so a mode that starts again while it still runs
        // throws as well. Whoever changes modes must therefore stop the old one first, as
        // GoToPointPlayerActor does.
        if (currentActor is { } current && !current.IsStopped())
            throw new InvalidOperationException($"The current actor must stop before it is changed. Current actor: '{current}', disturber: '{actor}'");
        // A mode that has stopped and starts again is still the current one, so listeners hear of
        // no change.
        if (actor == currentActor) return;
        currentActor = actor;
        // Raised after the field is set, so a listener that asks for the current mode gets the new
        // one. The event itself carries no data.
        eventController.RaiseEvent<PlayerActorChangeEvent>(default);
    }

    public bool GetPlayerPosition(out Vector3 position) => Actor.GetPlayerPosition(out position);

    public Quaternion GetPlayerRotation() => Actor.GetPlayerRotation();

    public Vector3 GetNPCTargetOffset() => Actor.GetNPCTargetOffset();

    public bool IsCarIDPlayer(int ID) => Actor.IsCarIDPlayer(ID);

    public bool IsCurrentActorHasVehicle() => currentActor is IPlayerActorWithVehicle;

    public bool IsCurrentActorHasVehicle([NotNullWhen(true)] out IPlayerActorWithVehicle? actor)
    {
        actor = currentActor as IPlayerActorWithVehicle;
        return actor != null;
    }

    public bool IsPlayerCarDrive() => Actor.IsPlayerVehicleDrive();

    public bool CurrentActorCanShoot() => Actor.IsCanShoot();

    public bool CurrentActorCanRegenStamina() => Actor.IsCanRegenStamina();

    public bool CurrentActorCanRegenBreath() => Actor.IsCanRegenBreath();

    public void PlayerEnterInCollision(int ownerID, int otherID, in Contact collision) => Actor.OnPlayerCollisionEnter(ownerID, otherID, collision);

    public void PlayerTriggerEnter(Collider col, CollisionSensorType sensorType) => Actor.OnPlayerTriggerEnter(col, sensorType);

    public void PlayerTriggerExit(Collider col, CollisionSensorType sensorType) => Actor.OnPlayerTriggerExit(col, sensorType);

    public bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport) => Actor.TeleportPlayer(pos, rot, isForceTeleport);

    public void PlayerStepOnJumper(Vector3 force) => Actor.PlayerStepOnJumper(force);

    public void OnRedressFinished() => currentActor?.OnRedressFinished();

    public Vector3 GetPlayerVelocity() => Actor.GetPlayerVelocity();

    public IPlayerActor GetCurrentActor() => Actor;

    /// <summary>
    /// A mode that can hand over to the one on foot does so itself; another is told to resurrect
    /// the hero. Before the first mode nothing happens.
    /// </summary>
    public void ResetActorToDefault()
    {
        if (currentActor is IAvailableToDefaultActor actor) actor.SetupDefaultActor();
        else currentActor?.PlayerResurrect();
    }

    /// <summary>
    /// A mode that has stopped is not asked, and the caller gets an empty array instead of null.
    /// </summary>
    public Collider[] GetPlayerColliders() => Actor.IsStopped() ? [] : Actor.GetPlayerColliders();

    public void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) => Actor.PlayerHit(damage, damageType, hitPos, hitDir);

    public void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
        => Actor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);

    public void PlayerDie() => Actor.PlayerDie();

    public void PlayerResurrect() => Actor.PlayerResurrect();

    public void ProcessPlayerAnimatorIK(int layerIndex) => Actor.ProcessPlayerAnimatorIK(layerIndex);

    protected override void OnFrame()
    {
        // The pause holds back this update only; the physics step and the late frame below do not
        // ask for it.
        if (!timeScaleManager.IsPause()) currentActor?.ProcessUpdate();
    }

    protected override void OnStep() => currentActor?.ProcessFixedUpdate();

    protected override void OnLateFrame() => currentActor?.ProcessLateUpdate();
}
