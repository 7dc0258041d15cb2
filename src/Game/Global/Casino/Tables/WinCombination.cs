using Halyard.Game.Global.Casino.Cards;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>A paying hand of video poker.</summary>
public sealed class WinCombination : PrizeLine
{
    public PokerCombination CardCombination { get; init; } = PokerCombination.None;
}
