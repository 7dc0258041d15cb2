namespace Halyard.Game.Mission.Ability;

/// <summary>A control mode from which the hero can climb walls.</summary>
public interface IAvailableToClimbActor
{
    bool IsCanStartClimb();

    void StartClimb(WallClimbAbilityParameters parameters);
}
