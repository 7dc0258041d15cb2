using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Dialing;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.StandIns;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.StatusEffects;
using Halyard.Game.Mission.World.Water;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// What everybody else knows as the hero: all that is done to him arrives here. His <see cref="PlayerVitals"/> count what he has left, his
/// <see cref="PlayerDefence"/> softens blows, <see cref="PlayerDefeat"/> and <see cref="PlayerWhereabouts"/> see to it that he comes back,
/// and his <see cref="PlayerBody"/> is what one sees of him. How he moves is up to the running control mode.
/// </summary>
[Singleton]
public sealed class PlayerManager : Component, IPlayerManager, ICheckDistance, IIgnoreCollisionManager, IStatusEffectReceiverManager,
    IPlayerCondition, IPlayerManagerForArchetype, ITimeScaleChanger, IPostResolved
{
    /// <summary>What is left of him while somebody may still save him.</summary>
    private const float MinimumHPValue = 0.001f;

    private const float PreferredArchetypeSlowUpdateTime = 5;

    private readonly EventController<PlayerEvent, PlayerEventParametrs> eventController = new();
    private readonly LastHit lastHit = new();
    private readonly ParentedVFXParameters levelUpVFXParams = new();

    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IDontDieManager dontDieManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IMedKitHolder medKitHolder = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private PlayerBody body = null!;
    private PlayerVitals vitals = null!;
    private PlayerDefence defence = null!;
    private PlayerWhereabouts whereabouts = null!;
    private PlayerDefeat defeat = null!;
    private IgnoreCollisionCollection ignoreCollision = null!;
    private StatusHelpers statusHelpers = null!;
    private SlowUpdateProc? countForm;
    private ArchetypeInfo currentArchetypeInfo = null!;
    private Resists? resists;
    private int playerID;

    EventController<PlayerEvent, PlayerEventParametrs> IEventController<PlayerEvent, PlayerEventParametrs>.Events => eventController;

    /// <summary>Where the hero begins.</summary>
    public PlaceType DefaultSpawnPlace { get; init; } = PlaceType.Home;

    /// <summary>Seconds of slowed time between a defeat and what comes after it.</summary>
    public float ResurrectTime { get; init; } = 4;

    public float MaxArmor { get; init; } = 100;

    public BreathCost[] BreathConfigs { get; init; } = [new(BreathActionType.Underwater, 0.08f, StatTypes.Diving)];

    /// <summary>Percent of the hits that make him start.</summary>
    public int HitProbability { get; init; } = 35;

    public string DeadMessageKey { get; init; } = "Knocked out";
    public string ArrestMessageKey { get; init; } = "Arrested";

    public void PostResolved()
    {
        whereabouts = context.InjectDependenciesTo(new PlayerWhereabouts());
        whereabouts.Begin(this, Clock);
        defeat = context.InjectDependenciesTo(new PlayerDefeat());
        defeat.Begin(this, whereabouts, eventController);
        ignoreCollision = new(Clock, World.Physics);
        statusHelpers = context.InjectDependenciesTo(new StatusHelpers());
        defence = new(statsManager);
        TakeForm(slotsManager.GetEquippedArchetype() ?? databaseManager.GetInfo<ArchetypeInfo>("Archetype/Default"));
        defence.Config = databaseManager.GetInfo(currentArchetypeInfo.DamageReduceConfig);
        vitals = context.InjectDependenciesTo(new PlayerVitals());
        vitals.Begin(this, eventController);
        RecalculateStats();

        playerID = generatorID.GetUniqueID();
        var presenters = Object.AllBelow<IPlayerPresenter>(withInactive: true);
        if (presenters.Count == 0) throw new InvalidOperationException("Not found any player presenters.");
        body = context.InjectDependenciesTo(new PlayerBody());
        body.Changed += ShowBody;
        body.Begin(playerID, [.. presenters], databaseManager.GetInfo(currentArchetypeInfo.PlayerModelName));

        // He waits for the ground under his feet.
        timeScaleManager.Pause(this);
        loadSceneManager.AddListener<LoadSceneEvent>(LocationLoaded, EventContextType.Scene);
        playerWeaponManager.AddListener<StartReloadEvent>(_ => ShowConsumableWeapon(false), EventContextType.Scene);
        playerWeaponManager.AddListener<EndReloadEvent>(_ => ShowConsumableWeapon(true), EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(_ => RecalculateStats(), EventContextType.Scene);
        expManager.AddListener<PlayerLevelUpEvent>(_ => LevelUp(), EventContextType.Scene);
        gameConditionManager.AddCondition(this);
    }

    // Who and where he is.

    public int GetPlayerID() => playerID;

    public Transform GetPlayerTransform() => body.Presenter.GetTransform();

    public Vector3 GetPlayerPosition() => currentActorProcessor.GetPlayerPosition(out var position) ? position : GetPlayerTransform().Position;

    public Vector3 GetPlayerVelocity() => currentActorProcessor.GetPlayerVelocity();

    public Vector3 GetNPCTargetOffset() => currentActorProcessor.GetNPCTargetOffset();

    public bool IsCarIDPlayer(int id) => currentActorProcessor.IsCarIDPlayer(id);

    public bool IsPlayerCarDrive() => currentActorProcessor.IsPlayerCarDrive();

    public bool IsUnderWater() => waterManager.GetWaterInteractionType(GetPlayerPosition()) == WaterInteractionType.Underwater;

    public bool IsAttacking()
        => playerWeaponManager.IsShooting() || currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor { IsAttacking: true };

    public bool IsJumping() => currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor { IsJumping: true };

    public PlayerGameCondition PlayerCurrentCondition() => defeat.Condition;

    public bool IsPlayerAlive() => defeat.Condition == PlayerGameCondition.Alive;

    public LayerMask GetGroundedLayerMask() => MissionLayers.Ground(World.Layers);

    public LayerMask GetWallLayerMask() => MissionLayers.Ground(World.Layers);

    public int GetHitProbability() => HitProbability;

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

    public bool GetDistance(int id, Vector3 pos, out float distance)
    {
        distance = id == playerID ? Vector3.Distance(pos, GetPlayerPosition()) : float.MaxValue;
        return id == playerID;
    }

    // Health, armour, stamina and breath.

    public float GetPlayerHP() => vitals.Health.Current;

    public float GetPlayerMaxHP() => vitals.Health.Max;

    public float GetPlayerArmor() => vitals.Armor.Current;

    public float GetPlayerMaxArmor() => vitals.Armor.Max;

    public float GetPlayerStamina() => vitals.Stamina.Current;

    public float GetPlayerMaxStamina() => vitals.Stamina.Max;

    public float GetPlayerBreath() => vitals.Breath.Current;

    public void HealPlayer(float amount) => ChangeHP(amount);

    public void AddStamina(float amount) => vitals.ChangeStamina(amount);

    public void AddArmor(float amount) => vitals.ChangeArmor(amount);

    public bool IsEnoughStaminaForAction(StaminaActionType action, float multiplier) => vitals.IsEnough(action, multiplier);

    public bool IsEnoughBreathForAction(BreathActionType action) => vitals.IsEnough(action);

    public void ConfirmStaminaAction(StaminaActionType action, float multiplier) => vitals.Pay(action, multiplier);

    public void ConfirmBreathAction(BreathActionType action) => vitals.Pay(action);

    public void FreezeHp(bool isFrozen) => vitals.Health.IsFrozen = isFrozen;

    public void FreezeStamina(bool isFrozen) => vitals.Stamina.IsFrozen = isFrozen;

    public bool Immortal() => vitals.Health.IsFrozen;

    public void PlayersVehicleHPChange(float health, float maxHealth, bool isInVehicle)
        => eventController.RaiseEvent<PlayerInteractVehicleEvent>(new() { VehicleInteractionParameters = new(health, maxHealth, isInVehicle) });

    // What others do to him. Each kind of harm comes through a door of its own.

    public void Hit(HitParams hitParams)
    {
        bool comesFromWithin = hitParams.IsContainsAnyOptionalCondition(HitCondition.PoisonStatusEffect | HitCondition.BurnStatusEffect);
        if (hitParams.OwnerId != playerID || (hitParams.OtherId == playerID && !comesFromWithin)) return;
        var type = hitParams.DamageType;
        hitParams.Damage = Resist(type, hitParams.Damage) * GetStatsMultiplier() * defence.FactorFor(type);
        Take(hitParams, hitParams.HitDir);
        npcManager.AddTargetForTeammate(hitParams.OtherId);
    }

    public void HitMelee(HitParams hitParams)
    {
        if (hitParams.OwnerId != playerID || hitParams.OtherId == playerID) return;
        hitParams.Damage = Resist(hitParams.DamageType, hitParams.Damage);
        Take(hitParams, Vector3.Zero);
    }

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        if (id != playerID) return;
        currentActorProcessor.GetCurrentActor().PlayerExplode(explosionDirection, damageType, force, applyForceMode);
        Hurt(damage * defence.FactorFor(DamageType.Explosion), damageType);
        Remember(initiatorID, damageType);
    }

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
    {
        if (targetID != playerID) return;
        damage *= defence.FactorFor(damageType);
        Hurt(damage, damageType);
        currentActorProcessor.GetCurrentActor().PlayerHit(damage, damageType, closestPoint, Vector3.UnitY);
        if (damage > 0) commonGameUIController.EmitUIBlood();
        Remember(zoneOwnerID, damageType);
    }

    /// <summary>Whoever shoots at him sees his hit mark.</summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (ownerID == playerID && otherID != playerID) currentActorProcessor.PlayerEnterInCollision(ownerID, otherID, collision);
    }

    public void ApplyJumperForce(int id, Vector3 force) => currentActorProcessor.PlayerStepOnJumper(force);

    public void SetIgnoreCollider(int id, Collider colliderToIgnore, bool ignore)
    {
        if (id != playerID) return;
        if (ignore) ignoreCollision.Add(colliderToIgnore, currentActorProcessor.GetPlayerColliders());
        else ignoreCollision.Remove(colliderToIgnore);
    }

    public void PresenterEnterInTrigger(Collider collider, CollisionSensorType sensorType)
        => currentActorProcessor.PlayerTriggerEnter(collider, sensorType);

    public void PresenterExitFromTrigger(Collider collider, CollisionSensorType sensorType)
        => currentActorProcessor.PlayerTriggerExit(collider, sensorType);

    public void UpdateStatusEffect(StatusEffectStuff stuff) => statusHelpers.Update(stuff, this);

    public bool RemoveStatusEffect(StatusEffectStuff stuff) => statusHelpers.Remove(stuff, this);

    public bool IsIgnoreStatusEffect(int id, string effectType) => dontDieManager.IsPlayerGodMode();

    public void SetSlowing(float value) => (currentActorProcessor.GetCurrentActor() as IAvailableToSlowMovementActor)?.SlowMovement(value);

    public void ResetSlowing() => SetSlowing(0);

    public void SetPlayerReduceDamageConfig(PlayerDamageReduceConfig config) => defence.Config = config;

    public float GetStatsMultiplier() => defence.GetStatsMultiplier(storageManager.Lvl);

    public float GetDamageModifier(DamageType damageType)
        => currentActorProcessor.GetCurrentActor() is ITransformerVehicleActor vehicle ? vehicle.GetCollisionDamageModifier(damageType) : 1;

    public bool HaveImmunityForDamage(DamageType damageType) => resists?.GetResistValue(damageType) >= 1;

    // Defeat, arrest and return.

    public void CallDie()
    {
        if (defeat.Condition == PlayerGameCondition.Dead) return;
        vitals.ChangeHealth(-vitals.Health.Max);
        Fall();
        currentActorProcessor.GetCurrentActor().PlayerHit(vitals.Health.Max, DamageType.Simple, Vector3.Zero, Vector3.Zero);
        whereabouts.RespawnContext.RecordPlayerHit(0, DamageType.Simple);
    }

    public void Resurrect() => defeat.Resurrect();

    public void SetDieMode(DieMode mode) => defeat.SetDieMode(mode, World.Log);

    public void Arrest() => defeat.Arrest();

    public void OverrideSpawnPointForNextResurection(Vector3 position, Quaternion rotation)
        => whereabouts.RespawnContext.OverrideSpawnPointForNextResurect(new(position, rotation));

    public bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport, float delay)
        => whereabouts.Teleport(position, rotation, isForceTeleport);

    // His body and his form.

    public void SpawnPlayerOnTransform(Transform transform) => TeleportPlayer(transform.Position, transform.Rotation, true, 0);

    public T ChangePlayerPresenter<T>() where T : class, IPlayerPresenter => body.Use<T>(lastHit);

    public IPlayerPresenter GetCurrentPlayerPresenter() => body.Presenter;

    public bool isPlayerRagDoll() => body.Presenter.UsedModelType() == PlayerModelType.Ragdoll;

    /// <summary>Heard while he is out of breath.</summary>
    public string LowStaminaSound => body.Info.LowStaminaSound;

    public float GetModelHeight() => body.Info.ModelHeight;

    public EffectSize GetPlayerEffectSize() => currentArchetypeInfo.ArchetypeEffectSize;

    public bool IsPlayerTransformer() => currentArchetypeInfo.IsTransformer;

    public bool CanUseMetro() => currentArchetypeInfo.CanUseMetro;

    public void DressPlayerModel() => body.Dress();

    public void PresenterRedress() => currentActorProcessor.OnRedressFinished();

    public void SetWeaponModel() => body.Hold(playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot));

    public void ChangeWeapon(IPlayerWeapon weapon)
    {
        body.Hold(weapon ?? throw new ArgumentNullException(nameof(weapon), "Not valid weapon"));
        body.Presenter.ShowWeapon(weapon.ShopCategory != ShopCategory.VehicleWeapon);
    }

    public void ArchetypeChanged(string archetypeName)
    {
        TakeForm(databaseManager.GetInfo<ArchetypeInfo>(archetypeName));
        body.ChangeModel(databaseManager.GetInfo(currentArchetypeInfo.PlayerModelName));
        RecalculateStats();
    }

    /// <summary>On to the next form of those that he took on together.</summary>
    public void NextArchetypeForm()
    {
        if (currentArchetypeInfo.Pack.IsNone) return;
        var forms = databaseManager.GetInfo(currentArchetypeInfo.Pack).Archetypes;
        int current = Array.FindIndex(forms, form => form.Name == currentArchetypeInfo.GetName());
        if (forms.Length > 1) slotsManager.EquipItem(forms[(current + 1) % forms.Length].Name);
    }

    public void ApplyGodModeEffect()
    {
        levelUpVFXParams.Set("LevelUp/Player", body.Presenter.GetTransformForEffects(), Vector3.Zero);
        vfxManager.PlayEffect(levelUpVFXParams);
    }

    protected override void OnFrame() => ignoreCollision.UpdateTimeOuts();

    protected override void OnStep()
    {
        if (IsPlayerAlive()) vitals.Recover();
        whereabouts.Process();
        countForm?.ProceedOnFixedUpdate();
        defeat.Process();
    }

    /// <summary>After a defeat. Armour stays as it is.</summary>
    internal void RestoreVitals()
    {
        ChangeHP(vitals.Health.Max);
        vitals.ChangeStamina(vitals.Stamina.Max);
        vitals.ChangeBreath(vitals.Breath.Max);
    }

    private void ChangeHP(float amount)
    {
        vitals.ChangeHealth(amount);
        if (vitals.Health.Current <= 0 && defeat.Condition != PlayerGameCondition.Dead) Fall();
    }

    private void Fall()
    {
        vitals.CatchBreath();
        defeat.Die();
    }

    private void RecalculateStats()
    {
        vitals.Recalculate(currentArchetypeInfo);
        defence.Recalculate();
    }

    private void TakeForm(ArchetypeInfo form)
    {
        currentArchetypeInfo = form;
        resists = form.Resists.IsNone ? null : databaseManager.GetInfo(form.Resists);
    }

    private void LevelUp()
    {
        ApplyGodModeEffect();
        HealPlayer(vitals.Health.Max);
    }

    private float Resist(DamageType damageType, float damage) => resists?.CalculateDamageByResistance(damageType, damage) ?? damage;

    private void Take(HitParams hit, Vector3 shownDirection)
    {
        lastHit.SetHit(hit.Damage, hit.OtherId, Clock.Now, hit.HitPos, hit.HitDir, hit.DamageType);
        Hurt(hit.Damage, hit.DamageType);
        currentActorProcessor.GetCurrentActor().PlayerHit(hit.Damage, hit.DamageType, hit.HitPos, shownDirection);
        if (hit.Damage > 0) commonGameUIController.EmitUIBlood();
        Remember(hit.OtherId, hit.DamageType);
        eventController.RaiseEvent<PlayerHitEvent>(new() { HitParameters = new(hit.HitPos, hit.HitDir) });
    }

    private void Remember(int attacker, DamageType damageType)
    {
        vitals.Health.Use(Clock.Now);
        whereabouts.RespawnContext.RecordPlayerHit(attacker, damageType);
    }

    private void Hurt(float damage, DamageType damageType)
    {
        var (fromHealth, fromArmor) = defence.Split(damage, damageType, vitals.Armor.Current);
        AddArmor(-fromArmor);
        if (vitals.Health.Current <= 0 || dontDieManager.IsPlayerGodMode()) return;
        float before = vitals.Health.Current;
        if (vitals.Health.IsFrozen || before > fromHealth)
        {
            ChangeHP(-fromHealth);
            return;
        }
        // The last moment: a kit or a friend may still help.
        vitals.Health.Set(MinimumHPValue);
        bool wouldHelp = before - fromHealth + medKitHolder.GetInstantlyRestoredHP() > 0 && !medKitHolder.IsRegenActive();
        if (wouldHelp && inventoryManager.UseExtraUsable("Item/SmallMedkit")) ChangeHP(before - fromHealth);
        else if (!dontDieManager.TrySavePlayer(() => ChangeHP(-fromHealth))) ChangeHP(-fromHealth);
    }

    private void LocationLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        whereabouts.Enter(loaded, DefaultSpawnPlace);
        countForm = new(CountForm, PreferredArchetypeSlowUpdateTime);
        loadingUIController.CloseLoading();
        timeScaleManager.Resume(this);
    }

    private void CountForm()
    {
        string form = currentArchetypeInfo.GetName();
        gameStatisticsManager.SendEventWithID(GameStatisticsType.PreferredArchetype, form, PreferredArchetypeSlowUpdateTime);
    }

    private void ShowBody()
    {
        cameraManager.SetTransparencyAffectedMaterials(body.Presenter.GetModelHelper().Renderers);
        eventController.RaiseEvent<PlayerPresenterChangeEvent>(new() { PresenterParametrs = new(body.Presenter, body.Info.ModelHeight) });
    }

    /// <summary>What is thrown as a whole is gone from the hand until the next one is taken.</summary>
    private void ShowConsumableWeapon(bool isShown)
    {
        if (playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) is IRangeWeapon { IsConsumableWeapon: true }) body.Presenter.ShowWeapon(isShown);
    }
}
