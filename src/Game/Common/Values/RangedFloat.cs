using Halyard.Engine;
using Halyard.Engine.Maths;

namespace Halyard.Game.Common.Values;

public readonly record struct RangedFloat(float MinValue, float MaxValue)
{
    /// <summary>Any value of the range; by chance of the running world, or repeatable from a source of one's own.</summary>
    public float Random(RandomSource? source = null) => (source ?? World.Running!.Random).Range(MinValue, MaxValue);

    /// <summary>Both ends count, with a millionth to spare.</summary>
    public bool InRange(float value)
        => (value > MinValue || Numbers.Approximately(value, MinValue)) && (value < MaxValue || Numbers.Approximately(value, MaxValue));
}
