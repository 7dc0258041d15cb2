using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.World.Water;

/// <summary>Seen and heard where somebody breaks the surface.</summary>
public sealed class Splash(IVFXManager vfxManager, ISoundManager soundManager)
{
    private readonly SimplePointVFXParameters drops = new(VisualEffectType.SplashEffect);

    public void Show(Vector3 place, float surface)
    {
        drops.Set(place.WithY(surface));
        vfxManager.EmitEffect(drops);
        soundManager.Play(SoundType.Splash, drops.Position, 0);
    }
}
