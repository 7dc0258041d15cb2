using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

/// <summary>Carries the displays of the hero; nothing rises on it yet. The way to the menu works.</summary>
public sealed class BareGameView : BaseView, IStandIn, ICommonGameView, ICommonGameUIController, IBackButtonListener
{
    [Inject] private ICanvasManager canvasManager = null!;

    public void EmitUIBlood(bool isOil) { }

    public void OpenStaminaDialog(Action watched) { }

    public void ShowWarning(string textKey) { }

    public override IUIController? GetCurrentController() => null;

    public override ViewType GetViewType() => ViewType.Toolbar;

    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);
}
