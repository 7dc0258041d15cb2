namespace Halyard.Engine.Sound;

/// <summary>One recording in a file. Its length is known without opening it.</summary>
public sealed class SoundClip(string name, string path, long samples, bool isStereo = false, float gain = 1)
{
    /// <summary>Samples a second of all the game's recordings.</summary>
    public const int Rate = 48000;

    public string Name { get; } = name;
    public string Path { get; } = path;
    public long Samples { get; } = samples;
    public double Seconds => (double)Samples / Rate;

    /// <summary>Surrounds the listener; only one-channel recordings can have a place.</summary>
    public bool IsStereo { get; } = isStereo;

    /// <summary>
    /// Brings the file to the loudness that its kind of sound has in the game. Applied when the file is decoded, so that a
    /// source's own volume stays free for fades.
    /// </summary>
    public float Gain { get; } = gain;

    public override string ToString() => Name;
}
