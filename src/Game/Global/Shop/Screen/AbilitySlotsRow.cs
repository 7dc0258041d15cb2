/*
 * Paints the six ability slots in a row, with the icons of the abilities equipped in them. Show
 * takes a fresh copy of the equipped abilities from the slots manager and asks for a repaint;
 * Paint reads only that copy, so a change of equipment appears with the next Show.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>The hero's ability slots. The slot that the selected ability takes is highlighted.</summary>
public sealed class AbilitySlotsRow : Visual, IBean
{
    public const float Height = 64;

    private const int Slots = 6;

    private readonly Dictionary<AbilityInfo, int> equippedAbilities = [];

    [Inject] private ISlotsManager slotsManager = null!;

    private int chosenSlot;

    /// <param name="ability">None hides the row.</param>
    public void Show(AbilityInfo? ability)
    {
        Object.IsActive = ability != null;
        if (ability == null) return;
        chosenSlot = ability.AbilitySlot;
        equippedAbilities.Clear();
        slotsManager.GetAllEquippedAbilities(equippedAbilities);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // Spreads the slots so that the last ends at the right edge: a width of 464 gives steps of
        // 80 and plates from 0 to 400, each 64 wide.
        float step = (size.X - Height) / (Slots - 1);
        for (int slot = 0; slot < Slots; slot++)
        {
            var (ground, ink) = slot == chosenSlot ? (Palette.Ink, Palette.Cloth) : (Palette.ClothFolded, Palette.Ink);
            var middle = new Vector2(slot * step + Height / 2, Height / 2);
            paper.Plate(new(slot * step, 0), new(Height), ground);
            // Without an ability in this slot the search gives a default entry, whose key is null,
            // and the plate stays empty.
            if (equippedAbilities.FirstOrDefault(entry => entry.Value == slot).Key is { } ability) paper.Icon(ability.AbilityButtonSprite, middle, 40, ink);
        }
    }
}
