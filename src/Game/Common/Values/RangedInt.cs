using Halyard.Engine;
using Halyard.Engine.Maths;

namespace Halyard.Game.Common.Values;

public readonly record struct RangedInt(int MinValue, int MaxValue)
{
    /// <summary>A random value without the upper end; content relies on it.</summary>
    public int Random(RandomSource? source = null) => (source ?? World.Running!.Random).Range(MinValue, MaxValue);

    /// <summary>A random value including both ends.</summary>
    public int RandomPlus(RandomSource? source = null) => (source ?? World.Running!.Random).Range(MinValue, MaxValue + 1);

    public bool InRange(float value) => value >= MinValue && value <= MaxValue;
}
