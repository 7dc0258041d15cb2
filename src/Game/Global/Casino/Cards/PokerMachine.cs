using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>Video poker: five cards, one draw, and a pay table.</summary>
public sealed class PokerMachine : TableGame
{
    public CardCombinationManager CardCombinationManager { get; private set; } = null!;

    public override void PostResolved()
    {
        base.PostResolved();
        CardCombinationManager = new(DatabaseManager.GetAllInfoByType<WinCombination>());
    }

    public override GambleType GetGambleType() => GambleType.Poker;

    /// <summary>Takes the stake and returns the shuffled deck of the hand.</summary>
    public List<Card> MakeABet()
    {
        TakeStake();
        return Deck.CardsShuffle(Random);
    }

    public void CheckCombination(IReadOnlyList<Card> combination)
    {
        var line = CardCombinationManager.GetCurrentWinnerCombination(CardCombinationManager.CheckCombination(combination));
        Pay(line?.GetPrize(Stake, Table.Bets) ?? 0);
        Screen.HighlightCombination(CardCombinationManager.WinCombinations.ToList().IndexOf(line!));
    }
}
