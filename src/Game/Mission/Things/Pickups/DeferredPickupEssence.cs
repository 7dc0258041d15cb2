using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Things.Pickups;

/// <summary>The flight of a pickup. It pushes nothing, so it needs no rigid body: its manager updates it.</summary>
internal abstract class DeferredPickupEssence(Vector3 start)
{
    public Vector3 Position { get; protected set; } = start;

    /// <summary>Position one step ago, for interpolation.</summary>
    public Vector3 PositionBefore { get; private set; } = start;

    /// <summary>Whether it has arrived at <see cref="Position"/>.</summary>
    public bool IsComplete { get; protected set; }

    /// <summary>Seconds in flight.</summary>
    protected float Age { get; private set; }

    public void Step(float delta, Vector3 playerPosition)
    {
        (PositionBefore, Age) = (Position, Age + delta);
        Fly(delta, playerPosition);
    }

    protected abstract void Fly(float delta, Vector3 playerPosition);
}

/// <summary>A throw. It bounces off walls and moving things, and ends on the first static ground.</summary>
internal sealed class PickupFlyOut(Vector3 start, Vector3 startVelocity, PhysicsSpace physics, QueryFilter ground) : DeferredPickupEssence(start)
{
    private const float VelocityReductionFactor = 0.9f, WallBounce = 0.35f, WallGap = 0.05f;

    /// <summary>The upward part of the normal from which on a surface is a floor.</summary>
    private const float LeastFloor = 0.5f;

    /// <summary>Seconds after which one that has found no floor is put on the last that it flew over.</summary>
    private const float LongestFlight = 8;

    private const float DeepestLook = 30;

    private readonly Vector3 rebound = startVelocity * VelocityReductionFactor;
    private Vector3 velocity = startVelocity, lastGround = start;

    protected override void Fly(float delta, Vector3 playerPosition)
    {
        if (physics.Ray(Position, -Vector3.UnitY, DeepestLook, ground) is { Found: true, Body: null } below) lastGround = below.Point;
        velocity += physics.Gravity * delta;
        var hit = physics.Ray(Position, velocity, velocity.Length() * delta, ground);
        if (Age > LongestFlight) (Position, IsComplete) = (lastGround, true);
        else if (!hit.Found) Position += velocity * delta;
        else if (hit.Normal.Y >= LeastFloor && hit.Body == null) (Position, IsComplete) = (hit.Point, true);
        else
        {
            Position = hit.Point + hit.Normal * WallGap;
            velocity = hit.Normal.Y >= LeastFloor ? rebound : Vector3.Reflect(velocity, hit.Normal) * WallBounce;
        }
    }
}

/// <summary>A throw that blends into a straight chase of the hero.</summary>
internal sealed class PickupFlyTarget(Vector3 start, Vector3 beginVelocity, float speed) : DeferredPickupEssence(start)
{
    private const float SpawnThreshold = 1, VelocityLerpWindow = 2;

    /// <summary>Seconds in which it is seen, also by whoever stands where it is thrown.</summary>
    private const float ShortestFlight = 0.9f;

    protected override void Fly(float delta, Vector3 playerPosition)
    {
        var way = playerPosition - Position;
        if (way.Length() <= SpawnThreshold && Age >= ShortestFlight) IsComplete = true;
        else Position += Numbers.Lerp(beginVelocity, way.Unit() * speed, Age / VelocityLerpWindow) * delta;
    }
}
