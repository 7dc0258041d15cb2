using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Player;

/// <summary>The hero's health and body.</summary>
[Singleton]
public sealed class PlayerManager : Component, IPlayerManager, IPostResolved
{
    private const float ResurrectTime = 5;

    private readonly EventController<PlayerEvent, PlayerEventParametrs> eventController = new();
    private readonly Dictionary<PlayerModelType, SceneObject> models = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    private MapPlacesHelper? placesHelper;
    private IPlayerPresenter[] presenters = [];
    private IPlayerPresenter currentPresenter = null!;
    private int playerID;
    private float health = 100;
    private double dieTime;
    private bool isDead;
    private bool isHealthFrozen;

    EventController<PlayerEvent, PlayerEventParametrs> IEventController<PlayerEvent, PlayerEventParametrs>.Events => eventController;

    /// <summary>Where the hero begins.</summary>
    public PlaceType DefaultSpawnPlace { get; init; } = PlaceType.Home;

    public void PostResolved()
    {
        playerID = generatorID.GetUniqueID();
        presenters = [.. Object.AllBelow<IPlayerPresenter>(withInactive: true)];
        if (presenters.Length == 0) throw new InvalidOperationException("Not found any player presenters.");
        foreach (var presenter in presenters) presenter.GetTransform().Object.SetParent(null);
        models[PlayerModelType.Simple] = HeroModels.Simple.Instantiate(World);
        models[PlayerModelType.Ragdoll] = HeroModels.Ragdoll.Instantiate(World);
        models[PlayerModelType.Ragdoll].IsActive = false;
        SetCurrentPresenter(presenters[0]);
        loadSceneManager.AddListener<LoadSceneEvent>(LocationLoaded, EventContextType.Scene);
    }

    public void SpawnPlayerOnTransform(Transform transform) => TeleportPlayer(transform.Position, transform.Rotation, true, 0);

    public T ChangePlayerPresenter<T>() where T : class, IPlayerPresenter
    {
        if (currentPresenter.GetType() == typeof(T)) return (T)currentPresenter;
        var next = Array.Find(presenters, presenter => presenter.GetType() == typeof(T))
            ?? throw new InvalidOperationException($"Not found presenter with type {typeof(T)}.");
        SetCurrentPresenter(next);
        return (T)next;
    }

    public IPlayerPresenter GetCurrentPlayerPresenter() => currentPresenter;

    public Transform GetPlayerTransform() => currentPresenter.GetTransform();

    public Vector3 GetPlayerPosition() => currentActorProcessor.GetPlayerPosition(out var position) ? position : GetPlayerTransform().Position;

    public Vector3 GetPlayerVelocity() => currentActorProcessor.GetPlayerVelocity();

    public Vector3 GetNPCTargetOffset() => currentActorProcessor.GetNPCTargetOffset();

    public void HealPlayer(float amount) => ChangeHP(amount);

    public bool IsEnoughStaminaForAction(StaminaActionType action, float multiplier) => true;

    public bool IsEnoughBreathForAction(BreathActionType action) => true;

    public void ConfirmStaminaAction(StaminaActionType action, float multiplier) { }

    public void ConfirmBreathAction(BreathActionType action) { }

    public float GetPlayerHP() => health;

    public float GetPlayerMaxHP() => 100;

    public float GetPlayerArmor() => 0;

    public float GetPlayerMaxArmor() => 100;

    public float GetPlayerStamina() => 100;

    public float GetPlayerBreath() => 100;

    public float GetPlayerMaxStamina() => 100;

    public void AddArmor(float amount) { }

    public void AddStamina(float amount) { }

    public PlayerGameCondition PlayerCurrentCondition() => isDead ? PlayerGameCondition.Dead : PlayerGameCondition.Alive;

    public void CallDie()
    {
        if (isDead) return;
        isDead = true;
        dieTime = Clock.Now;
        currentActorProcessor.GetCurrentActor().PlayerDie();
        eventController.RaiseEvent<PlayerDieEvent>(default);
    }

    public void Resurrect()
    {
        isDead = false;
        health = 100;
        currentActorProcessor.GetCurrentActor().PlayerResurrect();
        Put(PlaceType.Hospital);
        eventController.RaiseEvent<PlayerRessurectEvent>(default);
    }

    public void PresenterEnterInTrigger(Collider collider, CollisionSensorType sensorType) => currentActorProcessor.PlayerTriggerEnter(collider, sensorType);

    public void PresenterExitFromTrigger(Collider collider, CollisionSensorType sensorType) => currentActorProcessor.PlayerTriggerExit(collider, sensorType);

    public void DressPlayerModel() { }

    public void PresenterRedress() => currentActorProcessor.OnRedressFinished();

    public void SetWeaponModel() { }

    public int GetPlayerID() => playerID;

    public bool IsCarIDPlayer(int id) => currentActorProcessor.IsCarIDPlayer(id);

    public bool IsPlayerCarDrive() => currentActorProcessor.IsPlayerCarDrive();

    public bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport, float delay)
        => currentActorProcessor.TeleportPlayer(position, rotation, isForceTeleport);

    public bool IsAttacking() => currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor { IsAttacking: true };

    public bool IsJumping() => currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor { IsJumping: true };

    public void FreezeHp(bool isFrozen) => isHealthFrozen = isFrozen;

    public void FreezeStamina(bool isFrozen) { }

    public LayerMask GetGroundedLayerMask() => MissionLayers.Ground(World.Layers);

    public LayerMask GetWallLayerMask() => MissionLayers.Ground(World.Layers);

    public void ApplyGodModeEffect() { }

    public bool Immortal() => isHealthFrozen;

    public bool IsUnderWater() => false;

    public void PlayersVehicleHPChange(float health, float maxHealth, bool isInVehicle) { }

    public void SetDieMode(DieMode mode) { }

    public bool isPlayerRagDoll() => currentPresenter.UsedModelType() == PlayerModelType.Ragdoll;

    public void ChangeWeapon(IPlayerWeapon weapon)
    {
        if (weapon.GameplayModel is { } model) currentPresenter.SetWeaponModel(model.Instantiate(World));
    }

    public int GetHitProbability() => 0;

    public void SetSlowing(float value) => (currentActorProcessor.GetCurrentActor() as IAvailableToSlowMovementActor)?.SlowMovement(value);

    public void ResetSlowing() => SetSlowing(0);

    public bool IsPlayerTransformer() => false;

    public bool CanUseMetro() => true;

    public EffectSize GetPlayerEffectSize() => EffectSize.Default;

    public void OverrideSpawnPointForNextResurection(Vector3 position, Quaternion rotation) { }

    public void NextArchetypeForm() { }

    public void SetPlayerReduceDamageConfig(PlayerDamageReduceConfig config) { }

    public void Arrest() { }

    public float GetModelHeight() => HeroModels.Height;

    public float GetDamageModifier(DamageType damageType) => 1;

    public float GetStatsMultiplier() => 1;

    public bool HaveImmunityForDamage(DamageType damageType) => false;

    public bool IsContainsParentId(int id) => id == playerID;

    public bool GetChildrensIds(int id, out IReadOnlyList<int>? ids)
    {
        ids = null;
        return false;
    }

    public bool IsContainsChildId(int id) => false;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        if (Vector3.Distance(GetPlayerTransform().Position, center) <= radius) withIDs.Add(playerID);
    }

    public Vector3 GetInstancePosition(int id) => id == playerID ? GetPlayerPosition() : new(float.PositiveInfinity);

    public void Hit(HitParams hitParams)
    {
        if (hitParams.OwnerId != playerID) return;
        ChangeHP(-hitParams.Damage);
        currentActorProcessor.GetCurrentActor().PlayerHit(hitParams.Damage, hitParams.DamageType, hitParams.HitPos, hitParams.HitDir);
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;

    public void HitMelee(HitParams hitParams) => Hit(hitParams);

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        if (id != playerID) return;
        currentActorProcessor.GetCurrentActor().PlayerExplode(explosionDirection, damageType, force, applyForceMode);
        ChangeHP(-damage);
    }

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) => ChangeHP(-damage);

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (ownerID == playerID && otherID != playerID) currentActorProcessor.PlayerEnterInCollision(ownerID, otherID, collision);
    }

    public void ApplyJumperForce(int id, Vector3 force) => currentActorProcessor.PlayerStepOnJumper(force);

    protected override void OnStep()
    {
        if (isDead && Clock.Now - dieTime > ResurrectTime) Resurrect();
    }

    private void ChangeHP(float amount)
    {
        if (!isHealthFrozen) health = Math.Clamp(health + amount, 0, 100);
        eventController.RaiseEvent<PlayerHPChangeEvent>(new() { HPParametrs = new(health, 100) });
        if (health <= 0) CallDie();
    }

    private void LocationLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        placesHelper = loaded.Scene!.Find<MapPlacesHelper>()
            ?? throw new InvalidOperationException($"Not found places helper for location scene '{loaded.SceneContainer.SceneName}'");
        if (gameModeManager.PeekOverrideSpawnPosition())
        {
            gameModeManager.PopOverrideSpawnPosition(out var position, out var rotation);
            TeleportPlayer(position, rotation, true, 0);
        }
        else Put(DefaultSpawnPlace);
        loadingUIController.CloseLoading();
    }

    private void Put(PlaceType place)
    {
        if (placesHelper?.GetMapPlacePoint(place) is { } point) TeleportPlayer(point.Position, point.Rotation, true, 0);
    }

    private void SetCurrentPresenter(IPlayerPresenter next)
    {
        var previous = currentPresenter;
        if (previous != null) next.GetTransform().Place(previous.GetTransform().Position, previous.GetTransform().Rotation);
        if (next is ISubBean bean) context.InjectDependenciesTo(bean);
        next.Setup(playerID, models[next.UsedModelType()], HeroModels.Mass);
        currentPresenter = next;
        next.GetAnimator().Restart();
        if (previous != null)
        {
            // The new body goes on from the pose of the old one.
            if (next is RagdollPlayerPresenter lying) lying.Ragdoll.Fall(previous.GetRigidbody()?.Velocity ?? Vector3.Zero, previous.GetAnimator());
            else next.GetAnimator().TakePose(previous.GetAnimator());
            previous.DeInit();
        }
        cameraManager.SetTransparencyAffectedMaterials(next.GetModelHelper().Renderers);
        eventController.RaiseEvent<PlayerPresenterChangeEvent>(new() { PresenterParametrs = new(next, HeroModels.Height) });
    }
}
