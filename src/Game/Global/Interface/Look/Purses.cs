using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Menu;

namespace Halyard.Game.Global.Interface.Look;

public static class Purses
{
    /// <summary>Adds the player's count of a currency, kept up to date, for a screen of the menu.</summary>
    public static SceneObject AddPurse(this SceneObject line, string currency)
    {
        var purse = line.AddArea(currency).Fit(height: false).Object;
        purse.Add(currency == CurrencyInfo.Gems ? new Purse { Icon = "gem", Colour = Palette.Teal } : new Purse { Icon = "money", Colour = Palette.Amber });
        purse.Add(new AmountDisplay { Type = currency, IsGlobalContext = true });
        return purse;
    }
}
