/*
 * Keeps what the control modes share: the presenter of the body in use, its colliders and whether
 * the mode is running. A mode calls Begin to register itself and count as running, and Take to
 * store the presenter and switch its colliders on. HandOver leads from one mode to the next: it
 * ends this one through TryStop and Stop, then calls Play on the other. The base Stop changes only
 * the flag, so presenter and colliders stay readable until the next Take.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor;

/// <summary>
/// The base of most control modes, with defaults that let the hero breathe and ignore everything else. A mode takes its body in <see cref="Play()"/>
/// and leaves it in <see cref="Stop"/>.
/// </summary>
public abstract class PlayerActor : Component, IPlayerActor
{
    private readonly List<Collider> colliders = [];
    private readonly SimpleDirectedVFXParameters blood = new(VisualEffectType.HitBlood);

    [Inject] private IVFXManager vfxManager = null!;

    private Collider[] colliderArray = [];
    /// <summary>
    /// True until Begin, so TryStop refuses a mode that was never started.
    /// </summary>
    private bool isStopped = true;

    public virtual string KeySituation => this is IPlayerActorWithVehicle ? KeySituations.Vehicle : KeySituations.Foot;

    public virtual string? Tip => null;

    protected IPlayerPresenter? Presenter { get; private set; }

    protected IVFXManager Effects => vfxManager;

    public abstract void Play();

    public bool IsStopped() => isStopped;

    public virtual void ProcessUpdate() { }

    public virtual void ProcessFixedUpdate() { }

    public virtual void ProcessLateUpdate() { }

    public virtual void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision) { }

    public virtual void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType) { }

    public virtual void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType) { }

    public virtual bool GetPlayerPosition(out Vector3 pos)
    {
        // Zero comes with false once the mode has ended, but with true while it runs without a
        // presenter.
        pos = isStopped || Presenter == null ? Vector3.Zero : Presenter.GetTransform().Position;
        return !isStopped;
    }

    public virtual Quaternion GetPlayerRotation() => Presenter?.GetTransform().Rotation ?? Quaternion.Identity;

    public virtual Vector3 GetNPCTargetOffset() => Vector3.UnitY;

    public virtual bool IsCarIDPlayer(int ID) => false;

    public virtual bool IsPlayerVehicleDrive() => false;

    public virtual bool IsCanEquip(IPlayerWeapon playerWeapon) => true;

    public virtual bool IsCanShoot() => false;

    public virtual void ApplyWeapon(IWeapon? weapon) { }

    public virtual bool IsCanRegenStamina() => true;

    public virtual bool IsCanRegenBreath() => true;

    public abstract bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport);

    public virtual void PlayerStepOnJumper(Vector3 force) { }

    public virtual void OnRedressFinished() { }

    public virtual Vector3 GetPlayerVelocity() => Presenter?.GetRigidbody()?.Velocity ?? Vector3.Zero;

    public virtual bool IsOnGround() => true;

    public virtual void OnQuestRestart() { }

    public virtual Collider[] GetPlayerColliders() => colliderArray;

    public virtual void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        if (damageType != DamageType.Bullet) return;
        // The effect points back against the hit: a direction of (0, 0, 1) gives (0, 0, -1).
        blood.Set(hitPos, -hitDir);
        vfxManager.EmitEffect(blood);
    }

    public virtual void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    public virtual void PlayerDie() { }

    public virtual void PlayerResurrect() { }

    public virtual void ProcessPlayerAnimatorIK(int layerIndex) { }

    internal void HandOver(IPlayerActor next)
    {
        // A mode that has already ended starts nothing, so a second call cannot launch another
        // mode over the one now running.
        if (TryStop()) next.Play();
    }

    /// <summary>Ends this mode so that another can start. False where it has ended already.</summary>
    internal bool TryStop()
    {
        if (IsStopped()) return false;
        // An override has to reach the base Stop, which sets the flag; otherwise the next TryStop
        // would end the mode a second time.
        Stop();
        return true;
    }

    /// <summary>Registers the mode; every start calls it first.</summary>
    protected void Begin(ICurrentActorProcessor currentActorProcessor)
    {
        // While the processor handles a first start, IsStopped still answers true.
        currentActorProcessor.ProcessNewActor(this);
        isStopped = false;
    }

    protected T Take<T>(T presenter) where T : class, IPlayerPresenter
    {
        Presenter = presenter;
        // Emptied first, or a second Take could leave colliders of the former body in the list.
        colliders.Clear();
        presenter.GetPlayerColliders(colliders, exceptSpecificColliders: true);
        foreach (var collider in colliders) collider.IsEnabled = true;
        // A fresh array, so one that GetPlayerColliders gave out earlier keeps its contents.
        colliderArray = [.. colliders];
        return presenter;
    }

    /// <summary>Ends the mode; called last before another one begins.</summary>
    protected virtual void Stop() => isStopped = true;
}
