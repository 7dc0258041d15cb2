/*
 * Shows one effect at its object for as long as the object lives. OnCreate builds a record that
 * suits the effect's class and starts the effect with it. The same record is kept, so that OnStep
 * can update it and OnDestroy can say what to stop. Meanwhile each frame moves the object ahead by
 * its speed.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects;

/// <summary>Plays an effect at its object with typical parameters of its kind.</summary>
internal sealed class EffectSample : Component
{
    /// <summary>Typical sizes in metres of an explosion, a zone and a shot.</summary>
    private const float BlastRadius = 6, ZoneRadius = 2, ShotLength = 12;

    /// <summary>Fraction of a car's speed with which tyre smoke drifts along.</summary>
    private const float Draught = 0.15f;

    /// <summary>
    /// Filled by OnCreate; the later callbacks rely on it.
    /// </summary>
    private VFXParameters parameters = null!;

    public required IVFXManager Manager { get; init; }
    public required BaseVFX Effect { get; init; }

    /// <summary>Speed ahead in metres a second.</summary>
    public float Speed { get; init; }

    protected override void OnCreate()
    {
        parameters = Describe();
        // These two classes override only EmitEffect, where they check their record and the tracer
        // is placed, so they must be emitted rather than played.
        if (Effect is ShotTracerVFX or LightningEffect) Manager.EmitEffect(parameters);
        else Manager.PlayEffect(parameters);
    }

    protected override void OnFrame() => Transform.Position += Transform.Forward * (Speed * Clock.Delta);

    protected override void OnStep()
    {
        // Tyre smoke is added at a given position with each emission, so it needs a new one every
        // step. Other effects are left to run.
        if (parameters is not TireParentedVFXParameters tyre) return;
        // At a speed of 20 the smoke drifts at 20 * 0.15 = 3 metres a second.
        tyre.Set(Transform.Forward * (Speed * Draught), Transform.Position);
        Manager.EmitEffect(tyre);
    }

    protected override void OnDestroy() => Manager.StopEffect(parameters);

    private VFXParameters Describe()
    {
        var (name, place, ahead) = (Effect.Type, Transform.Position, Transform.Forward);
        // Each arm makes the record that the effect's own check asks for. A box gets its name
        // through Set, so it is created without one. The bolt ends 12 metres ahead of the object.
        return Effect switch
        {
            SimplePointEffect => Make<SimplePointVFXParameters>(new(name), point => point.Set(place)),
            SimpleDirectedEffect => Make<SimpleDirectedVFXParameters>(new(name), hit => hit.Set(place, ahead)),
            SizedExplosionEffect => Make<SizedExplosionParameters>(new(name), blast => blast.Set(place, BlastRadius)),
            VoidZoneEffect => Make<VoidZoneEffectParameters>(new(name), zone => zone.Set(place, ZoneRadius)),
            SizedBoxEffect => Make<SizedBoxEffectParameters>(new(), box => box.Set(name, Transform, Vector3.Zero, Vector3.One)),
            ShotTracerVFX => Make<ShotTracerVFXParameters>(new(name), shot => shot.Set(place, ahead, ShotLength, Transform, -1)),
            LightningEffect => Make<SimpleLightningVFXParameters>(new(name), bolt => bolt.Set(place, place + ahead * ShotLength)),
            _ => DescribeParented(name),
        };
    }

    /// <summary>
    /// The name decides here, not the class: SimpleParentedEffect accepts any parented record, but
    /// the tyre and boat controllers look for their own types and otherwise fall back or do
    /// nothing.
    /// </summary>
    private ParentedVFXParameters DescribeParented(string name)
    {
        ParentedVFXParameters parented = name switch
        {
            VisualEffectType.VehicleTireSmoke => new TireParentedVFXParameters(),
            VisualEffectType.BoatTrailEffect or VisualEffectType.BoatWaterSprayEffect
                => Make<BoatEffectsParentedVFXParameters>(new(), boat => boat.Set(Transform.Forward * Speed)),
            _ => new(),
        };
        parented.Set(name, Transform);
        return parented;
    }

    /// <summary>
    /// Set returns nothing, so this lets a record be created and filled within one expression.
    /// </summary>
    private static T Make<T>(T record, Action<T> fill) where T : VFXParameters
    {
        fill(record);
        return record;
    }
}
