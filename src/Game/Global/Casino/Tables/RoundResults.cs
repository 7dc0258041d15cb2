using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The player's net result at one table since the program started, from which his luck follows. It is never saved.</summary>
/// <param name="multiplier">Turns money into the time of the curve.</param>
public sealed class RoundResults(Curve chanceCurve, float multiplier = 1)
{
    private long balance;

    public void Add(int bet, bool lose) => balance += lose ? -bet : bet;

    /// <summary>The chance of a favourable deal in the next round.</summary>
    public float GetRoundWinChance() => chanceCurve[balance * multiplier];
}
