using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>Physical properties of every vehicle, in metres from the point on the ground below its middle.</summary>
public abstract record VehiclePreset
{
    public Vector3 CenterOfMassOffset { get; init; }

    /// <summary>Size of a solid box that resists turning as the vehicle does.</summary>
    public Vector3 InertiaSize { get; init; } = Vector3.One;

    /// <summary>The boxes and balls that it collides with. Noses stay well off the ground, or they catch on ramps.</summary>
    public HullBox[] Hull { get; init; } = [];

    public float HullFriction { get; init; } = 0.1f;

    /// <summary>Share of its speed with which it bounces off a wall.</summary>
    public float HullBounce { get; init; }
}

public sealed record HullBox
{
    public Vector3 Centre { get; init; }

    public Vector3 Size { get; init; }

    /// <summary>See <see cref="BoxCollider.Bevel"/>: with square corners a car would stop dead at every trunk that it only grazes.</summary>
    public Vector2 Bevel { get; init; }

    /// <summary>Whether it is a ball, as wide as the box.</summary>
    public bool IsRound { get; init; }
}
