using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Actor;

public interface IAvailableGoToPointActor
{
    /// <summary>Takes the controls away from the player and walks there.</summary>
    void GoToPoint(Transform point);
}
