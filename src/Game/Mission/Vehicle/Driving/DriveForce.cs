namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// The value passed along the drive train from motor over gearbox and strut to wheel. Speeds are in an "rpm" of its own kind: a wheel of radius r
/// that rolls at v metres a second has 50 v / r. Torque is the fraction of the difference to the wanted speed that is closed in a step.
/// </summary>
public sealed class DriveForce
{
    /// <summary>The rpm of a wheel that turns by one radian a second.</summary>
    public const float RpmPerRadian = 50;

    public float Rpm { get; set; }

    public float Torque { get; set; }

    /// <summary>The speed that comes back from the wheels.</summary>
    public float FeedbackRPM { get; set; }

    public bool Active { get; set; } = true;

    public void SetDrive(DriveForce from, float factor = 1) => (Rpm, Torque) = (from.Rpm, from.Torque * factor);

    public void Reset() => Rpm = Torque = FeedbackRPM = 0;
}
