using Halyard.Engine;
using Halyard.Engine.Maths;

namespace Halyard.Game.Common.Values;

public readonly record struct RangedFloat(float MinValue, float MaxValue)
{
    /// <summary>A random value of the range, by default from the running world's random source.</summary>
    public float Random(RandomSource? source = null) => (source ?? World.Running!.Random).Range(MinValue, MaxValue);

    /// <summary>Whether a value is in the range, including both ends, with a tolerance of a millionth.</summary>
    public bool InRange(float value)
        => (value > MinValue || Numbers.Approximately(value, MinValue)) && (value < MaxValue || Numbers.Approximately(value, MaxValue));
}
