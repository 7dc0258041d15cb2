using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

public interface IWallClimbPlayerActor : IPlayerActor
{
    void Play(WallClimbAbilityParameters parameters);
}
