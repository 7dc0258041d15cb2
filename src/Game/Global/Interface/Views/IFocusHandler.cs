namespace Halyard.Game.Global.Interface.Views;

/// <summary>A component below a view that cares whether the view has the focus.</summary>
public interface IFocusHandler
{
    void OnFocus();

    void OnFocusLost();
}
