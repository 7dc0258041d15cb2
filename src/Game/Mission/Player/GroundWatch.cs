using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Location;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// Pauses the game while the ground under the hero is still loading, after a load or a teleport, so that he never falls through a place that is not
/// there yet.
/// </summary>
[Singleton]
public sealed class GroundWatch : Component, IBean, ITimeScaleChanger
{
    /// <summary>Movement in metres within a frame that counts as a teleport.</summary>
    private const float Jump = 20;

    /// <summary>Time limit in seconds, since above open sea there may be no ground at all.</summary>
    private const double MostPatience = 5;

    private const float Above = 2, Depth = 1000;

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    private Vector3 lastPlace = new(float.PositiveInfinity);
    private double waitsSince = double.PositiveInfinity;

    /// <summary>A position without ground, at which the game is not paused again while he falls.</summary>
    private Vector3 abyss = new(float.PositiveInfinity);

    protected override void OnLateFrame()
    {
        var place = playerManager.GetPlayerTransform().Position;
        bool isWaiting = double.IsFinite(waitsSince), hasJumped = Vector3.DistanceSquared(place, lastPlace) >= Jump * Jump;
        lastPlace = place;
        var ground = World.Companion<LocationGround>();
        bool isComing = ground.IsComing(place);
        if (!isWaiting && !isComing && !hasJumped) return;
        ground.Arriving?.Guest = playerManager.GetPlayerTransform();
        bool hasGround = World.Physics.Ray(place + Vector3.UnitY * Above, -Vector3.UnitY, Depth, MissionLayers.Ground(World.Layers)).Found;
        if (!isComing && (hasGround || Clock.UnscaledNow - waitsSince > MostPatience))
        {
            if (isWaiting) timeScaleManager.Resume(this);
            waitsSince = double.PositiveInfinity;
            if (!hasGround) abyss = place;
        }
        else if (!isWaiting && (place - abyss).Flat().LengthSquared() > Jump * Jump)
        {
            waitsSince = Clock.UnscaledNow;
            timeScaleManager.Pause(this);
        }
    }
}
