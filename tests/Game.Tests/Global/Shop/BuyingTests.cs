/*
 * Plays purchases through the shop's screens and its controller, and checks what is paid,
 * received, equipped and counted. Each test makes a Customer of its own, sets level and balances
 * with Have, opens an item with LookAt and then presses buttons by name. Where a screen must not
 * be what prevents a purchase, the test calls Controller.Buy directly. Expected sums rest on the
 * starting purse of 1500 and on the catalogue's prices, so a change to either moves many of these
 * numbers.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;
using Halyard.Game.Mission.Offers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Tests.Global.Shop;

public sealed class BuyingTests
{
    private const string Doorbell = Customer.Doorbell, Tin = Customer.Tin, Conker = "Weapon/Throw/Grenade";

    [Fact]
    public void A_gun_that_lacks_money_is_bought_through_the_exchange_without_a_second_question_and_is_kept()
    {
        // The folder outlives the first customer, so that the second one starts from what was
        // saved. It is deleted only after both are disposed.
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (var first = new Customer(folder))
        {
            first.LookAt(Doorbell);
            first.Press("Buy");
            Assert.True(first.Game.Get<IExchangeView>().IsActive());
            // One press too many spends nothing.
            first.Game.Press(Button.PadA);
            // Straight after the exchange opens, PadA closes it without buying. That is why the
            // second attempt moves to the right before it presses.
            Assert.Equal((false, 0), (first.Game.Get<IExchangeView>().IsActive(), first.Count(Doorbell)));
            first.Press("Buy");
            first.Game.Press(Button.PadRight);
            first.Game.Press(Button.PadA);
            // Accepting the exchange also completes the purchase, so neither the exchange nor a
            // yes-or-no dialog may be left open.
            Assert.False(first.Game.Get<IExchangeView>().IsActive() || first.Game.Get<IYesNoView>().IsActive());
            Check(first);
            Assert.Equal(1, first.Game.Get<IGameStatisticsManager>().GetRate(GameStatisticsType.BuyWeapon));
            // Saving is finished before the first game ends, because the second Check depends on
            // what is in the folder.
            first.Game.Do(() => first.Game.Get<IPreferenceManager>().FinishSaving());
        }
        using (var second = new Customer(folder)) Check(second);
        Directory.Delete(folder, true);

        static void Check(Customer customer)
        {
            var card = customer.Card(Doorbell);
            // The purse of 1500 and the 1000 from the exchange pay exactly for the gun at 2500,
            // which leaves no money.
            Assert.Equal((0, 10, true, true), (customer.Storage.Money, customer.Storage.Gems, card.IsPurchased, card.IsEquipped));
            Assert.Equal(card.Ammo!.ClipSize, card.Ammo.Loaded);
        }
    }

    [Theory]
    [InlineData("Weapon/Launcher/RPG")]
    [InlineData("Clothes/Body/Skin8")]
    [InlineData("SteelSuitComplex")]
    public void What_is_borrowed_goes_back_in_time_unless_it_is_bought(string item)
    {
        using var customer = new Customer();
        var rent = customer.Game.Get<IRentManager>();
        customer.Have(CurrencyInfo.Level, 25);
        // The million is given in the item's own currency, so that the same steps work whatever
        // the item is priced in.
        customer.Have(customer.Card(item).Price.Currency, 1_000_000);
        Buy(BuyType.Rent);
        Assert.Equal(1_000_000 - customer.Card(item).Info.RentPrice, customer.Count(customer.Card(item).Price.Currency));
        // A fresh rent lasts 600 seconds; the lower bound leaves room for the frames that have run
        // since.
        Assert.True(customer.Card(item) is { IsBorrowed: true, IsEquipped: true } && rent.GetRentTimeLeft(item) is > 590 and <= 600);
        // A negative time shortens the running rent. Of at most 600 seconds no more than 0.1 is
        // left, and the half second of waiting below runs it out.
        customer.Game.Do(() => rent.RentItem(item, -599.9f));
        customer.Game.Wait(0.5);
        Assert.Equal((0, false), (customer.Count(item), customer.Card(item).IsEquipped));

        // The second round buys during a running rent. The item has to turn from borrowed to
        // owned, and the time left has to be negative, so that no rent can take it away later.
        Buy(BuyType.Rent);
        Buy(BuyType.BuyItem);
        Assert.True(customer.Card(item) is { IsOwned: true, IsEquipped: true } && rent.GetRentTimeLeft(item) < 0);

        void Buy(BuyType type) => customer.Game.Do(() => customer.Controller.Buy(item, type));
    }

    [Fact]
    public void An_exchange_that_was_left_buys_nothing_later_and_too_little_of_everything_takes_nothing()
    {
        using var customer = new Customer();
        customer.LookAt(Doorbell);
        customer.Press("Buy");
        // Leaving the exchange must also drop the purchase that was waiting for it. The exchange
        // made next brings the money to 2500, exactly the gun's price, and still no gun may
        // arrive.
        customer.Game.Press(Button.PadB);
        customer.Press("AddMoney");
        customer.Press("More");
        customer.Press("Confirm");
        Assert.Equal((2500, 10, 0), (customer.Storage.Money, customer.Storage.Gems, customer.Count(Doorbell)));

        // Now 1001 is missing. At 100 for each gem the ten gems left yield only 1000, so nothing
        // is exchanged, nothing is bought and no exchange opens.
        customer.Have(CurrencyInfo.Money, 1499);
        customer.Press("Buy");
        Assert.Equal((1499, 10, 0), (customer.Storage.Money, customer.Storage.Gems, customer.Count(Doorbell)));
        Assert.False(customer.Game.Get<IExchangeView>().IsActive());
    }

    [Theory]
    [InlineData(CurrencyInfo.Money, Doorbell, "Not enough money", "You are 1 short. Every quest pays.")]
    [InlineData(CurrencyInfo.Gems, "Weapon/Unique/DanceGun", "Not enough sea glass", "You are 1 short.")]
    public void Whoever_has_too_little_reads_what_is_missing_and_how_much(string currency, string item, string question, string explanation)
    {
        using var customer = new Customer();
        customer.Have(CurrencyInfo.Level, 25);
        // Without gems there is nothing to exchange, so a lack of money leads to the message. The
        // order matters: for the item priced in gems the next line replaces this zero with one
        // less than the price.
        customer.Have(CurrencyInfo.Gems, 0);
        customer.Have(currency, customer.Card(item).Price.Amount - 1);
        customer.Game.Do(() => customer.Controller.Buy(item, BuyType.BuyItem));
        customer.Game.Wait(0.1);
        // The dialog is found by going up from the control in focus, which also proves that the
        // dialog has taken the focus.
        var dialog = customer.Game.World.Interface.Focus.Current!.Object.FindUpwards<YesNoView>()!.Object;
        Assert.Equal((question, explanation), (dialog.FindNamed("Question")!.Get<Label>().Text, dialog.FindNamed("Explanation")!.Get<Label>().Text));
    }

    [Fact]
    public void Level_and_requirements_hold_a_purchase_back_until_they_are_met()
    {
        const string clerk = "Weapon/Pistol/P20", hook = "Clothes/Accessory/Arena_Hook_Chemical";
        using var customer = new Customer();
        customer.Have(CurrencyInfo.Money, 100_000);
        customer.LookAt(clerk);
        Assert.False(customer.CanPress("Buy"));
        // The card still offers Buy with its price, but disabled. CanPress sees only buttons that
        // can take the focus, so it cannot tell a disabled button from a missing one.
        Assert.Contains(ShopActions.Of(customer.Card(clerk)), choice => choice is { Action: ShopAction.Buy, IsEnabled: false, Price.Amount: > 0 });
        // Goes past the button to show that the controller itself refuses a level that is too low.
        customer.Game.Do(() => customer.Controller.Buy(clerk, BuyType.BuyItem));
        Assert.Equal(0, customer.Count(clerk));

        customer.Have(CurrencyInfo.Level, 12);
        customer.LookAt(hook);
        var waves = Assert.Single(customer.Card(hook).Requirements);
        Assert.Equal((0, 8, false), (waves.CurrentProgression, waves.MaxProgression, customer.CanPress("Buy")));
        // The requirement reads its progress from this saved record, so writing 8 meets it without
        // playing the arena. The item is then opened again before Buy is pressed.
        customer.Game.Do(() => customer.Game.Get<IPreferenceManager>().SaveValue(Arena.RecordKey, 8));
        customer.LookAt(hook);
        customer.Press("Buy");
        // The hook costs 45,000 of the 100,000, and buying it puts it on.
        Assert.Equal((55_000, true), (customer.Storage.Money, customer.Card(hook).IsEquipped));
    }

    [Fact]
    public void A_gift_needs_no_level_and_is_one_piece()
    {
        const string vest = "Item/Armor";
        using var customer = new Customer();
        customer.Controller.SetFreePrice(vest);
        customer.LookAt(vest);
        customer.Press("Buy");
        // The purse is still at its starting 1500. The gift covers one piece, and after it Buy can
        // no longer be pressed.
        Assert.Equal((1500, 1), (customer.Storage.Money, customer.Count(vest)));
        Assert.False(customer.CanPress("Buy"));
    }

    [Fact]
    public void A_gift_that_is_taken_with_all_the_rest_is_used_up_too()
    {
        using var customer = new Customer();
        customer.Controller.SetFreePrice(Tin);
        customer.LookAt(Tin);
        customer.Press("BuyMax");
        // Emptying the stock makes the card quote a price for the next piece. BuyMax brought one
        // tin free and two at 400, which took 1500 down to 700; a price of 400 here shows that the
        // gift is spent.
        customer.Have(Tin, 0);
        Assert.Equal((700, 400), (customer.Storage.Money, customer.Card(Tin).Price.Amount));
    }

    [Fact]
    public void Counted_things_are_paid_once_for_each_piece_and_a_full_stock_costs_and_counts_nothing()
    {
        using var customer = new Customer();
        var statistics = customer.Game.Get<IGameStatisticsManager>();
        customer.Have(CurrencyInfo.Money, 20_000);
        customer.LookAt(Conker);
        customer.Press("Buy");
        Assert.Equal((19_400, 1, true), (customer.Storage.Money, customer.Card(Conker).Count, customer.Card(Conker).IsEquipped));
        customer.Press("BuyMax");
        int most = customer.Card(Conker).MaxCount;
        // Both purchases together cost 600 for each piece held, so BuyMax charged only for the
        // pieces that were missing.
        Assert.Equal((20_000 - 600 * most, most), (customer.Storage.Money, customer.Card(Conker).Count));

        customer.Have(CurrencyInfo.Money, 5000);
        customer.LookAt(Tin);
        customer.Press("BuyMax");
        // With the stock already at three, this second call may neither charge nor count. The
        // money stays at 5000 - 3 * 400 = 3800, and the statistic stays at 1, because three tins
        // bought at once are one purchase.
        customer.Game.Do(() => customer.Controller.Buy(Tin, BuyType.BuyMaxItem));
        Assert.Equal((3800, 3, 1f), (customer.Storage.Money, customer.Count(Tin), statistics.GetRate(GameStatisticsType.BuyConsumables)));
    }

    [Fact]
    public void Ammunition_packs_and_tonics_bring_what_their_cards_say()
    {
        const string pistol = "Weapon/Pistol/Pistol9mm", tonic = "Buff/Sprinter";
        using var customer = new Customer();
        customer.Have(CurrencyInfo.Money, 20_000);
        customer.Have(CurrencyInfo.Level, 5);
        customer.LookAt(pistol);
        // Taken before any ammunition is bought. The sums below start from its Count and ToFull,
        // so reading the card again later would break them.
        var ammo = customer.Card(pistol).Ammo!;
        customer.Press("BuyAmmo");
        Assert.Equal(ammo.Count + ammo.ClipSize, customer.Count(ammo.Name));
        customer.Press("BuyMaxAmmo");
        // ToFull is the price of filling up from the first count, so the single clip and the rest
        // together must cost exactly that.
        Assert.Equal((ammo.Max, 20_000 - ammo.ToFull), (customer.Count(ammo.Name), customer.Storage.Money));

        customer.Have(ammo.Name, 0);
        customer.LookAt("Ammunition/PistolsAndSubMachines");
        customer.Press("Buy");
        customer.LookAt(pistol);
        customer.Press("UseAmmunition");
        // A box fills 40 % of the weapon's maximum, cut to a whole number. The count was set to
        // zero first, so that nothing else is in the sum.
        Assert.Equal((int)(ammo.Max * 0.4f), customer.Count(ammo.Name));

        customer.LookAt(tonic);
        customer.Press("Buy");
        // A tonic runs for ten minutes from its purchase and cannot be bought again while it runs.
        Assert.Equal(("10:00 left", false), (customer.Card(tonic).RentInfo!.RentTimeLeftText, customer.CanPress("Buy")));

        // Exactly the price of what MorePack and BuyPack order together, so the money must end at
        // zero.
        customer.Have(CurrencyInfo.Money, 3200);
        customer.LookAt("MedKitPack1");
        customer.Press("MorePack");
        customer.Press("BuyPack");
        Assert.Equal((0, 5, 5), (customer.Storage.Money, customer.Count(Tin), customer.Count("Item/Armor")));
    }

    [Fact]
    public void A_bought_car_is_delivered_for_a_tenth_of_its_price_rounded_up_and_in_the_chosen_paint()
    {
        const string drizzle = "Vehicle/Car/SedanA", paint = "Royalty";
        using var customer = new Customer();
        Assert.Equal(20_000, customer.Card("Vehicle/Car/CoupeB").OrderPrice!.Value.Amount);
        customer.Have(CurrencyInfo.Money, 40_000);
        customer.Have(CurrencyInfo.Level, 2);
        customer.LookAt(paint);
        customer.Press("Buy");
        customer.LookAt(drizzle);
        customer.Press("Buy");
        // Paint and car together cost 34,000, which leaves 6000 for the delivery.
        Assert.Equal(6000, customer.Storage.Money);
        customer.Press("Order");
        customer.Game.Wait(1);
        // Delivery takes 5000 and brings the player from the shop back to the scene, where the car
        // is looked up next.
        Assert.Equal((1000, true), (customer.Storage.Money, customer.Game.Get<ICanvasManager>().IsSceneView));
        var car = Assert.Single(customer.Game.Get<VehicleDepot>().Shown.ToArray(), vehicle => vehicle.Info.GetName() == drizzle);
        // The paint was bought before the car and never applied by hand, so its palette on the
        // delivered car shows that the order used it.
        Assert.Equal(((VehicleColorsInfo)customer.Card(paint).Info).Palette, car.Status.CurrentVehiclePalette);
    }

    [Fact]
    public void A_quests_offer_stops_play_and_goes_through_the_exchange_and_back()
    {
        using var customer = new Customer();
        var game = customer.Game;
        game.Wait(0.5);
        game.Do(() => customer.Shop.SuggestOffer(new(Doorbell, 0.25f)));
        Assert.Equal(0, game.World.Clock.Scale);
        // The first press was still meant for play.
        customer.Press("Buy");
        game.Wait(1);
        customer.Press("Buy");
        customer.Press("Confirm");
        // A quarter off 2500 is 1875, which the offer cuts to 1850. The player has 1500, so 350 is
        // missing and the exchange adds 400. The clock still stands, because the offer itself is
        // not yet answered.
        Assert.Equal((1900, 16, 0f), (customer.Storage.Money, customer.Storage.Gems, game.World.Clock.Scale));
        customer.Press("Buy");
        // Paying 1850 out of 1900 leaves 50, and only then does play go on.
        Assert.Equal((50, 1, 1f), (customer.Storage.Money, customer.Count(Doorbell), game.World.Clock.Scale));
    }

    [Fact]
    public void Too_few_video_coins_lead_to_an_advert_that_pays_one_and_some_gems()
    {
        using var customer = new Customer(services: ServiceLevel.Usual);
        customer.Game.WithAdverts();
        customer.LookAt("Wisdom");
        customer.Press("Buy");
        customer.Press("Watch");
        customer.Game.Wait(7);
        // The advert pays a video coin and gems but does not complete the purchase, so the count
        // of the item stays at zero.
        Assert.Equal((1, 22, 0), (customer.Count(CurrencyInfo.VideoCoins), customer.Storage.Gems, customer.Count("Wisdom")));
    }

    [Fact]
    public void With_a_store_a_shortage_leads_there_and_leaving_it_unpaid_asks_nothing_more()
    {
        using var customer = new Customer(services: ServiceLevel.Trial);
        var game = customer.Game;
        game.Wait(1);
        // With no gems the exchange is out of the question, so the shortage leads to the store.
        customer.Have(CurrencyInfo.Gems, 0);
        customer.LookAt(Doorbell);
        customer.Press("Buy");
        game.Press(Button.PadA);
        Assert.Equal((true, IAPViewTab.Credits), (game.Get<IIAPView>().IsActive(), game.Get<IIAPView>().GetOpenedViewTab()));
        game.Press(Button.PadB);
        // Nothing was paid in the store, so leaving it neither buys the gun nor asks about it
        // again.
        Assert.Equal((0, false), (customer.Count(Doorbell), game.Get<IYesNoView>().IsActive()));

        customer.Press("Buy");
        game.Press(Button.PadA);
        // Stands for a payment made while the store is open. Leaving the store then finishes the
        // waiting purchase, and 2600 - 2500 leaves 100.
        customer.Have(CurrencyInfo.Money, 2600);
        game.Press(Button.PadB);
        Assert.Equal((1, 100), (customer.Count(Doorbell), customer.Storage.Money));
    }

    [Fact]
    public void The_stores_timed_offer_comes_with_the_first_resurrection_only()
    {
        using var customer = new Customer(services: ServiceLevel.Trial);
        var game = customer.Game;
        game.Wait(5);
        foreach (bool isOffered in (bool[])[true, false])
        {
            game.Do(game.Get<IPlayerManager>().Resurrect);
            Assert.Equal(isOffered, game.Get<ILimitedOfferView>().IsActive());
            // The offer is closed here, as otherwise the second round would find the first one
            // still open.
            if (isOffered) game.Press(Button.PadB);
        }
    }

    /// <summary>
    /// The shop and a quest's offer round differently, so each row names both results. Half of
    /// 99,999 is 49,999.5, which the shop cuts to 49,900 and an offer takes to 50,000; half of 190
    /// stays 95 in the shop and becomes 90 in an offer.
    /// </summary>
    [Theory]
    [InlineData(1000, 0.25f, 750, 750)]
    [InlineData(12_345, 0.1f, 11_100, 11_100)]
    [InlineData(99_999, 0.5f, 49_900, 50_000)]
    [InlineData(2500, 0.6f, 1000, 1000)]
    [InlineData(190, 0.5f, 95, 90)]
    [InlineData(500, 1f, 0, 0)]
    public void Reduced_prices_are_cut_to_round_figures(int price, float discount, int inShop, int inOffer)
        => Assert.Equal((inShop, inOffer), (ShopCards.ApplyDiscount(price, discount), new OfferContainer("", discount).GetPrice(price, isGems: false)));

    [Theory]
    [InlineData(1000, 0.35f, 35)]
    [InlineData(16_000, 0.5098f, 51)]
    [InlineData(280, 0.3150f, 32)]
    [InlineData(500, 1f, 100)]
    public void A_badge_names_what_the_player_saves(int price, float discount, int percent)
    {
        // FullPrice comes from the card itself, so the card is made first and then copied with the
        // reduced amount. SavedPercent is thus tested on a rounded price: 16,000 at 0.5098 off is
        // 7843.2 before rounding, and the badge says 51.
        var card = new ShopItemInfoView { Info = new ItemInfo { CurrencyPrice = price }, CanPay = static _ => true };
        Assert.Equal(percent, (card with { Discount = discount, Price = card.FullPrice with { Amount = ShopCards.ApplyDiscount(price, discount) } }).SavedPercent);
    }
}
