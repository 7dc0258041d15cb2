using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Contacts;

namespace Halyard.Game.Mission.NPC.Looks;

/// <summary>
/// The pooled model of a person, with his animator and ragdoll, so that his pose continues seamlessly when it moves from one presenter to the next.
/// </summary>
public sealed class CustomNPCModelHelper : ModelHelper
{
    private readonly List<SceneObject> accessories = [];

    public required Animator Animator { get; init; }
    public required Ragdoll Ragdoll { get; init; }
    public required NPCPose Pose { get; init; }
    public required ModelRenderer Figure { get; init; }

    /// <summary>Carries him while he is upright.</summary>
    public required CapsuleCollider MainCollider { get; init; }

    /// <summary>Stops all shots from the front while it is enabled.</summary>
    public required Hittable Shield { get; init; }

    /// <summary>Scale of the person: his height divided by that of an ordinary one.</summary>
    public float Size => MainCollider.Height / Person.Height;

    public override void Init()
    {
        base.Init();
        Animator.Begin();
        Animator.Life!.IsAwake = true;
    }

    public override void DeInit()
    {
        base.DeInit();
        Animator.Rest();
    }

    /// <summary>Takes in the limbs that his first fall has made. Most people who appear never fall.</summary>
    /// <param name="receiver">Hears of their contacts.</param>
    public void AddLimbs(ICollisionEnter receiver)
    {
        if (Ragdoll.Bodies is not [var hips, ..] || hips.Object.Find<CollisionEnterRouter>() != null) return;
        foreach (var limb in Ragdoll.Bodies) limb.Object.Add(new CollisionEnterRouter { CollisionEnterReceiver = receiver });
        FindParts();
    }

    /// <summary>Puts a look on, in place of the last one.</summary>
    public void Dress(NPCVisualConfig? look, bool hideHat, IPoolManager poolManager)
    {
        Undress(poolManager);
        if (look == null) return;
        Figure.Outfit = look.SkinMaterial % Figure.Model!.Outfits.Length;
        foreach (var cloth in look.ClothConfigs)
        {
            if (!cloth.IsAccessory || (hideHat && cloth.Slot == NPCSlot.Hat)) continue;
            var accessory = poolManager.GetFromPool(NPCModels.Accessory(cloth.Mesh));
            accessory.SetParent(Animator.GetBone(HumanBone.Head), keepWorldPose: false);
            accessory.Transform.Reset();
            accessory.Transform.LocalScale = new(Animator.Skeleton!.Size);
            accessories.Add(accessory);
        }
    }

    public void Undress(IPoolManager poolManager)
    {
        Figure.Outfit = 0;
        foreach (var accessory in accessories) poolManager.ReturnToPool(accessory);
        accessories.Clear();
    }
}
