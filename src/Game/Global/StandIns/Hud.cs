using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

public enum RightControllPanelType { Walking = 0, Swimming = 1, Ragdoll = 2, Fly = 3, Parachute = 4, RopeFly = 5, Underwater = 6 }

public enum ShootButtonType { None = 0, Shoot = 1, Selfie = 2 }

public enum InteractButtonType { None = 0, Car = 10, SkateBoard = 20, TransformerToCar = 30, TransformerToRobot = 31, TransformToMonster = 32, TransformToHuman = 33 }

/// <summary>The controls of somebody on foot.</summary>
public interface IDefaultView : IView
{
    void ToggleCrosshair(bool isShown);

    void ChangeRightControlPanel(RightControllPanelType type);

    void SwitchShootButtons(ShootButtonType type);
}

public interface IDefaultUIController : IBean
{
    void ToggleParachuteButton(bool isShown);

    void ToggleWrapUpParachuteButton(bool isShown);
}

/// <summary>What a press on the interact key would do here.</summary>
public interface IVehicleInteractUIController : IBean
{
    void ToggleInteractButton(bool isShown);

    void ChangeInteractButtonType(InteractButtonType type);
}

/// <summary>What is on the screen in every situation of a mission.</summary>
public interface ICommonGameView : IView;

public interface ICommonGameUIController : IBean
{
    /// <summary>He was hit. Robots lose oil.</summary>
    void EmitUIBlood(bool isOil);

    /// <summary>Offers an advert for new strength, and calls back if it was watched.</summary>
    void OpenStaminaDialog(Action watched);

    /// <summary>A short warning.</summary>
    void ShowWarning(string textKey);
}

public sealed class NoControlsOnFoot : BaseView, IDefaultView
{
    public void ToggleCrosshair(bool isShown) { }

    public void ChangeRightControlPanel(RightControllPanelType type) { }

    public void SwitchShootButtons(ShootButtonType type) { }

    public override IUIController? GetCurrentController() => null;

    public override ViewType GetViewType() => ViewType.Content;
}

/// <summary>Carries the displays of the hero; nothing rises on it yet. The way to the menu works.</summary>
public sealed class BareGameView : BaseView, ICommonGameView, ICommonGameUIController, IBackButtonListener
{
    [Inject] private ICanvasManager canvasManager = null!;

    public void EmitUIBlood(bool isOil) { }

    public void OpenStaminaDialog(Action watched) { }

    public void ShowWarning(string textKey) { }

    public override IUIController? GetCurrentController() => null;

    public override ViewType GetViewType() => ViewType.Toolbar;

    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);
}
