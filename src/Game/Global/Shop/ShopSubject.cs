/*
 * Plugs the shop into the game through three overloads of AddTo: one registers its managers, views
 * and cheat, one adds its screens to the tour, and one checks its items in the content audit. The
 * tour steps drive the real view and controller, and the audit reports faults to the catalogue.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Shop.Screen;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Shop;

/// <summary>The shop with its preview.</summary>
internal sealed class ShopSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new ShopManager());
        game.Services.Add(new VehiclePaints());
        game.Services.Add(new ModelPreviewManager());
        game.Services.Add(new ShopPreviewManager());
        ShopView.AddTo(game.Screens);
        ShopPackView.AddTo(game.Canvas);
        game.Cheats.Add(new DiscountCheat());
    }

    public override void AddTo(ScreenTour tour)
    {
        var (view, controller) = (tour.Get<IShopView>(), tour.Get<IShopUIController>());
        // Names come from the enum in lower case, so Melee becomes "shop-melee".
        foreach (var category in ShopShelves.Categories) tour.Add($"shop-{category}".ToLowerInvariant(), () => view.Open([category]), seconds: 0.25);
        tour.Add("shop-locked", () => view.Open("Clothes/Body/Arena_Chemical"));
        tour.Add("shop-borrow", () => view.Open("Vehicle/Moto/Sport"));
        tour.Add("shop-quest", () => view.Open([ShopCategory.Pistols, ShopCategory.Rifle, ShopCategory.QuestPrepare]));
        tour.Add("shop-pack", () =>
        {
            // The shop is opened on the pack first, then the card's own action opens the pack
            // window.
            view.Open("MedKitPack1");
            controller.Perform(ShopAction.MorePack, controller.GetItemInfoView("MedKitPack1"));
        });
    }

    public override void AddTo(ContentAudit audit)
    {
        foreach (var item in audit.Catalogue.Records.OfType<ShopItemInfo>())
        {
            // The pattern also fails for null, so a missing product is reported just like a record
            // of another type.
            if (item is { PurchaseType: PurchaseType.Iap } && audit.Catalogue.Find(item.IapName) is not SingleIAP)
                audit.Catalogue.AddFault(item, $"\"{item}\" is sold for real money, but \"{item.IapName}\" is no product of the store.");
            // ShopTill grants weapon and rounds for a single price, hence the single currency.
            if (item is RangeWeaponInfo { IsConsumableWeapon: true } thrown
                && (audit.Catalogue.Find(thrown.AmmoType.ToString()) as AmmoInfo)?.CurrencyName != item.CurrencyName)
                audit.Catalogue.AddFault(item, $"\"{item}\" is bought together with its ammunition, so both need the same currency.");
        }
    }
}
