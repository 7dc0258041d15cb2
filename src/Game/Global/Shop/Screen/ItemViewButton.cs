/*
 * Paints one entry of the item list. Init takes over a card and works out the icon and text of its
 * lower line; Refresh marks the entry as selected; Paint draws from what these two have left. The
 * lower line is settled in Init alone, so a purchase or a new price shows there only after another
 * Init.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop.Cards;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>An entry of the shop's list: picture and name, and below them its price or why it has none.</summary>
public sealed class ItemViewButton : Visual
{
    public const float Height = 109;

    public static readonly Template Template = new("Item", thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, Height);
        thing.AddPushButton();
        thing.Add(new ItemViewButton());
    });

    /// <summary>
    /// Left edge of the name; the icon and text of the lower line are placed from it too.
    /// </summary>
    private const float Words = 136;

    private ShopItemInfoView? card;
    private (string Icon, string Text) state;
    private bool isSelected;

    public PushButton Button => field ??= Object.Get<PushButton>();
    public string ItemName => card?.Name ?? "";

    /// <summary>Whether a quest needs the item.</summary>
    private bool IsWanted => card?.ItemPriority == ShopItemPriority.Critical;

    public void Init(ShopItemInfoView card, ILocalizationManager texts)
    {
        (this.card, Button.Caption, Object.Name) = (card, card.Caption, card.Name);
        // The first match counts, so the order matters. Ownership comes before any lock, and a
        // count before rent or ammunition; a missing level hides the progress of other
        // requirements. Ammunition adds the spare and the loaded rounds, so 3 and 4 give "07". A
        // locked card without requirements goes on to the price.
        state = card switch
        {
            { IsPurchased: true, HasCount: true } => ("check", ShopItemStatView.OutOf(card.Count, card.MaxCount)),
            { IsPurchased: true, RentInfo: not null } => ("clock", texts.Translate("Shop/InUse")),
            { IsPurchased: true, IsEquipped: true, HasQuestRounds: false, Ammo: { } ammo } => ("ammo", $"{ammo.Count + ammo.Loaded:00}"),
            { IsPurchased: true } => ("check", texts.Translate(card.IsEquipped ? "Shop/InUse" : "Yours")),
            { IsSuitableLevel: false } => ("lock", texts.Translate(new("WeaponLevel"), [card.Info.LvlRequired])),
            { IsUnlocked: false, Requirements: [var first, ..] } => ("lock", $"{first.CurrentProgression}/{first.MaxProgression}"),
            { IsIap: true } => ("shop", card.IapPrice),
            _ => (card.Price.Icon, card.Price.Text),
        };
        Repaint();
    }

    /// <summary>
    /// The selected entry is also the entry button, so both change together.
    /// </summary>
    public void Refresh(bool isSelected)
    {
        Set(ref this.isSelected, isSelected);
        Button.IsEntry = isSelected;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (card == null) return;
        // Leaves the lowest 10 of the height free as the gap to the next entry.
        var plate = size - new Vector2(0, 10);
        var ink = paper.ListEntry(plate, Button, isSelected);
        // The ink that comes back depends on the state of the entry; dark ink means a light
        // ground, and the colours below are chosen to suit it.
        bool isLight = ink == Palette.Ink, isLocked = state.Icon == "lock";
        if (isLocked && !isLight) ink = Palette.InkQuiet;

        var picture = new Vector2(70, plate.Y / 2);
        if (card.Tier != WeaponTier.NoneTier) paper.Plate(new(0, 8), new(8, plate.Y - 16), TierPennants.ColourOf(card.Tier), 0);
        if (card.Info is VehicleColorsInfo paint) PaintSwatch(paper, picture, paint.Palette);
        else paper.Icon(card.Icon, picture, IPaper.IsPicture(card.Icon) ? 80 : 60, ink);
        paper.EntryName(card.Caption, new(Words, 30), plate.X - Words - 10, ink, World.Interface);

        // Only an item that could otherwise be bought is checked for money: owned and locked ones
        // show no price here that could be too high.
        bool isTooDear = !card.IsPurchased && !isLocked && !card.IsEnoughCurrencyForBuy;
        var figures = !isTooDear ? ink : isLight ? Palette.RedDeep : Palette.RedLight;
        paper.Icon(state.Icon, new(Words + 13, plate.Y - 22), 26, figures);
        Write(paper, state.Text, Letters.Small, new(Words + 34, plate.Y - 22), figures, room: plate.X - Words - 44);

        // There is room for one badge, so a discount, such as "-20%", goes before the exclamation
        // mark for an offer that ends or an item that a quest needs.
        string promotion = card.HasDiscount ? $"-{card.SavedPercent}%" : card.EndEventDate != "" || IsWanted ? "!" : "";
        if (promotion != "") paper.Badge(new(plate.X - 48, plate.Y - 22), promotion, World.Interface.Letters);
    }

    private static void PaintSwatch(IPaper paper, Vector2 middle, VehiclePalette palette)
    {
        paper.Flag(middle - new Vector2(46, 30), new(96, 60), Of(palette.ColorRedChannel), hem: 2);
        paper.Plate(middle - new Vector2(46, 30), new(22, 60), Of(palette.ColorGreenChannel), 0);

        // Expects channels from 0 to 1 and cuts off the fraction, so 0.5 becomes 127. The fourth
        // component is ignored.
        static Colour Of(Vector4 paint) => new((byte)(paint.X * 255), (byte)(paint.Y * 255), (byte)(paint.Z * 255));
    }
}
