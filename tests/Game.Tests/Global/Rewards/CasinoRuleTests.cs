/*
 * Checks the rules of the casino games on fixed hands, the prizes of the wheels, and what the
 * tables pay back over many rounds. For the last, Spin, PlayPoker, PlayBlackJack and PlayDice each
 * play one round and return the player's net gain, negative for a loss, which the test adds up and
 * compares with the expected share. Slots and poker depend only on the random source; blackjack
 * and dice also read and feed a RoundResults, which carries luck from round to round.
 */
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Casino.Cards;
using Halyard.Game.Global.Casino.Dices;
using Halyard.Game.Global.Casino.Slots;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Services;
using Halyard.Game.Tests.Global.Outside;

namespace Halyard.Game.Tests.Global.Rewards;

public sealed class CasinoRuleTests(ITestOutputHelper output)
{
    private const int Rounds = 100_000;

    /// <summary>Rounds after which the house forgets the player's luck, as it does when the program ends.</summary>
    private const int Evening = 150;

    /// <summary>
    /// An ace does not count as one in a straight, so "Ah 2d 3c 4s 5h" is nothing, and a pair of
    /// tens is too low to pay.
    /// </summary>
    [Theory]
    [InlineData("Th Jh Qh Kh Ah", PokerCombination.RoyalFlush)]
    [InlineData("Kh 9h Th Jh Qh", PokerCombination.StraightFlush)]
    [InlineData("3h 9d 9c 9s 9h", PokerCombination.FourOfAKind)]
    [InlineData("2h 5d 2c 5s 5h", PokerCombination.FullHouse)]
    [InlineData("2c 5c 7c Jc Ac", PokerCombination.Flush)]
    [InlineData("6h 2d 3c 4s 5h", PokerCombination.Straight)]
    [InlineData("Ah 2d 3c 4s 5h", PokerCombination.None)]
    [InlineData("2h 2d 3c 3s Kh", PokerCombination.TwoPairs)]
    [InlineData("Jh Jd 3c 4s 5h", PokerCombination.JacksOrBetter)]
    [InlineData("Th Td 3c 4s Ah", PokerCombination.None)]
    public void Poker_hands_are_ranked_in_any_order(string hand, PokerCombination expected)
        => Assert.Equal(expected, CardCombinationManager.CheckCombination(Cards(hand)));

    /// <summary>
    /// An ace is worth 11 unless that goes over 21: with 5 and 9 it counts 1 and gives 15, while
    /// two aces and a 9 give 11 + 1 + 9 = 21. A sum over 21 is reported as it is.
    /// </summary>
    [Theory]
    [InlineData("Ah 5h 9h", 15)]
    [InlineData("9h 5h Ah", 15)]
    [InlineData("Ah Ad 9h", 21)]
    [InlineData("Kh Qh 2h", 22)]
    public void An_ace_counts_what_is_best(string hand, int total) => Assert.Equal(total, BlackJackHand.CountCardsSum(Cards(hand)));

    /// <summary>
    /// The winner takes the bank of 200, equal hands get 100 back and a loser 0; "33355" earns half
    /// as much again. Equal combinations are decided by the height of their pairs, then by the dice
    /// left over: "55126" beats "55124" because 6 is above 4.
    /// </summary>
    [Theory]
    [InlineData("33355", "12345", 300)]
    [InlineData("12345", "44412", 200)]
    [InlineData("33126", "55124", 0)]
    [InlineData("66221", "66331", 0)]
    [InlineData("55126", "55124", 200)]
    [InlineData("55236", "55136", 200)]
    [InlineData("12345", "54321", 100)]
    public void Dice_share_a_bank_of_200(string player, string enemy, int prize)
        => Assert.Equal(prize, DiceCombinationManager.RevealingWinner([.. player.Select(face => face - '0')], [.. enemy.Select(face => face - '0')], 200));

    [Fact]
    public void Every_prize_of_a_wheel_can_be_doubled()
    {
        using var game = new MenuDesk();
        Rewarder rewarder = null!;
        game.Do(() => rewarder = game.Get<BindoraContext>().InjectDependenciesTo<Rewarder>());
        // Collects the names of prizes that cannot be doubled, so a failure tells which ones they
        // are.
        Assert.Empty(game.Get<IDatabaseManager>().GetAllInfoByType<WheelReward>().Where(prize => !rewarder.CanDouble(prize)).Select(prize => prize.GetName()));
    }

    [Fact]
    public void A_wheel_without_gifts_left_avoids_its_last_prize_and_what_is_owned()
    {
        using var game = new Visit(ServiceLevel.Off);
        var table = game.Get<IDatabaseManager>().GetAllInfoByType<WheelReward>().Where(prize => prize.Wheel == WheelKind.Street).ToList();
        var maker = new WheelItemsMaker(table, 50, new(1));
        // Every hard reward counts as already owned, so none of them may be drawn below.
        List<string> gotten = [.. table.OfType<WheelHardReward>().Select(prize => prize.RewardID)];
        var won = new List<WheelReward>();
        for (int i = 0; i < 2000; i++)
        {
            // The first draw has no predecessor, and -1 matches no index.
            int last = i == 0 ? -1 : maker.GetIndexByReward(won[^1]);
            Assert.NotEqual(last, maker.ChooseReward([last], 3, _ => true, gotten, out var prize));
            won.Add(prize!);
        }

        Assert.All(won, prize => Assert.True(prize.Consumable));
        // Prizes with a ChanceRate of 0.6 or more must turn up, but in at most 200 of the 2000
        // draws.
        Assert.InRange(won.Count(prize => prize.ChanceRate >= 0.6f), 1, won.Count / 10);
    }

    /// <summary>The figures are those of balance/README.md, and so is the way of playing.</summary>
    [Theory]
    [InlineData(GambleType.SlotMachine, 0.95)]
    [InlineData(GambleType.Poker, 0.96)]
    [InlineData(GambleType.BlackJack, 0.97)]
    [InlineData(GambleType.DicesPoker, 1.17)]
    [InlineData(GambleType.DicesPoker, 1.13, false)]
    public void In_the_long_run_a_table_returns_what_the_balance_says(GambleType type, double expected, bool leans = true)
    {
        using var game = new Visit(ServiceLevel.Off);
        var machine = game.Get<BindoraContext>().GetBeans<TableGame>().Single(table => table.GetGambleType() == type);
        var random = new RandomSource(1);
        int stake = machine.Table.Bets[type == GambleType.DicesPoker ? 4 : 2];
        // A flat curve of 0 takes the influence of earlier rounds away, which lowers the expected
        // return at dice from 1.17 to 1.13.
        var curve = leans ? machine.Table.ChanceCurve : Curve.Constant(0);
        var (won, results) = (0L, new RoundResults(curve));
        for (int round = 0; round < Rounds; round++)
        {
            // Round 0 also enters here, so the RoundResults made above is replaced before it is
            // used. Only blackjack brings a multiplier of its own.
            if (round % Evening == 0) results = new(curve, type == GambleType.BlackJack ? BlackJackMachine.BalanceMultiplier : 1);
            // The last arm takes whatever is not named above it, so a new kind of table would be
            // played as dice until it gets its own arm.
            won += machine switch
            {
                SlotMachine slots => Spin(slots, stake, random),
                PokerMachine poker => PlayPoker(poker, stake, random),
                BlackJackMachine => PlayBlackJack(results, stake, random),
                _ => PlayDice(results, stake, random),
            };
        }

        // Since won is net of stakes, 1 is added to get the share paid back: losing 5,000 stakes
        // in 100,000 rounds gives 0.95.
        double returned = 1 + (double)won / stake / Rounds;
        output.WriteLine($"{type} returns {returned:P1}");
        // The fixed seed repeats the same rounds on each run; the tolerance covers the chance left
        // in 100,000 of them.
        Assert.Equal(expected, returned, tolerance: 0.02);
    }

    /// <summary>
    /// The place in each string gives the value: "T" is at 8 and becomes rank 10, "A" at 12 becomes
    /// 14. The letters of "hdcs" stand for the Suits values 0 to 3 in that order.
    /// </summary>
    private static List<Card> Cards(string hand)
        => [.. hand.Split(' ').Select(card => new Card((Suits)"hdcs".IndexOf(card[1]), "23456789TJQKA".IndexOf(card[0]) + 2))];

    private static int Spin(SlotMachine machine, int stake, RandomSource random)
    {
        var rolled = new Slot[SlotMachine.ReelsCount];
        SlotMachine.Roll(rolled, random);
        // An index outside the list yields null and so a prize of 0, which leaves the loss of the
        // stake.
        return (machine.WinSlotsCombinations.ElementAtOrDefault(machine.FindPattern(rolled))?.GetPrize(stake, machine.Table.Bets) ?? 0) - stake;
    }

    private static int PlayPoker(PokerMachine machine, int stake, RandomSource random)
    {
        var deck = Deck.CardsShuffle(random);
        var held = Hold(deck[..5]);
        // Fills the hand up to five from the cards after the first five: with 3 held the range is
        // 5..7, two cards, and with 5 held it is empty.
        var hand = CardCombinationManager.CheckCombination([.. held, .. deck[5..(10 - held.Count)]]);
        return (machine.CardCombinationManager.GetCurrentWinnerCombination(hand)?.GetPrize(stake, machine.Table.Bets) ?? 0) - stake;

        static List<Card> Hold(List<Card> cards)
        {
            if (CardCombinationManager.CheckCombination(cards) is >= PokerCombination.RoyalFlush and <= PokerCombination.Straight) return cards;
            // Gathers all cards whose rank occurs more than once, so two pairs give four cards and
            // three of a kind gives three.
            var paired = cards.FindAll(card => cards.Count(other => other.Rank == card.Rank) > 1);
            var suited = cards.FindAll(card => cards.Count(other => other.Suit == card.Suit) == 4);
            // More than two such cards are always kept. A single pair gives way to four cards of
            // one suit unless it is jacks or higher: two fives are broken up for four hearts, two
            // kings are not.
            if (paired.Count > 2 || paired.Count > 0 && (suited.Count == 0 || paired[0].Rank >= Card.Jack)) return paired;
            return suited.Count > 0 ? suited : [.. cards.Where(card => card.Rank >= Card.Jack).Take(2)];
        }
    }

    private static int PlayBlackJack(RoundResults results, int stake, RandomSource random)
    {
        var hand = new BlackJackHand(random, results.GetRoundWinChance());
        hand.DealToPlayer();
        hand.DealToPlayer();
        // A natural ends the round at once, so the dealer draws nothing here or in the loop below.
        if (!hand.IsNatural) hand.DealToDealer();
        while (hand.PlayerTotal < 17) hand.DealToPlayer();
        while (!hand.IsNatural && !hand.IsBust && !hand.DealerIsStopped) hand.DealToDealer();
        // A tie returns the stake and leaves no trace in results.
        if (hand.IsTie) return 0;
        int bet = BlackJackMachine.BetValue(stake, hand.IsNatural);
        results.Add(bet, hand.IsLost);
        // With a stake and bet of 100 a win brings 200 - 100 = 100 and a loss -100. A natural may
        // change the gain only through BetValue.
        return (hand.IsLost ? 0 : 2 * bet) - stake;
    }

    private static int PlayDice(RoundResults results, int stake, RandomSource random)
    {
        var round = new DiceRound(random, results.GetRoundWinChance());
        // Taken before the first roll, so the code relies on DiceRound changing these same
        // collections in place.
        var (mine, his) = (round.PlayerDices, round.EnemyDices);
        round.Roll(isPlayer: true);
        round.Roll(isPlayer: false);
        // An early win pays one stake and skips both the second roll and results.
        if (DiceCombinationManager.IsEarlyWin(mine, his)) return stake;
        // Doubling changes only the local stake, while the caller still divides by the first one.
        // From 100 it becomes 200 and the bank 400: taking the bank gains 200, an even split 0,
        // and a defeat costs 200.
        if (DiceCombinationManager.CheckCombination(mine) is var own and <= DicesCombination.TwoPair
            && own < DiceCombinationManager.CheckCombination(his)) stake *= 2;
        round.RollDiceWithChance(isPlayer: true, DiceCombinationManager.FindLoose(mine));
        round.RollDiceWithChance(isPlayer: false, DiceCombinationManager.FindLoose(his));
        int prize = DiceCombinationManager.RevealingWinner(mine, his, 2 * stake);
        // A split bank has a prize above 0 and therefore does not count as lost.
        results.Add(stake, lose: prize == 0);
        return prize - stake;
    }
}
