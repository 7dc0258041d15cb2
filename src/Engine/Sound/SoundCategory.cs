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

    /// <summary>Whether <see cref="Pause"/> holds for all sounds of the category together, as for a crowd in which one at a time cries out.</summary>
    public bool TakesTurns { get; init; }

    /// <summary>Distance in metres at which half of its high tones are left; 0 where it keeps them.</summary>
    public float Dull { get; init; }

    /// <summary>Decibels by which all that yields recedes for a moment when such a sound begins close by.</summary>
    public float Covers { get; init; }

    /// <summary>Decibels by which all that yields makes room while such a sound begins within <see cref="LeadsWithin"/>.</summary>
    public float Leads { get; init; }

    /// <summary>Metres from the hero within which it leads.</summary>
    public float LeadsWithin { get; init; }

    /// <summary>Whether birds fall silent when such a sound begins close by.</summary>
    public bool Frightens { get; init; }

    /// <summary>Whether no two playbacks are quite alike: each differs slightly in pitch, volume and brightness.</summary>
    public bool Varies { get; init; }

    /// <summary>Priority when the sound card runs out of voices: the lowest is cut off first, and 10 never.</summary>
    public int Priority { get; init; }

    /// <summary>Gain in decibels from the files' loudness to the wanted one.</summary>
    public float Gain { get; init; }

    public bool HasPlace => Far > 0;
}
