/*
 * Draws the symbols of a spin, compares them with the winning patterns from the database and
 * settles the money through TableGame. The view calls GenerateCombination when a round begins and
 * CheckCombination when the reels rest, with the same array both times. The outcome is therefore
 * fixed before anything turns.
 */
using Halyard.Engine.Maths;
using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Slots;

/// <summary>Three reels of six symbols, all equally likely.</summary>
public sealed class SlotMachine : TableGame
{
    public const int ReelsCount = 3, SlotsInReel = 6;

    public IReadOnlyList<WinSlotsCombination> WinSlotsCombinations { get; private set; } = [];

    public static void Roll(Slot[] combination, RandomSource random)
    {
        for (int i = 0; i < combination.Length; i++) combination[i] = (Slot)random.Range(0, SlotsInReel);
    }

    public override void PostResolved()
    {
        base.PostResolved();
        WinSlotsCombinations = DatabaseManager.GetAllInfoByType<WinSlotsCombination>();
    }

    public override GambleType GetGambleType() => GambleType.SlotMachine;

    /// <summary>Index of the first pattern that matches, or -1.</summary>
    public int FindPattern(Slot[] slots)
    {
        for (int i = 0; i < WinSlotsCombinations.Count; i++)
            if (WinSlotsCombinations[i].Matches(slots)) return i;
        return -1;
    }

    /// <summary>Takes the stake and draws the result.</summary>
    public void GenerateCombination(Slot[] combination)
    {
        TakeStake();
        Roll(combination, Random);
    }

    public void CheckCombination(Slot[] slots)
    {
        // The index also names a row of the pay table, which lists the patterns in this same
        // order; -1 pays 0 and lights no row.
        int pattern = FindPattern(slots);
        Pay(pattern < 0 ? 0 : WinSlotsCombinations[pattern].GetPrize(Stake, Table.Bets));
        Screen.HighlightCombination(pattern);
    }
}
