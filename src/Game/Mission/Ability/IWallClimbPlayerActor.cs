using Halyard.Engine.Physics;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

/// <summary>The control mode for climbing a wall.</summary>
public interface IWallClimbPlayerActor : IPlayerActor, IAvailableToDefaultActor, IAvailableToRopeShootActor
{
    void Play(WallClimbAbilityParameters parameters);

    /// <summary>Ends climbing, because there is no more wall: at the ground, over the upper edge, or with a jump.</summary>
    void StopClimbing();

    /// <summary>Sets the wall in this physics step, or the next one round a corner; null where it ends.</summary>
    void SetWallInfo(in Hit wall);
}
