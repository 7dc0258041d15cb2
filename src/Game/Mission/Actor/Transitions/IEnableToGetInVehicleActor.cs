namespace Halyard.Game.Mission.Actor;

public interface IEnableToGetInVehicleActor
{
    /// <summary>Gets into that vehicle without the walk.</summary>
    void ForceInteract(int id);
}
