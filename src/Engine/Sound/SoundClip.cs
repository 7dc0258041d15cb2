namespace Halyard.Engine.Sound;

/// <summary>An audio file. Its length is known without opening it.</summary>
public sealed class SoundClip(string name, string path, long samples, bool isStereo = false, float gain = 1)
{
    /// <summary>Sample rate of all the game's files.</summary>
    public const int Rate = 48000;

    public string Name { get; } = name;
    public string Path { get; } = path;
    public long Samples { get; } = samples;
    public double Seconds => (double)Samples / Rate;

    /// <summary>Whether it is a stereo clip, which has no position; only mono clips can have one.</summary>
    public bool IsStereo { get; } = isStereo;

    /// <summary>Normalisation gain of the file. Applied when it is decoded, so that a source's own volume stays free for fades.</summary>
    public float Gain { get; } = gain;

    public override string ToString() => Name;
}
