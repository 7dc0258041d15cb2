using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Menu;

public interface IMenuToolbarView : IView, IBackButtonListener
{
    void Open(ToolbarType type);

    /// <summary>Enables or disables the button that leads back to the main menu.</summary>
    void SetGoToMenuButtonStatus(bool isOpen);

    /// <summary>Lets the way back lead to the mission at once, for a screen that was opened from there without the menu.</summary>
    void ReturnToPlay();

    /// <summary>Shows the player's money, on screens that leave room for it.</summary>
    /// <param name="inset">Reference pixels by which it moves away from its corner.</param>
    void ShowPurse(bool isShown, float inset = 0);

    void ViewVideoCoinsSubPanel(bool isShown);

    /// <summary>Marks the "+" beside the money while the store shows what that leads to.</summary>
    void ChangeOpenMoneyIAPButton(bool isOpened);

    /// <summary>Marks the "+" beside the gems while the store shows what that leads to.</summary>
    void ChangeOpenGemsIAPButton(bool isOpened);
}
