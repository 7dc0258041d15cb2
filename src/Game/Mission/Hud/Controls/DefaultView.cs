/*
 * Builds the on-foot controls once in AddTo, then shows, hides and repaints them as calls arrive
 * through IDefaultView. Setters for the interact and throw buttons store one condition each and
 * then call ShowInteractButton or ShowThrowButtons, which combine the stored flags, so those calls
 * may come in any order. ChangeRightControlPanel swaps the set of buttons that belongs to a way to
 * move. OnLateFrame moves the interact hint above its target. Taps, the throw shop and requests
 * about the interact button are passed on to the injected controller.
 */
using System.Globalization;
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Input.OnScreen;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>
/// The control panel on foot. Touch screens get a stick on the left, the view everywhere else and buttons for the available actions; keys and
/// gamepads only what informs.
/// </summary>
public sealed class DefaultView : BaseView, IDefaultView
{
    /// <summary>
    /// Stands for a count of int.MaxValue; a real count of 999 looks the same.
    /// </summary>
    private const string InfinityAmmoCount = "999";

    /// <summary>Metres from a thing up to its hint.</summary>
    private const float HintHeight = 2.2f;

    /// <summary>The part of the picture's width that a hint keeps from its edges.</summary>
    private const float HintEdge = 0.1f;

    /// <summary>Share of the picture's height from the middle of the hint to a tip above it.</summary>
    private const float HintRoom = 0.045f;

    /// <summary>The buttons for one way to move.</summary>
    private sealed record RightControl(RightControlPanelType Type, ShotButton[] Panel, bool SprintStatus = false, bool CanShoot = false);

    /// <summary>
    /// Build touches the injected members only inside handlers that run later, so it does not need
    /// them to be filled yet.
    /// </summary>
    [Inject] private IDefaultUIController controller = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private HudTips tips = null!;

    /// <summary>
    /// Empty until AddButtons has run; before that ChangeRightControlPanel finds nothing and
    /// throws.
    /// </summary>
    private RightControl[] rightControlPanels = [];
    /// <summary>
    /// Null until the first ChangeRightControlPanel, and as long as it is null neither shooting
    /// button shows.
    /// </summary>
    private RightControl? currentRightControlPanel;
    private ShotButton interactButton = null!, changeButton = null!, bindButton = null!, unbindButton = null!, jumpInWaterButton = null!, parachuteButton = null!;
    private ShotButton wrapUpButton = null!, sprintButton = null!, jumpButton = null!, shootButton = null!, selfieButton = null!, throwButton = null!;
    private SceneObject crossHairContainer = null!, crosshairSwitch = null!, buyThrowAmmoButton = null!;
    private Transform? interactTarget;
    /// <summary>
    /// The usual look of the current type, kept so that PointInteractButtonAt can return to it
    /// after a thing with its own look. The first value also dresses the button in AddHints.
    /// </summary>
    private InteractSprite interactSprite = new(InteractButtonType.Car, "car", "Get in");
    private Crosshair crosshair = null!;
    private AimMark aimMark = null!;
    private HitMark hitMark = null!;
    private HeatProgress heatProgress = null!;
    /// <summary>
    /// The kind asked for last. It is remembered while the panel forbids shooting and applies again
    /// with the next panel that allows it.
    /// </summary>
    private ShootButtonType shootButtons = ShootButtonType.Shoot;
    /// <summary>
    /// OnLateFrame alone writes isTargetOut; the other flags hold what callers have asked for. As
    /// throwButtonBlocked starts true, the buy button stays hidden until
    /// SetThrowButtonLockSpriteActive(false).
    /// </summary>
    private bool canInteract, isChange, isThrowActive, isTargetOut, hasThrowWeapon, throwButtonBlocked = true, buyThrowButtonPreferState;

    /// <param name="canvas">Carries the controller, which also runs while the screen is closed.</param>
    public static void AddTo(SceneObject screen, SceneObject canvas)
    {
        // The button fields are null until Build has run, so it follows at once, before anything
        // can call the view.
        screen.Add(new DefaultView()).Build(screen);
        canvas.Add(new DefaultUIController());
    }

    public override IUIController? GetCurrentController() => controller;

    public void ToggleAerostatBind(bool status) => bindButton.Toggle(status);

    public void ToggleAerostatUnbind(bool status) => unbindButton.Toggle(status);

    public void ToggleJumpInWaterButton(bool status) => jumpInWaterButton.Toggle(status);

    public void ToggleParachuteButton(bool status) => parachuteButton.Toggle(status);

    public void InteractParachuteButton(bool status) => SetAnswers(parachuteButton, status);

    public void ToggleWrapUpParachuteButton(bool status) => wrapUpButton.Toggle(status);

    /// <summary>
    /// Shows at most one of the two buttons, and only if the panel can shoot. Selfie chosen while
    /// Swimming shows nothing, but appears on the change to Walking; None hides both.
    /// </summary>
    public void SwitchShootButtons(ShootButtonType shootButtonType)
    {
        shootButtons = shootButtonType;
        bool canShoot = currentRightControlPanel?.CanShoot ?? false;
        shootButton.Toggle(canShoot && shootButtons == ShootButtonType.Shoot);
        selfieButton.Toggle(canShoot && shootButtons == ShootButtonType.Selfie);
    }

    public void ToggleCrosshair(bool status) => crosshairSwitch.IsActive = status;

    public void ToggleSprintButton(bool status) => sprintButton.Toggle(status);

    public void ChangeRightControlPanel(RightControlPanelType type)
    {
        // A repeated call changes nothing, so the sprint button keeps what ToggleSprintButton last
        // gave it.
        if (currentRightControlPanel?.Type == type) return;

        // Panels share buttons, so the old ones must go before the new ones come. From Walking to
        // Fly, aim and changeWeapon are hidden here and shown again below; the other way round
        // they would end up hidden.
        foreach (var button in currentRightControlPanel?.Panel ?? []) button.Toggle(false);
        currentRightControlPanel = Array.Find(rightControlPanels, panel => panel.Type == type);
        // Reads CanShoot of the panel just assigned, so it has to follow the assignment.
        SwitchShootButtons(shootButtons);
        // By now the old panel's buttons and both shooting buttons are hidden and the field is
        // null, so a later call with a known type still works.
        if (currentRightControlPanel == null) throw new ArgumentException($"Not found right control panel for type '{type}'.", nameof(type));
        foreach (var button in currentRightControlPanel.Panel) button.Toggle(true);
        // Only the starting state for this panel; ToggleSprintButton can override it until the
        // next change.
        sprintButton.Toggle(currentRightControlPanel.SprintStatus);
    }

    public void SetAimSign(AimSign sign) => aimMark.Sign = sign;

    public void SetCrosshairScatter(float value) => crosshair.Scatter = value;

    public void ControlHitMark(bool status, float alpha, bool isCritical) => hitMark.Show(status, alpha, isCritical);

    /// <summary>
    /// Leaves the button in view and changes only whether it answers; SwitchShootButtons decides
    /// whether it shows.
    /// </summary>
    public void SetShootButtonState(bool state) => SetAnswers(shootButton, state);

    public void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText)
        => heatProgress.SetWeaponHeat(value, overclockBorder, overHeated, overclockText);

    public void SetWeaponHeatVisible(float value) => heatProgress.SetWeaponHeatVisible(value);

    public void SetThrowButtonActive(bool value)
    {
        isThrowActive = value;
        ShowThrowButtons();
    }

    public void SetThrowWeaponImage(string? sprite)
    {
        hasThrowWeapon = sprite != null;
        throwButton.SetSprite(sprite);
        ShowThrowButtons();
    }

    public void SetThrowWeaponAmmo(int count, bool isHaveAmmo)
    {
        // The empty figure also hides the throw button, because ShowThrowButtons tests its length.
        // A count of 0 with isHaveAmmo true gives "0", and the button may stay.
        throwButton.Figure = !isHaveAmmo ? "" : count == int.MaxValue ? InfinityAmmoCount : count.ToString(CultureInfo.CurrentCulture);
        ShowThrowButtons();
    }

    public void SetThrowButtonLockSpriteActive(bool value)
    {
        // The lock marks the throw button without hiding it, but it does take away the buy button.
        throwButton.IsLocked = throwButtonBlocked = value;
        ShowThrowButtons();
    }

    public void SetBuyThrowAmmoButtonActive(bool value)
    {
        buyThrowButtonPreferState = value;
        ShowThrowButtons();
    }

    public void SetJumpCooldownCircle(float value) => jumpButton.CooldownToggle(value);

    public void CheatToggleCrossHair(bool value) => crossHairContainer.IsActive = value;

    public void ToggleInteractButton(bool status)
    {
        canInteract = status;
        ShowInteractButton();
    }

    /// <summary>
    /// Hands the wish to the controller and does not touch canInteract, which only
    /// ToggleInteractButton sets.
    /// </summary>
    public void AllowInteraction(bool status) => controller.ToggleInteractButton(status);

    public void SetInteractButtonSprite(InteractSprite sprite)
    {
        // Relies on the numbers of the enum: Car (10) and SkateBoard (20) are things to use,
        // values from 30 up are changes of form. A new member must be numbered to fall on the
        // right side.
        isChange = sprite.InteractButtonType >= InteractButtonType.TransformerToCar;
        if (isChange) changeButton.SetSprite(sprite.Sprite);
        // Replaces a thing's own look as well, until PointInteractButtonAt is called again.
        ShowInteractSprite(interactSprite = sprite);
        ShowInteractButton();
    }

    public void InteractButtonCooldown() => controller.InteractButtonCooldown();

    public void ChangeInteractButtonType(InteractButtonType type) => controller.ChangeInteractButtonType(type);

    public void GoToThrowShop() => controller.GoToThrowShop();

    /// <summary>
    /// Sets only the target and the look; the hint moves in the next OnLateFrame. Null for own
    /// brings back the usual look of the current type.
    /// </summary>
    public void PointInteractButtonAt(Transform? thing, InteractSprite? own)
    {
        interactTarget = thing;
        ShowInteractSprite(own ?? interactSprite);
    }

    protected override void OnLateFrame()
    {
        // On touch, without a target or after the target has died, the shift below becomes zero
        // and the hint returns to its place in the column.
        bool isBeside = interactTarget is { Object.IsAlive: true } && World.Input.LastDevice != Device.Touch;
        var view = isBeside ? cameraManager.WorldToViewportPoint(interactTarget!.ShownPosition + Vector3.UnitY * HintHeight) : default;
        // Wherever it stood, the hint of what is out of the picture would seem to belong to what is seen there. The key works all the same.
        bool isOut = isBeside && view is not { Z: > 0, X: >= 0 and <= 1 };
        // Toggles only when the answer changes, not in every frame.
        if (isOut != isTargetOut)
        {
            isTargetOut = isOut;
            ShowInteractButton();
        }
        // Must come after the check above: a hint hidden because its target was out of the picture
        // would otherwise never learn that the target is back.
        if (!interactButton.IsShown) return;

        var area = Sewing.AreaOf(interactButton);
        var shift = Vector2.Zero;
        if (isBeside)
        {
            // A target at 0.03 of the width is still in the picture, but its hint is drawn at 0.1
            // so that it is not cut off.
            view.X = Math.Clamp(view.X, HintEdge, 1 - HintEdge);
            // A hint that has just come has no place yet.
            if (area.Shift == Vector2.Zero) area.Canvas!.Arrange();
            // At the end of the lines it keeps below offers and tips.
            float along = World.Interface.ReadsRightToLeft ? 1 - view.X : view.X;
            // Shares of the height, counted from below. With along at 0.58, halfway from 0.52 to
            // 0.64, and the tips' lower edge at 0.6, the limit is the mean of 0.85 and 0.555,
            // about 0.70.
            float highest = float.Lerp(0.85f, MathF.Min(0.56f, tips.LowerEdge - HintRoom), Numbers.InverseLerp(0.52f, 0.64f, along));
            // At the edges it keeps above the map and the weapon.
            float lowest = float.Lerp(0.5f, 0.2f, Numbers.InverseLerp(0.2f, 0.28f, MathF.Min(view.X, 1 - view.X)));
            // Low tips can push highest under lowest, and Math.Clamp throws if its minimum exceeds
            // its maximum; the inner Min prevents that and lets the upper limit win. The
            // subtraction from 1 turns height from below into pixels from above.
            var pixel = new Vector2(view.X, 1 - Math.Clamp(view.Y, MathF.Min(lowest, highest), highest)) * World.Interface.Pixels;
            // Middle already contains the last shift, so that is taken off to get the resting
            // place. With rest 100, shift 30 and goal 150 this gives 150 - (130 - 30) = 50;
            // without it the hint would jump about from frame to frame.
            shift = World.Interface.FromPixel(pixel, area.Canvas) - (area.Middle - area.Shift);
        }
        area.Shift = shift;
    }

    /// <summary>
    /// Switches the input without changing visibility, and repaints only if the state really
    /// changes.
    /// </summary>
    private static void SetAnswers(ShotButton button, bool answers)
    {
        if (button.InputButton.IsEnabled == answers) return;
        button.InputButton.IsEnabled = answers;
        button.Repaint();
    }

    private void ShowInteractSprite(InteractSprite sprite)
    {
        interactButton.SetSprite(sprite.Sprite);
        if (interactButton.WordKey != sprite.WordKey) interactButton.WordKey = sprite.WordKey;
    }

    /// <summary>Shows what can be done with a thing beside it, and a change of form, which is possible nearly always, with the other abilities.</summary>
    private void ShowInteractButton()
    {
        // Only this button hangs above a thing, so only it depends on isTargetOut. Since isChange
        // picks one of the two, they can share a place on touch screens and the same Interact
        // input.
        interactButton.Toggle(canInteract && !isChange && !isTargetOut);
        changeButton.Toggle(canInteract && isChange);
    }

    private void ShowThrowButtons()
    {
        // Needs permission, a picture and a non-empty figure, while the buy button depends on its
        // own wish and the lock. Neither excludes the other.
        throwButton.Toggle(isThrowActive && hasThrowWeapon && throwButton.Figure.Length > 0);
        buyThrowAmmoButton.IsActive = buyThrowButtonPreferState && !throwButtonBlocked;
    }

    private void Build(SceneObject screen)
    {
        var touch = screen.AddArea("Touch").Fill().Object;
        touch.IsActive = false;
        // Sits on the screen and not on the touch area, so it is not switched off together with
        // the area it controls.
        screen.Add(new DeviceSwitch { Thing = touch, IsForFingers = true });
        // Made before the buttons, because the shoot button is given this pad. A tap arrives as a
        // share of the picture and is converted to screen pixels for the controller.
        var pad = touch.AddArea("View").Fill().Object.Add(new InputTouchPad
        {
            Sensitivity = 7,
            Tapped = place => controller.OnScreenClick(cameraManager.ViewportToScreenPoint(new(place, 0))),
        });
        InputJoyStick.AddTo(touch);
        // Being a child of the touch area, it shows only if that area is active as well as the
        // button itself.
        buyThrowAmmoButton = touch.AddTouchButton("BuyThrowAmmo", "plus", GoToThrowShop).Place(Spot.LowerRight, 450, 450, 64, 64).Object;
        buyThrowAmmoButton.IsActive = false;

        CoverMark.AddTo(screen);
        AddAim(screen);
        AddButtons(screen.AddSignRow(), pad);
        AddHints(screen.AddHintColumn());
    }

    /// <summary>
    /// Two nested switches: ToggleCrosshair turns off only the inner one with crosshair and aim
    /// mark, while CheatToggleCrossHair turns off the outer one and with it the hit mark and the
    /// heat gauge too.
    /// </summary>
    private void AddAim(SceneObject screen)
    {
        crossHairContainer = screen.AddArea("Aim").Place(Spot.Middle, 0, 0, 64, 64).Object;
        crosshairSwitch = crossHairContainer.AddArea("Switch").Fill().Object;
        crosshair = crosshairSwitch.AddArea("Crosshair").Fill().Object.Add(new Crosshair());
        crosshair.Object.Add(new LastRounds());
        crosshair.Object.Add(new BlockedShot());
        aimMark = crosshairSwitch.AddArea("AimMark").Fill().Object.Add(new AimMark());
        screen.Add(new PlayerAimDisplay { Crosshair = crosshair, Entrance = Visitor.AddTo(crosshair.Object) });

        hitMark = new(crossHairContainer);
        heatProgress = HeatProgress.AddTo(crossHairContainer);
    }

    /// <summary>
    /// Several buttons share a place, such as aim with dive and jumpButton with rise. That works
    /// because no panel below lists two buttons of one place, a rule to keep when panels change.
    /// </summary>
    private void AddButtons(SceneObject row, InputTouchPad pad)
    {
        shootButton = ShotButton.AddTo(row, new InputShootButton { Type = InputType.Shoot, TouchPad = pad }, "fist", new(60, 220, 170));
        selfieButton = Add(InputType.SelfieStick, "phone", new(60, 220, 170), KeyLook.Sign);
        jumpButton = Add(InputType.Jump, "up", new(260, 150, 130));
        sprintButton = Add(InputType.Sprint, "stamina", new(410, 150));
        var aim = Add(InputType.Aim, "target", new(260, 310));
        var changeWeapon = Add(InputType.Weapons, "pistol", new(200, 440, 100));
        var dive = Add(InputType.Dive, "down", new(260, 310), KeyLook.Sign);
        var rise = Add(InputType.Jump, "up", new(260, 150, 130), KeyLook.Sign);
        var sink = Add(InputType.Dive, "down", new(410, 310), KeyLook.Sign);
        throwButton = Add(InputType.Throw, "grenade", new(330, 430, 100), KeyLook.Sign);
        changeButton = Add(InputType.Interact, "car", new(60, 430), KeyLook.Sign);

        // Each type needs an entry, even an empty one like Ragdoll, or ChangeRightControlPanel
        // throws. Sprint, shoot and selfie are left out of the lists because SprintStatus and
        // CanShoot steer them; throwButton and changeButton follow their own flags in every panel.
        rightControlPanels =
        [
            new(RightControlPanelType.Walking, [jumpButton, aim, changeWeapon], SprintStatus: true, CanShoot: true),
            new(RightControlPanelType.Swimming, [dive], SprintStatus: true),
            new(RightControlPanelType.Ragdoll, []),
            new(RightControlPanelType.Fly, [aim, changeWeapon, rise, sink], SprintStatus: true, CanShoot: true),
            new(RightControlPanelType.Parachute, [aim, changeWeapon], CanShoot: true),
            new(RightControlPanelType.RopeFly, [jumpButton]),
            new(RightControlPanelType.Underwater, [rise, dive], SprintStatus: true),
        ];

        ShotButton Add(InputType type, string icon, TouchPlace place, KeyLook look = KeyLook.None)
            => ShotButton.AddTo(row, new() { Type = type }, icon, place, look);
    }

    /// <summary>
    /// The parachute and wrap-up hints share a place, and so do the two for towing. Nothing here
    /// keeps a pair from showing together, so the caller has to turn one off when it turns the
    /// other on.
    /// </summary>
    private void AddHints(SceneObject column)
    {
        interactButton = Add(InputType.Interact, interactSprite.Sprite, interactSprite.WordKey, new(60, 430));
        parachuteButton = Add(InputType.Parachute, "parachute", "Open the parachute", new(60, 560));
        wrapUpButton = Add(InputType.WrapUpParachute, "down", "Let go", new(60, 560));
        // It would stand beside him through the whole flight.
        wrapUpButton.HintSeconds = 6;
        jumpInWaterButton = Add(InputType.Jump, "up", "Climb out", new(260, 150, 130));
        bindButton = Add(InputType.AerostatBind, "balloon", "Take in tow", new(540, 150));
        unbindButton = Add(InputType.AerostatUnbind, "balloon", "Stop towing", new(540, 150));

        ShotButton Add(InputType type, string icon, string wordKey, TouchPlace place)
            => ShotButton.AddTo(column, new() { Type = type }, icon, place, KeyLook.Hint, wordKey: wordKey);
    }
}
