using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>What the blackjack table asks of its screen.</summary>
public interface IBlackJackMachineView : ICurrentGambleView
{
    /// <summary>Shows a whole hand; the cards that are new in it are dealt.</summary>
    void SetCardsForPlayer(IReadOnlyList<Card> cards, bool isDealer, int total);

    /// <summary>Takes the buttons for taking and standing away.</summary>
    void DisablePlayerButtons();

    void SetPlayerButtons(bool isInteractable);

    void ShowTie();
}
