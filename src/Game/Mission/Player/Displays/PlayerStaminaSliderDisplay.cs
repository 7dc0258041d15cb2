/*
 * Passes each PlayerStaminaChangeEvent on to ShowReserve as a share of the maximum, with the
 * exhausted flag; it reads no stamina before the first event.
 */
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

public sealed class PlayerStaminaSliderDisplay() : ReserveDisplay(Palette.Amber, shareForBlinker: 0.2f)
{
    protected override void Begin() => Listen<PlayerStaminaChangeEvent>(news =>
    {
        var (stamina, maxStamina, isExhausted) = news.StaminaParameters;
        ShowReserve(stamina / maxStamina, isExhausted);
    });
}
