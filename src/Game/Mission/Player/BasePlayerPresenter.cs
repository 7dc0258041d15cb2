/*
 * Gives the hero a body by borrowing a model. Setup hangs the model under this object, binds the
 * animator to its renderer and routes its collisions here; DeInit undoes this. Between the two,
 * weapon, clothes and colliders can be used; outside them GetModelHelper throws. Derived classes
 * name the model type and supply the physics body, and may replace the transforms, colliders and
 * navigation agent handed out.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Player;

/// <summary>The base of the hero's presenters.</summary>
public abstract class BasePlayerPresenter : DressableObject, IPlayerPresenter, IWithID, ICollisionEnter, IHumanoidPresenter, ISubBean
{
    private readonly CollisionEnterFilter collisionEnterFilter = new();

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IPlayerManager playerManager = null!;
    /// <summary>
    /// The visibility that ShowWeapon last applied; SetWeaponModel passes it on to the next weapon.
    /// </summary>
    private bool weaponVisible = true;
    private SceneObject? weaponModel;
    private WeaponModelHelper? weaponModelHelper;

    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;

    protected PlayerModelHelper? ModelHelper { get; private set; }

    public abstract PlayerModelType UsedModelType();

    public virtual void Setup(int id, SceneObject playerModelInstance, float mass)
    {
        ID = id;
        Object.IsActive = true;
        ModelHelper = playerModelInstance.Get<PlayerModelHelper>();
        ModelHelper.Init();
        playerModelInstance.SetParent(Object, keepWorldPose: false);
        playerModelInstance.Transform.Reset();
        playerModelInstance.IsActive = true;
        // Comes before the hips are asked for below, so that the bone is one of the new model.
        Animator.Renderer = playerModelInstance.Get<ModelRenderer>();
        // Hung on the hips, this collider follows the animated pose instead of the model's root.
        ModelHelper.HipsOrientedCollider?.Object.SetParent(Animator.GetBone(HumanBone.Hips), keepWorldPose: false);
        foreach (var router in ModelHelper.CollisionEnterRouters) router.CollisionEnterReceiver = this;
    }

    public virtual void DeInit()
    {
        // Makes a call before Setup, or a second one in a row, harmless.
        if (ModelHelper == null) return;
        // Another body may have taken the model over already.
        if (ModelHelper.Object.Parent == Object)
        {
            // Only for a model that still hangs here: a new owner's Setup has pointed the routers
            // at itself, and clearing them would cut off its contacts.
            foreach (var router in ModelHelper.CollisionEnterRouters) router.CollisionEnterReceiver = null;
            ModelHelper.Object.IsActive = false;
        }
        // They hang on the bones of this body, and would stay behind in the air.
        TakeOffAccessories();
        // Cleared after the steps that still need the model. From here GetModelHelper throws until
        // the next Setup.
        ModelHelper = null;
        ID = RuntimeIDUtils.UndefinedID;
        Object.IsActive = false;
    }

    public void SetAnimatorController(AnimationMachine newController) => Animator.Machine = newController;

    public Animator GetAnimator() => Animator;

    public Transform GetTransform() => Transform;

    public virtual Transform GetTransformForEffects() => Transform;

    public virtual Transform GetCameraTarget() => Transform;

    public virtual NavigationAgent? GetNavMeshAgent() => null;

    public abstract Body? GetRigidbody();

    /// <summary>
    /// The first collider counts as the main one, so the order in GetAllColliders matters and the
    /// array must not be empty.
    /// </summary>
    public Collider GetMainCollider() => GetAllColliders()[0];

    public virtual Collider[] GetAllColliders() => GetModelHelper().Colliders;

    public PlayerModelHelper GetModelHelper() => ModelHelper ?? throw new InvalidOperationException($"{this} has no model.");

    /// <summary>
    /// Appends to the list without clearing it. With the flag set, the hips and swimming colliders
    /// are left out.
    /// </summary>
    public void GetPlayerColliders(List<Collider> listToFill, bool exceptSpecificColliders)
    {
        var helper = GetModelHelper();
        foreach (var collider in GetAllColliders())
            if (!exceptSpecificColliders || (collider != helper.HipsOrientedCollider && collider != helper.SwimmingCollider)) listToFill.Add(collider);
    }

    public void SetIKReactable(IIKReactable newIKReactable) => Object.Find<IKReceiver>()?.SetIKReactable(newIKReactable);

    public Transform? GetSubShootVFXPoint() => weaponModelHelper?.SleevesThrowPoint;

    public Transform? GetMuzzleTransform() => weaponModelHelper?.WeaponMuzzle;

    public Vector3 GetProjectionMuzzlePoint()
    {
        // Dropping the local Z moves the muzzle back into the plane through the body's origin:
        // local (0.2, 1.4, 0.8) becomes (0.2, 1.4, 0). Without a muzzle the body's own position
        // comes out.
        var local = Transform.ToLocal(GetMuzzleTransform()?.Position ?? Transform.Position);
        return Transform.ToWorld(local with { Z = 0 });
    }

    public Animator? GetWeaponAnimator() => weaponModel?.FindBelow<Animator>();

    public void GetBodyPartPosRot(HumanBone bone, out Vector3 position, out Quaternion rotation)
    {
        var place = GetBoneTransform(bone);
        (position, rotation) = (place.Position, place.Rotation);
    }

    public Transform GetBoneTransform(HumanBone bone) => Animator.GetBone(bone).Transform;

    /// <summary>
    /// Null only forgets the weapon; the caller keeps charge of the old model, which is neither
    /// hidden nor detached here. Any other model needs a WeaponModelHelper and a body that has been
    /// set up.
    /// </summary>
    public void SetWeaponModel(SceneObject? model)
    {
        (weaponModel, weaponModelHelper) = (model, null);
        if (model == null) return;
        weaponModelHelper = model.Find<WeaponModelHelper>() ?? throw new InvalidOperationException($"Add weaponModelHelper on {model.Name}");
        model.SetParent(GetModelHelper().WeaponPlaceholder.Object, keepWorldPose: false);
        model.Transform.Reset();
        ShowWeapon(weaponVisible);
    }

    public void SetClothes(List<ClothesInfo> clothes, PlayerModelInfo body)
    {
        // A canopy that is out stays out while he changes.
        bool isCanopyOut = Canopy is { IsActive: true };
        Dress(clothes, GetModelHelper().Object.Get<ModelRenderer>(), body);
        ShowParachute(isCanopyOut);
        // Told last, so that whoever reacts finds the new clothes on and the canopy restored.
        playerManager.PresenterRedress();
    }

    public void ShowWeapon(bool visible)
    {
        // A missing or destroyed weapon, or one already in the wanted state, leaves the remembered
        // visibility as it was.
        if (weaponModel is not { IsAlive: true } || weaponModel.IsActiveInTree == visible) return;
        weaponModel.IsActive = visible;
        weaponVisible = visible;
    }

    public void ToggleHatAccessory(bool status) => ToggleAccessory(ClothesSlot.Hat, status);

    public void ToggleBackpackAccessory(bool status) => ToggleAccessory(ClothesSlot.BackPack, status);

    public void ToggleSkateboardAccessory(bool status) => ToggleAccessory(ClothesSlot.SkateBoardChest, status);

    public void ToggleCloak(bool status) => ToggleAccessory(ClothesSlot.Cloak, status);

    public void AddCloakColliders(ClothCapsule[] colliders)
    {
        // Repeated calls add no capsule twice, and without a cloak nothing happens.
        foreach (var collider in colliders)
            if (Cloak is { } cloak && !cloak.Capsules.Contains(collider)) cloak.Capsules.Add(collider);
    }

    public void ResetCloakColliders()
    {
        if (Cloak is { } cloak) Cape.Fit(cloak, Animator);
    }

    public void ToggleActiveModel(bool status) => GetModelHelper().Object.IsActive = status;

    /// <summary>
    /// Does nothing when the clothes include no canopy.
    /// </summary>
    public void ShowParachute(bool value) => Canopy?.IsActive = value;

    /// <summary>
    /// Reached through the routers that Setup binds; the filter passes the contact to the dialer
    /// under this body's current ID.
    /// </summary>
    public void CollisionEnter(in Contact collision) => collisionEnterFilter.Send(ID, collision, universalDialer);
}
