namespace Halyard.Game.Mission.Actor;

public interface IAvailableToSlowMovementActor
{
    /// <summary>Takes a share away from the hero's speed; 0 gives all of it back.</summary>
    void SlowMovement(float slowingValue);
}
