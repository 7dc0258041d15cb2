/*
 * Joins a pooled root object, which holds the physics body, attack trigger and aim line, to a
 * separately pooled model that can be swapped during a mission. Setup comes first, since it stores
 * the pool, dialer and info that the other methods use. Take borrows a model and wires it to this
 * body, Release undoes the wiring and gives it back, and ChangeModel runs one after the other. A
 * weapon hangs on the model, so it is put away before the model goes.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.Boss;

/// <summary>The pooled object with a boss's body, which he may change.</summary>
public sealed class BossPresenter : Component, IBaseNPCPresenter, IHumanoidPresenter, IWithID, ICollisionEnter
{
    private readonly CollisionEnterFilter collisionEnterFilter = new();
    private IPoolManager poolManager = null!;
    private IUniversalDialer universalDialer = null!;
    private WeaponModelHelper? currentWeaponInHand;
    private BossModelHelper? modelHelper;
    private BossInfo info = null!;

    public static Template Template { get; } = new(nameof(BossPresenter), root =>
    {
        root.Layer = root.World.Layers[MissionLayers.People];
        root.Add(new BossPresenter { Rigidbody = root.Add(new Body { Freeze = Freeze.Rotation }),
            Source = BaseSource.AddTo<BossSource>(root, Vector3.Zero, Vector3.One), AimLine = AimLine.AddTo(root) });
    });

    public required Body Rigidbody { get; init; }
    public required BossSource Source { get; init; }
    public required AimLine AimLine { get; init; }
    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;
    /// <summary>
    /// Throws before Setup and after DeInit, so callers need no null check but must not ask outside
    /// that span.
    /// </summary>
    public BossModelHelper Model => modelHelper ?? throw new InvalidOperationException($"{this} has no model.");

    /// <summary>Where shots leave the weapon in his hand; none without a gun there.</summary>
    public Transform? Muzzle => currentWeaponInHand?.WeaponMuzzle;

    public void Setup(IPoolManager pool, IUniversalDialer dialer, BossStatus status)
    {
        (poolManager, universalDialer, ID, info) = (pool, dialer, status.BossID, status.BossInfo);
        (Rigidbody.Mass, Rigidbody.Velocity, Rigidbody.UsesGravity) = (info.Mass, Vector3.Zero, true);
        // Has to come before the collider below, which reads the height of the model.
        Take(info.ModelTemplate);
        Source.Init(ID, Transform);
        // The box is 0.2 wider than the body and stands on its feet: a radius of 0.5 and a height
        // of 2 give 1.2 by 2 by 1.2, centred at height 1.
        Source.SetCollider(new(2 * info.Radius + 0.2f, Model.Height, 2 * info.Radius + 0.2f), new(0, Model.Height / 2, 0));
        if (info.MakesEntrance)
        {
            Model.Animator.Pull(BossAnimations.Rise);
            Model.Animator.Advance(0);
        }

        SetHeat(0);
    }

    public void DeInit()
    {
        AimLine.Hide();
        // Goes before Release, because it reads Model, which throws once the model is given back.
        PlaceWeaponInHand(null);
        Release();
        ID = RuntimeIDUtils.UndefinedID;
    }

    /// <summary>Replaces the boss's model, which then moves as its clips say.</summary>
    public void ChangeModel(string model)
    {
        // Leaves the hand empty; the caller places a weapon again if the new body is to carry one.
        PlaceWeaponInHand(null);
        Release();
        Take(model);
    }

    public Transform GetTransform() => Transform;

    public Transform GetBoneTransform(HumanBone bone) => Model.Animator.GetBone(bone).Transform;

    /// <summary>
    /// Null, or a weapon without a gameplay model, empties the hand and clears "Armed".
    /// </summary>
    public void PlaceWeaponInHand(NPCWeaponInfo? weapon)
    {
        poolManager.ReturnToPool(currentWeaponInHand);
        currentWeaponInHand = weapon?.GameplayModel is { } template ? poolManager.GetFromPool<WeaponModelHelper>(template) : null;
        currentWeaponInHand?.Object.SetParent(Model.WeaponPlaceholder.Object, keepWorldPose: false);
        currentWeaponInHand?.Transform.Reset();
        Model.Animator.Set("Armed", currentWeaponInHand != null);
    }

    public void SetHeat(float amount) => Model.SetHeatAmount(amount);

    public void CollisionEnter(in Contact collision)
    {
        // Contacts that arrive while there is no model are dropped.
        if (modelHelper != null) collisionEnterFilter.Send(ID, collision, universalDialer);
    }

    private void Take(string model)
    {
        modelHelper = poolManager.GetFromPool<BossModelHelper>(BossModelHelper.Template(model, info.Radius));
        modelHelper.Object.SetParent(Object, keepWorldPose: false);
        modelHelper.Transform.Reset();
        // Contacts of the model's colliders come to CollisionEnter here. Release clears the
        // receivers, or a model back in the pool would still report to this boss.
        foreach (var router in modelHelper.CollisionEnterRouters) router.CollisionEnterReceiver = this;
        var animator = modelHelper.Animator;
        // The state machine comes from the boss's info, so a changed body runs the same one from
        // its start.
        animator.Machine = World.Animation.GetMachine(info.AnimatorController);
        animator.Restart();
        (animator.Body, animator.Timing, animator.MovesBody) = (Rigidbody, AnimatorTiming.ByBody, true);
    }

    private void Release()
    {
        // Without a model there is nothing to give back, so a repeated call does no harm.
        if (modelHelper is not { } helper) return;
        foreach (var router in helper.CollisionEnterRouters) router.CollisionEnterReceiver = null;
        helper.SetHeatAmount(0);
        (helper.Animator.Body, helper.Animator.MovesBody, modelHelper) = (null, false, null);
        helper.Object.SetParent(null);
        poolManager.ReturnToPool(helper);
    }
}

/// <summary>The trigger by which attacks find a boss.</summary>
public sealed class BossSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.Boss;
}
