using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Common;

public enum BodyPartType { Body = 0, Head = 1, Shield = 2 }

/// <summary>Marks a collider, or one of a person's <see cref="HitZones"/>, as a body part with a damage factor.</summary>
public sealed class Hittable(BodyPartType bodyPartType = BodyPartType.Body) : Component
{
    /// <summary>Points in local space at which a chain shot aims where the object has no collider.</summary>
    public Vector3[] PossibleHitPositions { get; init; } = [Vector3.Zero];

    public BodyPartType GetBodyPartType() => bodyPartType;

    public void SetBodyPartType(BodyPartType newType) => bodyPartType = newType;

    public Vector3 RandomHitPosition()
        => Object.Find<Collider>() is { } collider ? collider.Bounds.Centre : Transform.ToWorld(World.Random.Pick(PossibleHitPositions));
}
