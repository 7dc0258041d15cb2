using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>How a thing comes, goes or calls for attention: it runs from its start values to its natural state.</summary>
public sealed record Motion(float Seconds, Func<float, float> Ease)
{
    /// <summary>Reference pixels away from its place; y goes up.</summary>
    public Vector2 Shift { get; init; }

    /// <summary>Opacity at the start.</summary>
    public float Opacity { get; init; } = 1;

    /// <summary>Size at the start.</summary>
    public float Scale { get; init; } = 1;

    public float Delay { get; init; }

    /// <summary>Runs from the natural state to the start values instead: the way out.</summary>
    public bool IsBackward { get; init; }

    public bool Loops { get; init; }
}
