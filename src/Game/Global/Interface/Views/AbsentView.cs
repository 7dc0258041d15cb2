using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>A screen that does not exist yet. Menus leave out the doors that lead to one.</summary>
public abstract class AbsentView : Component, IStandIn, IView
{
    public void Open() { }

    public void Close() { }

    public void OnFocus() { }

    public void OnFocusLost() { }

    public IUIController? GetCurrentController() => null;

    public SceneObject? GetViewObject() => null;

    public ViewType GetViewType() => ViewType.Content;

    public bool IsOverlapFocus() => true;

    public bool IsActive() => false;

    public void ResetInputCallers() { }
}
