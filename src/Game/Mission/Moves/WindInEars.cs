using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Moves;

/// <summary>The wind that the hero hears while he falls or flies on his rope: the faster, the louder.</summary>
internal sealed class WindInEars(ISoundManager soundManager)
{
    /// <summary>Metres a second at which it is loudest, and the power of the speed with which it rises to a roar.</summary>
    private const float Loudest = 33, Rise = 1.5f;

    private int playback = -1;

    public void Begin(Transform hero)
    {
        playback = soundManager.Play(SoundType.Wind, hero, 0);
        soundManager.SetVolume(playback, 0);
    }

    public static float VolumeAt(float speed) => MathF.Pow(MathF.Min(1, speed / Loudest), Rise);

    public void Follow(float speed) => soundManager.SetVolume(playback, VolumeAt(speed));

    public void End() => soundManager.Stop(playback);
}
