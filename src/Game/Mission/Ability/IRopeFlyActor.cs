using System.Numerics;
using Halyard.Game.Mission.Ability.Rope;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

/// <summary>The control mode in which the hero flies after his rope.</summary>
public interface IRopeFlyActor : IPlayerActor, IAvailableToDefaultActor, IAvailableToRopeShootActor
{
    void Play(RopeShootInfo shootInfo, bool isOnGround);

    /// <summary>Shoots the rope at what lies under the crosshair.</summary>
    void Play(bool isOnGround, bool isInWater);

    /// <summary>The target under the crosshair in this physics step.</summary>
    RopeShootInfo GetCurrentShootInfo();

    /// <summary>
    /// A platform on a tower that a quest sends him to, by the middle of its floor; null for none. Whoever throws at it, or at the roof above it, lands there.
    /// </summary>
    Vector3? Goal { get; set; }

    /// <summary>Throws the rope a few metres toward a point that it can't hold on to, so that the player hears and sees the miss.</summary>
    void Miss();

    /// <summary>Sets the rope's parameters; null when it is unequipped.</summary>
    void SetParameters(RopeAbilityParameters? value);

    /// <summary>Lets go of the rope.</summary>
    void StopProcess();
}
