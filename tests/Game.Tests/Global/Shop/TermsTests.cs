/*
 * Checks sales under unusual terms by changing records of the running game and then buying as a
 * player would. Terms overwrites named properties through reflection and puts the old values back
 * on disposal; it is declared after the Customer, so it is undone while the game still exists. The
 * tests then press buttons by name, let time pass with Wait, and compare storage, card and listed
 * items. The test about adverts changes the state of LocalServices instead of a record.
 */
using Halyard.Engine.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Tests.Global.Shop;

/// <summary>Terms of sale that the tables may set for any item: for a while, for real money, for an event, or only online.</summary>
public sealed class TermsTests
{
    private const string Doorbell = Customer.Doorbell, Cap = "Clothes/Head/Hat/Hat1", Bowler = "Clothes/Head/Hat/Hat4";

    /// <summary>
    /// The price of 2500 is paid twice: 5000 becomes 2500 with the first rental and 0 with the
    /// second, after the first has run out.
    /// </summary>
    [Fact]
    public void A_rented_gun_is_his_for_the_time_that_he_holds_it_and_can_be_had_again()
    {
        using var customer = new Customer();
        using var terms = new Terms(customer.Card(Doorbell).Info, (nameof(ShopItemInfo.OwnershipType), OwnershipType.Rent),
            (nameof(ShopItemInfo.RentTimeInSeconds), 60));
        customer.Have(CurrencyInfo.Money, 5000);
        customer.LookAt(Doorbell);
        customer.Press("Buy");
        var card = customer.Card(Doorbell);
        Assert.Equal((2500, true, true, card.Ammo!.ClipSize), (customer.Storage.Money, card.IsPurchased, card.IsEquipped, card.Ammo.Loaded));
        // The value is a fraction despite its name: 0.95 of 60 seconds allows for 3 seconds spent
        // on the purchase.
        Assert.InRange(card.RentInfo!.RentTimePercentLeft, 0.95f, 1);
        Assert.False(customer.CanPress("Buy"));

        customer.Game.Do(() => customer.Game.Get<ICanvasManager>().OpenSceneView());
        // One second more than the rental, spent in the scene and not in the shop.
        customer.Game.Wait(61);
        // Fetched anew, so that the checks see the state after the rental ended. The bar still
        // shows although the gun is gone.
        card = customer.Card(Doorbell);
        Assert.Equal((false, false, true), (card.IsPurchased, card.IsEquipped, card.RentInfo!.ShowBar));
        // This press is the only input between the scene and the open shop, so the end of the
        // rental must offer the way back by itself.
        customer.Game.Press(Button.PadA);
        Assert.True(customer.Game.Get<IShopView>().IsActive());
        customer.Press("Buy");
        Assert.Equal((0, true), (customer.Storage.Money, customer.Card(Doorbell).IsPurchased));
    }

    [Fact]
    public void What_costs_real_money_goes_through_the_checkout_and_so_does_currency_that_is_missing()
    {
        const string pack = "ParaPack1";
        using var customer = new Customer(services: ServiceLevel.Trial);
        var game = customer.Game;
        game.Wait(1);
        using var terms = new Terms(customer.Card(pack).Info, (nameof(ShopItemInfo.PurchaseType), PurchaseType.Iap),
            (nameof(ShopItemInfo.IapName), "com.velmor.halyard.money2"), (nameof(ShopItemInfo.LvlRequired), 1));
        customer.Have(CurrencyInfo.Gems, 0);
        customer.LookAt(pack);
        customer.Press("BuyIap");
        // Backing out of the checkout must leave the money at 1500 and bring up no reward.
        game.Press(Button.PadB);
        Assert.Equal((1500, false), (customer.Storage.Money, game.Get<IMenuRewardView>().IsActive()));
        customer.Press("BuyIap");
        customer.Press("Pay");
        game.Wait(1);
        // The pack adds 33,000 to the 1500 he had.
        Assert.Equal((34_500, true), (customer.Storage.Money, game.Get<IMenuRewardView>().IsActive()));

        game.Press(Button.PadA);
        customer.Have(CurrencyInfo.Money, 0);
        customer.LookAt(Doorbell);
        customer.Press("BuyInApp");
        customer.Press("Pay");
        game.Wait(1);
        // He had nothing, and the gun costs 2500, so the checkout brought 10,000 and the gun was
        // bought from it without a further press.
        Assert.Equal((7500, 1), (customer.Storage.Money, customer.Count(Doorbell)));
    }

    [Fact]
    public void An_event_ends_for_those_who_have_not_bought_and_later_for_all()
    {
        using var customer = new Customer();
        var (game, shop) = (customer.Game, (ShopManager)customer.Shop);
        foreach (string hat in (string[])[Cap, Bowler]) game.Do(() => customer.Storage.GiveRewards([new(new(hat), 1)]));
        // The hat given last is the one worn; this has to hold first, or the check that it came
        // off would prove nothing.
        Assert.True(customer.Card(Bowler).IsEquipped);
        // Three cases in two events: Cap is owned, Hat5 belongs to the same event but is not
        // owned, and Bowler is owned but its event is over for everybody.
        var calendar = new PeriodicEventItemsInfo(new([Cap, "Clothes/Head/Hat/Hat5"], "01/12/2026", "31/12/2026", "01/12/2027"),
            new([Bowler], "01/12/2025", "31/12/2025", "01/02/2026"));
        using var terms = new Terms(shop, (nameof(ShopManager.PeriodicEventItemsInfo), calendar));
        // Has to come after Terms, so that the shop works with the replaced calendar.
        game.Do(shop.PostResolved);
        var hats = shop.GetCategoryItems(ShopCategory.Head).ConvertAll(hat => hat.GetName());
        Assert.Equal((true, false, false), (hats.Contains(Cap), hats.Contains(Bowler), hats.Contains("Clothes/Head/Hat/Hat5")));
        // The date on the card is the last of the event's three, read with the day before the
        // month.
        Assert.Equal(("01 December 2027", false), (customer.Card(Cap).EndEventDate, customer.Card(Bowler).IsEquipped));
    }

    [Fact]
    public void What_adverts_pay_for_is_gone_while_there_are_none()
    {
        using var customer = new Customer(services: ServiceLevel.Usual);
        var services = customer.Game.World.Companion<LocalServices>();
        customer.Game.Do(() => customer.Game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop));
        // The shop stays open throughout. The third case restores the first, which shows that the
        // item returns and gives the last case a listed item to remove.
        foreach (var (condition, level, isListed) in new[]
        {
            (ServiceCondition.Fine, ServiceLevel.Usual, true), (ServiceCondition.Offline, ServiceLevel.Usual, false),
            (ServiceCondition.Fine, ServiceLevel.Usual, true), (ServiceCondition.Fine, ServiceLevel.Off, false),
        })
        {
            (services.Condition, services.Level) = (condition, level);
            // Gives the open shop time to notice the change by itself.
            customer.Game.Wait(1.2);
            Assert.Equal(isListed, customer.CanPress(nameof(ShopCategory.VideoCoinItems)));
        }
    }

    /// <summary>Other terms of a record than those in the tables, until the end of a test.</summary>
    private sealed class Terms : IDisposable
    {
        private readonly object record;
        private readonly List<(string Name, object? Value)> usual = [];

        /// <summary>
        /// Saves each value before overwriting it. The names must be public properties of the
        /// record's runtime type, and the values must fit the property types, because reflection
        /// checks both only when the test runs.
        /// </summary>
        public Terms(object record, params (string Name, object? Value)[] changed)
        {
            this.record = record;
            foreach (var (name, value) in changed)
            {
                var property = record.GetType().GetProperty(name)!;
                usual.Add((name, property.GetValue(record)));
                property.SetValue(record, value);
            }
        }

        public void Dispose() => usual.ForEach(term => record.GetType().GetProperty(term.Name)!.SetValue(record, term.Value));
    }
}
