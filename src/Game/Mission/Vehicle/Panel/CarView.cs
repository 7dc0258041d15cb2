using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Controls;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound.Radio;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>
/// The control panel of cars. Keys and gamepads get the radio and a few icons; touch screens also pedals, and their choice of a stick, two buttons or
/// a slider.
/// </summary>
public sealed class CarView : VehicleBaseView, ICarView
{
    /// <summary>Seconds for which the station's name stays after he has got in or changed it, and in which it then fades.</summary>
    private const float NameSeconds = 5, FadeSeconds = 0.4f;

    private readonly List<(UIVehicleControlType Type, SceneObject Panel)> controlPanels = [];

    [Inject] private CarUIController controller = null!;
    [Inject] private IRadioManager radioManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private ShotButton radioButton = null!, handBrakeButton = null!;
    private ShotButton[] leanButtons = [];
    private Rectangle radio = null!;
    private IconVisual radioIcon = null!;
    private Label radioName = null!;
    private Group radioCloth = null!;
    private bool hasRadio;
    private float nameLeft;

    /// <param name="canvas">Carries the controller, which also runs while the screen is closed.</param>
    public static void AddTo(SceneObject screen, SceneObject canvas)
    {
        // Below what is shown in every situation.
        screen.SiblingIndex = 0;
        screen.Add(new CarView()).Build(screen);
        canvas.Add(new CarUIController());
    }

    public override IUIController? GetCurrentController() => controller;

    public void SetControlType(UIVehicleControlType type)
    {
        foreach (var (own, panel) in controlPanels) panel.IsActive = own == type;
    }

    public void SetVehicleControlPanel(VehicleInfo info)
    {
        // The guns are what a mech is for, and it jumps on rockets.
        bool isMech = info.Prototype == VehiclePrototype.Mech;
        MainShotButtonNormalSize(!isMech);
        SetJumpButtonSprite(isMech ? "jetpack" : "up");
        JumpButtonToggle(info.IsAbleToJump);
        handBrakeButton.Toggle(!info.IsAbleToJump);
        foreach (var button in leanButtons) button.Toggle(info.Kind.IsRidden);
        hasRadio = info.TypeOfRadioDevice != RadioType.None;
        nameLeft = NameSeconds;
        TuneRadio();
    }

    public void TuneRadio()
    {
        string before = radioName.Text;
        radioManager.FillContentForRadioView(radioIcon, radioName, out bool isOn);
        // The last station is silence, and is called like a radio that is off.
        bool isSilent = !isOn || radioName.Text == radioManager.GetDisableRadioName();
        if (isSilent) (radioIcon.Icon, radioName.Text) = (radioManager.GetDisableRadioIcon(), localizationManager.Translate(radioManager.GetDisableRadioName()));
        radioIcon.Colour = radioName.Colour = isSilent ? Palette.InkQuiet : Palette.Cloth;
        radioButton.Toggle(isOn);
        radio.Object.IsActive = hasRadio;
        if (radioName.Text != before) nameLeft = NameSeconds;
    }

    public void NextStation()
    {
        radioManager.SwitchStation(nextStation: true);
        TuneRadio();
    }

    protected override void OnFrame()
    {
        HideSignsOnFoot();
        nameLeft -= Clock.Delta;
        radioCloth.Opacity = Math.Clamp(nameLeft / FadeSeconds, 0, 1);
        // On a touch screen the menu buttons are in its corner.
        radio.Position = new(0, World.Input.LastDevice == Device.Touch ? -120 : -Metrics.Margin);
    }

    private void Build(SceneObject screen)
    {
        AddSteering(screen.AddTouchLayer());
        Build(hasBeaconLights: true, hasBigButton: true);
        radioButton = TouchSteering.AddButton(Signs, InputType.NextStation, 1, "radio", new(330, 560, 100), KeyLook.Sign);
        handBrakeButton = TouchSteering.AddButton(Signs, InputType.HandBrake, 1, "warning", new(380, 400));
        leanButtons = [TouchSteering.AddButton(Signs, InputType.Lean, -1, "back", new(540, 150, 100)),
            TouchSteering.AddButton(Signs, InputType.Lean, 1, "next", new(420, 150, 100))];
        radio = screen.AddArea("Radio").Place(Spot.Upper, 0, Metrics.Margin, 0, 0).Fit();
        radio.Object.Add(new Stack { IsRow = true, Spacing = 12, Padding = new(Cloth.DarkPad, 4), Align = 0.5f });
        radio.Object.Add(new Backdrop(BackdropKind.Dark));
        radioCloth = radio.Object.Add(new Group());
        radioIcon = radio.Object.AddIcon("Icon", "radio", Palette.Cloth, 36);
        radioName = radio.Object.AddLabel("Name", "", Letters.Lead, Palette.Cloth);
        Sewing.AreaOf(radioName).Fit();
    }

    private void AddSteering(SceneObject touch)
    {
        InputJoyStick.AddTo(AddPanel(UIVehicleControlType.Joystick));
        var buttons = AddPanel(UIVehicleControlType.Buttons);
        AddPedals(buttons);
        AddSteerButton(buttons, -1, "back", 330);
        AddSteerButton(buttons, 1, "next", 500);
        var pad = AddPanel(UIVehicleControlType.Pad);
        AddPedals(pad);
        InputJoyStick.AddTo(pad, 130, InputType.None);

        SceneObject AddPanel(UIVehicleControlType type)
        {
            controlPanels.Add((type, touch.AddArea(type.ToString()).Fill().Object));
            return controlPanels[^1].Panel;
        }
    }

    private static void AddPedals(SceneObject panel)
    {
        TouchSteering.AddButton(panel, InputType.VerticalMove, 1, "up", new(60, 200, 170)).Toggle(true);
        TouchSteering.AddButton(panel, InputType.VerticalMove, -1, "down", new(260, 150, 130)).Toggle(true);
    }

    /// <summary>Adds a button. Buttons count their places from the lower right corner of what they lie in.</summary>
    private static void AddSteerButton(SceneObject panel, float way, string icon, float fromLeft)
        => TouchSteering.AddButton(panel.AddArea(icon).Place(Spot.LowerLeft, fromLeft, 150, 150, 150).Object, InputType.HorizontalMove, way, icon,
            new(0, 0, 150)).Toggle(true);
}
