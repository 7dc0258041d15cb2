using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>A vehicle on wheels, legs or tracks.</summary>
public class CarStatus : VehicleStatus
{
    public CarInfo CarInfo => (CarInfo)Info;
    public bool BeaconLightEnable { get; set; }

    /// <summary>There as long as the engine runs, whoever holds the car.</summary>
    public CarSoundController? CarSoundController { get; set; }

    public override void ResetSoundController()
    {
        CarSoundController?.Dispose();
        CarSoundController = null;
    }
}
