using Halyard.Game.Content;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>A line of a pay table.</summary>
[Database("casino-prizes", "CasinoPrize")]
public class PrizeLine : ContentInfo
{
    /// <summary>One for each stake of the table.</summary>
    public required int[] Prizes { get; init; }

    /// <summary>0 for a stake that the line does not know.</summary>
    public int GetPrize(int bet, int[] bets) => Prizes.ElementAtOrDefault(Array.IndexOf(bets, bet));
}
