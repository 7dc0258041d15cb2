/*
 * Lists the symbols of the slot machine and draws any of them as a coloured icon, for the reels'
 * painter or a menu tile alike.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Slots;

public enum Slot { Diamond = 0, Cherry = 1, Seven = 2, Lemon = 3, Horseshoe = 4, Heart = 5 }

public static class SlotPainting
{
    /// <summary>Draws the symbol of a reel.</summary>
    public static void Symbol(this IPaper paper, Slot slot, Vector2 middle, float size)
    {
        // Heart has no case of its own and takes the last one, as would an undefined value.
        var (icon, colour) = slot switch
        {
            Slot.Diamond => ("gem", Palette.Teal),
            // The saloon's machines are called Three Plums.
            Slot.Cherry => ("plum", Palette.InkRaised),
            Slot.Seven => ("seven", Palette.Blue),
            Slot.Lemon => ("lemon", Palette.Amber),
            Slot.Horseshoe => ("horseshoe", Palette.Ink),
            _ => ("health", Palette.Red),
        };
        paper.Icon(icon, middle, size, colour);
        // An icon has one colour, so the leaf is a second icon, such as plumleaf, laid over the
        // fruit at the same place and size.
        if (slot is Slot.Cherry or Slot.Lemon) paper.Icon(icon + "leaf", middle, size, Palette.TealDeep);
    }
}
