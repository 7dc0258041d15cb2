using Halyard.Engine.Maths;

namespace Halyard.Engine.Animation;

/// <summary>A facial expression. The default is a calm face.</summary>
/// <param name="Mood">From -1 (sad) to 1 (friendly).</param>
/// <param name="Anger">From 0 to 1. It hides all else.</param>
/// <param name="Worry">From 0 to 1.</param>
public readonly record struct Expression(float Mood, float Anger = 0, float Worry = 0)
{
    internal static Expression Lerp(Expression a, Expression b, float share)
        => new(Numbers.Lerp(a.Mood, b.Mood, share), Numbers.Lerp(a.Anger, b.Anger, share), Numbers.Lerp(a.Worry, b.Worry, share));
}
