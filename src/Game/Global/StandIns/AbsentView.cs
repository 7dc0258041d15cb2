using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

/// <summary>A screen that does not exist yet. Menus leave out the doors that lead to one.</summary>
public abstract class AbsentView : Component, IView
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
