using Halyard.Engine.Maths;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Controls the wake of a boat, which spreads with age. All curves are by its speed in metres a second.</summary>
public sealed class WaterTrailParentedEffectController : SimplePSController
{
    private readonly Curve maxSizeOverTime = Curve.Ease(0, 0, 1, 1);

    public Curve LifetimeByVelocity { get; init; } = Curve.Lines((0, 0.5f), (20, 4));
    public Curve RateOverDistanceByVelocity { get; init; } = Curve.Lines((0, 0), (2, 2), (20, 4));

    /// <summary>Size in metres at the end of the foam's life; never 0.</summary>
    public Curve MaxSizeByVelocity { get; init; } = Curve.Lines((0, 1.5f), (20, 6));

    public override void Emit(VFXParameters parameters)
    {
        if (parameters is not BoatEffectsParentedVFXParameters boat) return;
        float speed = boat.ParentVelocity.Length(), most = MaxSizeByVelocity[speed];
        // It begins one metre wide, however wide it gets.
        maxSizeOverTime.Move(0, new(0, 1 / most));
        foreach (var emitter in ParticleSystem.Emitters)
        {
            (emitter.Life, emitter.PerMetre, emitter.Size) = (LifetimeByVelocity[speed], RateOverDistanceByVelocity[speed], most);
            emitter.SetGrowth(maxSizeOverTime);
        }
        if (!ParticleSystem.IsPlaying) ParticleSystem.Play();
    }

    public override void Play(VFXParameters parameters)
    {
        if (parameters is BoatEffectsParentedVFXParameters) Emit(parameters);
        else base.Play(parameters);
    }
}
