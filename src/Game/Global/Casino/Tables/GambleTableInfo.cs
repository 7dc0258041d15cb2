using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The stakes and odds of a table game.</summary>
[Database("casino-tables", "GambleTable")]
public sealed class GambleTableInfo : ContentInfo
{
    public required Key<CurrencyInfo> CurrencyType { get; init; }

    /// <summary>Allowed stakes in ascending order.</summary>
    public required int[] Bets { get; init; }

    /// <summary>Maps the player's net result in this run to the chance of a favourable deal.</summary>
    public Curve ChanceCurve { get; init; } = Curve.Constant(0.5f);
}
