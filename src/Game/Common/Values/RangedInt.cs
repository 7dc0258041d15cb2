using Halyard.Engine;
using Halyard.Engine.Maths;

namespace Halyard.Game.Common.Values;

public readonly record struct RangedInt(int MinValue, int MaxValue)
{
    /// <summary>Never gives the upper end; content relies on it.</summary>
    public int Random(RandomSource? source = null) => (source ?? World.Running!.Random).Range(MinValue, MaxValue);

    /// <summary>May give both ends.</summary>
    public int RandomPlus(RandomSource? source = null) => (source ?? World.Running!.Random).Range(MinValue, MaxValue + 1);

    public bool InRange(float value) => value >= MinValue && value <= MaxValue;
}
