using System.Numerics;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>A vehicle while nobody drives it. Exactly one holder has it at any time.</summary>
public class VehicleStatus
{
    public required int VehicleID { get; init; }
    public float CurrentHealth { get; set; }
    public Vector3 LastWorldPosition { get; set; }
    public Quaternion LastWorldRotation { get; set; } = Quaternion.Identity;
    public Vector3 LastVelocity { get; set; }
    public Vector3 LastAngularVelocity { get; set; }

    public bool IsAlive => CurrentHealth > 0;
}
