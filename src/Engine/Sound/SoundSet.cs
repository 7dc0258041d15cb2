using Halyard.Engine.Maths;

namespace Halyard.Engine.Sound;

/// <summary>A named sound, such as "Hit/Bullet/Body", with one or more takes to choose from.</summary>
public sealed class SoundSet(string name, SoundCategory category, SoundClip[] clips, bool loops)
{
    private int last = -1;

    public string Name { get; } = name;
    public SoundCategory Category { get; } = category;
    public IReadOnlyList<SoundClip> Clips { get; } = clips;
    public bool Loops { get; } = loops;

    /// <summary>The variant for large distances, where that is another recording.</summary>
    public SoundSet? Afar { get; internal set; }

    /// <summary>Draws a take, but never the last one again.</summary>
    public SoundClip Draw(RandomSource random)
    {
        last = last < 0 || clips.Length == 1 ? random.Range(0, clips.Length) : (last + random.Range(1, clips.Length)) % clips.Length;
        return clips[last];
    }
}
