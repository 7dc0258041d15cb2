namespace Halyard.Engine.Sound;

/// <summary>
/// Sounds that are made louder or softer together. The player's volume and what a snapshot says are kept apart, so that neither
/// undoes the other.
/// </summary>
public sealed class Bus(string name, Bus? parent, string? parameter, float usual)
{
    private float from = 1;
    private float to = 1;
    private float level = 1;

    public string Name { get; } = name;
    public Bus? Parent { get; } = parent;

    /// <summary>The name by which the player's volume is set.</summary>
    public string? Parameter { get; } = parameter;

    /// <summary>The volume that the game is tuned for, in decibels, those above included.</summary>
    public float Usual { get; } = usual + (parent?.Usual ?? 0);

    /// <summary>The player's volume in decibels.</summary>
    public float Volume { get; set; } = usual;

    /// <summary>Everything together, as a factor.</summary>
    public float Gain { get; private set; } = 1;

    internal void BeginTransition(float decibels) => (from, to) = (level, Decibels.ToGain(decibels));

    /// <summary>Parents come before their children.</summary>
    internal void Update(float progress)
    {
        level = from + (to - from) * progress;
        Gain = level * Decibels.ToGain(Volume) * (Parent?.Gain ?? 1);
    }
}
