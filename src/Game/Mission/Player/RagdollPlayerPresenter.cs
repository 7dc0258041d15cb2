using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Contacts;

namespace Halyard.Game.Mission.Player;

/// <summary>The presenter of the hero's ragdoll.</summary>
public sealed class RagdollPlayerPresenter : BasePlayerPresenter, IRagdoll
{
    /// <summary>Metres a second by which chest and shins go apart. Straight down he would fold up into a heap.</summary>
    private const float ToppleSpeed = 2;

    private Collider[] limbColliders = [];

    public required Ragdoll Ragdoll { get; init; }

    /// <summary>Follows the body calmly, whatever its limbs do.</summary>
    public required SceneObject CameraTarget { get; init; }

    /// <summary>A body that drivers see and cars touch while he gets up, when his limbs are not solid.</summary>
    public required Body RisingBody { get; init; }

    public override PlayerModelType UsedModelType() => PlayerModelType.Ragdoll;

    public override Transform GetTransformForEffects() => GetBoneTransform(HumanBone.Hips);

    public override Transform GetCameraTarget() => CameraTarget.Transform;

    public override Body? GetRigidbody() => Ragdoll.Bodies.Length > 0 ? Ragdoll.GetBody(HumanBone.Hips) : null;

    /// <summary>Colliders of his limbs, the hips first.</summary>
    public override Collider[] GetAllColliders() => limbColliders;

    public Ragdoll GetRagdoll() => Ragdoll;

    /// <summary>Once a physics step.</summary>
    public void UpdateRisingBody(bool isRising)
    {
        RisingBody.Object.IsActive = isRising;
        if (!isRising) return;
        RisingBody.Transform.Place(Transform.Position, Transform.Rotation);
        RisingBody.Velocity = Vector3.Zero;
    }

    /// <summary>Goes limp where and how another body of his stands. From then on each limb tells what it hits.</summary>
    /// <param name="standing">That body.</param>
    /// <param name="way">Level direction in which he topples; zero: on his face.</param>
    public void Fall(IPlayerPresenter standing, Vector3 way)
    {
        Ragdoll.Fall(standing.GetRigidbody()?.Velocity ?? Vector3.Zero, standing.GetAnimator());
        limbColliders = [.. Ragdoll.Bodies.ToArray().SelectMany(limb => limb.Object.AllBelow<Collider>(withInactive: true)).Distinct()];
        var topple = (way == Vector3.Zero ? standing.GetTransform().Forward : way) * ToppleSpeed;
        Ragdoll.GetBody(HumanBone.Chest).Velocity += topple;
        Ragdoll.GetBody(HumanBone.LeftLowerLeg).Velocity -= topple;
        Ragdoll.GetBody(HumanBone.RightLowerLeg).Velocity -= topple;
        foreach (var limb in Ragdoll.Bodies)
            if (limb.Object.Find<CollisionEnterRouter>() == null) limb.Object.Add(new CollisionEnterRouter { CollisionEnterReceiver = this });
    }
}
