using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>Keeps the views of one canvas in their layers and moves the focus between them.</summary>
public interface IPanelManager : IBean
{
    void OpenPanel(IView view);

    void ClosePanel(IView view);

    IView? GetCurrentOpenedContentView();

    /// <summary>The open view that matters most: banner, newest pop-up, content, toolbar.</summary>
    IView? GetOpenedViewByImportance();

    /// <summary>Hides everything but the banner until the same party calls <see cref="UnhideUI"/>.</summary>
    void HideUI(IUIHider hider);

    void UnhideUI(IUIHider hider);

    /// <summary>All but the banner.</summary>
    void CloseAllPanels();

    void ResetActiveInputCallers();

    bool IsUIHidden();

    /// <summary>Who the back key is for. A screen that does not listen passes it on to the toolbar; a pop-up keeps it from all others.</summary>
    IBackButtonListener? GetBackButtonListener();
}
