using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Rewards.PopUp;

public static class PrizePainting
{
    /// <summary>Draws the picture of an item, or the icon of a currency in its colour.</summary>
    public static void Prize(this IPaper paper, string icon, Vector2 middle, float size, bool isOnCloth = false, float hem = 0)
    {
        var colour = icon switch
        {
            "money" => Palette.Amber,
            "gem" => Palette.Teal,
            _ => isOnCloth && hem == 0 ? Palette.Ink : Palette.Cloth,
        };

        // Pictures have a margin of their own, which signs lack.
        if (icon.Length > 0) paper.Icon(icon, middle, IPaper.IsPicture(icon) ? size * 1.5f : size, colour, hem);
    }
}
