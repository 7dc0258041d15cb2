/*
 * Numbers the kinds of markers explicitly, in groups with gaps between them, so that a new kind
 * can be put in without shifting the values of others.
 */
namespace Halyard.Game.Global.Map;

/// <summary>Kinds of map markers. Their looks are in content/records/map-icons.csv.</summary>
public enum MapIconType
{
    /// <summary>
    /// Zero is None, so a field that was never set means no marker.
    /// </summary>
    None = 0, UserMark = 1, PlayerIcon = 10, RedDot = 20, LootNPC = 21, PoliceCar = 30, PoliceMan = 31, PoliceHelicopter = 32, Submarine = 33,
    StartQuestPoint = 40, NotBoughtProperty = 50, MyProperty = 51, PropertyWithRevenue = 52, QuestTarget = 60,
    /// <summary>
    /// The numbers do not run on with the names: ArenaExit sits at 77 between QuestLine7 and
    /// QuestLine8. Adding 7 to QuestLine1 gives 77, which is ArenaExit; name the member instead of
    /// calculating it.
    /// </summary>
    QuestLine1 = 70, QuestLine2 = 71, QuestLine3 = 72, QuestLine4 = 73, QuestLine5 = 74, QuestLine6 = 75, QuestLine7 = 76, ArenaExit = 77,
    QuestLine8 = 78, QuestLine9 = 79, QuestLine10 = 80, QuestLineCarSpy = 81, QuestLineCarTheft = 82, QuestLineTime = 83, QuestLineTeammate = 84,
    QuestLineParachute = 85, QuestLineShoot = 86, QuestLineSparta = 87, QuestLineGravigun = 88, QuestLineConcreteWeapon = 89, QuestLineBrawl = 90,
    QuestLineTraining = 91, QuestSpawnedEnemyCar = 100, QuestSpawnedPlayerCar = 101, QuestSpawnedEnemyNPC = 102,
    PlayerHome = 103, HelicopterPlace = 104, TankPlace = 105, PolicePlace = 106, HospitalPlace = 107, PortPlace = 108,
    DeliveredVehicle = 120, Property = 130, MetroStation = 140, Teammate = 150, DonateIcon = 160, Casino = 170, Bar = 171,
    CasinoSlotMachine = 180, CasinoBlackJack = 181, CasinoPoker = 182, CasinoWheelOfFortune = 183,
    /// <summary>
    /// Ranks rise with their numbers, from E at 190 to S at 195.
    /// </summary>
    QuestFarmRankE = 190, QuestFarmRankD = 191, QuestFarmRankC = 192, QuestFarmRankB = 193, QuestFarmRankA = 194, QuestFarmRankS = 195,
    DateMain = 200, DateNormal = 210, DateSuper = 220,
    RaceShark = 229, RaceCar = 230, RaceMoto = 231, RaceHelicopter = 232, RaceTank = 233, RaceFireCar = 234, RaceAircraft = 235,
    PoliceQuest = 236, BanditQuest = 237, CashMachine = 240, Gym = 241, Chest = 242, BoatPlace = 243, WayOut = 244,
}
