using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Dices;

/// <summary>What dice poker asks of its screen.</summary>
public interface IDicesPokerMachineView : ICurrentGambleView
{
    /// <summary>Takes the dice of one side to the middle of the table, where the marked ones tumble.</summary>
    void Shake(bool isPlayer, bool[] marks);

    /// <summary>Lets the tumbling dice fall on their values.</summary>
    void SetTableView(int[] dices, bool isPlayer);

    /// <summary>Takes the dice of one side back to its own place.</summary>
    void SetDicesTable(bool isPlayer);

    void SetBankDisplay(int bank);

    /// <summary>Lets the player mark dice and decide, or stops him.</summary>
    void BlockInGameButtons(bool isActive);
}
