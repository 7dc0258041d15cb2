/*
 * Redraws the shop's discounts on command, through the IShopManager that is looked up at each
 * call.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Global.Shop;

internal sealed class DiscountCheat() : Cheat("discount", ": the shop draws its discounts anew")
{
    protected override string Do(CommandWords words)
    {
        Find<IShopManager>().ResetDiscount();
        return "";
    }
}
