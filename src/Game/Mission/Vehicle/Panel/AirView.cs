/*
 * Runs the on-screen panel of aircraft: a height gauge and touch buttons for climbing and sinking.
 * AddTo puts the view on the screen and its controller on the canvas, and injection links the two.
 * Build creates one set of buttons for planes and one for all other aircraft;
 * SetVehicleControlPanel picks the set, and ShowEngine hides or shows it. Both work through
 * ToggleLevers, which reads the two flags they share.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>The control panel of aircraft.</summary>
public interface IAirView : IVehicleView
{
    /// <summary>Shows the controls that this vehicle has.</summary>
    void SetVehicleControlPanel(VehicleInfo info);

    /// <summary>Shows the keys that only work with an engine, or hides them.</summary>
    void ShowEngine(bool isRunning);

    /// <param name="metres">From the aircraft down to what it flies over.</param>
    void ShowHeight(float metres);
}

/// <summary>Shows the keys for climbing and sinking. Touch screens get a stick and buttons.</summary>
public sealed class AirView : VehicleBaseView, IAirView
{
    [Inject] private AirUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private Label height = null!;
    /// <summary>
    /// Whole metres now on the gauge. No reading is below 0, so -1 makes the first one write the
    /// text.
    /// </summary>
    private int shownHeight = -1;
    private ShotButton[] heliButtons = [], planeButtons = [];
    private bool isPlane, hasEngine = true;

    /// <param name="canvas">Carries the controller, which also runs while the screen is closed.</param>
    public static void AddTo(SceneObject screen, SceneObject canvas)
    {
        // Below what is shown in every situation.
        screen.SiblingIndex = 0;
        screen.Add(new AirView()).Build(screen);
        canvas.Add(new AirUIController());
    }

    public override IUIController? GetCurrentController() => controller;

    /// <summary>
    /// Takes the engine of each new vehicle as running, since the flag may still be false from the
    /// last one; a later ShowEngine(false) then hides the buttons.
    /// </summary>
    public void SetVehicleControlPanel(VehicleInfo info)
    {
        (isPlane, hasEngine) = (info.Prototype == VehiclePrototype.Aircraft, true);
        ToggleLevers();
    }

    public void ShowEngine(bool isRunning)
    {
        if (isRunning == hasEngine) return;
        hasEngine = isRunning;
        ToggleLevers();
    }

    /// <summary>
    /// Rounds to whole metres and treats anything below 0 as 0, then translates and sets the text
    /// only when that number changes: 12.1 after 11.8 leaves the label alone.
    /// </summary>
    public void ShowHeight(float metres)
    {
        int whole = Math.Max(0, (int)MathF.Round(metres));
        if (whole == shownHeight) return;
        shownHeight = whole;
        height.Text = localizationManager.Translate(new LocalizationManager.String("Metres", [whole]));
    }

    protected override void OnFrame() => HideSignsOnFoot();

    private void Build(SceneObject screen)
    {
        var gauge = screen.AddArea("Height").Place(Spot.Upper, 0, Metrics.Margin, 0, 0).Fit().Object;
        gauge.Add(new Stack { IsRow = true, Spacing = 4, Padding = new(8, 2), Align = 0.5f });
        gauge.Add(new Backdrop(BackdropKind.Dark));
        gauge.AddIcon("Icon", "up", Palette.Cloth, 24);
        height = gauge.AddLabel("Metres", "", Letters.Small, Palette.Cloth);
        Sewing.AreaOf(height).Fit();

        InputJoyStick.AddTo(screen.AddTouchLayer());
        Build();
        heliButtons = AddLever("up", "down");
        // Planes get two more buttons, on which up sends -1 and down sends 1, the reverse of the
        // lever's signs.
        planeButtons = [.. AddLever("plus", "minus"),
            TouchSteering.AddButton(Signs, InputType.VerticalMove, -1, "up", new(420, 150, 100), KeyLook.Sign),
            TouchSteering.AddButton(Signs, InputType.VerticalMove, 1, "down", new(540, 150, 100), KeyLook.Sign)];
    }

    private void ToggleLevers()
    {
        foreach (var button in planeButtons) button.Toggle(isPlane && hasEngine);
        foreach (var button in heliButtons) button.Toggle(!isPlane && hasEngine);
    }

    /// <summary>
    /// Both sets are made here and so lie on the same spots, which works because ToggleLevers shows
    /// one set at most.
    /// </summary>
    private ShotButton[] AddLever(string more, string less)
        => [TouchSteering.AddButton(Signs, InputType.VerticalHelicopter, 1, more, new(60, 200, 150), KeyLook.Sign),
            TouchSteering.AddButton(Signs, InputType.VerticalHelicopter, -1, less, new(240, 200, 130), KeyLook.Sign)];
}

[Singleton]
public sealed class AirUIController : VehicleUIController
{
    [Inject] private IAirView view = null!;

    protected override IVehicleView View => view;
}
