using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC;

/// <summary>A queued change to a ragdoll.</summary>
/// <param name="Id">Who falls.</param>
/// <param name="Force">An impulse for his whole body.</param>
/// <param name="PlayerInCar">The hero was driving when it was given.</param>
internal readonly record struct RagdollOrder(int Id, Vector3 Force, bool PlayerInCar);

/// <summary>Switches people between standing, ragdoll and hanging on a balloon, and gives each the presenter for it.</summary>
[Singleton]
internal sealed class NPCStates : Component, IBean
{
    private const float LastHitLiveTime = 1;

    /// <summary>Newton seconds with which a hit throws a body.</summary>
    private const float RagdollKickForce = 250;

    /// <summary>Seconds for which blows and kicks can keep a boss down.</summary>
    private const double LongestLying = 3;

    /// <summary>Share of its health below which a robot sparks.</summary>
    private const float SparkingShare = 0.5f;

    [Inject] private BindoraContext context = null!;
    [Inject] private NPCRegistry registry = null!;
    [Inject] private NPCTargetSelection targets = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAerostatManager aerostatManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    private readonly Queue<RagdollOrder> ragdollDropsOrders = new();
    private readonly SimplePointVFXParameters headExplosion = new(VisualEffectType.DeathRobotHeadExplosion);

    /// <summary>Gives somebody his first presenter, as a ragdoll if he is dead already.</summary>
    public void Begin(NPCContainer npc, SceneObject model, Vector3? fallVelocity)
    {
        npc.NeedChangeState += NeedNextStateHandler;
        if (npc.Status.IsDead || (fallVelocity != null && !npc.Info.IsTransformer))
        {
            // His own machine comes after the fall, or he would stand up for it.
            Fall(npc, model, fallVelocity ?? default);
            npc.Presenter.GetAnimator().Machine = model.World.Animation.GetMachine(npc.Info.SmartOverrideAnimator);
            BeginToLie(npc);
        }
        else ActivateNPC(npc, model);
    }

    /// <summary>Removes his presenter and returns his model.</summary>
    public SceneObject End(NPCContainer npc)
    {
        npc.NeedChangeState -= NeedNextStateHandler;
        Leave(npc);
        var model = Unload(npc);
        (npc.CurrentState, npc.Presenter) = (NPCState.None, null!);
        targets.Forget(npc.Id);
        return model;
    }

    /// <summary>Puts a person into another state. False where he is in it already.</summary>
    public bool ChangeNPCState(NPCContainer npc, NPCState state)
    {
        if (state == npc.CurrentState || state == NPCState.None) return false;
        Leave(npc);
        if (state == NPCState.Smart)
        {
            ActivateNPC(npc, Unload(npc));
            if (npc.Info.IsBoss) npc.StrikeThrough(Clock.Now);
        }
        else
        {
            if (npc.Ragdoll == null) Fall(npc);
            npc.CurrentState = state;
            if (state == NPCState.Ragdoll) BeginToLie(npc);
            else questReceiver.GetActionReceiver().NPCWasAttachAerostat(npc.Id);
        }

        return true;
    }

    public void Drop(RagdollOrder order, OrderExecute execute)
    {
        if (execute == OrderExecute.Now) Apply(order);
        else ragdollDropsOrders.Enqueue(order);
    }

    /// <summary>Applies queued falls, at most one in a step.</summary>
    public void ApplyDrops()
    {
        while (ragdollDropsOrders.TryDequeue(out var order))
            if (Apply(order)) return;
    }

    /// <summary>Pushes a ragdoll in the direction of a recent hit.</summary>
    public void KickRagdoll(NPCContainer npc)
    {
        var hit = npc.Status.LastHit;
        if (npc.Ragdoll is not { Bodies.Length: > 0 } ragdoll || Clock.Now - hit.Time >= LastHitLiveTime) return;
        if (npc.Status.IsDead && npc.Info.ExplodeRagdollAfterDeathType == ExplosionType.None) npc.Status.NPCDieTime = Clock.Now;
        // Only what is missing to that momentum: a burst does not add up, and a blast or a kick is not slowed.
        var way = hit.HitDirection.Unit();
        ragdoll.Shove(way * Math.Clamp(RagdollKickForce - Vector3.Dot(ragdoll.GetMomentum(), way), 0, RagdollKickForce), hit.HitPosition);
    }

    public void StopUnconscious(NPCContainer npc) => vfxManager.End(npc.Unconscious);

    /// <summary>Makes a robot spark while it has lost much of its health.</summary>
    public void ShowDamage(NPCContainer npc)
    {
        if (!npc.Info.IsTransformer || npc.Status.CurrentHP <= 0) return;
        if (npc.Status.CurrentHP >= SparkingShare * npc.Status.MaxHP) vfxManager.End(npc.Sparks);
        else vfxManager.Begin(npc.Sparks, VisualEffectType.DamagedRobotSparks, npc.Presenter.GetBoneTransform(HumanBone.Spine));
    }

    /// <summary>Moves a person to the next state of his body; a robot is never knocked down.</summary>
    private void NeedNextStateHandler(NPCContainer npc, NPCState state)
    {
        if (state != NPCState.Ragdoll || !npc.Info.IsTransformer) ChangeNPCState(npc, state);
    }

    private bool Apply(RagdollOrder order)
    {
        if (registry.Find(order.Id) is not { Info.IsTransformer: false } npc) return false;
        npc.KeepDown();
        if (npc.CurrentState == NPCState.Ragdoll) return false;
        if (npc.TryShatter(playerManager.GetPlayerID(), order.PlayerInCar ? HitCondition.PlayerInCar : HitCondition.None)) return false;
        ChangeNPCState(npc, NPCState.Ragdoll);
        npc.Ragdoll!.Shove(order.Force, npc.GetInstancePosition());
        return true;
    }

    private void Leave(NPCContainer npc)
    {
        StopUnconscious(npc);
        vfxManager.End(npc.Sparks);
        npc.RagdollController = null;
        if (npc.CurrentState != NPCState.Aerostat) return;
        var lift = npc.AerostatController;
        npc.AerostatController = null;
        aerostatManager.RemoveBalloon(lift?.Balloon);
        questReceiver.GetActionReceiver().NPCWasDetachAerostat(npc.Id);
    }

    private void ActivateNPC(NPCContainer npc, SceneObject model)
    {
        var presenter = SetNPCNewPresenter<SmartNPCPresenter>(npc, SmartNPCPresenter.Template, model);
        npc.CurrentState = NPCState.Smart;
        presenter.GetAnimator().Life!.IsAwake = true;
        npc.Controller.SetPresenter(presenter);
        Announce(npc);
    }

    private void Fall(NPCContainer npc)
    {
        var velocity = npc.Controller.Presenter.Rigidbody.Velocity;
        Fall(npc, Unload(npc), velocity);
    }

    private void Fall(NPCContainer npc, SceneObject model, Vector3 velocity)
    {
        SetNPCNewPresenter<RagdollNPCPresenter>(npc, RagdollNPCPresenter.Template, model).Fall(velocity);
        npc.CurrentState = NPCState.Ragdoll;
        npc.Presenter.GetAnimator().Life!.IsAwake = false;
        KickRagdoll(npc);
        Announce(npc);
    }

    private void BeginToLie(NPCContainer npc)
    {
        var (status, position) = (npc.Status, npc.Presenter.GetSourcePosition());
        npc.RagdollController = new(npc, npc.Ragdoll!);
        soundManager.Play("Hit/BodyToBody", position, 0);
        if (status.IsDead)
        {
            if (!npc.Info.IsTransformer) return;
            explosionManager.InitExplosion(RuntimeIDUtils.UndefinedID, ExplosionType.RobotDeadExplosion, position);
            headExplosion.Set(npc.Presenter.GetBoneTransform(HumanBone.Head).Position);
            vfxManager.EmitEffect(headExplosion);
            return;
        }

        status.CurrentEquilibriumPoints = 0;
        if (npc.Info.IsBoss) npc.Steady = (Clock.Now + LongestLying, double.PositiveInfinity);
        vfxManager.Begin(npc.Unconscious, VisualEffectType.NPCUnconscious, npc.Presenter.GetBoneTransform(HumanBone.Head));
        if (!npc.Info.KillNPCIfRagdolled) return;
        npc.Hit(new()
        {
            OwnerId = npc.Id, OtherId = 0, Damage = status.CurrentHP, HitPos = status.LastHit.HitPosition, HitDir = status.LastHit.HitDirection,
        });
    }

    /// <summary>Returns his presenter to its pool, which leaves the model where it is.</summary>
    private SceneObject Unload(NPCContainer npc)
    {
        var model = npc.Presenter.GetModel();
        npc.Controller.SetPresenter(null);
        poolManager.ReturnToPool(npc.Presenter.Object);
        return model;
    }

    private T SetNPCNewPresenter<T>(NPCContainer npc, Template template, SceneObject model) where T : class, INPCPresenter
    {
        var presenter = poolManager.GetFromPool<T>(template, model.Transform.Position);
        presenter.Setup(context, model, npc.Status);
        npc.Presenter = presenter;
        return presenter;
    }

    private void Announce(NPCContainer npc)
    {
        targets.Forget(npc.Id);
        factManager.SendEvent(new ChangeNpcPresenterContainer(npc.Id, npc.GetTargetTransform()));
    }
}
