using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Dices;

/// <summary>The dice poker screen.</summary>
public interface IDicesPokerMachineView : ICurrentGambleView
{
    /// <summary>Moves the dice of one side to the middle of the table and rolls the marked ones.</summary>
    void Shake(bool isPlayer, bool[] marks);

    /// <summary>Ends the roll with these values.</summary>
    void SetTableView(int[] dices, bool isPlayer);

    /// <summary>Moves the dice of one side back to its place.</summary>
    void SetDicesTable(bool isPlayer);

    void SetBankDisplay(int bank);

    /// <summary>Enables or disables marking dice and the decision buttons.</summary>
    void BlockInGameButtons(bool isActive);
}
