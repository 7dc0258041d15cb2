using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The health bar of the hero's vehicle, shown once it has been damaged.</summary>
public sealed class PlayerCarHPSliderDisplay : VitalDisplay
{
    protected override void Begin() => Listen<PlayerInteractVehicleEvent>(news =>
    {
        var (health, maxHealth, isInCar) = news.VehicleInteractionParameters;
        ShowHealth(maxHealth > 0 ? health / maxHealth : Gauge.Share, isSeen: isInCar && health < maxHealth);
    });
}
