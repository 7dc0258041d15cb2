using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

public interface IRopeFlyActor : IPlayerActor
{
    void Play(bool isOnGround, bool isInWater);
}
