using Halyard.Engine.Maths;

namespace Halyard.Engine.Sound;

/// <summary>A named sound, such as "Hit/Bullet/Body", with one or more takes to choose from.</summary>
public sealed class SoundSet(string name, SoundCategory category, SoundClip[] clips, bool loops)
{
    /// <summary>All takes; those that were heard last are at the end.</summary>
    private readonly List<SoundClip> rested = [.. clips];

    public string Name { get; } = name;
    public SoundCategory Category { get; } = category;
    public IReadOnlyList<SoundClip> Clips { get; } = clips;
    public bool Loops { get; } = loops;

    /// <summary>The variant for large distances, where that is another recording.</summary>
    public SoundSet? Afar { get; internal set; }

    /// <summary>Draws one of the takes that have not been heard for longest, so that none comes back soon.</summary>
    public SoundClip Draw(RandomSource random)
    {
        int place = random.Range(0, (rested.Count + 1) / 2);
        var take = rested[place];
        rested.RemoveAt(place);
        rested.Add(take);
        return take;
    }
}
