using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Updates the <see cref="VitalGauge"/> on its object, be that a bar or a ring.</summary>
public abstract class VitalDisplay : Component, IPostResolved
{
    /// <summary>Share of health below which the hero is warned.</summary>
    public const float LowShare = 0.3f;

    [Inject] private IPlayerManager playerManager = null!;

    private Visitor visitor = null!;

    protected IPlayerManager PlayerManager => playerManager;

    protected VitalGauge Gauge { get; private set; } = null!;

    public void PostResolved()
    {
        (Gauge, visitor) = (Object.Get<VitalGauge>(), Object.Get<Visitor>());
        Begin();
    }

    /// <summary>Shows what is, and listens for what comes.</summary>
    protected abstract void Begin();

    protected void Listen<T>(Action<PlayerEventParameters> show) where T : PlayerEvent => playerManager.AddListener<T>(show, EventContextType.Scene);

    protected void Show(float share, bool isSeen)
    {
        Gauge.Share = share;
        if (isSeen) visitor.Stay();
        else visitor.Leave();
    }

    /// <summary>Shows a share of health; the colour of cloth means that all is well.</summary>
    protected void ShowHealth(float share, bool isSeen)
    {
        Show(share, isSeen);
        Gauge.Colour = share < LowShare ? Palette.Red : Palette.Cloth;
    }
}
