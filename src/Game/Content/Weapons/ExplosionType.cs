namespace Halyard.Game.Content;

/// <summary>Kinds of explosions; each has a row in explosions.csv. None and NoExplosion do nothing.</summary>
public enum ExplosionType
{
    None = -1, Grenade = 0, Car = 1, Aerostat = 2, NPCLauncherRocket = 3, RedBarrel = 4, ImpactLanding = 5, ExplosiveBullet = 6,
    HeavyImpactBullet = 7, VacuumBullet = 8, ZombieExplosion = 9, GroundSmashHeavy = 10, IgnitionExplosion = 11, AcidPuddle = 12,
    NoExplosion = 13, ElectroExplosion = 14, GroundSmashExplosion = 15, KnockOffExplosion = 16, SmallElectroExplosion = 17,
    BurstExplosion = 18, SoldierBossGrenade = 19, HumanPuff = 20, FlyNPCPuff = 21, RobotDeadExplosion = 22,
    MainQuestTankRocketExplosion = 23,
    Mine = 24, Torpedo = 25, Bicycle = 26, DerrickRocket = 27,
}
