using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>
/// The base of screens, panels and dialogs. It opens and closes itself through the panel manager of its canvas, which decides who has the focus.
/// </summary>
public abstract class BaseView : Component, IView, IPostResolved
{
    [Inject] protected IPanelManager PanelManager = null!;

    private IFocusHandler[] focusHandlers = [];
    private InputCaller[] inputCallers = [];

    public bool IsOpened { get; private set; }

    public virtual void PostResolved()
    {
        focusHandlers = [.. Object.AllBelow<IFocusHandler>(withInactive: true)];
        inputCallers = [.. Object.AllBelow<InputCaller>(withInactive: true)];
    }

    public virtual IUIController? GetCurrentController() => null;

    public virtual ViewType GetViewType() => ViewType.Content;

    public virtual bool IsOverlapFocus() => true;

    public virtual void Open()
    {
        IsOpened = true;
        PanelManager.OpenPanel(this);
        // Whoever opens the screen that is shown already closes it on the way.
        IsOpened = true;
        GetCurrentController()?.OnOpen();
    }

    public virtual void Close()
    {
        if (!IsAlive) return;
        IsOpened = false;
        PanelManager.ClosePanel(this);
        GetCurrentController()?.OnClose();
    }

    public virtual void OnFocus()
    {
        if (Object.Find<FocusScope>() is { } scope) scope.IsOpen = true;
        GetCurrentController()?.OnFocus();
        foreach (var handler in focusHandlers) handler.OnFocus();
    }

    public virtual void OnFocusLost()
    {
        if (Object.Find<FocusScope>() is { } scope) scope.IsOpen = false;
        GetCurrentController()?.OnFocusLost();
        foreach (var handler in focusHandlers) handler.OnFocusLost();
    }

    public SceneObject? GetViewObject() => Object;

    public bool IsActive() => IsOpened;

    public void ResetInputCallers()
    {
        foreach (var caller in inputCallers) caller.ResetToDefaultState();
    }
}
