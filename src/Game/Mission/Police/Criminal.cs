namespace Halyard.Game.Mission.Police;

/// <summary>Kinds of crimes. Each has a record of the same name in crimes.csv.</summary>
public enum Criminal
{
    MeleeHitNPC = 0,
    MeleeHitCar = 10,
    RangeHitNPC = 20,
    RangeHitCar = 30,

    /// <summary>A shot, whatever it hits.</summary>
    RangeHitEmpty = 31,
    KnockNPCOnCar = 40,
    KnockCarOnCar = 50,
    KillNPC = 60,
    KillCar = 70,
    EjectNPCFromVehicle = 80,
    ATMHacking = 90,
    TrespassStrategicValueArea = 100,
    RopeDragCar = 110,
    RopeDragNpc = 120,
    TelekinesisNPC = 130,
    StoneSpikesHit = 140,
}
