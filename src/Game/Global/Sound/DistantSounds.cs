using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound;

/// <summary>Plays the distant version of shots and blasts, delayed by the speed of sound.</summary>
internal sealed class DistantSounds(World world, ISoundManager soundManager)
{
    /// <summary>Distances in metres at which it starts to be audible, and at which it is at full volume.</summary>
    private const float Nearest = 60, Full = 100;

    /// <summary>Speed of sound in metres a second.</summary>
    private const float SpeedOfSound = 343;

    private readonly List<Coming> coming = [];

    private readonly record struct Coming(string Name, Vector3 Position, float Volume, double Time);

    public void Add(SoundSet afar, Vector3 position)
    {
        float distance = Vector3.Distance(position, world.Sound.ListenerPosition);
        if (distance <= Nearest || distance >= afar.Category.Far) return;
        float volume = Math.Min((distance - Nearest) / (Full - Nearest), 1);
        coming.Add(new(afar.Name, position, volume, world.Clock.Now + distance / SpeedOfSound));
    }

    public void Update()
    {
        for (int i = coming.Count - 1; i >= 0; i--)
        {
            var (name, position, volume, time) = coming[i];
            if (time > world.Clock.Now) continue;
            coming.RemoveAt(i);
            soundManager.Soften(soundManager.Play(name, position, 0), volume);
        }
    }

    public void Clear() => coming.Clear();
}
