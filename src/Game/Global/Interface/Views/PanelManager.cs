/*
 * Keeps at most one content view, one toolbar and one banner plus a stack of pop-ups, and tells
 * views when they gain or lose the focus. OpenPanel and ClosePanel pick the layer from
 * GetViewType, update these fields and then switch the view's scene object on or off. The same
 * fields decide which view answers the back key. While a hider is registered, places and focus are
 * still updated, but newly opened views are not shown. PostResolved hands this object to the
 * canvas and back button managers.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Interface.Views;

public sealed class PanelManager : Component, IPanelManager, IPostResolved
{
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IBackButtonManager backButtonManager = null!;
    /// <summary>
    /// The pop-up opened last stands at the end, and of all pop-ups only that one is considered for
    /// the back key.
    /// </summary>
    private readonly List<IView> openedPopUps = [];
    /// <summary>
    /// Holds one entry for each HideUI call, so a caller that hides twice must also unhide twice
    /// before the interface returns.
    /// </summary>
    private readonly List<IUIHider> hiders = [];
    private IView? currentContent, currentToolbar, currentBanner;
    private bool isUIHidden;

    public void PostResolved()
    {
        canvasManager.PanelManagerResolved(this);
        backButtonManager.PanelManagerResolved(this);
    }

    public void OpenPanel(IView view)
    {
        switch (view.GetViewType())
        {
            case ViewType.Content: OpenContent(view); break;
            case ViewType.Toolbar: OpenToolbar(view); break;
            case ViewType.PopUp: OpenPopUp(view); break;
            case ViewType.Banner: OpenBanner(view); break;
            default: throw UnknownLayer(view);
        }
        // A content view, toolbar or pop-up opened while the interface is hidden is registered but
        // not shown; the last UnhideUI reveals it.
        if (!isUIHidden) SetShown(view, true);
    }

    public void ClosePanel(IView view)
    {
        switch (view.GetViewType())
        {
            case ViewType.Content: Leave(ref currentContent, view); break;
            case ViewType.Toolbar: Leave(ref currentToolbar, view); break;
            case ViewType.PopUp: ClosePopUp(view); break;
            case ViewType.Banner: Leave(ref currentBanner, view); break;
            default: throw UnknownLayer(view);
        }
        SetShown(view, false);
    }

    public IView? GetCurrentOpenedContentView() => currentContent;

    public IView? GetOpenedViewByImportance()
    {
        if (currentBanner?.IsActive() == true) return currentBanner;
        if (openedPopUps.Count > 0 && openedPopUps[^1].IsActive()) return openedPopUps[^1];
        if (currentContent?.IsActive() == true) return currentContent;
        return currentToolbar?.IsActive() == true ? currentToolbar : null;
    }

    public IBackButtonListener? GetBackButtonListener()
    {
        var view = GetOpenedViewByImportance();
        // An active pop-up fails the first comparison, so if it is no listener, the cast below
        // gives null instead of the toolbar.
        if (view == currentContent && view is not IBackButtonListener && currentToolbar?.IsActive() == true) view = currentToolbar;
        return view as IBackButtonListener;
    }

    public void HideUI(IUIHider hider)
    {
        isUIHidden = true;
        hiders.Add(hider);
        SetAllShown(false);
    }

    public void UnhideUI(IUIHider hider)
    {
        hiders.Remove(hider);
        if (hiders.Count > 0) return;
        isUIHidden = false;
        SetAllShown(true);
    }

    public void CloseAllPanels()
    {
        // Counting down keeps the index valid when Close takes the view out of the list.
        for (int i = openedPopUps.Count - 1; i >= 0; i--) openedPopUps[i].Close();
        currentContent?.Close();
        currentToolbar?.Close();
    }

    public void ResetActiveInputCallers()
    {
        for (int i = openedPopUps.Count - 1; i >= 0; i--) openedPopUps[i].ResetInputCallers();
        currentContent?.ResetInputCallers();
        currentToolbar?.ResetInputCallers();
    }

    public bool IsUIHidden() => isUIHidden;

    private static ArgumentOutOfRangeException UnknownLayer(IView view) => new(nameof(view), view.GetViewType(), $"{view} lies in no layer that there is.");

    private static void SetShown(IView? view, bool isShown)
    {
        if (view?.GetViewObject() is { } shown) shown.IsActive = isShown;
    }

    private static void Leave(ref IView? place, IView view)
    {
        // A view that has been replaced already must not clear the place of its successor.
        if (place != view) return;
        view.OnFocusLost();
        place = null;
    }

    private void SetAllShown(bool isShown)
    {
        SetShown(currentContent, isShown);
        SetShown(currentToolbar, isShown);
        foreach (var popUp in openedPopUps) SetShown(popUp, isShown);
    }

    private void OpenContent(IView view)
    {
        Replace(currentContent);
        currentContent = view;
        canvasManager.OnOpenContentPanel();
        // Under an open pop-up the content stays without focus; ClosePopUp passes it down when the
        // last one closes, provided that one takes the focus.
        if (openedPopUps.Count == 0) view.OnFocus();
    }

    private void OpenToolbar(IView view)
    {
        Replace(currentToolbar);
        currentToolbar = view;
        if (openedPopUps.Count == 0) view.OnFocus();
    }

    private void OpenBanner(IView view)
    {
        Replace(currentBanner);
        currentBanner = view;
    }

    private static void Replace(IView? old)
    {
        old?.OnFocusLost();
        old?.Close();
    }

    private void OpenPopUp(IView view)
    {
        if (view.IsOverlapFocus())
        {
            // The focus is taken from the top pop-up or, if there is none, from content and
            // toolbar, which hold it together.
            if (openedPopUps.Count > 0) openedPopUps[^1].OnFocusLost();
            else
            {
                currentContent?.OnFocusLost();
                currentToolbar?.OnFocusLost();
            }
        }
        // Removing it first moves a pop-up that is opened again to the top instead of listing it
        // twice.
        openedPopUps.Remove(view);
        openedPopUps.Add(view);
        view.OnFocus();
        view.GetViewObject()?.Find<Rectangle>()?.ToFront();
    }

    private void ClosePopUp(IView view)
    {
        view.OnFocusLost();
        openedPopUps.Remove(view);
        // A pop-up that took no focus from others has none to give back.
        if (!view.IsOverlapFocus()) return;
        if (openedPopUps.Count > 0)
        {
            openedPopUps[^1].OnFocus();
            return;
        }
        currentContent?.OnFocus();
        currentToolbar?.OnFocus();
    }
}
