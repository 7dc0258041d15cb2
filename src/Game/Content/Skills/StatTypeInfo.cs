using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>What a stat's value counts. A switch is on or off, and whoever costs something in every step of time saves that much.</summary>
public enum StatUnit { Share, Points, PerSecond, PerStep, Switch }

/// <summary>A stat of the hero that clothes, skills and buffs can change.</summary>
[Database("stats", "StatType")]
public sealed class StatTypeInfo : ContentInfo, ITitled
{
    /// <summary>Sort order among the skills.</summary>
    public int SortWeight { get; init; }

    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; init; } = "";

    /// <summary>Maps the sum of all modifiers to the stat's value. The first key is the hero without any.</summary>
    public required Curve ValueCurve { get; init; }

    public StatUnit Unit { get; init; }

    public string TitleKey => GetName();
    public string DescriptionKey => "";
    public float MinArg => ValueCurve.StartTime;
    public float MinValue => ValueCurve.Keys[0].Value;
    public float MaxValue => ValueCurve.Keys[^1].Value;

    /// <summary>What modifiers give to a hero who has no others, as players read it: in per cent, points, or points a second.</summary>
    public float GainAt(float modifiers) => (ValueCurve.At(modifiers) - MinValue) * Unit switch
    {
        StatUnit.Share => 100,
        StatUnit.PerStep => 1 / Clock.Step,
        _ => 1,
    };
}
