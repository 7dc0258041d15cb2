using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Knows which vehicles the hero has thrown or knocked away a moment ago, so that he answers for what they hit.</summary>
public interface IFlungVehicles : IBean
{
    bool IsFlung(int id);
}
