using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>
/// An interface animation for appearing, leaving or calling for attention: it runs from its start values to the element's natural state.
/// </summary>
public sealed record Motion(float Seconds, Func<float, float> Ease)
{
    /// <summary>Offset at the start in reference pixels; y goes up.</summary>
    public Vector2 Shift { get; init; }

    /// <summary>Opacity at the start.</summary>
    public float Opacity { get; init; } = 1;

    /// <summary>Size at the start.</summary>
    public float Scale { get; init; } = 1;

    public float Delay { get; init; }

    /// <summary>Plays in reverse, from the natural state to the start values: for leaving.</summary>
    public bool IsBackward { get; init; }

    public bool Loops { get; init; }
}
