using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Vehicle.Sounds;

/// <summary>Loops of one vehicle that come and go with a measure of it, such as its speed.</summary>
public sealed class SoundLayers(ISoundManager soundManager, CarSound.Data[] layers)
{
    /// <summary>Volume below which a loop does not play.</summary>
    private const float Silence = 0.01f;

    /// <summary>Seconds in which they die away once the vehicle is left.</summary>
    public const float DyingSeconds = 1.2f;

    private readonly int[] playbacks = [.. Enumerable.Repeat(-1, layers.Length)];

    /// <summary>Advances by one frame.</summary>
    /// <param name="share">Factor for the volume of all loops.</param>
    public void Play(Transform target, float measure, float share = 1)
    {
        for (int i = 0; i < layers.Length; i++)
        {
            float volume = layers[i].VolumeCurve[measure] * share;
            if (volume < Silence)
            {
                Stop(i);
                continue;
            }
            if (!soundManager.IsPlaying(playbacks[i])) playbacks[i] = soundManager.Play(layers[i].SoundName, target, 0);
            soundManager.SetParams(playbacks[i], volume, layers[i].PitchCurve[measure]);
        }
    }

    /// <summary>Lets them die away where they are now.</summary>
    public void Stop()
    {
        for (int i = 0; i < layers.Length; i++) FadeOut(soundManager, ref playbacks[i]);
    }

    /// <summary>Lets one loop die away where it is now, and forgets it.</summary>
    public static void FadeOut(ISoundManager soundManager, ref int playback)
    {
        if (playback < 0) return;
        soundManager.SetTarget(playback, null);
        soundManager.CrossfadeTo(playback, "", DyingSeconds);
        playback = -1;
    }

    private void Stop(int layer)
    {
        soundManager.Stop(playbacks[layer]);
        playbacks[layer] = -1;
    }
}
