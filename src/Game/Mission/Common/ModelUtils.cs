using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Common;

/// <summary>Helpers for all human bodies: the impulse that fells them, and how they are disabled.</summary>
public static class ModelUtils
{
    public const float MinCollisionForceForRagdoll = 10, MinImpulseForRagdoll = 40;
    private const float MassForceMultiplier = 3, MinBigMassObjectMagnitude = 2;

    private const float DotResultForCollisionFromBack = 0.2f, CollisionFromBackMultiplier = 2, MinMassForMultiplier = 1000;
    private const float DotResultForJumpAside = -0.1f, JumpAsideChance = 0.8f;

    /// <summary>
    /// Speeds in metres a second below which something heavy hurts nobody, and below which it is slow enough for whoever runs into it.
    /// </summary>
    private const float HardlyRolling = 1.5f, Slow = 3;

    public static readonly ForceCheckParameters HeroForceCheck = new(MassForceMultiplier, MinBigMassObjectMagnitude);

    /// <param name="collision">What happened.</param>
    /// <param name="sourceForward">Where the body that is hit looks: whoever is hit from behind falls more easily.</param>
    /// <param name="parameters">What heavy things count for.</param>
    /// <param name="relativeSpeed">How hard it was.</param>
    public static bool IsEnoughForceForRagdoll(in Contact collision, Vector3 sourceForward, ForceCheckParameters parameters, out float relativeSpeed)
    {
        relativeSpeed = 0;
        var (layer, layers) = (collision.Other.Object.Layer, collision.Other.World.Layers);
        // A rocket does its harm by impact and blast. It weighs too little to push anybody, however fast it flies.
        if (layer == layers[MissionLayers.Projectile]) return false;
        relativeSpeed = Vector3.Dot(collision.RelativeVelocity, collision.Normal);
        // Nobody falls over what can't be seen.
        if (layer == layers[MissionLayers.Limit]) return false;
        if (Vector3.Dot(sourceForward, collision.RelativeVelocity.Unit()) > DotResultForCollisionFromBack)
            relativeSpeed *= CollisionFromBackMultiplier;
        if (collision.OtherBody is { Mass: >= MinMassForMultiplier } other && other.Velocity.Length() > parameters.MinVelocityMagForBigMassMultiplier)
            relativeSpeed *= parameters.BigMassForceMultiplier;
        return relativeSpeed > MinCollisionForceForRagdoll && collision.Impulse.Length() > MinImpulseForRagdoll;
    }

    /// <summary>
    /// Whether a contact fells somebody who stands without physics. He stopped whatever hit him like a rock, so that gets its speed back before
    /// the harm is judged by it.
    /// </summary>
    public static bool FellsWalker(in Contact collision, Transform? body, ForceCheckParameters parameters)
    {
        if (body == null || IsMereTouch(collision) || !IsEnoughForceForRagdoll(collision, body.Forward, parameters, out _)) return false;
        if (collision.OtherBody is { } other) (other.Velocity, other.AngularVelocity) = (collision.RelativeVelocity, Vector3.Zero);
        return true;
    }

    /// <summary>
    /// Whether something heavy that touches somebody stands or hardly rolls, as a car that others lean on. However fast he came, it has not struck him.
    /// </summary>
    public static bool IsMereTouch(in Contact collision)
        => collision.OtherBody is { Mass: >= MinMassForMultiplier } && collision.OtherVelocity.Length() < HardlyRolling;

    /// <summary>Whether something heavy that touches somebody is slow and hardly comes towards him, so that it is he who has run into it.</summary>
    public static bool IsSlowAndHeavy(in Contact collision)
        => collision.OtherBody is { Mass: >= MinMassForMultiplier } && collision.OtherVelocity.Length() < Slow
            && Vector3.Dot(collision.OtherVelocity, collision.Normal) < HardlyRolling;

    /// <summary>Moves a body while its limbs stay where they are seen; they follow as the old pose dies away.</summary>
    public static void MoveUnderPose(Animator animator, Vector3 position, Quaternion rotation)
    {
        var body = animator.Transform;
        if (animator.Skeleton is { } shown && shown.Find(HumanBone.Hips) is var hips and >= 0)
        {
            var inward = Quaternion.Conjugate(rotation);
            shown.SetPlace(hips, Vector3.Transform(body.ToWorld(shown.Places[hips]) - position, inward));
            shown.SetTurn(hips, inward * body.Rotation * shown.Turns[hips]);
            animator.TakePose(animator);
        }
        (body.Position, body.Rotation) = (position, rotation);
    }

    /// <summary>Whether somebody jumps out of a car's way: he has to see it come, and needs some luck.</summary>
    public static bool IsCanJumpAsideFromCar(Vector3 targetForward, Vector3 carForward, RandomSource random)
        => random.Chance(JumpAsideChance) && Vector3.Dot(targetForward, carForward) <= DotResultForJumpAside;

    /// <summary>
    /// Switches the physics of the hero's body. While it is off he has no weight and touches nothing, so that a seat can carry him.
    /// </summary>
    /// <param name="toggleModel">Hides and shows him, too.</param>
    public static void TogglePlayerComponentsOnPresenter(IPlayerPresenter playerPresenter, bool enable, bool toggleModel)
    {
        var animator = playerPresenter.GetAnimator();
        animator.MovesBody = enable;
        playerPresenter.GetRigidbody()?.IsKinematic = !enable;
        playerPresenter.GetNavMeshAgent()?.IsEnabled = false;
        var colliders = new List<Collider>();
        playerPresenter.GetPlayerColliders(colliders, exceptSpecificColliders: true);
        foreach (var collider in colliders) collider.IsEnabled = enable;
        if (toggleModel) playerPresenter.ToggleActiveModel(enable);
        if (enable) return;
        animator.Set(HumanoidAnimationsContainer.ForwardHash, 0);
        animator.Set(HumanoidAnimationsContainer.SideHash, 0);
    }
}

/// <param name="BigMassForceMultiplier">Factor for things from a ton up.</param>
/// <param name="MinVelocityMagForBigMassMultiplier">How fast they must be for it, in metres a second.</param>
public readonly record struct ForceCheckParameters(float BigMassForceMultiplier, float MinVelocityMagForBigMassMultiplier);
