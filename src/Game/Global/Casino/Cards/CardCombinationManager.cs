/*
 * Finds the poker hand in five cards and the pay line that belongs to it. CheckCombination counts
 * equal ranks, tests for flush and straight and picks the best match; GetCurrentWinnerCombination
 * then looks the result up in the given lines.
 */
using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>Poker hands from the best to the worst.</summary>
public enum PokerCombination
{
    None = -1, RoyalFlush = 0, StraightFlush = 1, FourOfAKind = 2, FullHouse = 3, Flush = 4, Straight = 5, ThreeOfAKind = 6, TwoPairs = 7, JacksOrBetter = 8,
}

/// <summary>Evaluates hands of five cards and their payout in video poker.</summary>
public sealed class CardCombinationManager(IReadOnlyList<WinCombination> winCombinations)
{
    public IReadOnlyList<WinCombination> WinCombinations => winCombinations;

    /// <summary>Evaluates cards in any order. The ace counts high only.</summary>
    public static PokerCombination CheckCombination(IReadOnlyList<Card> cards)
    {
        // Sorted by size, so 9 9 K K 4 gives the counts 2, 2, 1. Reading groups[1] below needs at
        // least two ranks, which five cards from one deck always have.
        var groups = cards.CountBy(card => card.Rank).OrderByDescending(group => group.Value).ToArray();
        int lowest = cards.Min().Rank;
        // Five different ranks that span four are consecutive. Ace, 2, 3, 4, 5 spans 12, as the
        // ace is 14, and is no straight.
        bool isFlush = cards.All(card => card.Suit == cards[0].Suit), isStraight = groups.Length == 5 && cards.Max().Rank == lowest + 4;
        // The first matching arm wins, so better hands must stay above those they contain.
        return (groups[0].Value, groups[1].Value) switch
        {
            _ when isStraight && isFlush => lowest == 10 ? PokerCombination.RoyalFlush : PokerCombination.StraightFlush,
            (4, _) => PokerCombination.FourOfAKind,
            (3, 2) => PokerCombination.FullHouse,
            _ when isFlush => PokerCombination.Flush,
            _ when isStraight => PokerCombination.Straight,
            (3, _) => PokerCombination.ThreeOfAKind,
            (2, 2) => PokerCombination.TwoPairs,
            (2, _) when groups[0].Key >= Card.Jack => PokerCombination.JacksOrBetter,
            _ => PokerCombination.None,
        };
    }

    /// <summary>
    /// Gives null where no line matches, which PokerMachine turns into a prize of 0.
    /// </summary>
    public WinCombination? GetCurrentWinnerCombination(PokerCombination combination)
        => winCombinations.FirstOrDefault(line => line.CardCombination == combination);
}
