namespace Halyard.Game.Mission.Ability;

/// <summary>A control mode from which the hero can shoot his rope.</summary>
public interface IAvailableToRopeShootActor
{
    void OnRopeShootStart();

    bool IsCanStartRopeShoot();
}
