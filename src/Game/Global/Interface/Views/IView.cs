using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Views;

public interface IView : IBean
{
    void Open();

    void Close();

    void OnFocus();

    void OnFocusLost();

    IUIController? GetCurrentController();

    SceneObject? GetViewObject();

    ViewType GetViewType();

    /// <summary>Whether it takes the focus from what lies under it when it opens as a pop-up.</summary>
    bool IsOverlapFocus();

    bool IsActive();

    /// <summary>Releases every held control on the screen.</summary>
    void ResetInputCallers();
}
