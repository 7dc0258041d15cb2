using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>Manages the views of one canvas in their layers and assigns the focus.</summary>
public interface IPanelManager : IBean
{
    void OpenPanel(IView view);

    void ClosePanel(IView view);

    IView? GetCurrentOpenedContentView();

    /// <summary>The open view with the highest precedence: banner, newest pop-up, content, toolbar.</summary>
    IView? GetOpenedViewByImportance();

    /// <summary>Hides everything but the banner until the same caller uses <see cref="UnhideUI"/>.</summary>
    void HideUI(IUIHider hider);

    void UnhideUI(IUIHider hider);

    /// <summary>Closes all views but the banner.</summary>
    void CloseAllPanels();

    void ResetActiveInputCallers();

    bool IsUIHidden();

    /// <summary>
    /// The view that handles the back key. A screen that does not listen passes it on to the toolbar; a pop-up blocks it for all others.
    /// </summary>
    IBackButtonListener? GetBackButtonListener();
}
