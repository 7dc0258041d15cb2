namespace Halyard.Game.Global.Casino.Dices;

/// <summary>Dice hands from the best to the worst.</summary>
public enum DicesCombination { Poker = 0, FourOfKind = 1, FullHouse = 2, Straight = 3, ThreeOfKind = 4, TwoPair = 5, OnePair = 6, None = 7 }

/// <summary>Ranks and compares hands of five dice, given by their values in any order.</summary>
public static class DiceCombinationManager
{
    public static DicesCombination CheckCombination(int[] dices)
    {
        int most = dices.Max(value => Count(dices, value));
        return (most, dices.Distinct().Count()) switch
        {
            (5, _) => DicesCombination.Poker,
            (4, _) => DicesCombination.FourOfKind,
            (3, 2) => DicesCombination.FullHouse,
            (3, _) => DicesCombination.ThreeOfKind,
            (2, 3) => DicesCombination.TwoPair,
            (2, _) => DicesCombination.OnePair,
            _ => dices.Max() - dices.Min() == 4 ? DicesCombination.Straight : DicesCombination.None,
        };
    }

    /// <param name="inCombination">Only among values that at least two dice show; 0 where there is none.</param>
    public static int GetHighDice(int[] dices, bool inCombination) => Counted(dices, inCombination).DefaultIfEmpty(0).Max();

    /// <param name="inCombination">Only among values that at least two dice show; 7 where there is none.</param>
    public static int GetLowDice(int[] dices, bool inCombination) => Counted(dices, inCombination).DefaultIfEmpty(7).Min();

    /// <summary>Finds the dice that add nothing to the hand, which the opponent rolls again.</summary>
    public static bool[] FindLoose(int[] dices)
    {
        bool isStraight = CheckCombination(dices) == DicesCombination.Straight;
        return Array.ConvertAll(dices, value => !isStraight && Count(dices, value) == 1);
    }

    /// <summary>Whether the first roll is so far ahead that it wins at once.</summary>
    public static bool IsEarlyWin(int[] player, int[] enemy)
        => CheckCombination(player) is var own and <= DicesCombination.ThreeOfKind && CheckCombination(enemy) - own >= 3;

    /// <summary>The player's part of the bank: nothing, half for the same hand, all, or half as much again for a full house or better.</summary>
    public static int RevealingWinner(int[] player, int[] enemy, int bank)
    {
        var (own, other) = (CheckCombination(player), CheckCombination(enemy));
        if (own != other) return own > other ? 0 : own <= DicesCombination.FullHouse ? bank + bank / 2 : bank;
        return TieBreaks(player).CompareTo(TieBreaks(enemy)) switch { > 0 => bank, 0 => bank / 2, _ => 0 };
    }

    private static (int, int, int, int) TieBreaks(int[] dices)
        => (GetHighDice(dices, true), GetLowDice(dices, true), GetHighDice(dices, false), GetLowDice(dices, false));

    private static int Count(int[] dices, int value) => dices.AsSpan().Count(value);

    private static IEnumerable<int> Counted(int[] dices, bool inCombination) => dices.Where(value => !inCombination || Count(dices, value) > 1);
}
