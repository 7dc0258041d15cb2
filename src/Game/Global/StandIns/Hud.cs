using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

/// <summary>The controls of somebody on foot.</summary>
public interface IDefaultView : IView;

/// <summary>What is on the screen in every situation of a mission.</summary>
public interface ICommonGameView : IView;

public sealed class NoControlsOnFoot : BaseView, IDefaultView
{
    public override IUIController? GetCurrentController() => null;

    public override ViewType GetViewType() => ViewType.Content;
}

/// <summary>Shows nothing, but the way to the menu works.</summary>
public sealed class BareGameView : BaseView, ICommonGameView, IBackButtonListener
{
    [Inject] private ICanvasManager canvasManager = null!;

    public override IUIController? GetCurrentController() => null;

    public override ViewType GetViewType() => ViewType.Toolbar;

    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);
}
