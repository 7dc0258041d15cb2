using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Health is always to be seen.</summary>
public sealed class PlayerHPSliderDisplay : VitalDisplay
{
    protected override void Begin()
    {
        ShowHealth(PlayerManager.GetPlayerHP() / PlayerManager.GetPlayerMaxHP(), isSeen: true);
        Listen<PlayerHPChangeEvent>(news => ShowHealth(news.HPParametrs.CurrentHP / news.HPParametrs.MaxHP, isSeen: true));
    }
}
