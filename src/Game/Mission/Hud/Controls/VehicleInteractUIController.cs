using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Views;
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

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IActivityOfferPanel activityOfferPanel = null!;
    [Inject] protected IPlayerWeaponManager PlayerWeaponManager = null!;

    private bool wishedInteractButtonStatus = true, currentInteractButtonStatus;
    private double lastInteractButtonChange = double.NegativeInfinity;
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
        => gameConditionManager.IsInteractButtonAllowed() && activityOfferPanel.Shown == null && Clock.Now - lastInteractButtonChange >= CooldownSeconds;

    public abstract IVehicleInteractView GetView();

    public virtual void PostResolved() => inputManager.SubscribeToInputEvent(InputType.Interact, value =>
    {
        if (value > 0 && IsOpened && currentInteractButtonStatus) InteractButtonCooldown();
    }, callWithLastInput: false);

    public virtual bool IsClosed(InputType type) => type == InputType.Interact && IsOpened && !IsInteractAllowed;

    public void InteractButtonCooldown()
    {
        lastInteractButtonChange = Clock.Now;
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

    protected override void OnFrame() => UpdateInteractButton();

    protected void UpdateInteractButton() => ShowInteractButton(wishedInteractButtonStatus && IsInteractAllowed);

    private void ShowInteractButton(bool isShown)
    {
        if (isShown == currentInteractButtonStatus) return;
        currentInteractButtonStatus = isShown;
        GetView().ToggleInteractButton(isShown);
    }
}
