using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>Asks for a moment's patience and can't be put away by the player.</summary>
public interface IShopBlackScreenView : IView, IBackButtonListener
{
    void OpenWithText(string? key);
}
