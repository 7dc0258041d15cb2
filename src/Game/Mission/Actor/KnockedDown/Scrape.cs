using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Actor.KnockedDown;

/// <summary>The dust and the sound of a body that slides or rolls along the ground.</summary>
internal sealed class Scrape(IVFXManager vfxManager, ISoundManager soundManager)
{
    /// <summary>Speeds in metres a second at which it begins, and at which it is loudest.</summary>
    private const float LeastSpeed = 2, LoudestSpeed = 9;

    /// <summary>Height of the hips in metres below which he touches the ground, and the way between two clouds of dust.</summary>
    private const float Reach = 0.5f, Spacing = 0.9f;

    private readonly SimpleDirectedVFXParameters dust = new(VisualEffectType.DustSmall);
    private int soundId = -1;
    private float way;

    /// <summary>Called once a physics step while he lies, or drags a foot.</summary>
    /// <param name="height">Metres above the origin of the body at which it is felt for the ground.</param>
    public void Feel(Body body, LayerMask ground, float height = 0)
    {
        var velocity = body.Velocity.Flat();
        float speed = velocity.Length();
        var place = body.Transform.Position + Vector3.UnitY * height;
        if (speed < LeastSpeed || body.World.Physics.Ray(place, -Vector3.UnitY, Reach, ground) is not { Found: true } below)
        {
            soundManager.SetVolume(soundId, 0);
            return;
        }
        if (!soundManager.IsPlaying(soundId)) soundId = soundManager.Play(SoundType.Scrape, body.Transform, 0);
        float share = MathF.Min(1, speed / LoudestSpeed);
        soundManager.SetParams(soundId, share, 0.8f + 0.4f * share);
        way += speed * body.Clock.Delta;
        if (way < Spacing) return;
        way = 0;
        dust.Set(below.Point, (Vector3.UnitY - velocity / speed).Unit());
        vfxManager.EmitEffect(dust);
    }

    public void End()
    {
        soundManager.Stop(soundId);
        soundId = -1;
    }
}
