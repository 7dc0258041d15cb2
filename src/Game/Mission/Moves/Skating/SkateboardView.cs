using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Moves.Skating;

public interface ISkateboardView : IVehicleView;

public interface ISkateboardUIController : IVehicleInteractUIController;

/// <summary>The control panel of a skater: stick, jump, trigger and the way off the board.</summary>
public sealed class SkateboardView : VehicleBaseView, ISkateboardView
{
    [Inject] private ISkateboardUIController controller = null!;

    /// <param name="canvas">Carries the controller, which also runs while the screen is closed.</param>
    public static void AddTo(SceneObject screen, SceneObject canvas)
    {
        // Below what is shown in every situation.
        screen.SiblingIndex = 0;
        var view = screen.Add(new SkateboardView());
        InputJoyStick.AddTo(screen.AddTouchLayer());
        view.Build();
        ShotButton.AddTo(view.Signs, new() { Type = InputType.Jump }, "up", new(260, 150, 130), KeyLook.Sign).Toggle(true);
        canvas.Add(new SkateboardUIController());
    }

    public override IUIController? GetCurrentController() => controller;
}

[Singleton]
public sealed class SkateboardUIController : VehicleInteractUIController, ISkateboardUIController
{
    [Inject] private ISkateboardView view = null!;

    public override IVehicleInteractView GetView() => view;
}
