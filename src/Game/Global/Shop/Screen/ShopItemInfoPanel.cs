/*
 * Fills the banner beside the shop's list with all there is to say about the selected item. AddTo
 * builds the labels, bars and one button for each action a single time; Show then rewrites them
 * for a card, hides whatever has nothing to say, and leaves the buttons to ShowButtons. The card,
 * the texts and the input device of the last Show are kept, because a click needs the card and
 * OnFrame repeats Show when the device changes.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Tutorial.Agents;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>The banner with the selected item: description, requirements and buttons.</summary>
public sealed class ShopItemInfoPanel : Component
{
    public const float Width = 520;

    /// <summary>
    /// Holds a button for every value of ShopAction from AddTo on, so ShowButtons can look up any
    /// action without a check.
    /// </summary>
    private readonly Dictionary<ShopAction, PushButton> buttons = [];

    private Label captionText = null!, descriptionText = null!, ratingText = null!, paleText = null!, termsText = null!, lockText = null!;
    private Label keyText = null!, slotsTitle = null!;
    private Rows<ShopItemStatView> bars = null!;
    private Rectangle barsPlace = null!;
    private TierPennants tier = null!;
    private AbilitySlotsRow abilitySlots = null!;
    private ShopItemInfoView? info;
    private ILocalizationManager texts = null!;
    /// <summary>
    /// The device for which the key text was last written; OnFrame compares it with the one in use.
    /// </summary>
    private Device device;

    /// <summary>The first item with a pale part in its bars. Only its card explains it.</summary>
    private string explainedCard = "";

    /// <param name="navigate">Gets the keys that are pressed on its buttons.</param>
    public static ShopItemInfoPanel AddTo(SceneObject screen, Action<ShopAction, ShopItemInfoView> perform, Func<InterfaceKey, bool> navigate)
    {
        var banner = screen.AddBackdrop("ItemInfo", BackdropKind.Banner).Place(Spot.UpperRight, Metrics.Margin, 0, Width, 0).Fit(width: false).Object;
        banner.Add(new Stack { Spacing = 12, Padding = new(36, 44, 36, 64) });
        banner.Add(new Motions()).With("Open", Moves.Unrolled);
        // The initialisers run in the order in which they are written, and each adds its object to
        // the stack, so moving a line here moves that part within the banner.
        var panel = banner.Add(new ShopItemInfoPanel
        {
            captionText = banner.AddLabel("Caption", "", Letters.Figure, Palette.Ink, wraps: true),
            tier = banner.AddGap(TierPennants.Height).Object.Add(new TierPennants()),
            descriptionText = banner.AddLabel("Description", "", Letters.Note, Palette.ClothQuiet, wraps: true),
            ratingText = banner.AddLabel("Rating", "", Letters.Note, Palette.Ink, wraps: true),
            barsPlace = banner.AddColumn("Bars", spacing: 4).Fit(width: false),
            paleText = banner.AddLabel("Pale", "", Letters.Note, Palette.ClothQuiet, wraps: true),
            keyText = banner.AddLabel("AbilityKey", "", Letters.Body, Palette.Ink, wraps: true),
            slotsTitle = banner.AddLabel("SlotsTitle", "Shop/InUse", Letters.Note, Palette.ClothQuiet, wraps: true),
            abilitySlots = banner.AddGap(AbilitySlotsRow.Height).Object.Add(new AbilitySlotsRow()),
            termsText = banner.AddLabel("Terms", "", Letters.Note, Palette.TealDeep, wraps: true),
            lockText = banner.AddLabel("Lock", "", Letters.Lead, Palette.RedDeep, wraps: true),
        });
        // Needs the place of the bars, which exists only once the panel above has been made.
        panel.bars = new(panel.barsPlace.Object, ShopItemStatView.Template);
        var column = banner.AddColumn("Buttons", spacing: 8).Fit(width: false).Object;
        foreach (var action in Enum.GetValues<ShopAction>())
        {
            // The card is read at the click and not now, so one button serves every item. It is
            // not null then, because the panel hides itself and its buttons while there is no
            // card.
            var button = column.AddButton(action.ToString(), "", () => perform(action, panel.info!), isOnCloth: true);
            button.Object.Add(new ClickTutorialAgent($"Shop/{action}"));
            button.Area.Size = new(0, 56);
            button.Navigate = navigate;
            panel.buttons.Add(action, button);
        }
        return panel;
    }

    /// <param name="card">None hides the panel.</param>
    public void Show(ShopItemInfoView? card, ILocalizationManager texts)
    {
        (info, this.texts, device) = (card, texts, World.Input.LastDevice);
        // Without a card the old texts stay in the labels, unseen, until the next Show replaces
        // them.
        Object.IsActive = card != null;
        if (card == null) return;
        string Say(string key, params object?[] values) => texts.Translate(new LocalizationManager.String(key, values));

        captionText.Text = card.Caption;
        tier.Show(card.Tier);
        Write(descriptionText, card.Descr);
        // A difference says nothing without the name of the other gun.
        bool isCompared = card.ComparedWith != "";
        // The first line is the rating with its difference, the second names the other gun. A card
        // without a rating leaves the first out, and one without a comparison the second.
        Write(ratingText, card.WeaponPower > 0 ? Say("Shop/Rating", card.WeaponPower) + (isCompared ? Signed(card.DeltaWeaponPower) : "") : "",
            isCompared ? Say("Shop/Compared", card.ComparedWith) : "");

        // A stat of zero still gets a bar if the compared item has some of it, since that shows
        // what would be lost.
        var faces = card.Stats.Where(stat => stat.Value != 0 || stat.Compared > 0).Select(ShopItemStatView.Of).ToList();
        // A count goes before ammunition, so an item never gets both bars.
        if (card.HasCount) faces.Add(ShopItemStatView.Of("parcel", Say("Yours"), card.Count, card.MaxCount));
        else if (card is { IsPurchased: true, HasQuestRounds: false, Ammo: { } ammo })
            faces.Add(ShopItemStatView.Of("ammo", Say("Shop/Spare", ammo.Loaded), ammo.Count, ammo.Max));
        if (card.RentInfo is { ShowBar: true } rent) faces.Add(new("clock", rent.RentTimeLeftText, "", rent.RentTimePercentLeft));
        // Requirements matter only until the purchase; an owned item lists none.
        foreach (var need in card.IsPurchased ? [] : card.Requirements)
        {
            // Progress is capped at its goal, so 7 of 5 shows as 5 of 5. Unfulfilled needs get the
            // lock and are marked as lacking.
            faces.Add(ShopItemStatView.Of(need.IsFulfilled ? "check" : "lock", need.ShortDescription,
                Math.Min(need.CurrentProgression, need.MaxProgression),
                need.MaxProgression) with { IsLacking = !need.IsFulfilled });
        }
        bars.Show(faces, (bar, face, _) => bar.Shown = face);
        barsPlace.Object.IsActive = faces.Count > 0;
        // The pale part stands for what an upgrade adds beyond the present value. The name of the
        // first such card is kept, so the explanation comes back whenever that card is shown
        // again, but on no other.
        bool hasPale = card.Stats.Any(stat => stat.Upgraded > stat.Value);
        if (hasPale && explainedCard == "") explainedCard = card.Name;
        Write(paleText, hasPale && explainedCard == card.Name ? Say("Shop/Pale") : "");
        var ability = card.Info as AbilityInfo;
        abilitySlots.Show(ability);
        slotsTitle.Object.IsActive = ability != null;
        // An active ability gets no key text on a touch device, where there is no key to name.
        bool isForFinger = ability?.IsActiveAbility == true && device == Device.Touch;
        // A passive ability says that it works alone. An active one names its key: a kick has its
        // own, the others go by slot, and as slots count from 0, slot 2 gives "Key/Ability3".
        Write(keyText, ability == null || isForFinger ? "" : !ability.IsActiveAbility ? Say("Shop/AbilityAlone")
            : Say("Shop/AbilityKey", new LocalizationManager.String(ability.IsKick ? "Key/Kick" : $"Key/Ability{ability.AbilitySlot + 1}")));

        // Each term gives an empty string if it does not apply, and Write drops those, so the
        // order here is the order of the lines. Refills come first, since they are spread into the
        // same list.
        Write(termsText, [.. card.Refills, card.Info is AmmunitionBoxInfo ? Say("Box opens by itself") : "",
            card.Replaces == "" ? "" : Say("Shop/Replaces", card.Replaces),
            card is { IsPurchased: true, HasQuestRounds: true } ? Say("Shop/QuestRounds") : "", card.IsOverfull ? Say("Shop/Full", card.MaxCount) : "",
            card.RentInfo?.RentTimeText ?? "", card.HasDiscount ? Say("Shop/Was", card.FullPrice.Text) : "",
            card.EndEventDate != "" ? Say("Shop/Until", card.EndEventDate) : "",
            card is { IsPurchased: true, CanOrder: false, DeliveredAway: { } away } ? Say("Shop/Delivered", Say("Metres", MathF.Round(away))) : "",
            card is { IsPurchased: false, OrderPrice: { } order } ? Say("Shop/EachDelivery", order.Text) : ""]);
        // Both lines can appear together: the level that is missing, left out once the item is
        // owned, and the first requirement not yet fulfilled.
        Write(lockText, card.IsPurchased || card.IsSuitableLevel ? "" : Say("Shop/FromLevel", card.Info.LvlRequired),
            card.IsUnlocked ? "" : card.Requirements.First(need => !need.IsFulfilled).FullDescription);
        ShowButtons(card, texts);
    }

    /// <returns>False if none of them can be pressed.</returns>
    public bool FocusFirstButton()
    {
        // Takes the first button that the focus says it can hold. If there is none, the focus
        // stays where it was and the caller learns of it from the result.
        var first = buttons.Values.FirstOrDefault(World.Interface.Focus.CanHold);
        first?.TakeFocus();
        return first != null;
    }

    /// <summary>
    /// Show stores the new device, so a change leads to one rewrite and not to one in each frame.
    /// </summary>
    protected override void OnFrame()
    {
        // It names a key of the device in use.
        if (info?.Info is AbilityInfo && device != World.Input.LastDevice) Show(info, texts);
    }

    private void ShowButtons(ShopItemInfoView card, ILocalizationManager texts)
    {
        var choices = ShopActions.Of(card).ToList();
        // The first choice that is enabled becomes the main one, so the order in which ShopActions
        // gives them decides which button stands out.
        var main = choices.Find(choice => choice.IsEnabled).Action;
        // Buttons are kept and only hidden when the card does not offer their action.
        foreach (var (action, button) in buttons) button.Object.IsActive = choices.Exists(choice => choice.Action == action);
        foreach (var choice in choices)
        {
            var button = buttons[choice.Action];
            (button.Caption, button.IsInteractable) = (texts.Translate(new(choice.TextKey), [choice.Argument]), choice.IsEnabled);
            var look = button.Object.Get<ButtonLook>();
            (look.Price, look.PriceIcon) = (choice.Price?.Text ?? "", choice.Price?.Icon ?? "");
            // A purchase in the app is not held against the player's own currency, so it is never
            // marked as too dear.
            look.IsTooDear = choice.Action != ShopAction.BuyInApp && choice.Price is { } price && !card.CanPay(price);
            // A price in video coins that the player cannot pay leads nowhere while there is no
            // advert to watch, so its button stays plain even as the main choice. Other prices
            // that are too dear keep their weight.
            bool isVain = look.IsTooDear && choice.Price?.Currency == CurrencyInfo.VideoCoins && !card.HasAdvert;
            look.Weight = choice.Action == main && !isVain ? Weight.Main : Weight.Plain;
        }
    }

    /// <summary>
    /// A negative number brings its own minus, so only the plus is written out: 5 gives "+5" and -5
    /// gives "-5", while 0 adds nothing to the rating.
    /// </summary>
    private static string Signed(int difference) => difference switch
    {
        > 0 => $" <color=#0A7769>+{difference}</color>",
        < 0 => $" <color=#C42820>{difference}</color>",
        _ => "",
    };

    /// <summary>Writes the texts that are not empty, one on each line; without any, the label takes no room.</summary>
    private static void Write(Label label, params string[] lines)
    {
        label.Text = string.Join('\n', lines.Where(line => line != ""));
        // Judged by the joined text, so a label hidden for one card comes back as soon as another
        // has a line for it.
        label.Object.IsActive = label.Text != "";
    }
}
