/*
 * Reads the armour once at the start, so that the bar is right before the first event, and then
 * follows PlayerArmorChangeEvent. The maximum is asked for anew each time.
 */
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The armour bar, shown while he has any.</summary>
public sealed class PlayerArmorSliderDisplay : VitalDisplay
{
    protected override void Begin()
    {
        Gauge.Colour = Palette.Blue;
        ShowArmor(PlayerManager.GetPlayerArmor());
        Listen<PlayerArmorChangeEvent>(news => ShowArmor(news.ArmorParameters.CurrentArmor));
    }

    private void ShowArmor(float armor) => Show(armor / PlayerManager.GetPlayerMaxArmor(), isSeen: armor > 0);
}
