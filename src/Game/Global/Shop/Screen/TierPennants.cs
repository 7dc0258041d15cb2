/*
 * Paints a fixed row of pennants, one for each tier, filled up to the tier shown. Show sets the
 * tier of a view of its own, while the static Paint draws the same row at any place on another
 * view's paper.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>Shows a weapon's tier as a row of pennants.</summary>
public sealed class TierPennants : Visual
{
    public const float Height = 22;

    /// <summary>
    /// Step exceeds Side by the gap of 6, so six pennants take 5 * 28 + 22 = 162.
    /// </summary>
    private const float Step = 28, Side = 22;

    private static readonly (WeaponTier Tier, Colour Colour)[] Tiers =
    [
        (WeaponTier.T1, Palette.InkQuiet), (WeaponTier.T2, Palette.Teal), (WeaponTier.T3, Palette.Blue), (WeaponTier.T4, new(0x9B, 0x5D, 0xE5)),
        (WeaponTier.T5, new(0xF0, 0x7F, 0x13)), (WeaponTier.T6, Palette.Red),
    ];

    private WeaponTier shown;

    /// <summary>Width of the whole row.</summary>
    public static float Width => (Tiers.Length - 1) * Step + Side;

    public static Colour ColourOf(WeaponTier tier) => Array.Find(Tiers, entry => entry.Tier == tier).Colour;

    /// <summary>Shows a tier. Without one the row takes no room.</summary>
    public void Show(WeaponTier tier)
    {
        Object.IsActive = tier != WeaponTier.NoneTier;
        Set(ref shown, tier);
    }

    public override void Paint(IPaper paper, Vector2 size) => Paint(paper, Vector2.Zero, shown);

    public static void Paint(IPaper paper, Vector2 at, WeaponTier tier)
    {
        for (int i = 0; i < Tiers.Length; i++)
        {
            var corner = at + new Vector2(i * Step, 0);
            // Reached pennants all take the colour of the shown tier: T3 gives three blue ones.
            // The comparison needs the tiers' enum values to rise with rank.
            paper.Fill([corner, corner + new Vector2(Side, 0), corner + new Vector2(Side / 2, Height)],
                Tiers[i].Tier <= tier ? ColourOf(tier) : Palette.ClothFolded);
        }
    }
}
