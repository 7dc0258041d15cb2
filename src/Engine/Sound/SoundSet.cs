namespace Halyard.Engine.Sound;

/// <summary>A named sound, such as "Hit/Bullet/Body", with one or more takes to choose from.</summary>
public sealed class SoundSet(string name, SoundCategory category, SoundClip[] clips, bool loops)
{
    public string Name { get; } = name;
    public SoundCategory Category { get; } = category;
    public IReadOnlyList<SoundClip> Clips { get; } = clips;
    public bool Loops { get; } = loops;

    /// <summary>The variant for large distances, where that is another recording.</summary>
    public SoundSet? Afar { get; internal set; }
}
