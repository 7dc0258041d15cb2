using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Shots;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>
/// The base of all controls of guns: it decides when an attack happens, and handles all that follows. Each kind implements the attack itself.
/// <see cref="Magazine"/> handles ammunition, <see cref="WeaponHeat"/> heat, <see cref="ShotDamage"/> hits.
/// </summary>
internal abstract class WeaponTypeControl : IWeaponTypeControl, ISubBean
{
    /// <summary>Distance within which a shot counts as fighting where the weapon names none, in metres.</summary>
    private const float PlayerShootHitBfRadius = 2;

    /// <summary>Shortest wait that is worth showing on the HUD, in seconds.</summary>
    private const float MinDelayValue = 0.5f;

    /// <summary>Seconds that rounding may take from a sum of physics steps.</summary>
    private const double Slack = 1e-4;

    /// <summary>Distance before a wall at which a shot starts that would have started behind it, in metres.</summary>
    private const float WallGap = 0.3f;

    /// <summary>Metres before the muzzle within which the camera hides trunks and posts, and behind it where the gun may already be past one.</summary>
    private const float BeforeMuzzle = 1.5f, BehindMuzzle = 1;

    /// <summary>Metres across from which on a thing in the street is no post.</summary>
    private const float PostWidth = 0.8f;

    /// <summary>
    /// Seconds before the next shot from which on a click fires it: nearly all of the pause of a shotgun, but for the second half of a double click.
    /// </summary>
    private const double EarlyClick = 0.85;

    /// <summary>
    /// Seconds before a shot that waits within which one more click is for the next, and the least pause between shots of guns with which that is so: with
    /// a quick one nobody counts his clicks.
    /// </summary>
    private const double KeptClick = 0.35, SlowGun = 0.5;

    /// <summary>Seconds after a click up to which a shot waits for a mounted gun to come round.</summary>
    private const double LongestTurn = 2;

    private readonly IWeaponModifier defaultModifier = new DefaultWeaponModifier();
    private readonly List<Transform> muzzles = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private ICurrentActorProcessor actorProcessor = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] protected IPlayerManager playerManager = null!;
    [Inject] protected ICameraManager cameraManager = null!;
    [Inject] protected ISoundManager soundManager = null!;
    [Inject] protected IVFXManager vfxManager = null!;
    [Inject] protected IStatusEffectManager statusEffectManager = null!;

    private EventController<PlayerWeaponEvent, PlayerWeaponEventParameters> eventController = null!;
    private Magazine magazine = null!;
    private WindUp? windUp;
    private SlowArm slowArm = null!;
    private ShotDamage shotDamage = null!;
    private AimAtFeet aimAtFeet = null!;
    private IWeaponModifier? modifier;
    private bool hasOwnMuzzles;
    private ShotSlot slot;
    private bool inputLackAmmoSound;
    private double lastShootTime;

    /// <summary>Time of the press for which a shot is to come.</summary>
    private double pressedAt;

    /// <summary>Whether one more shot is to follow the one that waits.</summary>
    private bool keepsClick;

    private bool tellsOfShot;
    private double nextShotTime;

    /// <summary>The time at which it is ready after it was taken in hand.</summary>
    private double drawnTime;

    public RangedResultingWeapon Weapon { get; private set; } = null!;
    public bool IsActive { get; private set; }
    public WeaponHeat Heat { get; private set; } = null!;
    protected RangeWeaponInfo Definition { get; private set; } = null!;
    protected World World { get; private set; } = null!;
    protected WeaponConfig Config { get; private set; } = null!;
    protected BindoraContext Context => context;
    protected double Now => World.Clock.Now;
    protected bool IsEquipped { get; private set; }
    protected bool IsAimed { get; private set; } = true;
    protected bool IsPressed { get; private set; }

    /// <summary>The time from which on the weapon is up.</summary>
    protected double ShotDelayTime { get; set; } = double.NegativeInfinity;

    /// <summary>The rays of the last attack.</summary>
    protected List<ShotResult> ResultsCache { get; } = [];

    protected Collider[] CollidersBuffer => field ??= new Collider[100];

    /// <summary>Whether it takes no rounds from the inventory. Mounted guns, which have muzzles of their own, never do.</summary>
    private bool HasInfinityAmmo => hasOwnMuzzles || playerWeaponManager.IsInfinityAmmo(slot);

    /// <summary>The muzzles: those given at the equip, else the ones that the hero's body has right now.</summary>
    protected List<Transform> Muzzles
    {
        get
        {
            if (hasOwnMuzzles) return muzzles;
            muzzles.Clear();
            Weapon.FindMuzzles(playerManager.GetCurrentPlayerPresenter(), muzzles);
            return muzzles;
        }
    }

    // Its life.

    public void Init(RangeWeaponInfo weapon, World world, WeaponConfig config,
        EventController<PlayerWeaponEvent, PlayerWeaponEventParameters> events)
    {
        (Definition, World, Config, eventController) = (weapon, world, config, events);
        Heat = new(weapon);
        magazine = context.InjectDependenciesTo(new Magazine(this, weapon, world.Clock));
        shotDamage = context.InjectDependenciesTo(new ShotDamage(world.Random));
        aimAtFeet = context.InjectDependenciesTo(new AimAtFeet());
        if (weapon.StartDelay > 0) windUp = new(weapon, soundManager, playerManager);
        slowArm = new(soundManager, vfxManager);
    }

    public virtual void Equip(ShotSlot slot, IReadOnlyList<Transform>? muzzles, bool isAimed)
    {
        (this.slot, IsAimed, IsEquipped) = (slot, isAimed, true);
        this.muzzles.AddRange(muzzles ?? []);
        hasOwnMuzzles = this.muzzles.Count > 0;
        SetActive(true);
        lastShootTime = Now;
        nextShotTime = drawnTime = Now + ShotUtils.GetAttackDelay(Weapon);
    }

    public virtual void Unequip()
    {
        SetActive(false);
        IsEquipped = false;
    }

    public void SetActive(bool value)
    {
        if (value == IsActive) return;
        (IsActive, keepsClick) = (value, false);
        if (value)
        {
            actorProcessor.AddListener<PlayerActorChangeEvent>(OnChangeActor, EventContextType.Scene);
            storageManager.AddListener<StorageChangeCountEvent>(magazine.OnChangeItemCount, EventContextType.Scene);
            statsManager.AddListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
            weaponModsManager.AddListener<ModsChangedEvent>(OnModsChange, EventContextType.Scene);
            // Stats and rounds may have changed while it was covered.
            Rebuild();
        }
        else
        {
            actorProcessor.RemoveListener<PlayerActorChangeEvent>(OnChangeActor, EventContextType.Scene);
            storageManager.RemoveListener<StorageChangeCountEvent>(magazine.OnChangeItemCount, EventContextType.Scene);
            statsManager.RemoveListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
            weaponModsManager.RemoveListener<ModsChangedEvent>(OnModsChange, EventContextType.Scene);
            // It no longer hears of the inventory, and would write old counts back.
            magazine.DropReload();
            windUp?.Stop();
            slowArm.Stop();
        }
        ShowHeat();
    }

    /// <summary>Takes the counts anew from the inventory.</summary>
    public void LoadAmmo()
    {
        magazine.Load(HasInfinityAmmo);
        Raise<ChangeAmmoCountEvent>();
    }

    public void SetModifier(IWeaponModifier? modifier) => this.modifier = modifier;

    public void Raise<T>(Vector3 hitPosition = default) where T : PlayerWeaponEvent => eventController.RaiseEvent<T>(
        new() { Slot = slot, Weapon = Weapon, Ammo = GetAmmo(), HitPosition = hitPosition, RecoilForce = Definition.RecoilForce });

    // What others ask.

    public abstract WeaponType GetWeaponType();

    public ResultingWeapon GetResultingWeapon() => Weapon;

    public WeaponInfo GetRangeWeaponConfig() => Definition;

    public IWeaponAmmo GetAmmo() => Weapon.GetAmmo() is { } own && !HasInfinityAmmo ? own : magazine;

    public virtual bool IsHaveActivity() => false;

    public virtual bool IsShow() => true;

    public bool IsAiming() => Now < ShotDelayTime - Slack;

    public virtual bool IsNeedShot() => IsEquipped && IsTriggered() && !IsAiming();

    public float TimeSinceLastShot() => (float)Math.Max(0, Now - lastShootTime);

    public float Cooldown()
    {
        float wait = magazine.IsReloading() ? ShotUtils.GetRechargeTime(Weapon) : ShotUtils.GetAttackDelay(Weapon);
        if (!Definition.IsAnimateReload || wait < MinDelayValue) return 1;
        return magazine.IsReloading() ? magazine.ReloadProgress : MathF.Min(1, TimeSinceLastShot() / wait);
    }

    // The trigger.

    public virtual void InputChanged(bool state)
    {
        IsPressed = state;
        if (!state)
        {
            StopAttack();
            return;
        }
        inputLackAmmoSound = true;
        // A tap while it is still being drawn, or just before it can fire again, fires as soon as it is ready.
        double readyTime = IsCooldown() && nextShotTime - Now < EarlyClick ? nextShotTime : drawnTime;
        // One on a heavy arm that is up already fires as soon as its barrels turn.
        if (windUp != null && HasHeavyArm) readyTime = Math.Max(readyTime, Now + windUp.SecondsLeft + 2 * Clock.Step);
        if (!IsAiming()) (pressedAt, keepsClick) = (Now, false);
        else keepsClick |= IsCooldown() && ShotDelayTime - Now < KeptClick && ShotUtils.GetAttackDelay(Weapon) > SlowGun;
        ShotDelayTime = Math.Max(Now + GetAimDelay(), readyTime);
    }

    public virtual void Release()
    {
        (IsPressed, ShotDelayTime, keepsClick) = (false, double.NegativeInfinity, false);
        StopAttack();
    }

    public virtual void StopAttack() => Weapon.StopAttack();

    public virtual void UpdateProcess()
    {
        if (!IsActive) return;
        windUp?.Show(Muzzles, World.Clock.Delta);
        // Barrels that turn tell it themselves.
        if (windUp == null && IsComingUpSlowly()) slowArm.Show(Muzzles, Readiness, Now);
        else slowArm.Stop();
    }

    public virtual void FixedUpdateProcess()
    {
        magazine.ProcessReloadTime();
        if (!IsActive) return;
        // The view may turn on while a mounted gun still follows it.
        if (hasOwnMuzzles && IsAiming() && Now < pressedAt + LongestTurn) ShotDelayTime = Math.Max(ShotDelayTime, Now + GetAimDelay());
        if (IsTriggered() && windUp?.IsAnimationReady != false) FixedUpdateReadyAction();
        CheckReloading();
        if (Heat.Heats) Heat.ProcessHeat(Clock.Step);
        bool isComing = IsComingUpSlowly();
        if (Heat.Heats || windUp != null || isComing || tellsOfShot) ShowHeat();
        tellsOfShot = isComing;
        // A heavy arm comes up for a tap too, which then needs turning barrels.
        windUp?.Step((IsTriggered() || IsComingUpSlowly()) && MayShoot());
    }

    // For the kinds.

    protected abstract void Attack();

    /// <summary>Seconds until it is up, or a mounted gun has turned to its aim.</summary>
    protected virtual float GetAimDelay()
        => !hasOwnMuzzles ? playerWeaponManager.GetRemainingAimTime() : Muzzles is [var muzzle, ..] ? GetModifier().GetSecondsToAim(muzzle) : 0;

    protected virtual bool GetInputState() => IsPressed;

    /// <summary>Whether this is the one step after the weapon has come up, in which a tap that was let go already still fires.</summary>
    protected virtual bool IsInputDelay() => !IsAiming() && Now < ShotDelayTime + Clock.Step - Slack;

    protected virtual bool IsCooldown() => Now < nextShotTime - Slack;

    protected virtual void DecreaseAmmo(int count) => (Weapon.GetAmmo() ?? magazine).DecreaseAmmo(count);

    /// <summary>Ends an attack without rounds, with a dry click once for each press. A gun that is being reloaded is not empty: its reload is heard.</summary>
    protected virtual void FailAmmoAttack()
    {
        StopAttack();
        if (magazine.IsReloading()) return;
        if (inputLackAmmoSound && Muzzles is [var muzzle, ..]) soundManager.Play(Definition.FailedAttackSound, muzzle.Position, 0);
        inputLackAmmoSound = false;
    }

    protected virtual void MakeCriminal()
    {
        var place = playerManager.GetPlayerPosition();
        int crimes = IsForChest(place) ? 0 : muzzles.Count;
        for (int i = 0; i < crimes; i++) policeManager.PlayerCreateCriminal(Criminal.RangeHitEmpty, RuntimeIDUtils.UndefinedID, place);
        float radius = Numbers.Approximately(Definition.AlarmRange, 0) ? PlayerShootHitBfRadius : Definition.AlarmRange;
        battlefieldManager.RegisterSource(playerManager.GetPlayerID(), BfSourceType.PlayerShoot, place, radius);
        World.Animation.Attention.Draw(place, loudness: 4 * radius);
    }

    protected virtual void OnChangeActor(PlayerActorEventParameters change) => magazine.DropReload();

    protected IWeaponModifier GetModifier() => modifier ?? defaultModifier;

    /// <summary>Whether the hero's state, his control mode, his abilities and the water let him fire.</summary>
    protected bool MayShoot() => IsActive && playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive
        && actorProcessor.CurrentActorCanShoot() && abilityManager.IsCanShot() && CanShotUnderWater();

    protected void DamageTargets(bool needSoundHit) => shotDamage.DamageTargets(ResultsCache, Weapon, Heat.Value, needSoundHit);

    protected void MarkHit() => shotDamage.MarkHit(isCritical: false, withSound: true);

    protected virtual Vector3 GetShotDirection(Transform muzzle) => IsAimed ? GetCameraUseDirection(muzzle) : muzzle.Forward;

    /// <summary>The direction from the muzzle to what lies under the crosshair.</summary>
    protected Vector3 GetCameraUseDirection(Transform muzzle) => GetModifier().ClampDirection(muzzle, (FindAim(muzzle) - muzzle.Position).Unit());

    /// <summary>Whom a giant means who looks down before his feet; none at other times. A blast there would only harm himself more.</summary>
    public Vector3? FindAtFeet()
        => Definition.WeaponType is WeaponType.Range or WeaponType.Thrower && GetModifier() is DefaultWeaponModifier ? aimAtFeet.Find() : null;

    /// <summary>The point under the crosshair. What stands between camera and muzzle is see-through, so nobody means it.</summary>
    protected Vector3 FindAim(Transform muzzle) => FindAim(muzzle, out _);

    /// <param name="muzzle">Whose shot is meant.</param>
    /// <param name="isAtPerson">Whether somebody is under the crosshair.</param>
    protected Vector3 FindAim(Transform muzzle, out bool isAtPerson)
    {
        isAtPerson = false;
        if (FindAtFeet() is { } near) return near;
        var (origin, direction) = cameraManager.GetShootRay();
        origin = GetModifier().BoundsExitPoint(origin, direction, ShotUtils.MaxRayLength);
        origin += direction * MathF.Max(0, Vector3.Dot(muzzle.Position - origin, direction));
        var hit = BulletWay.Ray(World.Physics, origin, direction, ShotUtils.MaxRayLength, LeaveOutPost(origin, direction));
        isAtPerson = hit.Collider is { Object.Layer: var layer } && World.Layers.Mask(MissionLayers.People).Has(layer);
        return hit.Found ? hit.Point : origin + direction * ShotUtils.MaxRayLength;
    }

    /// <summary>What a shot can hit: all but a trunk or post beside the muzzle, which the player does not see and would lean past.</summary>
    protected QueryFilter LeaveOutPost(Vector3 muzzle, Vector3 direction)
    {
        QueryFilter all = Config.ShotLayerMask;
        if (GetModifier() is not DefaultWeaponModifier) return all;
        var near = World.Physics.Ray(muzzle - direction.Unit() * BehindMuzzle, direction, BehindMuzzle + BeforeMuzzle, all);
        return near.Collider is { } met && IsPost(met) ? all with { Except = met.Object } : all;
    }

    /// <summary>Where a shot leaves the gun: the muzzle, or before the wall through which a long barrel pokes.</summary>
    protected Vector3 FindShotStart(Transform muzzle)
    {
        // At the wheel his own vehicle is on the way.
        var walls = GetModifier() is DefaultWeaponModifier ? playerManager.GetWallLayerMask() : MissionLayers.FixedGround(World.Layers);
        var hero = playerManager.GetPlayerPosition().WithY(muzzle.Position.Y);
        var way = muzzle.Position - hero;
        var wall = World.Physics.Ray(hero, way.Unit(), way.Length(), walls);
        return wall.Found ? hero + way.Unit() * MathF.Max(0, wall.Distance - WallGap) : muzzle.Position;
    }

    private bool IsPost(Collider thing)
    {
        if (thing.Object.Layer == World.Layers[MissionLayers.Thin]) return true;
        var size = thing.Bounds.Size;
        return thing.Object.Layer == World.Layers[MissionLayers.Prop] && MathF.Max(size.X, size.Z) < MathF.Min(PostWidth, size.Y / 2);
    }

    /// <summary>Whether the last attack was meant for the lock of a chest, which is no crime.</summary>
    private bool IsForChest(Vector3 hero)
        => pdoManager.IsAtChest(hero) || (ResultsCache.Count > 0 && ResultsCache.TrueForAll(shot => pdoManager.IsAtChest(shot.HitPosition)));

    // The gate and the attack.

    private bool HasHeavyArm => !hasOwnMuzzles && playerWeaponManager.HasHeavyArm;

    /// <summary>Share of the way to a shot that waits.</summary>
    private float Readiness => (float)((Now - pressedAt) / (ShotDelayTime - pressedAt));

    private bool IsTriggered() => GetInputState() || IsInputDelay();

    /// <summary>Whether a shot waits for an arm so heavy that one would think nothing happens.</summary>
    private bool IsComingUpSlowly() => IsAiming() && HasHeavyArm && MayShoot() && GetAmmo().IsAvailableToShoot();

    private void FixedUpdateReadyAction()
    {
        var ammo = GetAmmo();
        if (!MayShoot()) StopAttack();
        else if (!ammo.IsAvailableToShoot()) FailAmmoAttack();
        else if (!IsNeedShot() || IsCooldown()) return;
        else if (!IsEnoughAmmo(ammo) || Heat.IsOverheated) StopAttack();
        else DoAttack();
    }

    /// <summary>Whether there is enough ammo: each muzzle spends a round.</summary>
    private bool IsEnoughAmmo(IWeaponAmmo ammo) => ammo.GetLoadedAmmo() >= Muzzles.Count;

    private void DoAttack()
    {
        int rounds = Muzzles.Count;
        if (rounds == 0 && Definition is not (IGadgetWeapon or LaserVisionWeaponInfo))
            throw new InvalidOperationException($"{GetWeaponType()} weapon {Definition.GetName()} has no muzzle.");
        Attack();
        // Steps are coarser than most rates of fire, so what this shot came late by is taken off the next wait.
        nextShotTime = (Now - nextShotTime < Clock.Step ? nextShotTime : Now) + ShotUtils.GetAttackDelay(Weapon);
        lastShootTime = Now;
        if (keepsClick) (pressedAt, ShotDelayTime, keepsClick) = (Now, nextShotTime, false);
        TargetStatusEffect();
        NearTargetEffect();
        Weapon.OnAttack();
        if (Heat.Heats) Heat.HeatWeapon();
        if (Definition.CreateCriminalIfShoot) MakeCriminal();
        DecreaseAmmo(rounds);
    }

    private void TargetStatusEffect()
    {
        foreach (var result in ResultsCache)
            if (result.ShotHittableID != RuntimeIDUtils.UndefinedID) AddStatus(result.ShotHittableID, result.HitPosition);
    }

    private void NearTargetEffect()
    {
        if (Definition.OverlayEffectByDistance <= 0) return;
        var around = Probe.Sphere(playerManager.GetPlayerPosition(), Definition.OverlayEffectByDistance);
        int count = World.Physics.Overlap(around, new(Config.ThrowerLayerMask, WithTriggers: true), CollidersBuffer);
        foreach (var collider in CollidersBuffer.AsSpan(0, count))
            if (collider.Object.Find<ISourceWithID>() is { } source) AddStatus(source.GetID(), source.GetMainObjectPosition());
    }

    private void AddStatus(int target, Vector3 place)
        => statusEffectManager.AddStatus(Definition.StatusEffectType, target, playerManager.GetPlayerID(), place);

    private bool CanShotUnderWater() => Definition.CanShootUnderwater
        || waterManager.GetWaterInteractionType(playerManager.GetPlayerPosition()) is WaterInteractionType.None or WaterInteractionType.Walking;

    /// <summary>Makes a gun reload by itself as soon as it has too few rounds for an attack and more in reserve.</summary>
    private void CheckReloading()
    {
        if (Weapon.GetAmmo() == null && magazine.GetLoadedAmmo() < Math.Max(1, muzzles.Count)) magazine.StartReloading();
    }

    private void ShowHeat()
    {
        // The gauge belongs to the gun; a grenade beside it has no say.
        if (slot == ShotSlot.Throw) return;
        // Until it fires, the gauge tells that the shot comes, or that the trigger has to be held.
        if (IsActive && IsComingUpSlowly()) defaultUIController.SetWeaponHeat(Readiness, 1, false, "");
        else if (IsActive && IsTriggered() && windUp is { IsAnimationReady: false }) defaultUIController.SetWeaponHeat(windUp.Share, 1, false, "");
        else if (IsActive) defaultUIController.SetWeaponHeat(Heat.Value, Definition.OverclockBorder, Heat.IsOverheated, Heat.OverclockMsg);
        else defaultUIController.SetWeaponHeat(0, 0, false, "");
    }

    // The numbers.

    private void OnStatsRecalculate(StatsRecalculateEventParameters _) => Rebuild();

    private void OnModsChange(ModsEventParameters _) => Rebuild();

    private void Rebuild()
    {
        // A gadget that is being fired lets go, or its ability would never hear of the release.
        if (IsPressed) Weapon.StopAttack();
        Weapon = CreateResultingWeapon();
        LoadAmmo();
    }

    private RangedResultingWeapon CreateResultingWeapon() => context.InjectDependenciesTo<RangedResultingWeapon>(Definition switch
    {
        // It has no stats of its own, and knows whether its ability is ready.
        AbilityGadgetWeaponInfo gadget => Weapon as AbilityShootingResultingWeapon ?? new(gadget),
        IStaminaWeapon stamina => new StaminaRangedResultingWeapon(Definition, stamina.StaminaActionType),
        LaserVisionWeaponInfo => UpgradeStat(new LaserVisionResultingWeapon(Definition)),
        _ => UpgradeStat(new RangedResultingWeapon(Definition)),
    });

    private RangedResultingWeapon UpgradeStat(RangedResultingWeapon weapon)
    {
        var family = databaseManager.GetInfo(Definition.StatFamily);
        weapon.FireRate = StatUpgrade(weapon.FireRate, family.FireRateStat);
        weapon.ReloadSpeed = StatUpgrade(weapon.ReloadSpeed, family.ReloadSpeedStat);
        weapon.Damage = StatUpgrade(weapon.Damage, family.DamageStat);
        weapon.CartridgeClipSize = (int)MathF.Round(StatUpgrade(weapon.CartridgeClipSize, family.CartridgeClipSizeStat));
        weaponModsManager.GetModdedVersion(weapon);
        return weapon;
    }

    private float StatUpgrade(float value, Key<StatTypeInfo> stat) => (1 + statsManager.GetStatValue(stat.Name)) * value;
}
