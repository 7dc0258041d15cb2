using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>The arguments for creating a controller.</summary>
internal readonly record struct StatusEffectParameters(int TargetID, int OwnerID, IUniversalDialer UniversalDialer, Clock Clock,
    Vector3 EffectWorldPosition, BodyBone? EffectRoot, EffectSize EffectSize);

/// <summary>A running status effect on one target. It tracks its time and passes its update record to the target's manager.</summary>
internal abstract class StatusEffectController(StatusEffectInfo info, StatusEffectParameters parameters)
{
    private double endTime;

    public int TargetID => parameters.TargetID;
    public bool IsComplete { get; private set; }
    protected IUniversalDialer UniversalDialer => parameters.UniversalDialer;
    protected double Now => parameters.Clock.Now;

    /// <summary>The share of its duration that is left.</summary>
    protected float Remaining => Math.Clamp((float)(endTime - Now) / info.DurationTime, 0, 1);

    protected abstract StatusEffectStuff Stuff { get; }
    private IStatusEffectReceiverManager Receiver => UniversalDialer.Dial<IStatusEffectReceiverManager>(TargetID, checkChildId: true);

    public string GetStatusEffectType() => info.GetName();

    public virtual void InitStatusEffect() => Renew();

    /// <summary>Begins anew: the same effect was applied again.</summary>
    public virtual void ResetStatusEffect() => Renew();

    public virtual void FixedUpdateStatusEffect() => IsComplete |= Now >= endTime;

    /// <summary>Undoes the effect. False while the target's manager cannot.</summary>
    public virtual bool RemoveStatusEffect()
    {
        IsComplete = true;
        return Receiver.RemoveStatusEffect(Stuff);
    }

    public virtual BodyBone? GetEffectBone() => null;

    public virtual Vector3 GetEffectPosition() => Vector3.Zero;

    public virtual void ChangeEffectPosition(BodyBone bone, Vector3 position) { }

    protected void Deliver() => Receiver.UpdateStatusEffect(Stuff);

    private void Renew() => (IsComplete, endTime) = (false, Now + info.DurationTime);
}
