namespace Halyard.Game.Content;

/// <summary>Short sequences that demonstrate an item.</summary>
public enum ShopTimeLineType
{
    None = 0, Appearance = 1, Dance = 2, ShopElectroglove = 3, ShopJetpack = 4, ShopCyclops = 5, ShopCarBall = 7, ShopGlider = 8,
}
