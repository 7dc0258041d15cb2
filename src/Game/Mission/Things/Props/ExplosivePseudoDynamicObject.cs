/*
 * Turns destruction into an explosion, at once or after a countdown. OnPDODestroy starts the
 * countdown, Step checks it, and Explode ends by calling the base class to hide the prop.
 */
using System.Numerics;
using Halyard.Game.Global.Effects;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>A prop that explodes when it is destroyed, in the name of whoever hit it last.</summary>
public sealed class ExplosivePseudoDynamicObject : HittablePseudoDynamicObject
{
    private readonly ExplosivePDOInfo info;
    private ParentedVFXParameters? warning;
    private double? startExplosionTime;
    private int delaySoundID = -1;

    public ExplosivePseudoDynamicObject(ExplosivePDOInfo info, Matrix4x4 place) : base(info, place) => this.info = info;

    internal override bool Step()
    {
        // Without a start time the comparison with null is false. Started at 10 with a delay of 2,
        // it explodes from 12 on.
        if (Now - startExplosionTime >= info.ExplosionDelay) Explode();
        return startExplosionTime != null;
    }

    private protected override void OnPDODestroy()
    {
        if (info.ExplosionDelay == 0)
        {
            Explode();
            return;
        }
        startExplosionTime = Now;
        Links.Effects.PlayEffect(warning = new(info.OnDelayEffect, Presenter!.Transform));
        delaySoundID = Links.Sounds.Play(info.OnDelaySound, Presenter.Transform, 0);
        Links.Receiver.StartStepping(this);
    }

    private protected override void ResetPDO()
    {
        Stop(ref warning);
        Links.Sounds.Stop(delaySoundID);
        (startExplosionTime, delaySoundID) = (null, -1);
        base.ResetPDO();
    }

    private void Explode()
    {
        // Hits during the countdown still update LastHitID, so the explosion belongs to the latest
        // striker.
        Links.Explosions.InitExplosion(LastHitID, info.ExplosionType, Centre);
        // The override here would start the countdown again, or recurse without a delay.
        base.OnPDODestroy();
    }
}
