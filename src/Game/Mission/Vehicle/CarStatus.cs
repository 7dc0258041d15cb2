using Halyard.City.Paths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>The state of a vehicle on wheels, legs or tracks.</summary>
public class CarStatus : VehicleStatus
{
    public CarInfo CarInfo => (CarInfo)Info;
    /// <summary>Where it is to join the traffic; without one it looks for a lane.</summary>
    public RoadPoint? RoadPointForReturnToTraffic { get; set; }

    /// <summary>The seed that chooses its branch at every fork of the lanes; without one its id does.</summary>
    public int? Turns { get; set; }

    public bool BeaconLightEnable { get; set; }

    /// <summary>The sound of the engine, which is there as long as it runs, whoever holds the car.</summary>
    public CarSoundController? CarSoundController { get; set; }

    public override void ResetSoundController()
    {
        CarSoundController?.Dispose();
        CarSoundController = null;
    }
}
