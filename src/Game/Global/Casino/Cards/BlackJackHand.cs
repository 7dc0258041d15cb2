using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>The rules of one hand of blackjack, without money or pace.</summary>
/// <param name="dealerLoseChance">How often the player gets a card that fits, and the dealer none that is picked for him.</param>
public sealed class BlackJackHand(RandomSource random, float dealerLoseChance)
{
    public const int BlackJackTotal = 21;

    private const int MainAceRank = 11, SecondAceRank = 1, MinimumDealerTotal = 17;

    private readonly List<Card> availableCards = Deck.CardsShuffle(random), playerCards = [], enemyCards = [];

    public IReadOnlyList<Card> PlayerCards => playerCards;
    public IReadOnlyList<Card> EnemyCards => enemyCards;
    public int PlayerTotal => CountCardsSum(playerCards);
    public int EnemyTotal => CountCardsSum(enemyCards);
    public bool IsNatural => playerCards.Count == 2 && PlayerTotal == BlackJackTotal;
    public bool IsBust => PlayerTotal > BlackJackTotal;
    public bool DealerIsStopped => StopsAt(EnemyTotal);
    public bool IsTie => PlayerTotal == EnemyTotal;
    public bool IsLost => IsBust || EnemyTotal > PlayerTotal && EnemyTotal <= BlackJackTotal;

    /// <summary>The best total up to 21, if there is one: an ace counts 11 or 1.</summary>
    public static int CountCardsSum(IEnumerable<Card> cards)
    {
        var (sum, aces) = (0, 0);
        foreach (var card in cards) (sum, aces) = (sum + ValueOf(card), aces + (card.Rank == Card.Ace ? 1 : 0));
        for (; sum > BlackJackTotal && aces > 0; aces--) sum -= MainAceRank - SecondAceRank;
        return sum;
    }

    public void DealToPlayer()
    {
        int total = PlayerTotal;
        Deal(playerCards, random.Chance(dealerLoseChance) ? card => total + ValueOf(card) <= BlackJackTotal : null);
    }

    public void DealToDealer()
    {
        bool isFair = enemyCards.Count < 2 || random.Chance(dealerLoseChance);
        Deal(enemyCards, isFair ? null : card => StopsAt(CountCardsSum(enemyCards.Append(card))));
    }

    private static int ValueOf(Card card) => card.Rank == Card.Ace ? MainAceRank : Math.Min(card.Rank, 10);

    private bool StopsAt(int total) => total >= PlayerTotal || total >= MinimumDealerTotal;

    /// <param name="wanted">The first card of the deck that it accepts is taken; without it, or without such a card, any.</param>
    private void Deal(List<Card> hand, Predicate<Card>? wanted)
    {
        int place = wanted == null ? -1 : availableCards.FindIndex(wanted);
        if (place < 0) place = random.Range(0, availableCards.Count);
        hand.Add(availableCards[place]);
        availableCards.RemoveAt(place);
    }
}
