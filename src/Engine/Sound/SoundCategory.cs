namespace Halyard.Engine.Sound;

/// <summary>A kind of sound: how loud it is, how far it carries and how many may sound at once.</summary>
public sealed class SoundCategory
{
    public required string Name { get; init; }
    public required Bus Bus { get; init; }

    /// <summary>Metres up to which it is heard in full, and from which on not at all; both 0 for what has no place.</summary>
    public float Near { get; init; }

    public float Far { get; init; }
    public int Limit { get; init; }

    /// <summary>Who goes last when the sound card runs out of voices. 10 never goes.</summary>
    public int Priority { get; init; }

    /// <summary>Decibels between the files' loudness and the wanted one.</summary>
    public float Gain { get; init; }

    public bool HasPlace => Far > 0;
}
