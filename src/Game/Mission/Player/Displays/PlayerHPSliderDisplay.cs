using Halyard.Engine.Maths;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The health bar, which is always visible. Its length grows with the maximum health.</summary>
public sealed class PlayerHPSliderDisplay : VitalDisplay
{
    /// <summary>Length of the bar by full health, from the bare hero to one with all skills and the best clothes.</summary>
    private static readonly Curve LengthByHealth = Curve.Lines((100, 0.68f), (200, 1));

    protected override void Begin()
    {
        ShowHP(PlayerManager.GetPlayerHP(), PlayerManager.GetPlayerMaxHP());
        Listen<PlayerHPChangeEvent>(news => ShowHP(news.HPParameters.CurrentHP, news.HPParameters.MaxHP));
    }

    private void ShowHP(float health, float most)
    {
        ShowHealth(health / most, isSeen: true);
        Gauge.Length = LengthByHealth.At(most);
    }
}
