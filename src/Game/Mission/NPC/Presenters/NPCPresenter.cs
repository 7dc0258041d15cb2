/*
 * Carries a person's model on a pooled object and passes his looks, weapon and collisions on to
 * it. Setup takes the model over and DeInit undoes that before the presenter goes back to its
 * pool; Init checks that this was done. Between the two, modelHelper is set and ID is the
 * person's; outside, modelHelper is null and members that need a model throw. Subclasses extend
 * Setup and undo their own changes in OnBeforeDeInit.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>
/// The base of all presenters. It holds a model from <see cref="Setup"/> until it returns to its pool, which leaves the model where it stands.
/// </summary>
public abstract class NPCPresenter : Component, INPCPresenter, ICollisionEnter, IInitable
{
    private const float DefaultMuzzleDistance = 0.2f;

    /// <summary>Size of a gun in his hand, which one has to make out from afar.</summary>
    private const float GunSize = 1.3f;

    /// <summary>
    /// Height in metres of a raised gun. It does not depend on the pose, which is computed once a frame, while a fight must not depend on the frame
    /// rate.
    /// </summary>
    private const float MuzzleHeight = 1.48f;

    private readonly CollisionEnterFilter collisionEnterFilter = new();
    /// <summary>
    /// Null while the presenter is free; DeInit, Init and CollisionEnter test it to tell whether a
    /// model is held.
    /// </summary>
    private CustomNPCModelHelper? modelHelper;
    private IUniversalDialer? universalDialer;
    private IPoolManager? poolManager;
    private WeaponModelHelper? currentWeaponInHand;
    /// <summary>
    /// Where shots leave: null unless the weapon is a ranged one, then its muzzle, or the head if
    /// there is no muzzle to use.
    /// </summary>
    private Transform? muzzlePoint;

    /// <summary>Marks the space in which a blade finds him.</summary>
    public NPCSource? Source { get; init; }

    public bool UseCollisionRouters { get; init; } = true;
    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;
    public CustomNPCModelHelper ModelHelperInstance => modelHelper ?? throw new InvalidOperationException($"{this} has no model.");

    public virtual void Setup(BindoraContext context, SceneObject model, NPCStatus status, bool hideHat = false)
    {
        // Fetched at the first Setup and kept, since the presenter is used again and again.
        universalDialer ??= context.GetBean<IUniversalDialer>();
        poolManager ??= context.GetBean<IPoolManager>();
        (ID, modelHelper) = (status.NPCID, model.Get<CustomNPCModelHelper>());
        Source?.Init(ID, Transform);
        // The presenter moves to the model first. Only then is the model attached and its local
        // pose reset, so it stays where it stood; the other way round it would jump to the
        // presenter's old place.
        Transform.Place(model.Transform.Position, Stance(model.Transform));
        model.SetParent(Object, keepWorldPose: false);
        model.Transform.Reset();
        foreach (var router in modelHelper.CollisionEnterRouters) router.CollisionEnterReceiver = UseCollisionRouters ? this : null;
        modelHelper.Dress(status.VisualConfig, hideHat, poolManager);
        SetFrozen(status.FreezeAmount);
        SetHeat(status.HeatAmount);
    }

    public void Init()
    {
        if (modelHelper != null) throw new InvalidOperationException("Presenter not clear after get from pool");
    }

    public void DeInit()
    {
        // A presenter that was never set up, or is already cleared, has nothing to give back, and
        // poolManager may still be null.
        if (modelHelper == null) return;
        // Called while the model is still held, because overrides reach its animator.
        OnBeforeDeInit();
        PlaceWeaponInHand(null);
        // The model outlives this presenter, so ice, heat and rim light are taken off, and its
        // animator runs at full pace again.
        SetFrozen(0);
        SetHeat(0);
        SetEdge(default);
        modelHelper.Undress(poolManager!);
        (modelHelper.Pose.Aim, modelHelper.Pose.Gaze, modelHelper.Pose.Holds) = (null, null, null);
        foreach (var router in modelHelper.CollisionEnterRouters) router.CollisionEnterReceiver = null;
        // If another presenter has already taken the model, its parent is no longer this object
        // and must be left alone.
        if (modelHelper.Object.Parent == Object) modelHelper.Object.SetParent(null);
        // A ragdoll switches this collider off in its Setup; the next presenter expects it on.
        modelHelper.MainCollider.IsEnabled = true;
        (ID, modelHelper) = (RuntimeIDUtils.UndefinedID, null);
    }

    public Transform GetTransform() => Transform;

    public SceneObject GetModel() => ModelHelperInstance.Object;

    public Animator GetAnimator() => ModelHelperInstance.Animator;

    public Collider GetMainCollider() => ModelHelperInstance.MainCollider;

    public Collider[] GetModelColliders() => ModelHelperInstance.Colliders;

    public Transform GetBoneTransform(HumanBone bone) => GetAnimator().GetBone(bone).Transform;

    public Vector3 GetSourcePosition() => Source?.GetMainObjectPosition() ?? Transform.Position;

    public Quaternion GetSourceRotation() => Source?.GetMainObjectRotation() ?? Transform.Rotation;

    /// <summary>
    /// Needs a Setup before it, for the pool and the animator. Null empties the hand.
    /// </summary>
    public virtual void PlaceWeaponInHand(NPCWeaponInfo? weapon)
    {
        poolManager!.ReturnToPool(currentWeaponInHand);
        // A weapon without a gameplay model leaves the hand empty, which the null-conditional
        // calls below allow for.
        currentWeaponInHand = weapon?.GameplayModel is { } template ? poolManager.GetFromPool<WeaponModelHelper>(template) : null;
        currentWeaponInHand?.Object.SetParent(GetAnimator().GetBone("Grip.R"), keepWorldPose: false);
        currentWeaponInHand?.Transform.Reset();
        var gun = weapon as RangeNPCWeaponInfo;
        if (gun != null) currentWeaponInHand?.Transform.LocalScale = new(GunSize);
        // Whoever shoots without a weapon in his hand spits.
        muzzlePoint = gun == null ? null : currentWeaponInHand?.WeaponMuzzle ?? GetBoneTransform(HumanBone.Head);
        // Grenades and melee weapons are not held as guns. The second value is the inverse of the
        // reload speed: a speed of 2 gives 0.5, and without a gun it is 1.
        ModelHelperInstance.Pose.Hands.Take(gun is { WeaponType: not WeaponType.Grenade } ? currentWeaponInHand : null, 1 / (gun?.ReloadSpeed ?? 1));
    }

    public void ToggleWeaponVisible(bool visible) => currentWeaponInHand?.Object.IsActive = visible;

    public bool GetWeaponMuzzle([NotNullWhen(true)] out Transform? muzzle) => (muzzle = muzzlePoint) != null;

    /// <summary>
    /// Scales with the person: at a size of 1.5 the point lies 1.48 * 1.5 = 2.22 up and 0.2 ahead,
    /// in the presenter's own space.
    /// </summary>
    public Vector3 GetMuzzleProjection() => Transform.ToWorld(new(0, MuzzleHeight * ModelHelperInstance.Size, DefaultMuzzleDistance));

    public void SetFrozen(float amount)
    {
        ModelHelperInstance.SetFreezeAmount(amount);
        // A share of 0.3 leaves a pace of 0.7, and 1 stops the animation.
        GetAnimator().Pace = 1 - amount;
    }

    public void SetHeat(float amount) => ModelHelperInstance.SetHeatAmount(amount);

    public void SetEdge(Vector4 edge) => ModelHelperInstance.SetEdge(edge);

    public void CollisionEnter(in Contact collision)
    {
        // A contact that arrives after release is dropped, since ID no longer names anybody then.
        if (modelHelper != null) collisionEnterFilter.Send(ID, collision, universalDialer!);
    }

    /// <summary>How the presenter is turned when it takes a model.</summary>
    protected virtual Quaternion Stance(Transform model) => model.Rotation;

    protected virtual void OnBeforeDeInit() { }
}
