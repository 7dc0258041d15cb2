using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Actor;

/// <summary>The control mode in which the hero walks by himself.</summary>
public interface IGoToPointPlayerActor : IPlayerActor
{
    /// <summary>Sends the hero to a point. One that moves is followed.</summary>
    void Play(Transform point);
}
