using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>A row of a pay table.</summary>
[Database("casino-prizes", "CasinoPrize")]
public class PrizeLine : ContentInfo
{
    /// <summary>Prizes by stake.</summary>
    [MinMaxRange(0, Reward.Most)]
    public required int[] Prizes { get; init; }

    /// <summary>The prize for a stake; 0 for an unknown one.</summary>
    public int GetPrize(int bet, int[] bets) => Prizes.ElementAtOrDefault(Array.IndexOf(bets, bet));
}
