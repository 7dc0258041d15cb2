/*
 * Drives a boat's spray from its speed: Emit reads four curves, writes the values to each emitter
 * and starts the system if it is idle. Repeated calls thus retune a running system without
 * restarting it. Parameters of another type get the plain behaviour of the base class.
 */
using Halyard.Engine.Maths;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Controls the spray at the bow of a boat. All curves are by its speed in metres a second.</summary>
public sealed class WaterAerosolParentedEffectController : SimplePSController
{
    public Curve LifetimeByVelocity { get; init; } = Curve.Lines((0, 0.2f), (20, 0.55f));
    public Curve RateOverDistanceByVelocity { get; init; } = Curve.Lines((0, 0), (3, 1.5f), (20, 4));
    public Curve StartSizeByVelocity { get; init; } = Curve.Lines((0, 0.2f), (20, 0.65f));
    public Curve StartSpeedByVelocity { get; init; } = Curve.Lines((0, 0.5f), (20, 3.5f));

    public override void Emit(VFXParameters parameters)
    {
        if (parameters is not BoatEffectsParentedVFXParameters boat)
        {
            base.Emit(parameters);
            return;
        }
        // The length drops the direction, so a boat going astern sprays like one going ahead.
        float speed = boat.ParentVelocity.Length();
        foreach (var emitter in ParticleSystem.Emitters)
        {
            (emitter.PerMetre, emitter.Life) = (RateOverDistanceByVelocity[speed], LifetimeByVelocity[speed]);
            (emitter.Size, emitter.Speed) = (StartSizeByVelocity[speed], StartSpeedByVelocity[speed]);
        }
        if (!ParticleSystem.IsPlaying) ParticleSystem.Play();
    }

    public override void Play(VFXParameters parameters)
    {
        // Boat parameters must set the emitters here too, so they go through Emit, which starts
        // the system itself.
        if (parameters is BoatEffectsParentedVFXParameters) Emit(parameters);
        else base.Play(parameters);
    }
}
