using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The stakes and odds of a table game.</summary>
[Database("casino-tables", "GambleTable")]
public sealed class GambleTableInfo : ContentInfo
{
    public required Key<CurrencyInfo> CurrencyType { get; init; }

    /// <summary>The allowed stakes, in rising order.</summary>
    public required int[] Bets { get; init; }

    /// <summary>From the player's net result in this run to the chance that the deal leans his way.</summary>
    public Curve ChanceCurve { get; init; } = Curve.Constant(0.5f);
}
