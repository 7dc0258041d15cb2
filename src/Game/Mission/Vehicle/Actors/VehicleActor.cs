using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>
/// The base of control modes with a vehicle: on the way in, at its controls, on the way out. Such a mode owns the vehicle for that time, and handles
/// calls for its id.
/// </summary>
public abstract class VehicleActor : PlayerActor, IPlayerActorWithVehicle, IHitReceiverManager, IExplodableManager, IAvailableToDefaultActor
{
    /// <summary>
    /// How far up its top points at least. A vehicle that points up less lies on its side or its roof, and its doors are of no use.
    /// </summary>
    protected const float TeleportDotThreshold = 0.7f;

    /// <summary>Metres above the ground up to which somebody who drops out of a vehicle stays beside it.</summary>
    private const float LowDrop = 45;

    /// <summary>Metres by which that vehicle may reach farther once it lies there on one skid.</summary>
    private const float TiltRoom = 1.4f;

    /// <summary>Seconds for which the view stays where the player has turned it himself: about as long as he needs to get out.</summary>
    private const float LookMemory = 2;

    /// <summary>Degrees up to which such a turn counts as a twitch of the mouse.</summary>
    private const float LeastLook = 15;

    [Inject] private VehicleDepot depot = null!;
    [Inject] private SeatedHero seatedHero = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IDestroyedVehiclesManager destroyedVehiclesManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    /// <summary>The hero's vehicle; null while the mode does not run, and after it has been destroyed.</summary>
    public VehicleContainer? Held { get; private set; }

    protected VehicleContainer Vehicle => Held ?? throw new InvalidOperationException($"{this} holds no vehicle.");
    protected VehicleDepot Depot => depot;
    protected SeatedHero Hero => seatedHero;
    protected IPlayerManager Player => playerManager;
    protected IDefaultPlayerActor OnFoot => defaultPlayerActor;
    protected ICameraManager Camera => cameraManager;
    protected IDestroyedVehiclesManager Wrecks => destroyedVehiclesManager;
    protected VehicleExitObstacleChecker Exits => field ??= new(World);
    protected VehicleHitEffects HitEffects => field ??= new(Effects, depot.Sounds, Clock);

    /// <summary>Factor by which the hero's skill enlarges the vehicle's health.</summary>
    protected virtual float HealthScale => 1;

    /// <summary>Whether the hero has become this vehicle.</summary>
    protected virtual bool IsHimself => false;

    public override void Play() => throw new NotSupportedException("There must be a vehicle.");

    // The vehicle's id.

    public bool IsContainsParentId(int id) => Held?.ID == id;

    public override bool IsCarIDPlayer(int ID) => IsContainsParentId(ID);

    public bool TryGetVehicleId(out int id)
    {
        id = Held?.ID ?? 0;
        return Held != null;
    }

    public bool GetChildrenIds(int id, out IReadOnlyList<int>? ids) => (ids = IsContainsParentId(id) ? Vehicle.Crew?.Ids : null) is { Count: > 0 };

    public bool IsContainsChildId(int id) => Held?.Crew?.Contains(id) == true;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        if (Held != null && Vector3.Distance(Held.Transform.Position, center) <= radius) withIDs.Add(Held.ID);
    }

    public Vector3 GetInstancePosition(int id) => IsContainsParentId(id) && GetPlayerPosition(out var place) ? place : new(float.PositiveInfinity);

    // Its health.

    public VehiclePrototype GetVehiclePrototype() => Held?.Info.Prototype ?? VehiclePrototype.Car;

    public bool IsVehicleInited() => Held != null;

    public bool IsVehicleAlive() => Held is { Status.IsAlive: true };

    public float GetVehicleHP() => Held == null ? 0 : Held.Status.CurrentHealth * HealthScale;

    public float GetVehicleMaxHP() => Held == null ? 0 : Held.Status.MaxHealth * HealthScale;

    public virtual bool CanRepairVehicle() => Held != null;

    public virtual void RepairVehicle(float health) => Held?.SetHealth(MathF.Max(0, Held.Status.CurrentHealth + health / HealthScale));

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public virtual void Hit(HitParams hitParams)
    {
        if (!IsContainsParentId(hitParams.OwnerId)) return;
        HitEffects.ShowHit(Vehicle, hitParams);
        Vehicle.Damage(Vehicle.CalculateDamageByResistance(hitParams.DamageType, hitParams.Damage));
        if (!Vehicle.Status.IsAlive) Wreck();
    }

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        if (!IsContainsParentId(id)) return;
        var info = Vehicle.Info;
        if (info.Kind.IsHurtByBlasts || IsHimself)
            Hit(VehicleUtils.PlainHit(id, initiatorID, damage, damageType, Vehicle.Transform.Position, explosionDirection));
        if (info.Kind.IsPushedByBlasts || IsHimself)
            Held?.Body.PushAt(explosionDirection * (force * info.ExplosionForceMultiplier), closestPoint, applyForceMode);
    }

    public virtual bool IsIgnoreStatusEffect(int id, string effectType) => !IsContainsParentId(id) || Vehicle.Info.IgnoreStatusEffect(effectType);

    public void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (!IsContainsParentId(stuff.TargetID)) return;
        Vehicle.UpdateStatusEffect(stuff);
        if (!Vehicle.Status.IsAlive) Wreck();
    }

    public bool RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (IsContainsParentId(stuff.TargetID)) Vehicle.RemoveStatusEffect(stuff);
        return true;
    }

    // Leaving it.

    public virtual void ResetVelocity() => Held?.Body.Velocity = Vector3.Zero;

    public virtual void LeaveVehicle() => SetupDefaultActor();

    public void ForceInteract(int id) => SetupDefaultActor();

    public override void OnQuestRestart() => SetupDefaultActor();

    /// <summary>Puts him beside the vehicle at once.</summary>
    public void SetupDefaultActor()
    {
        if (IsStopped()) return;
        PutOutside();
        EndOnFoot();
    }

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        if (IsStopped()) return false;
        SetupDefaultActor();
        return defaultPlayerActor.TeleportPlayer(pos, rot, isForceTeleport);
    }

    public override void PlayerDie()
    {
        if (IsStopped()) return;
        PutOutside();
        EndInRagdoll(Vector3.Zero);
    }

    public override Vector3 GetPlayerVelocity() => Held != null && seatedHero.IsAttached ? Held.Body.Velocity : base.GetPlayerVelocity();

    /// <summary>Begins the mode, as the first thing that every start does.</summary>
    protected ComplexPlayerPresenter Begin(VehicleContainer vehicle)
    {
        Begin(currentActorProcessor);
        Held = vehicle;
        var body = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        if (seatedHero.IsAttached) ModelUtils.TogglePlayerComponentsOnPresenter(body, enable: false, toggleModel: false);
        return body;
    }

    /// <summary>Ends the mode and leaves the vehicle as it is, for the next one.</summary>
    protected VehicleContainer PassOn()
    {
        var vehicle = Vehicle;
        Stop();
        Held = null;
        return vehicle;
    }

    /// <summary>Takes the vehicle out of the scene. Nobody may hang on it any more.</summary>
    protected VehicleStatus PutAway()
    {
        var vehicle = Vehicle;
        Held = null;
        return vehicle.PutAway();
    }

    protected void EndOnFoot(Vector3 velocity = default)
    {
        int? id = Held?.Status.VehicleID;
        End(velocity, isUpright: true);
        // A robot was the vehicle himself, and needs more room than it did.
        if (playerManager.IsPlayerTransformer())
        {
            defaultPlayerActor.Play(velocity);
            return;
        }
        defaultPlayerActor.Play();
        if (FindLeft(id) is not { } left) return;
        // Out of something that hovers low both come down side by side, and a car that floats stays there. One that has sunk leaves him behind.
        bool drops = velocity.Y < 0, floats = left.Model.VehicleParent is { Flooded: > 0 and < 1 };
        if (velocity != Vector3.Zero && !floats && !(drops && IsLow(playerManager.GetPlayerPosition()))) return;
        var room = left.Info.VehicleDimensions + (drops ? new Vector3(TiltRoom, 0, TiltRoom) : Vector3.Zero);
        ShowBeside(left, room);
    }

    private VehicleContainer? FindLeft(int? id) => id is { } known ? depot.Find(known) : null;

    /// <summary>
    /// Shows him beside the vehicle that he has left, which would else vanish before him. Whoever has looked elsewhere as he climbed out runs where he looks.
    /// </summary>
    private void ShowBeside(VehicleContainer left, Vector3 room)
    {
        if (!cameraManager.HasLookedAround(LookMemory, LeastLook)) (cameraManager.GetCurrentMode() as ThirdPersonCameraBehaviour)?.ShowBeside(left.Transform, room);
    }

    private bool IsLow(Vector3 place)
        => World.Physics.IsBlocked(place, place - Vector3.UnitY * LowDrop, MissionLayers.FixedGround(World.Layers));

    /// <param name="leapSpeed">That of the vehicle if he leaps out of it or is thrown off.</param>
    protected void EndInRagdoll(Vector3 velocity, float leapSpeed = 0)
    {
        int? id = Held?.Status.VehicleID;
        End(velocity, isUpright: false);
        ragdollPlayerActor.PlayLeap(defaultPlayerActor, leapSpeed);
        if (velocity == Vector3.Zero && FindLeft(id) is { } left) ShowBeside(left, left.Info.VehicleDimensions);
    }

    /// <summary>Gives the vehicle to a holder when the mode ends.</summary>
    protected virtual void HandBack(VehicleStatus status) => depot.Park(status);

    /// <summary>Wrecks the vehicle, which has no health left. Whoever is half in it is thrown down beside it.</summary>
    protected virtual void Wreck()
    {
        PutOutside();
        seatedHero.Detach(Vector3.Zero);
        Vehicle.Crew?.Perish(RuntimeIDUtils.UndefinedID);
        var status = PutAway();
        EndInRagdoll(Vector3.Zero);
        destroyedVehiclesManager.DestroyVehicle(status);
    }

    /// <summary>Puts somebody who hangs on the vehicle beside the driver's door, or where else there is room.</summary>
    protected virtual void PutOutside()
    {
        if (Held is not { } vehicle || !seatedHero.IsAttached) return;
        var place = seatedHero.Body.Transform;
        if (MathF.Abs(place.LocalPosition.X) > vehicle.Info.VehicleDimensions.X / 2 + 0.2f) return;
        bool usesDoor = vehicle.Transform.Up.Y >= TeleportDotThreshold && Exits.CheckExit(vehicle, SitPosition.Driver) == CheckObstaclesResult.Clear;
        place.Position = usesDoor ? Exits.OnGround(vehicle, vehicle.DriverSeat.OpenPosition.Position) : Exits.GetFreeAroundExitPoint(vehicle);
    }

    /// <summary>Brings the camera behind the vehicle.</summary>
    protected void FollowVehicle(bool glides) => cameraManager.FollowVehicle(Vehicle.Info, Vehicle.Transform, glides);

    protected void End(Vector3 velocity, bool isUpright)
    {
        Stop();
        seatedHero.Detach(velocity, isUpright);
        if (Held == null) return;
        Held.Presenter.CloseDoors(withAnimation: true);
        HandBack(PutAway());
    }
}
