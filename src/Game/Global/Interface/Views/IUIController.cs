using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>The logic of a screen, notified of its view's changes.</summary>
public interface IUIController : IBean
{
    void OnOpen();

    void OnClose();

    void OnFocus();

    void OnFocusLost();
}
