using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Police;

/// <summary>How the police take a deed.</summary>
[Database("crimes", "Criminal")]
public sealed class CriminalAction : ContentInfo
{
    /// <summary>A shot, whatever it hits.</summary>
    public const string RangeHitEmpty = "RangeHitEmpty";

    public string CriminalType { get; init; } = "";
    public string TargetType { get; init; } = "";
    public bool CreateSearchRadius { get; init; }

    /// <summary>More of the same never brings more stars than this.</summary>
    [MinMaxRange(0, 5)]
    public int MaxStarsCount { get; init; }
}
