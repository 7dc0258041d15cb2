using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Location.Water;

/// <summary>The effect and sound of whoever or whatever breaks the surface.</summary>
public sealed class Splash(IVFXManager vfxManager, ISoundManager soundManager)
{
    private readonly SimplePointVFXParameters drops = new(VisualEffectType.SplashEffect), column = new(VisualEffectType.Plunge);
    private readonly SimpleDirectedVFXParameters wake = new(VisualEffectType.SwimWaterEffect), ripples = new(VisualEffectType.Ripples);

    /// <summary>Speed downwards in metres a second from which on even a man throws up a column, as after a fall of ten metres.</summary>
    private const float HardFall = 22;

    /// <summary>Whether somebody who falls so fast strikes the water like a car.</summary>
    public static bool IsHard(Vector3 velocity) => velocity.Y < -HardFall;

    /// <param name="isHeavy">As of a car that drives off a quay.</param>
    public void Show(Vector3 place, float surface, bool isHeavy = false)
    {
        var effect = isHeavy ? column : drops;
        effect.Set(place.WithY(surface));
        vfxManager.EmitEffect(effect);
        soundManager.Play(isHeavy ? SoundType.Plunge : SoundType.Splash, effect.Position, 0);
    }

    /// <summary>Makes rings round somebody in the water, and foam while he swims. They go on for as long as this is called in every step.</summary>
    public void Stir(Vector3 place, float surface, bool isSwimming)
    {
        var effect = isSwimming ? wake : ripples;
        effect.Set(place.WithY(surface), Vector3.UnitZ);
        vfxManager.PlayEffect(effect);
    }
}
