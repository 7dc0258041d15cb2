using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.GameConditions;

namespace Halyard.Game.Mission.Equipment.Selector;

/// <summary>Distinguishes a tap on the weapons key, which selects the next weapon, from holding it, which opens the selector.</summary>
[Singleton]
public sealed class WeaponsKey : Component, IPostResolved
{
    public const double HoldSeconds = 0.3;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IWeaponSelectorView selectorView = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    private double? pressedAt;

    public void PostResolved() => inputManager.SubscribeToInputEvent(InputType.Weapons, Changed, false);

    protected override void OnFrame()
    {
        if (!(Clock.UnscaledNow - pressedAt >= HoldSeconds)) return;
        pressedAt = null;
        if (gameConditionManager.IsPlayerAlive()) selectorView.Open();
    }

    private void Changed(float value)
    {
        // A pause lets go of all keys, which is no tap.
        bool isTap = value == 0 && pressedAt != null && Clock.Scale > 0;
        pressedAt = value == 1 ? Clock.UnscaledNow : null;
        if (!isTap) return;
        inputManager.RaiseInputEvent(InputType.ChangeWeapon, 1);
        inputManager.RaiseInputEvent(InputType.ChangeWeapon, 0);
    }
}
