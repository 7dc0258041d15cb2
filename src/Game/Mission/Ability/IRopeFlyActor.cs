using Halyard.Game.Mission.Ability.Rope;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

/// <summary>The control mode in which the hero flies after his rope.</summary>
public interface IRopeFlyActor : IPlayerActor, IAvailableToDefaultActor, IAvailableToRopeShootActor
{
    void Play(RopeShootInfo shootInfo, bool isOnGround);

    /// <summary>At what lies under the crosshair.</summary>
    void Play(bool isOnGround, bool isInWater);

    /// <summary>What lies under the crosshair in this physics step.</summary>
    RopeShootInfo GetCurrentShootInfo();

    /// <summary>Those of the rope that he has; none when it is taken from him.</summary>
    void SetParameters(RopeAbilityParameters? value);

    /// <summary>Lets go of the rope.</summary>
    void StopProcess();
}
