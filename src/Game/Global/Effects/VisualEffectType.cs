/*
 * Holds the keys by which code asks for effects. VFXManager compares the whole string with the
 * Type of the registered effects, case and spaces included, and does not split it at the slashes.
 * A key without an effect shows nothing and logs one warning. The key does not tell which
 * parameter class its effect expects; a wrong one can end in a WrongVFXParametersException. As
 * constants, the strings are compiled into the assemblies that use them, so those must be rebuilt
 * after a change.
 */
namespace Halyard.Game.Global.Effects;

/// <summary>Names of the effects that the code plays.</summary>
public static class VisualEffectType
{
    /// <summary>
    /// Stands for no effect. Parameters start with it, LastingEffects reads it as not playing and
    /// writes it back in End, and VFXManager passes over it without a warning. Registering an
    /// effect under this name would break that.
    /// </summary>
    public const string None = "None";

    /// <summary>
    /// The lookup is exact: "Shot Tracer/Bullet/Light" with a capital T would not find this effect.
    /// </summary>
    public const string LightBulletTracer = "Shot tracer/Bullet/Light";
    public const string LaserLightTracer = "Shot tracer/Laser/Light";
    public const string LaserMediumTracer = "Shot tracer/Laser/Medium";
    public const string LaserHeavyTracer = "Shot tracer/Laser/Heavy";
    public const string LaserEnergyTracer = "Shot tracer/Laser/Energy";
    public const string EyeLaserTracer = "Shot tracer/Laser/EyeLaser";
    /// <summary>
    /// Constant and key differ here, as in several places below. Renaming the constant leaves the
    /// lookup alone, while changing the string also needs the same change in the registered effect.
    /// </summary>
    public const string ElectroGloveStrike = "Shot tracer/ElectroGlove/Lightning";
    public const string ElectroTracer = "Shot tracer/ElectroTracer";
    public const string ShortTracer = "Shot tracer/Bullet/ShortTracer";

    public const string DirectedSparks = "Hit/DirectedSparks";
    public const string HitSparks = "Hit/Sparks";
    public const string HitDust = "Hit/Dust";
    /// <summary>
    /// VFXManager compares with this one key to hide blood. A second blood effect under another key
    /// would still show while blood is hidden, unless FindShown learns of it too.
    /// </summary>
    public const string HitBlood = "Hit/Blood";
    public const string HitStone = "Hit/Stone";
    public const string HitFire = "Hit/Fire";
    public const string DanceHit = "Hit/Dance";
    public const string HeadShotEffect = "Hit/HeadShotEffect";
    public const string CriticalHitEffect = "Hit/CriticalHitEffect";
    public const string EarthSpikes = "Hit/Archetype/EarthSpikes";
    /// <summary>
    /// A key of its own beside EarthSpikes: the manager finds one effect per call, so showing both
    /// takes two calls.
    /// </summary>
    public const string HandEffectForEarthSpikes = "Hit/Archetype/HandEarthSpikes";

    public const string ElectricSparks = "Environment/ElectricSparks";
    /// <summary>
    /// There is no fallback between similar keys. If no effect has this one, nothing is shown, even
    /// where ElectricSparks exists.
    /// </summary>
    public const string YellowElectricSparks = "Environment/YellowElectricSparks";
    public const string WaterStream = "Environment/WaterStream";
    public const string Garbage = "Environment/Garbage";
    public const string Papers = "Environment/Papers";
    public const string AcidEnvironment = "Environment/Acid";
    /// <summary>
    /// Written with an underscore, unlike its neighbours; the lookup needs it.
    /// </summary>
    public const string DustSmall = "Environment/Dust_Small";
    public const string Smashed = "Environment/Smashed";
    public const string WoodExplosion = "Environment/WoodExplosion";
    public const string Sand = "Environment/Sand";

    /// <summary>
    /// These keys may end like those of the tracers, as "Muzzle fire/Laser/Light" and "Shot
    /// tracer/Laser/Light" do. The first part keeps them apart, so a shot that shows both needs a
    /// call for each.
    /// </summary>
    public const string MuzzleFireBulletSmall = "Muzzle fire/Bullet/Small";
    public const string MuzzleFireBulletMedium = "Muzzle fire/Bullet/Medium";
    public const string MuzzleFireBulletHeavy = "Muzzle fire/Bullet/Heavy";
    public const string BulletShell = "Muzzle fire/Bullet/BulletShell";
    public const string MuzzleFireLaserLight = "Muzzle fire/Laser/Light";
    public const string MuzzleFireLaserMedium = "Muzzle fire/Laser/Medium";
    public const string MuzzleFireLaserHeavy = "Muzzle fire/Laser/Heavy";
    public const string MuzzleFireEyeLaser = "Muzzle fire/Laser/EyeLaser";
    public const string MuzzleZombieAcid = "Muzzle fire/Zombie/Acid";
    public const string MuzzleWaterThrower = "Muzzle fire/WaterThrower/Throw";
    public const string MuzzleDanceGun = "Muzzle fire/Throw/Dance";

    public const string BuffPlayerQuad = "Buff/Player/QuadDamage";
    public const string BuffPlayerAdrenaline = "Buff/Player/Adrenaline";

    public const string LevelUpPlayer = "LevelUp/Player", LevelUpInFight = "LevelUp/InFight";

    public const string ExplosionImpulse = "Explosion/Impulse";
    public const string ExplosionDust = "Explosion/Dust";
    public const string ExplosionMassiveDust = "Explosion/MassiveDust";
    public const string ExplosionFire = "Explosion/Fire";
    public const string ExplosionWater = "Explosion/Water";
    /// <summary>
    /// Differs from ExplosionWater by its key alone; the manager does not choose between them by
    /// depth, so the caller must.
    /// </summary>
    public const string ExplosionUnderWater = "Explosion/UnderWater";
    public const string ExplosionSubmarine = "Explosion/Submarine";
    public const string ExplosionIgnition = "Explosion/Ignition";
    public const string AerostatProjectileExplosion = "Explosion/AerostatProjectileExplosion";
    public const string ElectroExplosion = "Explosion/Electro";
    public const string SmallElectroExplosion = "Explosion/SmallElectro";
    public const string ExplosionPoison = "Explosion/Poison";
    public const string ExplosionBurst = "Explosion/Burst";
    public const string EarthExplosion = "Explosion/EarthExplosion";

    /// <summary>
    /// VoidZoneEffectParameters takes a key in its constructor, and its own Set methods change
    /// place and shape without touching that key.
    /// </summary>
    public const string AcidVoidZone = "VoidZone/Acid";
    public const string FireVoidZone = "VoidZone/Fire";
    public const string FreezeFieldVoidZone = "VoidZone/FreezeField";
    public const string SlowingAcidVoidZone = "VoidZone/SlowingAcid";
    public const string DanceFieldVoidZone = "VoidZone/DanceField";

    public const string DeathRobotExplosion = "Death/Robot/Explosion";
    /// <summary>
    /// The space and the small e belong to the key.
    /// </summary>
    public const string DeathRobotHeadExplosion = "Death/Robot/Head explosion";

    public const string DamagedRobotSparks = "Damaged/Robot/Sparks";
    /// <summary>
    /// Going from one smoke to the next through LastingEffects takes an End in between. Begin
    /// returns at once when the parameters already have a name on the same parent, so Begin with
    /// MediumSmoke after LightSmoke would leave the light smoke playing.
    /// </summary>
    public const string VehicleLightSmoke = "Damaged/Vehicle/LightSmoke";
    public const string VehicleMediumSmoke = "Damaged/Vehicle/MediumSmoke";
    public const string VehicleFireAndSmoke = "Damaged/Vehicle/FireAndSmoke";
    public const string RedBarrelCriticalState = "Damaged/PDO/RedBarrel";
    public const string NPCPoison = "Damaged/NPC/Poison";
    public const string NPCFlame = "Damaged/NPC/Flame";
    public const string NPCFreeze = "Damaged/NPC/Freeze";
    public const string BigFlame = "Damaged/Archetype/BigFlame";
    public const string MediumFlame = "Damaged/Archetype/MediumFlame";

    public const string SwimWaterEffect = "Other/Swim";
    public const string Bubbles = "Other/Bubbles";
    public const string Stroke = "Other/Stroke";
    public const string StrokeBubbles = "Other/StrokeBubbles";
    public const string Ripples = "Other/Ripples";
    public const string SplashEffect = "Other/Splash";
    public const string RopeBreakEffect = "Other/RopeBreak";
    public const string LootableCrateEffect = "Other/LootableCrate";
    public const string LootableDropEffect = "Other/LootableDrop";
    public const string SuitFireEngine = "Other/SuitFireEngine";
    public const string WaterSteam = "Other/WaterSteam";
    public const string BoxShield = "Other/BoxShield";
    public const string BossCast = "Other/BossCast";
    public const string SoftSpot = "Other/SoftSpot";
    /// <summary>
    /// Search the effect list for the key, which ends in Explosion, and not for the constant's
    /// name.
    /// </summary>
    public const string ChristmasSnowEffect = "Other/ChristmasSnowExplosion";
    public const string ChristmasConfettiEffect = "Other/ChristmasConfetti";
    public const string ChristmasTreeExplosionEffect = "Other/ChristmasTreeExplosion";

    public const string VehicleTireSmoke = "Vehicle/TireSmoke";
    /// <summary>
    /// Separate from VehicleTireSmoke, so running out of copies of one does not hold back the
    /// other.
    /// </summary>
    public const string VehicleTireSmokeNpc = "Vehicle/TireSmokeNpc";
    public const string VehicleShopSmoke = "Vehicle/ShopWheelSmoke";
    public const string VehicleCrash = "Vehicle/Crash";
    public const string VehicleCrushed = "Vehicle/Crushed";
    public const string VehicleKnock = "Vehicle/Knock";
    public const string VehicleGlance = "Vehicle/Glance";
    public const string DownwashDust = "Vehicle/DownwashDust";
    public const string TouchDown = "Vehicle/TouchDown";
    public const string Plunge = "Vehicle/Plunge";
    public const string DownwashRipples = "Vehicle/DownwashRipples";
    public const string HullLeak = "Vehicle/HullLeak";
    public const string TorpedoBubbles = "Vehicle/TorpedoBubbles";
    /// <summary>
    /// The key speaks of water and not of boats; the lookup goes by the key.
    /// </summary>
    public const string BoatTrailEffect = "Vehicle/WaterTrail";
    public const string BoatWaterSprayEffect = "Vehicle/WaterSprayEffect";
    public const string MechJump = "Mech/Jump";
    public const string MechStep = "Mech/Step";
    public const string MechStomp = "Mech/Stomp";

    public const string InventoryRepairKitEffect = "Inventory/RepairKit";
    public const string InventoryArmorEffect = "Inventory/Armor";
    public const string InventoryMedKitEffect = "Inventory/MedKit";
    public const string InventoryStaminaKitEffect = "Inventory/StaminaKit";

    public const string NPCUnconscious = "NPCRagdolled/Unconscious";

    public const string AttractionSpawnEffect = "AttractionEffects/SpawnEffect";
    public const string TargetWasReachedEffect = "AttractionEffects/TargetWasReached";

    public const string LootObjectEffect = "Loot/LootObjectEffect";
    public const string EndLootObjectEffect = "Loot/EndLootObjectEffect";

    public const string RobotDeadHigh = "Robot/DeadHight";
}
