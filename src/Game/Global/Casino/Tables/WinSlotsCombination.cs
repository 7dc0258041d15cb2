using Halyard.Game.Global.Casino.Slots;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>A winning pattern of the slot machine. The first in the table that matches is paid.</summary>
public sealed class WinSlotsCombination : PrizeLine
{
    public required Slot[] Slots { get; init; }

    /// <summary>Whether, in any order, exactly as many reels show one of the pattern's symbols as the pattern is long.</summary>
    public bool Matches(Slot[] rolled)
    {
        var (shorter, longer) = rolled.Length < Slots.Length ? (rolled, Slots) : (Slots, rolled);
        return longer.Count(symbol => Array.IndexOf(shorter, symbol) >= 0) == shorter.Length;
    }
}
