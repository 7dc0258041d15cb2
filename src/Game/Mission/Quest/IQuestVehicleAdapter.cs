using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

public interface IQuestVehicleAdapter : IBean
{
    /// <summary>Takes the hero's car away, so that a quest can start.</summary>
    void RemovePlayerCar();

    bool IsIDQuestVehicle(int id);
}
