namespace Halyard.Engine.Sound;

/// <summary>Settings shared by a kind of sound: volume, range and the largest number of voices.</summary>
public sealed class SoundCategory
{
    public required string Name { get; init; }
    public required Bus Bus { get; init; }

    /// <summary>
    /// Distances in metres up to which a sound is at full volume, and from which on it is silent; both 0 for sounds without a position.
    /// </summary>
    public float Near { get; init; }

    public float Far { get; init; }
    public int Limit { get; init; }

    /// <summary>Seconds within which a sound is not heard a second time, as when a minigun hits.</summary>
    public float Pause { get; init; }

    /// <summary>Seconds after which a sound has its full volume again. Sooner it is softer, so that music and voices stay audible.</summary>
    public float Calm { get; init; }

    /// <summary>Whether no two playbacks are quite alike: each has a slightly different pitch and volume.</summary>
    public bool Varies { get; init; }

    /// <summary>Priority when the sound card runs out of voices: the lowest is cut off first, and 10 never.</summary>
    public int Priority { get; init; }

    /// <summary>Gain in decibels from the files' loudness to the wanted one.</summary>
    public float Gain { get; init; }

    public bool HasPlace => Far > 0;
}
