using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability;

/// <summary>The base of most abilities, with access to the hero's body and control mode, and defaults that do nothing.</summary>
public abstract class BaseAbility : IAbility
{
    /// <summary>Seconds in which he turns to what he strikes.</summary>
    protected const float RotateToTargetTime = 0.1f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IAbilityManager abilityManager = null!;

    protected IPlayerManager Player => playerManager;

    protected IUniversalDialer Dialer => universalDialer;

    protected IPlayerActor? Actor { get; private set; }

    protected IPlayerPresenter Presenter { get; private set; } = null!;

    protected Animator Animator => Presenter.GetAnimator();

    protected World World => Animator.World;

    protected Clock Clock => World.Clock;

    /// <summary>Whether he stands ready for a strike, and carries nothing.</summary>
    protected bool CanStrike => Actor?.IsOnGround() == true && abilityManager.IsCanShot();

    /// <summary>Whether it has recharged, and he has delivered the blow or strike that he has begun. A press that comes shortly before counts then.</summary>
    protected bool IsFree => Clock.Now - GetStartTime() > Cooldown && !abilityManager.IsStriking && Actor is not DefaultPlayerActor { IsDrawingBack: true };

    protected float Cooldown { get; private set; }

    protected bool IsActive { get; private set; }

    public virtual void SetParameters(BaseAbilityParameters? parameters) { }

    public virtual bool IsActivated() => IsActive;

    public virtual void Activate() => IsActive = true;

    public virtual void Deactivate() => IsActive = false;

    public virtual void Reset() { }

    public virtual void ProcessUpdate() { }

    public virtual void ProcessFixedUpdate() { }

    public virtual void InactiveUpdate() { }

    public virtual void InactiveFixedUpdate() { }

    public virtual bool IsCanUseAbility() => false;

    public virtual bool ShowsMiss() => false;

    public virtual bool EnoughStatValue() => true;

    public virtual void SetInput(float value) { }

    public virtual void OnTeleport(Vector3 position) { }

    public virtual void OnActorChange(IPlayerActor actor) => Actor = actor;

    public virtual void OnPresenterChange(IPlayerPresenter presenter) => Presenter = presenter;

    public virtual void OnStatsRecalculate() { }

    public virtual double GetStartTime() => 0;

    public void SetCooldownTimer(float value) => Cooldown = value;

    public virtual bool IsCanShot() => true;

    public virtual bool IsStriking => false;

    /// <summary>Turns him to a point, once a step; false when he faces it.</summary>
    protected bool TurnTo(Vector3 point, double startTime)
    {
        float share = (float)(Clock.Now - startTime) / RotateToTargetTime;
        var body = Presenter.GetTransform();
        var way = (point - body.Position).Flat().Unit();
        if (way != Vector3.Zero) body.Rotation = Rotations.Look(Numbers.Lerp(body.Forward.Flat().Unit(), way, share));
        return share < 1;
    }
}
