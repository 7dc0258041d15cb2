namespace Halyard.Game.Global.Interface.Views;

/// <summary>A component below a view that is notified when the view gains or loses the focus.</summary>
public interface IFocusHandler
{
    void OnFocus();

    void OnFocusLost();
}
