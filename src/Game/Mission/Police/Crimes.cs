/*
 * Holds crime names as compile-time strings for code that reports by name; each is spelled like
 * its member of Criminal, and both must match crimes.csv.
 */
namespace Halyard.Game.Mission.Police;

/// <summary>Names of crimes, as in crimes.csv.</summary>
public static class Crimes
{
    public const string MeleeHitNPC = "MeleeHitNPC", RangeHitNPC = "RangeHitNPC", KillNPC = "KillNPC", KnockNPCOnCar = "KnockNPCOnCar";
    public const string RopeDragNpc = "RopeDragNpc", TelekinesisNPC = "TelekinesisNPC";
    public const string MeleeHitCar = "MeleeHitCar", RangeHitCar = "RangeHitCar", KillCar = "KillCar", KnockCarOnCar = "KnockCarOnCar";
    public const string EjectNPCFromVehicle = "EjectNPCFromVehicle";
}
