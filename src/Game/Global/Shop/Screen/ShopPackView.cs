/*
 * Shows the rewards of a pack on a banner and offers to buy it. AddTo builds the banner once and
 * hands its labels, rows and button to the view, and OpenWithParameters fills them again for each
 * card before it opens. The purchase itself is the caller's: its action is kept until the buy
 * button is clicked. In a pack already owned, rewards with a card of their own lead back to the
 * shop screen.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>The pop-up with the contents of a pack.</summary>
public interface IShopPackView : IView
{
    void OpenWithParameters(ShopItemInfoView card, Action buyAction);
}

public sealed class ShopPackView : BannerView, IShopPackView
{
    private static readonly Template RewardTemplate = new("Reward", thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, ItemViewButton.Height);
        thing.Add(new PushButton());
        thing.Add(new ItemView());
    });

    [Inject] private IShopView shopView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private Label title = null!, purchaseFlag = null!;
    private Rows<ItemView> rewards = null!;
    private PushButton buyButton = null!;
    private Action? buy;

    /// <summary>
    /// The only place that sets the labels, rows and button, so a view has to be made here before
    /// it can be opened.
    /// </summary>
    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("ShopPack");
        var view = cover.Add(new ShopPackView());
        view.title = banner.AddLabel("Title", "", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        view.rewards = new(banner.AddColumn("Rewards").Fit(width: false).Object, RewardTemplate);
        view.purchaseFlag = banner.AddLabel("Purchased", "Yours", Letters.Lead, Palette.TealDeep, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddAnswers();
        answers.AddButton("Leave", "Back", view.Close, isOnCloth: true).Area.Size = new(220, Metrics.ButtonHeight);
        view.buyButton = answers.AddButton("BuyPack", "BUY", view.BuyClick, Weight.Main, isOnCloth: true);
        view.buyButton.Area.Size = new(360, Metrics.ButtonHeight);
        cover.Add(new FocusScope { First = view.buyButton });
    }

    /// <summary>
    /// Expects a card that has a Pack, since its rewards are read without a check.
    /// </summary>
    public void OpenWithParameters(ShopItemInfoView card, Action buyAction)
    {
        (buy, title.Text) = (buyAction, card.Caption);
        List<RewardItem> lines = [];
        storageManager.GetUIRewardItems(card.Pack!.Rewards, lines);
        rewards.Show(lines, (row, line, _) =>
        {
            // Once he has them, each reward that the shop deals in leads to its own card.
            bool hasCard = databaseManager.GetInfo<IInfo>(line.ItemName) is ClothesInfo or SupportItemInfo or ItemInfo or WeaponInfo or VehicleInfo;
            // Without an action the row is shown but cannot be pressed, see ItemView.Init.
            row.Init(line, card.IsPurchased && hasCard ? () => OpenSelectedItemInShop(line.ItemName) : null);
        });
        purchaseFlag.Object.IsActive = card.IsPurchased;
        // A pack that is neither owned nor ready shows neither the flag nor this button.
        buyButton.Object.IsActive = card is { IsPurchased: false, IsReady: true };
        var look = buyButton.Object.Get<ButtonLook>();
        (look.Price, look.PriceIcon) = card.IsIap ? (card.IapPrice, "shop") : (card.Price.Text, card.Price.Icon);
        // The scope is reused from card to card, so what it held last is dropped before opening.
        Object.Get<FocusScope>().Last = null;
        Open();
    }

    private void BuyClick()
    {
        // Closes first, so that whatever the action opens comes after this pop-up has gone.
        Close();
        buy?.Invoke();
    }

    private void OpenSelectedItemInShop(string itemName)
    {
        Close();
        shopView.Open(itemName);
    }

    /// <summary>One reward: picture, title and amount.</summary>
    private sealed class ItemView : Visual
    {
        private RewardItem? line;

        /// <summary>
        /// Looked up on first use, as the template puts the button on the same object.
        /// </summary>
        private PushButton Button => field ??= Object.Get<PushButton>();

        public void Init(RewardItem reward, Action? click)
        {
            (Button.Caption, Button.IsInteractable) = (reward.LocalizedTitle, click != null);
            Button.SetClick(click);
            Set(ref line, reward);
        }

        public override void Paint(IPaper paper, Vector2 size)
        {
            if (line == null) return;
            var plate = size - new Vector2(0, 10);
            var ink = paper.ListEntry(plate, Button, isSelected: false);
            paper.Prize(line.Icon, new(80, plate.Y / 2), 56);
            float amount = Write(paper, "x" + VelmorUtils.FormatNumber(line.Amount), Letters.Figure, new(plate.X - 28, plate.Y / 2), ink,
                TextAlign.End);
            // The title starts at 160 and stops 20 before the amount. On a plate 600 wide with an
            // amount of 60, the amount starts at 512 and the title has 332 of room, up to 492.
            Write(paper, line.LocalizedTitle, Letters.Lead, new(160, plate.Y / 2), ink, room: plate.X - 208 - amount);
        }
    }
}
