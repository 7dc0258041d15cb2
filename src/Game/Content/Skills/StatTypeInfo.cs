using Halyard.Engine.Maths;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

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

    /// <summary>Whether the value is a share, which players read in per cent; else it counts points or pieces.</summary>
    public bool IsShare { get; init; } = true;

    public string TitleKey => GetName();
    public string DescriptionKey => "";
    public float MinArg => ValueCurve.StartTime;
    public float MinValue => ValueCurve.Keys[0].Value;
    public float MaxValue => ValueCurve.Keys[^1].Value;
}
