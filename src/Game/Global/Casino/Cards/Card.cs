using Halyard.Engine.Maths;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Global.Casino.Cards;

public enum Suits { Hearts = 0, Diamonds = 1, Clubs = 2, Spades = 3 }

/// <summary>A playing card. Cards order by rank alone.</summary>
/// <param name="Rank">2 to 10, then jack 11, queen 12, king 13 and ace 14.</param>
public readonly record struct Card(Suits Suit, int Rank) : IComparable<Card>
{
    public const int Jack = 11, Queen = 12, King = 13, Ace = 14;

    public int CompareTo(Card other) => Rank.CompareTo(other.Rank);
}

public static class Deck
{
    /// <summary>A shuffled deck of 52 cards.</summary>
    public static List<Card> CardsShuffle(RandomSource random)
    {
        var cards = new List<Card>(52);
        for (int i = 0; i < 52; i++)
        {
            cards.Add(new((Suits)(i % 4), 2 + i / 4));
            cards.Swap(i, random.Range(0, i + 1));
        }

        return cards;
    }
}
