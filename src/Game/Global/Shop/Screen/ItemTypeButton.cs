/*
 * Makes and paints one category tab: an icon, a flag behind it while the tab is focused or open,
 * and a percent badge for discounts. AddTo puts the push button on the object first, then this
 * visual, which looks that button up when it is first needed and keeps it.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>The tab of a category, with a mark for discounts.</summary>
public sealed class ItemTypeButton : Visual
{
    private const float Height = 61;

    public required ShopCategory Category { get; init; }
    /// <summary>
    /// Opening a tab also makes its button the entry, so the two cannot drift apart.
    /// </summary>
    public bool IsOpen
    {
        get;
        set
        {
            Set(ref field, value);
            Button.IsEntry = value;
        }
    }

    public bool HasDiscount { get; set => Set(ref field, value); }
    public PushButton Button => field ??= Object.Get<PushButton>();

    public static ItemTypeButton AddTo(SceneObject parent, ShopCategory category, Action click)
    {
        var tab = parent.AddGap(Height).Object;
        tab.Name = category.ToString();
        tab.AddPushButton(click);
        return tab.Add(new ItemTypeButton { Category = category });
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        bool flies = Button.IsFocused;
        // Focus wins over being open, so a focused open tab is amber. The flag reaches 8 past the
        // right edge.
        if (flies || IsOpen) paper.Flag(new(0, 2), new(size.X + 8, size.Y - 4), flies ? Palette.Amber : Palette.Cloth);
        paper.Icon(ShopShelves.IconOf(Category), new(48, size.Y / 2), 42, flies || IsOpen ? Palette.Ink : Palette.Cloth);
        if (!HasDiscount) return;
        paper.Plate(new(70, 3), new(30, 26), Palette.RedDeep, 6);
        paper.Text("%", Letters.Note, new(85, 16), Palette.Cloth, TextAlign.Centre);
    }
}
