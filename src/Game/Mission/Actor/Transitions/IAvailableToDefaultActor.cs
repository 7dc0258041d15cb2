namespace Halyard.Game.Mission.Actor;

/// <summary>A control mode that can end at once and leave the hero on foot.</summary>
public interface IAvailableToDefaultActor
{
    void SetupDefaultActor();
}
