using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>The blackjack screen.</summary>
public interface IBlackJackMachineView : ICurrentGambleView
{
    /// <summary>Shows a whole hand, dealing the new cards.</summary>
    void SetCardsForPlayer(IReadOnlyList<Card> cards, bool isDealer, int total);

    /// <summary>Hides the buttons for taking a card and standing.</summary>
    void DisablePlayerButtons();

    void SetPlayerButtons(bool isInteractable);

    void ShowTie();
}
