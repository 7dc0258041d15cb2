using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The player's net result at one table since the program started. It is never saved.</summary>
/// <param name="multiplier">Turns money into the time of the curve.</param>
public sealed class RoundResults(Curve chanceCurve, float multiplier = 1)
{
    private long balance;

    public void Add(int bet, bool lose) => balance += lose ? -bet : bet;

    /// <summary>The chance that the next round leans the player's way.</summary>
    public float GetRoundWinChance() => chanceCurve[balance * multiplier];
}
