/*
 * Measures a weapon by firing it at a plate and adding up the damage and hits that the plate
 * receives. SetCurrentWeapon clamps the weapon, StartShoot sets the limits, and OnStep stops once
 * one is reached. The hero's weapons are mounted in a slot and fire through their control while
 * its trigger is held; NPC weapons have no control here and are fired from OnStep. The start and
 * stop times carry the state: no start means not yet fired, and a start without a stop means
 * shooting.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Controls;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Launch.Previews.ShootingRange;

/// <summary>
/// The measuring bench of the shooting range. It clamps a weapon at a set distance before a plate, fires it with the game's own controls, and sums up
/// what hits the plate. The plate stands at its object's position and is shot at along +z.
/// </summary>
public sealed class ShootingRangeManager : Component, IHitReceiverManager, IExplodableManager, IWeaponModifier, IPostResolved
{
    private const ShotSlot BenchSlot = ShotSlot.Fire;
    /// <summary>
    /// Limits only the visible marks; hits beyond it still count.
    /// </summary>
    private const int MostMarks = 200;

    private static readonly Template Mark = new("Hit", root => root.Add(new ModelRenderer
    {
        Model = Shapes.Box("Hit", new(new(-0.04f), new(0.04f)), new Material { Name = "Hit", Colour = new(1, 0.03f, 0.02f, 1) }),
        CastsShadow = false,
    }));

    /// <summary>
    /// A stat that is missing here counts at level 0.
    /// </summary>
    private readonly Dictionary<string, int> leveledStats = [];
    private readonly List<SceneObject> marks = [];

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IGameWheelOfFortuneManager wheelOfFortuneManager = null!;
    private RangeCommand command = null!;
    private Transform defaultMuzzle = null!;
    private int plateID;
    private int shooterID;
    private IWeapon? currentWeapon;
    private NPCWeaponConfig? currentNPCWeaponConfig;
    private SceneObject? placedWeaponModel;
    private float range = 10;
    private float resultedDamage;
    private int resultedShootCount;
    private double? startShootTime;
    private double? stopShootTime;
    /// <summary>
    /// Null means no limit, as with the count below.
    /// </summary>
    private float? targetShootingTime;
    private int? targetShootCount;

    public bool IsShooting => startShootTime != null && stopShootTime == null;

    /// <summary>
    /// Before a weapon with a model is placed, and for weapons without one, the bare bench point
    /// serves as the muzzle.
    /// </summary>
    private Transform Muzzle => placedWeaponModel?.Get<WeaponModelHelper>().WeaponMuzzle ?? defaultMuzzle;
    private IWeaponTypeControl? Control => playerWeaponManager.GetEquippedWeaponControl(BenchSlot);

    /// <summary>
    /// Needs the injected managers, for the ids as well as for the command. The plate's target
    /// component must carry plateID, as that is the id IsContainsParentId accepts.
    /// </summary>
    public void PostResolved()
    {
        (plateID, shooterID) = (generatorID.GetUniqueID(), generatorID.GetUniqueID());
        Object.Add(new ShootingRangeTarget { ID = plateID });
        Object.Add(new Hittable());
        defaultMuzzle = Object.Scene.AddObject("BenchMuzzle").Transform;
        World.Commands.Add(command = new(this, databaseManager));
        World.Report.Add("range", Tell);
        // It would pause a long measurement.
        wheelOfFortuneManager.SetBlockStatus(true);
    }

    /// <summary>The level at which a stat counts for the weapons that are set from now on. The hero's own stats do not count here.</summary>
    public void SetStatLevel(string statName, int level) => leveledStats[statName] = level;

    public void SetRange(float newRange)
    {
        // Moves a weapon that is already clamped too, so the distance can change without setting
        // the weapon again.
        range = newRange;
        PlaceWeapon();
    }

    public IWeapon? GetCurrentWeapon() => currentWeapon;

    /// <summary>Clamps a weapon of the hero, a vehicle or anybody else. False for what cannot be fired from a bench.</summary>
    public bool SetCurrentWeapon(IWeapon weapon)
    {
        // Comes first, while the old weapon is still mounted, so that the trigger released is the
        // old one's.
        StopShoot();
        playerWeaponManager.Unmount(BenchSlot);
        poolManager.ReturnToPool(placedWeaponModel);
        currentWeapon = weapon;
        placedWeaponModel = weapon.GameplayModel is { } model ? poolManager.GetFromPool(model) : null;
        PlaceWeapon();
        // NPC weapons other than grenades get a config and are done: they are not mounted, and
        // stat levels do not touch them. For the others the config becomes null, which keeps
        // OnStep from firing.
        currentNPCWeaponConfig = weapon is RangeNPCWeaponInfo { WeaponType: not WeaponType.Grenade } ? new(weapon) : null;
        if (currentNPCWeaponConfig != null) return true;
        if (weapon is not RangeWeaponInfo gun || weapon is GrenadeWeaponInfo or KineticWeaponInfo or AbilityGadgetWeaponInfo) return false;

        // A weapon with laser vision is given the muzzle twice, others once.
        playerWeaponManager.Mount(gun, BenchSlot, gun is LaserVisionWeaponInfo ? [Muzzle, Muzzle] : [Muzzle], isAimed: false);
        // Makes the control ask this bench for directions, so that shots follow the muzzle.
        Control!.SetModifier(this);
        CalculateWeapon(gun, (RangedResultingWeapon)Control.GetResultingWeapon());
        // Its clip may hold more rounds now.
        ((WeaponTypeControl)Control).LoadAmmo();
        return true;
    }

    /// <summary>Holds the trigger until one of the limits is reached.</summary>
    /// <param name="shootTime">Seconds.</param>
    /// <param name="shootCartridge">As many hits as the clip holds, in place of the count.</param>
    /// <param name="shootCount">Hits.</param>
    public void StartShoot(float? shootTime, bool shootCartridge = false, int? shootCount = null)
    {
        // Without a weapon that can fire, the earlier times and results stay as they were.
        if (Control == null && currentNPCWeaponConfig == null) return;
        (startShootTime, stopShootTime, targetShootingTime) = (Clock.Now, null, shootTime);
        // The control's weapon has the clip size after stat levels; an NPC weapon uses its own.
        var gun = (IRangeWeapon)(Control?.GetResultingWeapon() ?? currentWeapon!);
        // A clip of 30 stops at 30 hits on the plate, not at 30 shots. The clip takes precedence
        // over a given count.
        targetShootCount = shootCartridge ? gun.CartridgeClipSize : shootCount;
        Control?.InputChanged(true);
    }

    public void StopShoot()
    {
        // Lets the other methods call this at any time without moving an earlier stop time.
        if (!IsShooting) return;
        Control?.Release();
        (stopShootTime, targetShootingTime, targetShootCount) = (Clock.Now, null, null);
    }

    public float GetResultedDamage() => resultedDamage;

    public int GetResultedShootCount() => resultedShootCount;

    /// <summary>
    /// The subtraction binds before the last ??, so a missing start gives 0. Started at 12 and
    /// stopped at 15.5, it stays at 3.5; while shooting it grows with the clock.
    /// </summary>
    public float GetShootTime() => (float)((stopShootTime ?? Clock.Now) - startShootTime ?? 0);

    public void ResetResult()
    {
        // Stops first, because once the times are cleared the bench no longer counts as shooting
        // and the trigger would not be released.
        StopShoot();
        (resultedDamage, resultedShootCount, startShootTime, stopShootTime) = (0, 0, null, null);
        foreach (var mark in marks) mark.Destroy();
        marks.Clear();
    }

    // The plate.

    public void Hit(HitParams hitParams)
    {
        resultedDamage += hitParams.Damage;
        resultedShootCount++;
        if (marks.Count < MostMarks) marks.Add(Mark.Instantiate(World, hitParams.HitPos, Quaternion.Identity));
    }

    /// <summary>
    /// Adds damage but no hit, so a blast does not bring a limit on hits any closer.
    /// </summary>
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions) => resultedDamage += damage;

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;

    public bool IsContainsParentId(int id) => id == plateID;

    /// <summary>
    /// Leaves the list empty, so a search by sphere does not find the plate.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

    public Vector3 GetInstancePosition(int id) => Transform.Position;

    // The clamp: shots go straight ahead, wherever the camera looks.

    Vector3 IWeaponModifier.BoundsExitPoint(Vector3 rayStart, Vector3 direction, float distance) => rayStart;

    /// <summary>
    /// Ignores the wanted direction, which keeps the camera from spoiling the measurement.
    /// </summary>
    Vector3 IWeaponModifier.ClampDirection(Transform muzzle, Vector3 direction) => muzzle.Forward;

    protected override void OnStep()
    {
        // Comparing with a null limit gives false, so only limits that are set can stop it. This
        // comes before the firing below, so that no NPC shot leaves in the step that reaches the
        // limit.
        if (GetShootTime() >= targetShootingTime || resultedShootCount >= targetShootCount) StopShoot();
        if (!IsShooting || currentNPCWeaponConfig is not { } config || !npcShootManager.IsAvailableToShoot(config)) return;
        // A projectile is given the plate's position as its target, other shots just the muzzle's
        // direction.
        if (config.Weapon.WeaponType == WeaponType.Projectile)
            npcShootManager.ShootProjectile(shooterID, config, Muzzle, Muzzle.Position, Transform.Position, Vector3.Zero);
        else npcShootManager.NPCShoot(shooterID, config, Muzzle, Muzzle.Position, Muzzle.Forward);
    }

    protected override void OnDestroy()
    {
        World.Commands.Remove(command);
        World.Report.Remove("range");
    }

    private void PlaceWeapon()
    {
        // With the plate at z = 20 and a range of 10, the bench point lies at z = 10, at the
        // plate's own x and height.
        defaultMuzzle.Position = Transform.Position - Vector3.UnitZ * range;
        // Shifts the model back by its muzzle's offset, so that the muzzle and not the model's
        // origin is at the measured distance. The model must stay unrotated for this plain
        // subtraction to hold.
        placedWeaponModel?.Transform.Place(defaultMuzzle.Position - Muzzle.LocalPosition, Quaternion.Identity);
    }

    private void CalculateWeapon(RangeWeaponInfo info, RangedResultingWeapon weapon)
    {
        var family = databaseManager.GetInfo(info.StatFamily);
        // Starts from the info's base value and overwrites the result, so levels do not pile up. A
        // base of 20 with a stat value of 0.25 gives 25.
        weapon.Damage = info.Damage * (1 + GetStatValue(family.DamageStat));
        weapon.FireRate = info.FireRate * (1 + GetStatValue(family.FireRateStat));
        weapon.ReloadSpeed = info.ReloadSpeed * (1 + GetStatValue(family.ReloadSpeedStat));
        // Rounds to a whole number of rounds, halves to the even one: 10 with 0.25 makes 12.5 and
        // so 12.
        weapon.CartridgeClipSize = (int)MathF.Round(info.CartridgeClipSize * (1 + GetStatValue(family.CartridgeClipSizeStat)));
    }

    /// <summary>
    /// A family without such a stat yields 0, which leaves the base value unchanged.
    /// </summary>
    private float GetStatValue(Key<StatTypeInfo> stat)
        => stat.IsNone ? 0 : databaseManager.GetInfo(stat).ValueCurve[leveledStats.GetValueOrDefault(stat.Name)];

    /// <summary>
    /// Works from the live totals, so a report taken while shooting shows the measurement so far.
    /// </summary>
    private JsonObject Tell() => new()
    {
        ["shooting"] = IsShooting,
        ["seconds"] = Report.Round(GetShootTime()),
        ["hits"] = resultedShootCount,
        ["damage"] = Report.Round(resultedDamage, 1),
        ["perSecond"] = Report.Round(resultedDamage / GetShootTime(), 1),
    };
}
