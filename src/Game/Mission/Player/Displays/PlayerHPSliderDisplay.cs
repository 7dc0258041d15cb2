using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Health is always to be seen.</summary>
public sealed class PlayerHPSliderDisplay : Component, IPostResolved
{
    private const float LowShare = 0.3f;

    [Inject] private IPlayerManager playerManager = null!;
    private VitalBar bar = null!;

    public void PostResolved()
    {
        bar = Object.Get<VitalBar>();
        Show(playerManager.GetPlayerHP(), playerManager.GetPlayerMaxHP());
        playerManager.AddListener<PlayerHPChangeEvent>(news => Show(news.HPParametrs.CurrentHP, news.HPParametrs.MaxHP), EventContextType.Scene);
    }

    private void Show(float health, float maxHealth)
    {
        bar.Share = health / maxHealth;
        bar.Colour = bar.Share < LowShare ? Palette.Red : Palette.Cloth;
    }
}
