using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Seen while it is not full.</summary>
public sealed class PlayerStaminaSliderDisplay : Component, IPostResolved
{
    private const float StaminaProcentForBlinker = 0.2f;

    [Inject] private IPlayerManager playerManager = null!;
    private VitalBar bar = null!;
    private Visitor visitor = null!;
    private Blinker blinker = null!;

    public void PostResolved()
    {
        (bar, visitor, blinker) = (Object.Get<VitalBar>(), Object.Get<Visitor>(), Object.Get<Blinker>());
        playerManager.AddListener<PlayerStaminaChangeEvent>(Show, EventContextType.Scene);
    }

    private void Show(PlayerEventParametrs news)
    {
        var (stamina, maxStamina, isExhausted) = news.StaminaParametrs;
        bar.Share = stamina / maxStamina;
        blinker.Switch(isExhausted || stamina <= maxStamina * StaminaProcentForBlinker);
        if (stamina < maxStamina) visitor.Stay();
        else visitor.Leave();
    }
}
