using Halyard.Engine.Physics;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

/// <summary>The control mode for climbing a wall.</summary>
public interface IWallClimbPlayerActor : IPlayerActor, IAvailableToDefaultActor, IAvailableToRopeShootActor
{
    void Play(WallClimbAbilityParameters parameters);

    /// <summary>There is no more wall before him: he gets off at the ground, over the upper edge, or with a jump.</summary>
    void StopClimbing();

    /// <summary>The wall before him in this physics step, or the next one round a corner; nothing where it ends.</summary>
    void SetWallInfo(in Hit wall);
}
