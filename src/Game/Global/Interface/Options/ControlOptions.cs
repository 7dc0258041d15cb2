/*
 * Adds the rows for looking, aiming and steering to an options page. Each row has a callback that
 * fills it from the stored setting and a Changed handler that writes the player's choice back at
 * once. Three settings go through the preferences, while the vehicle control type belongs to its
 * own manager.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Controls;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>The options of looking, aiming and steering.</summary>
internal sealed class ControlOptions : Component, IBean
{
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IVehicleGlobalControlManager vehicleControlManager = null!;

    public void Build(OptionsPage page)
    {
        const string sensitivity = OptionsKeysContainer.CameraSensitivityKey;
        // The fallback of 1 equals the slider's starting value and lies within its range of 0.5 to
        // 2.
        var camera = page.AddRow("Speed of looking", "About CameraSensitivity", new Slider { Min = 0.5f, Max = 2, Value = 1 },
            row => row.Value = preferenceManager.LoadValue(sensitivity, 1f), slider => $"{slider.Value:0.0}");
        camera.Changed += value => preferenceManager.SaveValue(sensitivity, value);

        // Help is on until the player turns it off.
        var aiming = page.AddRow("Help with aiming", "About UseAimAssist", new Toggle(),
            row => row.IsOn = preferenceManager.LoadValue(OptionsKeysContainer.UseAimAssist, true));
        aiming.Changed += on => preferenceManager.SaveValue(OptionsKeysContainer.UseAimAssist, on);

        // The index is the number of the enum value, so the choices must stand in the order of
        // UIVehicleControlType. They are translated in the callback, so each run takes the current
        // language. Without a touch screen the row is hidden.
        var vehicle = page.AddRow("Steering by touch", "About VehicleControlType", new Stepper(), row =>
        {
            row.Choices = [localizationManager.Translate("Stick"), localizationManager.Translate("Buttons"), localizationManager.Translate("Pad")];
            row.Index = (int)vehicleControlManager.GetCurrentControlType();
            row.Object.IsActive = World.Input.HasTouchScreen;
        });
        vehicle.Changed += index => vehicleControlManager.SetVehicleControlType((UIVehicleControlType)index);

        const string tankKey = OptionsKeysContainer.IsTankInputsAboutCameraKey;
        // Stored as a yes or no but shown as two choices: false is 0, where they point, and true
        // is 1, where you look. The handler below turns it back, so both must change together.
        var tank = page.AddRow("Tanks drive", "About IsTankInputsAboutCamera", new Stepper(), row =>
        {
            row.Choices = [localizationManager.Translate("Where they point"), localizationManager.Translate("Where you look")];
            row.Index = preferenceManager.LoadValue(tankKey, false) ? 1 : 0;
        });
        tank.Changed += index => preferenceManager.SaveValue(tankKey, index == 1);
    }
}
