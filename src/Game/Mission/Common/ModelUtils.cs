using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Common;

/// <summary>How hard a body must be hit to fall.</summary>
public static class ModelUtils
{
    public const float MinCollisionForceForRagdoll = 10, MinImpulseForRagdoll = 40;
    public const float MassForceMultiplier = 3, MinBigMassObjectMagnitude = 2;

    private const float DotResultForCollisionFromBack = 0.2f, CollisionFromBackMultipler = 2, MinMassForMultiplier = 1000;
    private const float DotResultForJumpAside = -0.1f, JumpAsideChance = 0.8f;

    /// <param name="collision">What happened.</param>
    /// <param name="sourceForward">Where the body that is hit looks: whoever is hit from behind falls more easily.</param>
    /// <param name="parameters">What heavy things count for.</param>
    /// <param name="relativeSpeed">How hard it was.</param>
    public static bool IsEnoughForceForRagdoll(in Contact collision, Vector3 sourceForward, ForceCheckParametrs parameters, out float relativeSpeed)
    {
        relativeSpeed = Vector3.Dot(collision.RelativeVelocity, collision.Normal);
        if (Vector3.Dot(sourceForward, collision.RelativeVelocity.Unit()) > DotResultForCollisionFromBack)
            relativeSpeed *= CollisionFromBackMultipler;
        if (collision.OtherBody is { Mass: >= MinMassForMultiplier } other && other.Velocity.Length() > parameters.MinVelocityMagForBigMassMultipler)
            relativeSpeed *= parameters.BigMassForceMultipler;
        return relativeSpeed > MinCollisionForceForRagdoll && collision.Impulse.Length() > MinImpulseForRagdoll;
    }

    /// <summary>Whoever sees a car come may jump out of its way.</summary>
    public static bool IsCanJumpAsideFromCar(Vector3 targetForward, Vector3 carForward, RandomSource random)
        => random.Chance(JumpAsideChance) && Vector3.Dot(targetForward, carForward) <= DotResultForJumpAside;
}

/// <param name="BigMassForceMultipler">Factor for things from a ton up.</param>
/// <param name="MinVelocityMagForBigMassMultipler">How fast they must be for it, in metres a second.</param>
public readonly record struct ForceCheckParametrs(float BigMassForceMultipler, float MinVelocityMagForBigMassMultipler);
