namespace Halyard.Game.Mission.Actor;

/// <summary>Can end at once and leave the hero on foot.</summary>
public interface IAvailableToDefaultActor
{
    void SetupDefaultActor();
}
