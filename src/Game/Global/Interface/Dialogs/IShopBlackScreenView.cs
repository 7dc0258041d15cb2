using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A waiting screen that the player can't close.</summary>
public interface IShopBlackScreenView : IView, IBackButtonListener
{
    void OpenWithText(string? key);
}
