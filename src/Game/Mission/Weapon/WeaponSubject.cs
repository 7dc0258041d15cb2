/*
 * Connects the weapon code to the game through three overloads of AddTo: a state report, the
 * services of a mission, and checks of the content records. The report is made by Tell; the checks
 * use FindFault, which relies on KindOf to compare a weapon's class with its declared type.
 */
using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Weapon.Controls;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Mission.Weapon.Shots;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Weapons, explosions and status effects.</summary>
internal sealed class WeaponSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Report<IPlayerWeaponManager>("hero.weapon", Tell);

    public override void AddTo(MissionSetup mission)
    {
        var layers = mission.World.Layers;
        var services = mission.AddHolder("Weapon");
        // The first mask is for shots and the second for throwers; the ricochet distance keeps its
        // default of 30.
        services.Add(new PlayerWeaponManager { Config = new(MissionLayers.Shootable(layers), layers.Mask(MissionLayers.Sources)) });
        services.Add(new ExplosionManager { ExplosionLayerMask = MissionLayers.Blast(layers), CheckHidingLayerMask = MissionLayers.Cover(layers) });
        services.Add(new StatusEffectManager());
        services.Add(new SurfaceHits());
        services.Add(new ShotMarks());
        services.Add(new FavoriteWeapons());
    }

    public override void AddTo(ContentAudit audit)
    {
        var catalogue = audit.Catalogue;
        foreach (var weapon in catalogue.Records.OfType<WeaponInfo>())
            if (FindFault(weapon) is { } fault) catalogue.AddFault(weapon, $"{weapon} {fault}.");
        foreach (var type in Enum.GetValues<ExplosionType>())
        {
            // None and NoExplosion need no record, so the remaining values of the enum are the
            // ones looked up.
            if (type is not (ExplosionType.None or ExplosionType.NoExplosion) && catalogue.Find(ExplosionParameters.NameOf(type)) == null)
                audit.FaultsOf("records/explosions.csv").Add(1, $"Not found explosion parameters for type '{type}'.");
        }
    }

    /// <summary>
    /// The first matching arm wins, so a weapon gets at most one fault, and null means none was
    /// found. The heat arm follows the one that demands a rate of fire above 0. For example, 0.1
    /// heat per attack at a rate of 5 with a cool-off time of 2 gives 1 and is reported; a time of
    /// 3 gives 1.5 and passes.
    /// </summary>
    private static string? FindFault(WeaponInfo weapon) => weapon switch
    {
        _ when weapon.WeaponType != KindOf(weapon) => $"is a {weapon.GetType().Name}, whose type is {KindOf(weapon)}",
        MeleeWeaponInfo { MeleeFightMoveInfos: [] } => "has no moves",
        RangeWeaponInfo gun when gun.Shot.BulletsCount < 1 || gun.FireRate <= 0 || gun.ReloadSpeed <= 0 || gun.Shot.MaxRange <= 0
            => "needs a number of bullets, a rate of fire, a reload speed and a range above 0",
        RangeWeaponInfo { HeatUpPerAttack: > 0 } gun when gun.HeatUpPerAttack * gun.FireRate * gun.FullCoolOffTime is <= 1
            => "cools faster than it heats",
        ProjectileWeaponInfo launcher when !ProjectileTemplates.HasKind(launcher.Projectile.Kind) => "names no known projectile",
        _ => null,
    };

    /// <summary>
    /// Arms are tried from the top, so a class that derives from another listed here must stand
    /// above it. A class without an arm gives None, which FindFault reports unless the weapon's
    /// declared type is None too.
    /// </summary>
    private static WeaponType KindOf(WeaponInfo weapon) => weapon switch
    {
        MeleeWeaponInfo => WeaponType.Melee,
        GrenadeWeaponInfo => WeaponType.Grenade,
        StaminaProjectileWeaponInfo => WeaponType.StaminaProjectile,
        ProjectileWeaponInfo => WeaponType.Projectile,
        StaminaRangeWeaponInfo => WeaponType.StaminaRanged,
        ThrowerWeaponInfo => WeaponType.Thrower,
        KineticWeaponInfo => WeaponType.Kinetic,
        LaserVisionWeaponInfo => WeaponType.LaserVision,
        AbilityGadgetWeaponInfo => WeaponType.AbilityWeapon,
        RangeWeaponInfo => WeaponType.Range,
        _ => WeaponType.None,
    };

    /// <summary>
    /// Gives null, and so no report, when there is no manager or nothing is equipped in the Shoot
    /// slot.
    /// </summary>
    private static JsonObject? Tell(IPlayerWeaponManager? weapons)
    {
        if (weapons?.GetEquippedWeaponControl(ShotSlot.Shoot) is not { } control) return null;
        // Null for melee, which turns the ammo figures below into 0 and false. The reserve is the
        // total less what is loaded: 30 in total with 12 loaded gives 18, and with null ammo the
        // whole subtraction is null and falls back to 0.
        var ammo = control is MeleeWeaponTypeControl ? null : control.GetAmmo();
        return new()
        {
            ["key"] = control.GetRangeWeaponConfig().GetName(),
            ["loaded"] = ammo?.GetLoadedAmmo() ?? 0,
            ["reserve"] = ammo?.GetTotalAmmo() - ammo?.GetLoadedAmmo() ?? 0,
            ["reloading"] = ammo?.IsReloading() ?? false,
            ["heat"] = Report.Round((control as WeaponTypeControl)?.Heat.Value ?? 0),
            ["grenades"] = weapons.GetEquippedWeaponControl(ShotSlot.Throw)?.GetAmmo().GetTotalAmmo() ?? 0,
        };
    }
}
