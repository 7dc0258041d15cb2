/*
 * Holds the controls that the panels of vehicles share and passes calls on to them. Build creates
 * them and must run first, since nearly all other members use its fields without a check. Calls
 * about shots, jump and lights go straight to a ShotButton or the crosshair. Interaction takes a
 * longer way: the panel tells the controller what it wishes, and VehicleInteractUIController
 * decides and calls ToggleInteractButton or SetInteractButtonSprite on its view.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>The base of the control panels of vehicles. A panel calls <see cref="Build"/> and then adds its own steering and gauges.</summary>
public abstract class VehicleBaseView : BaseView, IVehicleView
{
    private SceneObject crossHairContainer = null!;
    private Crosshair crosshair = null!;
    private HitMark hitMark = null!;
    private ShotButton interactButton = null!, mainNormalButton = null!, secondButton = null!, jumpButton = null!;
    private ShotButton? mainBigButton, beaconLightsButton;
    /// <summary>
    /// Can become false only where a big button exists, because MainShotButtonNormalSize returns
    /// before it otherwise. MainButton relies on this when it takes mainBigButton without a check.
    /// </summary>
    private bool normalMainButtonSize = true;

    /// <summary>The row for further <see cref="ShotButton"/>s.</summary>
    protected SceneObject Signs { get; private set; } = null!;

    private ShotButton MainButton => normalMainButtonSize ? mainNormalButton : mainBigButton!;

    /// <summary>
    /// The current controller has to implement IVehicleInteractUIController, or the cast throws.
    /// </summary>
    private IVehicleInteractUIController Controller => (IVehicleInteractUIController)GetCurrentController()!;

    public void CrossHairToggle(bool state) => crosshair.Object.IsActive = state;

    public void ControlHitMark(bool status, float alpha, bool isCritical) => hitMark.Show(status, alpha, isCritical);

    public void MainShootButtonToggle(bool state) => MainButton.Toggle(state);

    /// <summary>
    /// Shows one main button and hides the other, whatever MainShootButtonToggle had set before.
    /// Icon and cooldown reach only the button in use, so they have to be set again after a change
    /// of size.
    /// </summary>
    public void MainShotButtonNormalSize(bool value)
    {
        if (mainBigButton == null) return;
        normalMainButtonSize = value;
        mainNormalButton.Toggle(value);
        mainBigButton.Toggle(!value);
    }

    public void SecondShootButtonToggle(bool state) => secondButton.Toggle(state);

    /// <summary>
    /// The crosshair takes 0 as loaded, the button does not: 0.5 fills both by half, but 0, which
    /// GetSlotCooldown gives for an empty slot, leaves the button pale and the crosshair at 1.
    /// </summary>
    public void MainShootCooldownToggle(float value)
    {
        MainButton.CooldownToggle(value);
        // Whoever aims looks here and not at the button.
        crosshair.Loaded = value == 0 ? 1 : value;
    }

    public void SecondShootCooldownToggle(float value) => secondButton.CooldownToggle(value);

    public void SetMainShootButtonIcon(string icon) => MainButton.SetSprite(icon);

    public void SetSecondShootButtonIcon(string icon) => secondButton.SetSprite(icon);

    public void SetHaveBeaconLight(bool isHave) => beaconLightsButton?.Toggle(isHave);

    public void SetEnableBeaconLight(bool isEnable) => beaconLightsButton?.SetSprite(isEnable ? "police" : "beacon");

    public void JumpButtonToggle(bool state) => jumpButton.Toggle(state);

    public void SetJumpButtonSprite(string sprite) => jumpButton.SetSprite(sprite);

    /// <summary>
    /// Works on the container around the crosshair, apart from CrossHairToggle: the crosshair is
    /// seen only while both are on.
    /// </summary>
    public void CheatCrossHairToggle(bool state) => crossHairContainer.IsActive = state;

    public void ToggleInteractButton(bool status) => interactButton.Toggle(status);

    /// <summary>
    /// Only a wish: VehicleInteractUIController stores it and shows the button in a later update,
    /// if interaction is allowed then.
    /// </summary>
    public void AllowInteraction(bool status) => Controller.ToggleInteractButton(status);

    public void SetInteractButtonSprite(InteractSprite sprite) => interactButton.SetSprite(sprite.Sprite);

    public void InteractButtonCooldown() => Controller.InteractButtonCooldown();

    /// <summary>
    /// VehicleInteractUIController throws an ArgumentException for a new type that has no entry in
    /// its list of sprites.
    /// </summary>
    public void ChangeInteractButtonType(InteractButtonType type) => Controller.ChangeInteractButtonType(type);

    /// <summary>Hides the signs as soon as the keys are those of his feet again, while he still shuts the door: they would name the wrong ones.</summary>
    protected void HideSignsOnFoot() => Signs.IsActive = World.Input.LastDevice == Device.Touch || World.Input.Situation != KeySituations.Foot;

    /// <summary>Adds the common controls, all hidden, to the panel's screen.</summary>
    protected void Build(bool hasBeaconLights = false, bool hasBigButton = false)
    {
        crossHairContainer = Object.AddArea("Aim").Fill().Object;
        crosshair = crossHairContainer.AddArea("Crosshair").Place(Spot.Middle, 0, 0, 64, 64).Object.Add(new Crosshair());
        crosshair.Object.IsActive = false;
        hitMark = new(crossHairContainer);

        // Has to come before the buttons, since the local Add puts each of them into this row.
        Signs = Object.AddSignRow();
        if (hasBeaconLights) beaconLightsButton = Add(InputType.VehicleBeaconLights, "beacon", new(200, 560, 100));
        jumpButton = Add(InputType.VehicleJump, "up", new(380, 400));
        secondButton = Add(InputType.Fire2, "launcher", new(220, 400));
        mainNormalButton = Add(InputType.Shoot, "target", new(60, 400, 130));
        // Listens to the same input as the normal button, so the two stand for one action and only
        // their size and place differ.
        if (hasBigButton) mainBigButton = Add(InputType.Shoot, "target", new(40, 380, 170));
        interactButton = Add(InputType.Interact, "exit", new(60, 570));

        ShotButton Add(InputType type, string icon, TouchPlace place)
            => ShotButton.AddTo(Signs, new() { Type = type }, icon, place, KeyLook.Sign);
    }
}
