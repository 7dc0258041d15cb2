using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The health of what the hero drives, once it has been damaged.</summary>
public sealed class PlayerCarHPSliderDisplay : Component, IPostResolved
{
    private const float LowShare = 0.3f;

    [Inject] private IPlayerManager playerManager = null!;
    private VitalBar bar = null!;
    private Visitor visitor = null!;

    public void PostResolved()
    {
        (bar, visitor) = (Object.Get<VitalBar>(), Object.Get<Visitor>());
        playerManager.AddListener<PlayerInteractVehicleEvent>(Show, EventContextType.Scene);
    }

    private void Show(PlayerEventParametrs news)
    {
        var vehicle = news.VehicleInteractionParameters;
        if (vehicle.MaxVehicleHP > 0) bar.Share = vehicle.CurrentVehicleHP / vehicle.MaxVehicleHP;
        bar.Colour = bar.Share < LowShare ? Palette.Red : Palette.Cloth;
        if (vehicle.IsInCar && bar.Share < 1) visitor.Stay();
        else visitor.Leave();
    }
}
