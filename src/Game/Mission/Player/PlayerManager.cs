/*
 * Sets up the hero when the scene starts and then relays: other systems call the public methods,
 * which hand the work to the parts built in PostResolved or to whatever control mode is current.
 * PostResolved must run before anything else here, because the parts are null until then. It
 * leaves time paused, and LocationLoaded resumes it once the hero has a place in a loaded
 * location. From then on OnFrame and OnStep keep the parts going. Health runs out through ChangeHP
 * or CallDie, both of which lead to the same defeat part, whose condition decides whether he
 * counts as alive.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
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
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// The facade of the hero: all questions and changes arrive here, and are passed on to one of his parts. <see cref="PlayerVitals"/> holds his health
/// and <see cref="PlayerHarm"/> reduces it; <see cref="PlayerDefeat"/> and <see cref="PlayerWhereabouts"/> handle respawns; <see cref="PlayerForm"/>
/// is his form and <see cref="PlayerBody"/> his presenter. The running control mode moves him.
/// </summary>
[Singleton]
public sealed class PlayerManager : Component, IPlayerManager, ICheckDistance, IIgnoreCollisionManager, IStatusEffectReceiverManager,
    ISoundFocus, IFractionEntityContainer, IPlayerCondition, IPlayerManagerForArchetype, ITimeScaleChanger, IPostResolved
{
    /// <summary>
    /// One object for all glows: ShowGlow overwrites it before each effect, so nothing else should
    /// rely on what it holds.
    /// </summary>
    private readonly ParentedVFXParameters levelUpVFXParams = new();

    /// <summary>
    /// Fills the injected fields of the parts, which PostResolved creates by hand with new.
    /// </summary>
    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IDontDieManager dontDieManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private PlayerHarm harm = null!;
    private PlayerDefeat defeat = null!;
    private StatusHelpers statusHelpers = null!;
    private IgnoreCollisionCollection ignoreCollision = null!;
    /// <summary>
    /// Drawn once in PostResolved. Methods that take an id compare it with this one to tell whether
    /// the hero is meant.
    /// </summary>
    private int playerID;

    /// <summary>Kind of place where the hero begins.</summary>
    public PlaceType DefaultSpawnPlace { get; init; } = PlaceType.Home;

    /// <summary>Seconds of slowed time between a defeat and what comes after it.</summary>
    public float ResurrectTime { get; init; } = 4;

    public float MaxArmor { get; init; } = 100;

    public BreathCost[] BreathConfigs { get; init; } = [new(BreathActionType.Underwater, 0.08f, StatTypes.Diving)];

    /// <summary>Percent of the hits that make him stagger.</summary>
    public int HitProbability { get; init; } = 35;

    public string ArrestMessageKey { get; init; } = "Arrested";

    public EventController<PlayerEvent, PlayerEventParameters> Events { get; } = new();

    internal PlayerForm Form { get; private set; } = null!;

    internal PlayerVitals Vitals { get; private set; } = null!;

    internal PlayerBody Body { get; private set; } = null!;

    internal PlayerWhereabouts Whereabouts { get; private set; } = null!;

    /// <summary>
    /// Asked for anew at each use, because the control mode changes during play. A stored actor
    /// would go on receiving calls after he has, say, got into a car.
    /// </summary>
    private IPlayerActor Actor => currentActorProcessor.GetCurrentActor();

    /// <summary>
    /// The order matters. ResetReduceDamageConfig copies from Form into harm, and RecalculateStats
    /// reads Form and writes to Vitals and harm, so these parts must exist first. The listeners
    /// come last, since their handlers use nearly all the parts.
    /// </summary>
    public void PostResolved()
    {
        playerID = generatorID.GetUniqueID();
        ignoreCollision = new(Clock, World.Physics);
        Form = context.InjectDependenciesTo(new PlayerForm());
        Vitals = context.InjectDependenciesTo(new PlayerVitals(this));
        harm = context.InjectDependenciesTo(new PlayerHarm(this));
        defeat = context.InjectDependenciesTo(new PlayerDefeat(this));
        statusHelpers = context.InjectDependenciesTo(new StatusHelpers());
        Whereabouts = context.InjectDependenciesTo(new PlayerWhereabouts(this));
        Body = context.InjectDependenciesTo(new PlayerBody(this));
        Body.Dress();
        SetWeaponModel();
        ResetReduceDamageConfig();
        RecalculateStats();

        // He waits for the ground under his feet.
        timeScaleManager.Pause(this);
        // The handler ends the pause above. Without this listener time would stay stopped.
        loadSceneManager.AddListener<LoadSceneEvent>(LocationLoaded, EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(_ => RecalculateStats(), EventContextType.Scene);
        expManager.AddListener<PlayerLevelUpEvent>(_ => LevelUp(), EventContextType.Scene);
        gameConditionManager.AddCondition(this);
    }

    // Who and where he is.

    public int GetPlayerID() => playerID;

    public Transform GetPlayerTransform() => Body.Presenter.GetTransform();

    /// <summary>
    /// Where the control mode has no position to give, that of the presenter's transform is used
    /// instead, so callers always get an answer.
    /// </summary>
    public Vector3 GetPlayerPosition() => currentActorProcessor.GetPlayerPosition(out var position) ? position : GetPlayerTransform().Position;

    public Vector3 GetPlayerVelocity() => currentActorProcessor.GetPlayerVelocity();

    public Vector3 GetNPCTargetOffset() => currentActorProcessor.GetNPCTargetOffset();

    public bool IsCarIDPlayer(int id) => currentActorProcessor.IsCarIDPlayer(id);

    public bool IsPlayerCarDrive() => currentActorProcessor.IsPlayerCarDrive();

    /// <summary>
    /// The position is filled in even when the result is false. Only the condition Dead gives up
    /// the focus; in any other condition, even if he is not Alive, sounds still centre on him.
    /// </summary>
    public bool TryGetSoundFocus(out Vector3 position)
    {
        position = GetPlayerPosition();
        return PlayerCurrentCondition() != PlayerGameCondition.Dead;
    }

    public bool IsUnderWater() => waterManager.GetWaterInteractionType(GetPlayerPosition()) == WaterInteractionType.Underwater;

    /// <summary>
    /// Shooting counts in every control mode, other attacks only while the actor is an
    /// IDefaultPlayerActor.
    /// </summary>
    public bool IsAttacking() => playerWeaponManager.IsShooting() || Actor is IDefaultPlayerActor { IsAttacking: true };

    public bool IsJumping() => Actor is IDefaultPlayerActor { IsJumping: true };

    public LayerMask GetGroundedLayerMask() => MissionLayers.Ground(World.Layers);

    /// <summary>
    /// Walls and ground are the same layers here, so a change to MissionLayers.Ground affects both
    /// checks.
    /// </summary>
    public LayerMask GetWallLayerMask() => MissionLayers.Ground(World.Layers);

    public bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport, float delay)
        => Whereabouts.Teleport(position, rotation, isForceTeleport);

    public void SpawnPlayerOnTransform(Transform transform) => Whereabouts.Put(Standpoint.Of(transform));

    // As one of the holders of things with an id: he holds himself, and nothing else.

    public bool IsContainsParentId(int id) => id == playerID;

    /// <summary>
    /// Empties the caller's list first, so results of several holders cannot be gathered in one
    /// list by calling them in turn. The edge counts as inside: at a distance of 5, a radius of 5
    /// finds him.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        if (Vector3.Distance(GetPlayerPosition(), center) <= radius) withIDs.Add(playerID);
    }

    /// <summary>
    /// A foreign id gets a point that is infinitely far on all three axes, so that it never wins a
    /// search for the nearest.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => id == playerID ? GetPlayerPosition() : new(float.PositiveInfinity);

    /// <summary>
    /// For a foreign id the distance is float.MaxValue and the result false, so even a caller who
    /// only compares distances passes it over.
    /// </summary>
    public bool GetDistance(int id, Vector3 pos, out float distance)
    {
        distance = id == playerID ? Vector3.Distance(pos, GetPlayerPosition()) : float.MaxValue;
        return id == playerID;
    }

    /// <summary>
    /// The fraction is set to Player even for a foreign id; only the result tells whether it
    /// applies.
    /// </summary>
    public bool TryGetEntityFraction(int id, out FractionType fraction)
    {
        fraction = FractionType.Player;
        return id == playerID;
    }

    // Health, armour, stamina and breath.

    public float GetPlayerHP() => Vitals.Health.Current;

    public float GetPlayerMaxHP() => Vitals.Health.Max;

    /// <summary>
    /// From 0 to 1 rather than in points: 50 of 200 gives 0.25.
    /// </summary>
    public float GetHealthShare() => Vitals.Health.Current / Vitals.Health.Max;

    public float GetPlayerArmor() => Vitals.Armor.Current;

    public float GetPlayerMaxArmor() => Vitals.Armor.Max;

    public float GetPlayerStamina() => Vitals.Stamina.Current;

    public float GetPlayerMaxStamina() => Vitals.Stamina.Max;

    public float GetPlayerBreath() => Vitals.Breath.Current;

    /// <summary>
    /// Goes through ChangeHP, so a negative amount can defeat him. RefreshPlayer and the stamina
    /// and armour methods go straight to Vitals, without that check.
    /// </summary>
    public void HealPlayer(float amount) => ChangeHP(amount);

    public void RefreshPlayer() => Vitals.Restore();

    public void AddStamina(float amount) => Vitals.ChangeStamina(amount);

    public void AddArmor(float amount) => Vitals.ChangeArmor(amount);

    /// <summary>
    /// Only asks. The cost is taken by ConfirmStaminaAction, which should get the same multiplier,
    /// or he pays something other than what was checked.
    /// </summary>
    public bool IsEnoughStaminaForAction(StaminaActionType action, float multiplier) => Vitals.IsEnough(action, multiplier);

    public bool IsEnoughBreathForAction(BreathActionType action) => Vitals.IsEnough(action);

    public void ConfirmStaminaAction(StaminaActionType action, float multiplier) => Vitals.Pay(action, multiplier);

    public void FallShortOfStamina() => Vitals.FallShort();

    public void ConfirmBreathAction(BreathActionType action) => Vitals.Pay(action);

    /// <summary>
    /// Sets both values at once, so whoever unfreezes his health also replaces the floor.
    /// </summary>
    public void FreezeHp(bool isFrozen, float floor) => (Vitals.Health.IsFrozen, Vitals.Health.Floor) = (isFrozen, floor);

    public void FreezeStamina(bool isFrozen) => Vitals.Stamina.IsFrozen = isFrozen;

    public bool Immortal() => Vitals.Health.IsFrozen;

    /// <summary>
    /// The floor counts only while his health is frozen: with a floor of 20 this gives 20 when
    /// frozen and 0 otherwise, although the 20 is still stored.
    /// </summary>
    public float GetKeptHealth() => Vitals.Health.IsFrozen ? Vitals.Health.Floor : 0;

    public void PlayersVehicleHPChange(float health, float maxHealth, bool isInVehicle)
        => Events.RaiseEvent<PlayerInteractVehicleEvent>(new() { VehicleInteractionParameters = new(health, maxHealth, isInVehicle) });

    // Harm, and what softens it.

    public void Hit(HitParams hitParams) => harm.Hit(hitParams);

    public void HitMelee(HitParams hitParams) => harm.HitMelee(hitParams);

    /// <summary>
    /// Explosions name their target by id, and those meant for others are dropped here. Hit and
    /// HitMelee have no such check: whoever calls them has already chosen him.
    /// </summary>
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        if (id == playerID) harm.Explode(initiatorID, explosionDirection, damage, damageType, force, applyForceMode);
    }

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
    {
        if (targetID == playerID) harm.HitByVoidZone(zoneOwnerID, damage, damageType, closestPoint);
    }

    /// <summary>Always true, so that whoever shoots at him sees the hit mark.</summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;

    public int GetHitProbability() => HitProbability;

    /// <summary>
    /// Stays in force until another call replaces it or ResetReduceDamageConfig puts back the one
    /// that belongs to his form.
    /// </summary>
    public void SetPlayerReduceDamageConfig(PlayerDamageReduceConfig config) => harm.Defence.Config = config;

    public void ResetReduceDamageConfig() => harm.Defence.Config = Form.DamageReduceConfig;

    public float GetStatsMultiplier() => harm.Defence.GetStatsMultiplier(storageManager.Lvl);

    /// <summary>
    /// Only a driving actor changes the damage, by its vehicle's rule; in all other modes the
    /// factor is 1.
    /// </summary>
    public float GetDamageModifier(DamageType damageType)
        => Actor is IDrivingActor driver ? driver.GetCollisionDamageModifier(damageType) : 1;

    public bool HaveImmunityForDamage(DamageType damageType) => Form.IsImmune(damageType);

    // Fire, poison and what slows him.

    public void UpdateStatusEffect(StatusEffectStuff stuff) => statusHelpers.Update(stuff, this);

    public bool RemoveStatusEffect(StatusEffectStuff stuff) => statusHelpers.Remove(stuff, this);

    /// <summary>
    /// Depends on god mode alone: neither the id nor the kind of effect makes a difference.
    /// </summary>
    public bool IsIgnoreStatusEffect(int id, string effectType) => dontDieManager.IsPlayerGodMode();

    /// <summary>
    /// Does nothing in a control mode that cannot be slowed. The value goes to the actor of this
    /// moment, so after a change of mode ResetSlowing reaches the new one.
    /// </summary>
    public void SetSlowing(float value) => (Actor as IAvailableToSlowMovementActor)?.SlowMovement(value);

    public void ResetSlowing() => SetSlowing(0);

    // What he touches. The running control mode knows what to make of it.

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        // His limbs carry his own id too, so contacts between them are dropped and only those with
        // something else reach the control mode.
        if (ownerID == playerID && otherID != playerID) currentActorProcessor.PlayerEnterInCollision(ownerID, otherID, collision);
    }

    public void PresenterEnterInTrigger(Collider collider, CollisionSensorType sensorType)
        => currentActorProcessor.PlayerTriggerEnter(collider, sensorType);

    public void PresenterExitFromTrigger(Collider collider, CollisionSensorType sensorType)
        => currentActorProcessor.PlayerTriggerExit(collider, sensorType);

    public void ApplyJumperForce(int id, Vector3 force) => currentActorProcessor.PlayerStepOnJumper(force);

    /// <summary>
    /// Adding needs the colliders he has at this moment, as they depend on the control mode; for
    /// removal the other collider is enough. OnFrame lets the entries time out.
    /// </summary>
    public void SetIgnoreCollider(int id, Collider colliderToIgnore, bool ignore)
    {
        if (id != playerID) return;
        if (ignore) ignoreCollision.Add(colliderToIgnore, currentActorProcessor.GetPlayerColliders());
        else ignoreCollision.Remove(colliderToIgnore);
    }

    // Defeat, arrest and return.

    public PlayerGameCondition PlayerCurrentCondition() => defeat.Condition;

    public bool IsPlayerAlive() => defeat.Condition == PlayerGameCondition.Alive;

    /// <summary>Kills the hero, even where his health is frozen.</summary>
    public void CallDie()
    {
        if (!IsPlayerAlive()) return;
        // Must come before Die, so that the place of return and the message fit this death and not
        // an earlier hit. Under water it still counts as a death in water, because that is checked
        // first.
        Whereabouts.RespawnContext.RecordPlayerHit(0, DamageType.Simple);
        Vitals.ChangeHealth(-Vitals.Health.Max);
        // Called directly, since frozen health may stay above zero and ChangeHP would then not see
        // a defeat.
        defeat.Die();
        Actor.PlayerHit(Vitals.Health.Max, DamageType.Simple, Vector3.Zero, Vector3.Zero);
    }

    public void Resurrect() => defeat.Resurrect();

    public void SetDieMode(DieMode mode) => defeat.SetDieMode(mode);

    public void Arrest() => defeat.Arrest();

    /// <summary>
    /// The first call wins until the place has been used: if a mission sets A and something else
    /// then sets B, he returns at A.
    /// </summary>
    public void OverrideSpawnPointForNextResurrection(Vector3 position, Quaternion rotation)
        => Whereabouts.RespawnContext.OverrideSpawnPointForNextResurrect(new(position, rotation));

    // His body.

    public T ChangePlayerPresenter<T>() where T : class, IPlayerPresenter => Body.Use<T>(harm.LastHit);

    public IPlayerPresenter GetCurrentPlayerPresenter() => Body.Presenter;

    public bool isPlayerRagDoll() => Body.Presenter.UsedModelType() == PlayerModelType.Ragdoll;

    public float GetModelHeight() => Body.Info.ModelHeight;

    public void DressPlayerModel() => Body.Dress();

    public void PresenterRedress() => currentActorProcessor.OnRedressFinished();

    public void SetWeaponModel() => Body.Hold(playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot));

    /// <summary>
    /// Unlike SetWeaponModel, which looks up the equipped weapon itself, this shows the one it is
    /// given and throws on null.
    /// </summary>
    public void ChangeWeapon(IPlayerWeapon weapon) => Body.Hold(weapon ?? throw new ArgumentNullException(nameof(weapon), "Not valid weapon"));

    public void ApplyGodModeEffect() => ShowGlow(VisualEffectType.LevelUpPlayer);

    // His form.

    public ArchetypeInfo GetArchetype() => Form.Info;

    public EffectSize GetPlayerEffectSize() => Form.Info.ArchetypeEffectSize;

    public bool IsPlayerTransformer() => Form.Info.IsTransformer;

    public bool CanUseMetro() => Form.Info.CanUseMetro;

    public void NextArchetypeForm() => Form.EquipNext();

    /// <summary>
    /// Take comes first, because the model and the stats are then read from the new form.
    /// </summary>
    public void ArchetypeChanged(string archetypeName)
    {
        Form.Take(archetypeName);
        Body.Reshape(Form.Model);
        RecalculateStats();
    }

    protected override void OnFrame()
    {
        Whereabouts.ShowOnMap();
        ignoreCollision.UpdateTimeOuts();
    }

    /// <summary>
    /// Only recovery stops when he is no longer alive. The other parts go on, as the defeat itself
    /// advances in its Process.
    /// </summary>
    protected override void OnStep()
    {
        if (IsPlayerAlive()) Vitals.Recover();
        Whereabouts.Process();
        Form.Process();
        defeat.Process();
    }

    /// <summary>
    /// The way for changes of health that may defeat him. The check for Alive keeps further losses
    /// from starting a second defeat while he is already down.
    /// </summary>
    internal void ChangeHP(float amount)
    {
        Vitals.ChangeHealth(amount);
        if (Vitals.Health.Current <= 0 && IsPlayerAlive()) defeat.Die();
    }

    private void RecalculateStats()
    {
        Vitals.Recalculate(Form.Info);
        harm.Defence.Recalculate();
    }

    /// <summary>
    /// The transform is read each time, because ChangePlayerPresenter may have swapped the body
    /// since the last glow.
    /// </summary>
    private void ShowGlow(string effect)
    {
        levelUpVFXParams.Set(effect, Body.Presenter.GetTransformForEffects(), Vector3.Zero);
        vfxManager.PlayEffect(levelUpVFXParams);
    }

    private void LevelUp()
    {
        // Nothing may come between him and his enemies.
        ShowGlow(cameraManager.IsOverGun || noticeKey.IsInFight ? VisualEffectType.LevelUpInFight : VisualEffectType.LevelUpPlayer);
        soundManager.PlayOneShotUI(SoundType.LevelUp);
        // His full maximum covers whatever is missing: at 30 of 100 he lacks 70 and is offered
        // 100. A defeated hero gets nothing, or he would have health while still counting as down.
        if (IsPlayerAlive()) HealPlayer(Vitals.Health.Max);
    }

    private void LocationLoaded(SceneEventParameters loaded)
    {
        // Other scenes leave the pause and the loading screen as they are.
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        // He is placed before the screen opens and time resumes; otherwise he would be seen
        // jumping there, or fall before there is ground below him.
        Whereabouts.Enter(loaded, DefaultSpawnPlace);
        loadingUIController.CloseLoading();
        timeScaleManager.Resume(this);
        StartRoutine(defeat.ReturnToJail());
    }
}
