using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>
/// The base of the controllers of all control panels. It decides when the interact button is visible, and blocks the key whenever the button could
/// not be pressed.
/// </summary>
public abstract class VehicleInteractUIController : BaseUIController, IVehicleInteractUIController, IInputGate, IPostResolved
{
    private const float CooldownSeconds = 1;

    /// <summary>Seconds after a press that counted in which another one is mere impatience. A later one waits for the end of the cooldown.</summary>
    private const float ImpatientSeconds = 0.5f;

    private const float RefusalSeconds = 3;

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IActivityOfferPanel activityOfferPanel = null!;
    [Inject] private INotification notification = null!;
    [Inject] protected IPlayerWeaponManager PlayerWeaponManager = null!;

    private bool wishedInteractButtonStatus = true, currentInteractButtonStatus;
    private double lastInteractButtonChange = double.NegativeInfinity, lastPress = double.NegativeInfinity;
    private bool wasPressedEarly;
    private InteractButtonType currentInteractButtonType;

    public IReadOnlyList<InteractSprite> InteractButtonSprites { get; init; } =
    [
        new(InteractButtonType.None, "exit", "Get out"),
        new(InteractButtonType.Car, "car", "Get in"),
        new(InteractButtonType.SkateBoard, "skateboard", "Skate"),
        new(InteractButtonType.TransformerToCar, "car", "Change form"),
        new(InteractButtonType.TransformerToRobot, "robot", "Change form"),
        new(InteractButtonType.TransformToMonster, "fist", "Change form"),
        new(InteractButtonType.TransformToHuman, "friend", "Change form"),
    ];

    private bool IsInteractAllowed
        => gameConditionManager.IsInteractButtonAllowed() && activityOfferPanel.Shown == null && SinceChange >= CooldownSeconds;

    private bool IsKeyPressed => World.Input.Bindings.Find(nameof(InputType.Interact))?.WasPressed(World.Input) == true;

    private double SinceChange => Clock.Now - lastInteractButtonChange;

    public abstract IVehicleInteractView GetView();

    public virtual void PostResolved() => inputManager.SubscribeToInputEvent(InputType.Interact, value =>
    {
        if (value > 0) lastPress = Clock.Now;
        if (value > 0 && IsOpened && currentInteractButtonStatus) InteractButtonCooldown();
    }, callWithLastInput: false);

    public virtual bool IsClosed(InputType type) => type == InputType.Interact && IsOpened && !IsInteractAllowed;

    public void InteractButtonCooldown()
    {
        (lastInteractButtonChange, wasPressedEarly) = (Clock.Now, false);
        ShowInteractButton(false);
    }

    public void ToggleInteractButton(bool status) => wishedInteractButtonStatus = status;

    public void ChangeInteractButtonType(InteractButtonType newType)
    {
        if (newType == currentInteractButtonType) return;

        foreach (var sprite in InteractButtonSprites)
        {
            if (sprite.InteractButtonType != newType) continue;
            GetView().SetInteractButtonSprite(sprite);
            currentInteractButtonType = newType;
            return;
        }
        throw new ArgumentException($"Sprite for interact button with type '{newType}' not assigned.", nameof(newType));
    }

    /// <summary>Cooldown of a slot from 0 to 1, which is ready; 0 for an empty slot.</summary>
    public float GetSlotCooldown(ShotSlot slot) => PlayerWeaponManager.GetEquippedWeaponControl(slot)?.Cooldown() ?? 0;

    protected override void OnFrame()
    {
        UpdateInteractButton();
        if (!IsOpened) wasPressedEarly = false;
        else if (Clock.Delta > 0 && gameConditionManager.IsInteractButtonAllowed()) RememberPress();
        else if (Clock.Delta > 0 && IsKeyPressed) TellOfTask();
    }

    protected void UpdateInteractButton() => ShowInteractButton(wishedInteractButtonStatus && IsInteractAllowed);

    /// <summary>Answers a key that the running quest has locked.</summary>
    /// <param name="key">What the notice says.</param>
    /// <param name="values">The values in that text.</param>
    protected void TellOfTask(string key = "TaskFirst", params object[] values)
        => notification.CreateNotification(SituationType.TaskFirst, key, values, RefusalSeconds);

    /// <summary>Repeats a press that came before the button was back, or the key would seem to be broken.</summary>
    private void RememberPress()
    {
        if (SinceChange < CooldownSeconds && Clock.Now - lastPress >= ImpatientSeconds) wasPressedEarly |= IsKeyPressed;
        if (!wasPressedEarly || SinceChange < CooldownSeconds) return;
        wasPressedEarly = false;
        // In a fight the key works though its button is hidden.
        if (!IsInteractAllowed) return;
        inputManager.RaiseLogicalInputEvent(InputType.Interact, true);
        inputManager.RaiseLogicalInputEvent(InputType.Interact, false);
    }

    private void ShowInteractButton(bool isShown)
    {
        if (isShown == currentInteractButtonStatus) return;
        currentInteractButtonStatus = isShown;
        GetView().ToggleInteractButton(isShown);
    }
}
