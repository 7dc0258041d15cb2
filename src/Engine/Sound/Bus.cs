namespace Halyard.Engine.Sound;

/// <summary>
/// A mixer group: sounds that share a volume. The player's volume and that of the mixer's snapshot are kept apart, so that neither overwrites the
/// other.
/// </summary>
public sealed class Bus(string name, Bus? parent, string? parameter, float usual, bool isInWorld = false, bool yields = false, float bears = 0)
{
    private float from = 1;
    private float to = 1;
    private float level = 1;

    public string Name { get; } = name;
    public Bus? Parent { get; } = parent;

    /// <summary>Whether the <see cref="SoundSpace.Acoustics"/> change its sounds.</summary>
    public bool IsInWorld { get; } = isInWorld || parent is { IsInWorld: true };

    /// <summary>Whether it recedes for a moment behind a crash or a blast, and makes room for a sound that leads.</summary>
    public bool Yields { get; } = yields;

    /// <summary>Decibels that it does not yield: shots make room for a blast, and not for each other.</summary>
    public float Bears { get; } = bears;

    /// <summary>Name of the setting that holds the player's volume.</summary>
    public string? Parameter { get; } = parameter;

    /// <summary>The default volume that the game is tuned for, in decibels, including those of the parents.</summary>
    public float Usual { get; } = usual + (parent?.Usual ?? 0);

    /// <summary>The player's volume in decibels.</summary>
    public float Volume { get; set; } = usual;

    /// <summary>The resulting gain as a factor, including the parents.</summary>
    public float Gain { get; private set; } = 1;

    /// <summary>The gain for its sounds that lead, which make no room for each other.</summary>
    public float LeadGain { get; private set; } = 1;

    internal void BeginTransition(float decibels) => (from, to) = (level, Decibels.ToGain(decibels));

    /// <summary>Updates the gain. Parents come before their children.</summary>
    /// <param name="progress">How far the way to the next snapshot is gone.</param>
    /// <param name="receding">Decibels by which it stands back behind a crash or a blast if it yields.</param>
    /// <param name="room">Decibels by which it makes room for what leads if it yields.</param>
    internal void Update(float progress, float receding, float room)
    {
        level = from + (to - from) * progress;
        float behindBlast = Yields ? Math.Max(0, receding - Bears) : 0;
        LeadGain = level * Decibels.ToGain(Volume - behindBlast) * (Parent?.LeadGain ?? 1);
        Gain = level * Decibels.ToGain(Volume - (Yields ? Math.Max(behindBlast, room) : 0)) * (Parent?.Gain ?? 1);
    }
}
