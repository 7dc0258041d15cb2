namespace Halyard.Engine.Sound;

/// <summary>A sound by name, such as "Hit/Bullet/Body": one or more recordings of the same thing.</summary>
public sealed class SoundSet(string name, SoundCategory category, SoundClip[] clips, bool loops)
{
    public string Name { get; } = name;
    public SoundCategory Category { get; } = category;
    public IReadOnlyList<SoundClip> Clips { get; } = clips;
    public bool Loops { get; } = loops;

    /// <summary>How it sounds from far away, where that is another recording.</summary>
    public SoundSet? Afar { get; internal set; }
}
