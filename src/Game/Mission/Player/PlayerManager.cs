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
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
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
using Halyard.Game.Mission.UI;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.StatusEffects;
using Halyard.Game.Mission.World;
using Halyard.Game.Mission.World.Sectors;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// What everybody knows as the hero. It keeps his health and tells what becomes of it; how he looks is up to his <see cref="PlayerBody"/>,
/// how hard hits are to his <see cref="PlayerDefence"/>, and how he moves to the running control mode.
/// </summary>
[Singleton]
public sealed class PlayerManager : Component, IPlayerManager, ICheckDistance, IIgnoreCollisionManager, IStatusEffectReceiverManager, IPlayerCondition,
    IPlayerManagerForArchetype, ITimeScaleChanger, ISoundPauseChanger, IPostResolved
{
    private const float StaminaForExhausted = 0.2f, MinStaminaProcentForEndExhausted = 0.2f, BreathForChoked = 0.2f;
    private const float DefaultMaxBreath = 100;

    /// <summary>What is left of him while somebody may still save him.</summary>
    private const float MinimumHPValue = 0.001f;

    private const float SavePlayerSectoreIndexTime = 10, TimeBetweenMessage = 1, PreferredArchetypeSlowUpdateTime = 5;
    private const float BlackoutSpeed = 0.01f;
    private const string CurrentArmorKey = "CurrentArmor", LastSectorKey = "LastSectorWithPlayer";

    private readonly EventController<PlayerEvent, PlayerEventParametrs> eventController = new();
    private readonly Vital health = new(), armor = new(), stamina = new(), breath = new();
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
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IPropertyManager propertyManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IMedKitHolder medKitHolder = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private ICutScenesManager cutScenesManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IBlackoutPanelView blackoutPanelView = null!;
    [Inject] private IPlayerTeleportEventReceiver[] playerTeleportsReceivers = null!;

    private PlayerBody body = null!;
    private PlayerDefence defence = null!;
    private PlayerRespawnContext respawnContext = null!;
    private WorldLimit worldLimit = null!;
    private IgnoreCollisionCollection ignoreCollision = null!;
    private StatusHelpers statusHelpers = null!;
    private MapPlacesHelper? placesHelper;
    private SlowUpdateProc[] slowUpdates = [];
    private ArchetypeInfo currentArchetypeInfo = null!;
    private PlayerStaminaConfig staminaConfig = null!;
    private Resists? resists;
    private PlayerGameCondition playerCurrentGameCondition;
    private DieMode dieMode = DieMode.Slow;
    private double endOfDarkness;
    private bool isExhausted;
    private int playerID;
    private int lowStaminaSoundID = -1;
    private int lastPlayerSector = -1;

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
        respawnContext = new(policeManager, this);
        worldLimit = new(Clock, sectorManager, blackoutPanelView, this, respawnContext);
        ignoreCollision = new(Clock, World.Physics);
        statusHelpers = context.InjectDependenciesTo(new StatusHelpers());
        defence = new(statsManager);
        TakeForm(slotsManager.GetEquippedArchetype() ?? databaseManager.GetInfo<ArchetypeInfo>("Archetype/Default"));
        defence.Config = databaseManager.GetInfo(currentArchetypeInfo.DamageReduceConfig);
        armor.SetMax(MaxArmor);
        breath.SetMax(DefaultMaxBreath);
        RecalculateStats();
        armor.Set(preferenceManager.LoadValue(CurrentArmorKey, 0f));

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

    public bool IsAttacking() => playerWeaponManager.IsShooting() || currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor { IsAttacking: true };

    public bool IsJumping() => currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor { IsJumping: true };

    public PlayerGameCondition PlayerCurrentCondition() => playerCurrentGameCondition;

    public bool IsPlayerAlive() => playerCurrentGameCondition == PlayerGameCondition.Alive;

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

    public float GetPlayerHP() => health.Current;

    public float GetPlayerMaxHP() => health.Max;

    public float GetPlayerArmor() => armor.Current;

    public float GetPlayerMaxArmor() => armor.Max;

    public float GetPlayerStamina() => stamina.Current;

    public float GetPlayerMaxStamina() => stamina.Max;

    public float GetPlayerBreath() => breath.Current;

    public void HealPlayer(float amount) => ChangeHP(amount);

    public void AddStamina(float amount) => ChangeStamina(amount);

    public void AddArmor(float amount)
    {
        if (MathF.Abs(amount) < 1e-5f) return;
        armor.Change(amount);
        preferenceManager.SaveValue(CurrentArmorKey, armor.Current);
        eventController.RaiseEvent<PlayerArmorChangeEvent>(new() { ArmorParametrs = new(armor.Current) });
    }

    public bool IsEnoughStaminaForAction(StaminaActionType action, float multiplier) => stamina.Current >= CostOf(action) * multiplier;

    public void ConfirmStaminaAction(StaminaActionType action, float multiplier)
    {
        stamina.Use(Clock.Now);
        ChangeStamina(-CostOf(action) * multiplier);
        if (action == StaminaActionType.Jump) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Jumping, 1);
    }

    public bool IsEnoughBreathForAction(BreathActionType action) => breath.Current >= CostOf(action);

    public void ConfirmBreathAction(BreathActionType action)
    {
        breath.Use(Clock.Now);
        ChangeBreath(-CostOf(action));
        if (action == BreathActionType.Underwater) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Underwater, 1);
    }

    public void FreezeHp(bool isFrozen) => health.IsFrozen = isFrozen;

    public void FreezeStamina(bool isFrozen) => stamina.IsFrozen = isFrozen;

    public bool Immortal() => health.IsFrozen;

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

    public void PresenterEnterInTrigger(Collider collider, CollisionSensorType sensorType) => currentActorProcessor.PlayerTriggerEnter(collider, sensorType);

    public void PresenterExitFromTrigger(Collider collider, CollisionSensorType sensorType) => currentActorProcessor.PlayerTriggerExit(collider, sensorType);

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
        if (playerCurrentGameCondition == PlayerGameCondition.Dead) return;
        ChangeHP(-health.Max, isEnd: true);
        currentActorProcessor.GetCurrentActor().PlayerHit(health.Max, DamageType.Simple, Vector3.Zero, Vector3.Zero);
        respawnContext.RecordPlayerHit(0, DamageType.Simple);
    }

    public void Resurrect()
    {
        if (dieMode == DieMode.Slow) EndDarkness();
        playerCurrentGameCondition = PlayerGameCondition.Alive;
        RestoreVitals();
        currentActorProcessor.GetCurrentActor().PlayerResurrect();
        if (body.Presenter.GetRigidbody() is { } rigidbody) rigidbody.Velocity = Vector3.Zero;
        Put(respawnContext.ActualRespawnPoint);
        CalmSurroundings();
        questReceiver.GetActionReceiver().PlayerResurrect();
        eventController.RaiseEvent<PlayerRessurectEvent>(default);
    }

    public void SetDieMode(DieMode mode)
    {
        if (playerCurrentGameCondition == PlayerGameCondition.Dead) World.Log.Error("Can't change die mode while dead");
        else dieMode = mode;
    }

    public void Arrest()
    {
        if (!IsPlayerAlive()) return;
        BeginDarkness(ArrestMessageKey);
        playerCurrentGameCondition = PlayerGameCondition.Arresting;
        currentActorProcessor.GetCurrentActor().PlayerDie();
        questReceiver.GetActionReceiver().PlayerWasArrested();
        eventController.RaiseEvent<PlayerArrestEvent>(default);
    }

    public void OverrideSpawnPointForNextResurection(Vector3 position, Quaternion rotation)
        => respawnContext.OverrideSpawnPointForNextResurect(new(position, rotation));

    public bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport, float delay)
    {
        if (sectorManager.OutOfWorldLimit(position)) position = sectorManager.ClampPosByWorldLimit(position);
        if (!currentActorProcessor.TeleportPlayer(position, rotation, isForceTeleport)) return false;
        foreach (var receiver in playerTeleportsReceivers) receiver.OnPlayerTeleport(position);
        return true;
    }

    // His body and his form.

    public void SpawnPlayerOnTransform(Transform transform) => TeleportPlayer(transform.Position, transform.Rotation, true, 0);

    public T ChangePlayerPresenter<T>() where T : class, IPlayerPresenter => body.Use<T>(lastHit);

    public IPlayerPresenter GetCurrentPlayerPresenter() => body.Presenter;

    public bool isPlayerRagDoll() => body.Presenter.UsedModelType() == PlayerModelType.Ragdoll;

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

    protected override void OnFrame()
    {
        ignoreCollision.UpdateTimeOuts();
        if (!IsPlayerAlive()) return;
        double now = Clock.Now;
        if (stamina.CanComeBack(now) && currentActorProcessor.CurrentActorCanRegenStamina()) ChangeStamina(stamina.Regeneration * Clock.Delta);
        if (breath.CanComeBack(now) && currentActorProcessor.CurrentActorCanRegenBreath()) ChangeBreath(breath.Regeneration * Clock.Delta);
        if (health.CanComeBack(now)) ChangeHP(health.Regeneration * Clock.Delta);
    }

    protected override void OnStep()
    {
        if (IsPlayerAlive() && !gameConditionManager.IsTutorialActive()) worldLimit.Process();
        foreach (var update in slowUpdates) update.ProceedOnFixedUpdate();
        if (playerCurrentGameCondition == PlayerGameCondition.Dead && (dieMode == DieMode.Fast || Clock.Now > endOfDarkness)) Resurrect();
        else if (playerCurrentGameCondition == PlayerGameCondition.Arresting && Clock.Now > endOfDarkness) GoToJail();
    }

    private float CostOf(StaminaActionType action)
    {
        foreach (var (type, cost, stat) in staminaConfig.StaminaConfigs)
            if (type == action) return stat.IsNone ? cost : Math.Max(0, cost + statsManager.GetStatValue(stat.Name));
        throw new ArgumentException($"Not found stamina config for action '{action}'", nameof(action));
    }

    private float CostOf(BreathActionType action)
    {
        foreach (var (type, cost, stat) in BreathConfigs)
            if (type == action) return Math.Max(0, cost + statsManager.GetStatValue(stat));
        throw new ArgumentException($"Not found breath config for action '{action}'", nameof(action));
    }

    private void ChangeHP(float amount, bool isEnd = false)
    {
        health.Change(amount);
        eventController.RaiseEvent<PlayerHPChangeEvent>(new() { HPParametrs = new(health.Current, health.Max) });
        if (isEnd || (health.Current <= 0 && playerCurrentGameCondition != PlayerGameCondition.Dead)) Die();
    }

    private void ChangeStamina(float amount)
    {
        stamina.Change(amount);
        if (stamina.Current < StaminaForExhausted)
        {
            isExhausted = true;
            if (!soundManager.IsPlaying(lowStaminaSoundID)) lowStaminaSoundID = soundManager.Play(body.Info.LowStaminaSound, GetPlayerTransform(), 0);
        }
        else if (isExhausted && stamina.Current > MinStaminaProcentForEndExhausted * stamina.Max) CatchBreath();
        TellStamina();
        if (isExhausted) inventoryManager.UseExtraUsable("Item/StaminaKit");
    }

    private void TellStamina()
        => eventController.RaiseEvent<PlayerStaminaChangeEvent>(new() { StaminaParametrs = new(stamina.Current, stamina.Max, isExhausted) });

    private void CatchBreath()
    {
        isExhausted = false;
        soundManager.Stop(lowStaminaSoundID);
        lowStaminaSoundID = -1;
    }

    private void ChangeBreath(float amount)
    {
        breath.Change(amount);
        var water = waterManager.GetWaterInteractionType(GetPlayerTransform().Position);
        eventController.RaiseEvent<PlayerBreathChangeEvent>(new() { BreathParameters = new(breath.Current, breath.Max, breath.Current < BreathForChoked, water) });
    }

    private void RecalculateStats()
    {
        health.SetMax(statsManager.GetStatValue(StatTypes.MaxHP) + currentArchetypeInfo.MaxHealth);
        stamina.SetMax(statsManager.GetStatValue(StatTypes.MaxStamina) + currentArchetypeInfo.MaxStamina);
        health.Regeneration = statsManager.GetStatValue(StatTypes.HPRegen);
        stamina.Regeneration = statsManager.GetStatValue(StatTypes.StaminaRegen);
        breath.Regeneration = statsManager.GetStatValue(StatTypes.BreathRegen);
        defence.Recalculate();
        eventController.RaiseEvent<PlayerHPChangeEvent>(new() { HPParametrs = new(health.Current, health.Max) });
        TellStamina();
    }

    private void TakeForm(ArchetypeInfo form)
    {
        currentArchetypeInfo = form;
        staminaConfig = databaseManager.GetInfo(form.StaminaConfig);
        resists = form.Resists.IsNone ? null : databaseManager.GetInfo(form.Resists);
    }

    private void LevelUp()
    {
        ApplyGodModeEffect();
        HealPlayer(health.Max);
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
        health.Use(Clock.Now);
        respawnContext.RecordPlayerHit(attacker, damageType);
    }

    private void Hurt(float damage, DamageType damageType)
    {
        var (fromHealth, fromArmor) = defence.Split(damage, damageType, armor.Current);
        AddArmor(-fromArmor);
        if (health.Current <= 0 || dontDieManager.IsPlayerGodMode()) return;
        float before = health.Current;
        if (health.IsFrozen || before > fromHealth)
        {
            ChangeHP(-fromHealth);
            return;
        }
        // The last moment: a kit or a friend may still help.
        health.Set(MinimumHPValue);
        bool wouldHelp = before - fromHealth + medKitHolder.GetInstantlyRestoredHP() > 0 && !medKitHolder.IsRegenActive();
        if (wouldHelp && inventoryManager.UseExtraUsable("Item/SmallMedkit")) ChangeHP(before - fromHealth);
        else if (!dontDieManager.TrySavePlayer(() => ChangeHP(-fromHealth))) ChangeHP(-fromHealth);
    }

    private void Die()
    {
        if (dieMode == DieMode.Slow) BeginDarkness(DeadMessageKey);
        playerCurrentGameCondition = PlayerGameCondition.Dead;
        currentActorProcessor.GetCurrentActor().PlayerDie();
        questReceiver.GetActionReceiver().PlayerWasDie();
        eventController.RaiseEvent<PlayerDieEvent>(default);
    }

    private void BeginDarkness(string messageKey)
    {
        soundManager.Play("Player/Death", 0);
        soundManager.Stop(lowStaminaSoundID);
        blackoutPanelView.MakeScreenDark(ResurrectTime, messageKey, BlackoutSpeed);
        timeScaleManager.ReduceTimeScale(this);
        soundManager.SetPause(this, true);
        commonGameView.Close();
        endOfDarkness = Clock.Now + ResurrectTime;
    }

    private void EndDarkness()
    {
        timeScaleManager.Resume(this);
        blackoutPanelView.Close();
        commonGameView.Open();
        soundManager.SetPause(this, false);
    }

    private void RestoreVitals()
    {
        ChangeHP(health.Max);
        ChangeStamina(stamina.Max);
        ChangeBreath(breath.Max);
    }

    private void CalmSurroundings()
    {
        battlefieldManager.ResetAllBattlefields();
        npcManager.RemoveAllNotQuestActorNPC();
        sectorManager.UpdateActiveSectorsNow();
        statusEffectManager.RemoveTargetStatusEffects(playerID);
    }

    /// <summary>The jail begins when its own scene is over. Where nobody can lock him up, he is free again at once.</summary>
    private void GoToJail()
    {
        playerCurrentGameCondition = PlayerGameCondition.Arrested;
        EndDarkness();
        cutScenesManager.PlayCutScene(CutSceneType.Prison, () =>
        {
            RestoreVitals();
            currentActorProcessor.ResetActorToDefault();
            respawnContext.SetCurrentCircumstancesBusted();
            var cell = respawnContext.ActualRespawnPoint;
            Put(cell);
            CalmSurroundings();
            eventController.RaiseEvent<PlayerExitJailEvent>(default);
            if (currentActorProcessor.GetCurrentActor() is IAvailableChangeToPrisonActor prisoner)
                prisoner.SetupPrisonActor(ReleasePlayerFromJail, cell.Position, cell.Rotation);
            else ReleasePlayerFromJail();
        });
    }

    private void ReleasePlayerFromJail()
    {
        playerCurrentGameCondition = PlayerGameCondition.Alive;
        if (placesHelper != null) Put(Standpoint.Of(placesHelper.GetMapPlacePoint(PlaceType.Police)));
    }

    private void Put(Standpoint point) => TeleportPlayer(point.Position, point.Rotation, true, 0);

    private void LocationLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        string location = loaded.SceneContainer.SceneName;
        placesHelper = loaded.Scene!.Find<MapPlacesHelper>()
            ?? throw new InvalidOperationException($"Not found places helper for location scene '{location}'");
        respawnContext.Init(placesHelper, DefaultSpawnPlace);
        lastPlayerSector = preferenceManager.LoadValue(LastSectorKey + location, -1);
        Put(FindStart());
        loadingUIController.CloseLoading();
        timeScaleManager.Resume(this);
        cameraManager.ResetCameraToDefaultPosition();
        sectorManager.UpdateActiveSectorsNow();
        slowUpdates =
        [
            new(() => SaveSector(LastSectorKey + location), SavePlayerSectoreIndexTime),
            new(WarnOutside, TimeBetweenMessage),
            new(CountForm, PreferredArchetypeSlowUpdateTime),
        ];
    }

    /// <summary>Where a game mode sends him, else at the door of his house that is nearest to where he was last.</summary>
    private Standpoint FindStart()
    {
        if (gameModeManager.PeekOverrideSpawnPosition())
        {
            gameModeManager.PopOverrideSpawnPosition(out var position, out var rotation);
            return new(position, rotation);
        }
        var doors = propertyManager.PropertyEntrancesCoords;
        if (doors.Count == 0) return respawnContext.ActualRespawnPoint;
        var last = sectorManager.GetSectorCenter(lastPlayerSector);
        var nearest = doors[0];
        foreach (var door in doors)
            if (Vector3.DistanceSquared(door, last) < Vector3.DistanceSquared(nearest, last)) nearest = door;
        return new(nearest, GetPlayerTransform().Rotation);
    }

    private void SaveSector(string key)
    {
        if (!currentActorProcessor.GetPlayerPosition(out var position)) return;
        int sector = sectorManager.GetSector(position, out bool isOutside);
        if (isOutside || sector == lastPlayerSector) return;
        lastPlayerSector = sector;
        preferenceManager.SaveValue(key, sector);
    }

    private void WarnOutside()
    {
        if (worldLimit.IsOutside) commonGameUIController.ShowWarning("Come back to game zone!");
    }

    private void CountForm()
        => gameStatisticsManager.SendEventWithID(GameStatisticsType.PreferredArchetype, currentArchetypeInfo.GetName(), PreferredArchetypeSlowUpdateTime);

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
