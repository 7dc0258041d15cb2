using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Seen while it is not full. It calls for the surface in time.</summary>
public sealed class PlayerBreathSliderDisplay : Component, IPostResolved
{
    private const float ShareForBlinker = 0.3f;

    [Inject] private IPlayerManager playerManager = null!;
    private VitalBar bar = null!;
    private Visitor visitor = null!;
    private Blinker blinker = null!;

    public void PostResolved()
    {
        (bar, visitor, blinker) = (Object.Get<VitalBar>(), Object.Get<Visitor>(), Object.Get<Blinker>());
        playerManager.AddListener<PlayerBreathChangeEvent>(Show, EventContextType.Scene);
    }

    private void Show(PlayerEventParametrs news)
    {
        var breath = news.BreathParameters;
        bar.Share = breath.CurrentBreath / breath.CurrentMaxBreath;
        blinker.Switch(bar.Share <= ShareForBlinker);
        if (bar.Share < 1) visitor.Stay();
        else visitor.Leave();
    }
}
