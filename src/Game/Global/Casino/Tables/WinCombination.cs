using Halyard.Game.Global.Casino.Cards;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>A hand that video poker pays for.</summary>
public sealed class WinCombination : PrizeLine
{
    public PokerCombination CardCombination { get; init; } = PokerCombination.None;
}
