/*
 * Checks what the shop puts on show: daily discounts, recommendations, the figures on clothes, the
 * news and the windows of event items. The tests start a Customer, at a chosen hour or over a kept
 * folder where that matters, and ask the shop manager for its lists. Some then buy, to show that
 * what is listed can be had at the price that is shown. The last test needs no game and works on
 * the calendar of events alone.
 */
using System.Globalization;
using Halyard.Engine.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Tests.Global.Shop;

public sealed class CatalogueTests
{
    [Fact]
    public void A_day_has_three_to_five_discounts_that_a_restart_keeps_and_the_next_day_changes()
    {
        // Each Draw starts a new game without a folder to share, so equal lists an hour apart must
        // follow from the day and not from a save.
        Assert.Equal(Draw(0), Draw(1));
        Assert.NotEqual(Draw(0), Draw(24));

        static List<string> Draw(double hours)
        {
            using var customer = new Customer(hours: hours);
            customer.Game.Wait(4);
            return [.. customer.Shop.GetDiscountItems(false).Select(entry => $"{entry.Key} {entry.Value}")];
        }
    }

    [Fact]
    public void No_draw_touches_kits_boxes_paints_or_packs_and_a_discount_is_what_is_paid()
    {
        using var customer = new Customer();
        var shop = customer.Shop;
        // One draw could miss a forbidden item by luck, so the rules are checked over 300 draws.
        for (int i = 0; i < 300; i++)
        {
            shop.ResetDiscount();
            var drawn = shop.GetDiscountItems(false);
            // A badge leads nobody to what is locked at his level.
            Assert.Equal(drawn.Keys.Count(item => item.LvlRequired == 1 && shop.GetDiscount(item) > 0), shop.GetDiscountItemsCount());
            Assert.InRange(drawn.Count, 3, 5);
            Assert.All(drawn.Values, share => Assert.InRange(share, 0.1f, 0.6f));
            Assert.DoesNotContain(drawn.Keys,
                item => item is ItemInfo or AmmunitionBoxInfo or VehicleColorsInfo or PackInfo or { SpecialRequirements: not [] });
        }

        var (item, discount) = shop.GetDiscountItems(true).First();
        customer.Have(CurrencyInfo.Level, 30);
        // The player gets exactly the full price, so the part of it that is left after the
        // purchase is the discount really given.
        customer.Have(item.CurrencyName.Name, item.CurrencyPrice);
        customer.LookAt(item.GetName());
        customer.Press("Buy");
        // Prices are cut downwards, so the real saving may exceed the discount by about a
        // hundredth. For example, 12,345 at 10 % off costs 11,100, which saves 10.09 %.
        Assert.InRange(customer.Count(item.CurrencyName.Name) / (float)item.CurrencyPrice, discount - 0.001f, discount + 0.011f);
    }

    [Fact]
    public void What_stands_in_the_shop_can_be_bought()
    {
        using var customer = new Customer();
        customer.Have(CurrencyInfo.Level, 30);
        customer.Have(CurrencyInfo.Money, 5_000_000);
        foreach (string item in (string[])["Rope", "ParaPack1", "Vehicle/Special/Tank"])
        {
            var info = customer.Card(item).Info;
            int money = customer.Storage.Money;
            Assert.Contains(info, customer.Shop.GetCategoryItems(info.ShopCategory));
            // A pack goes through its own kind of purchase, so the kind is chosen by the item's
            // type.
            customer.Game.Do(() => customer.Controller.Buy(item, info is PackInfo ? BuyType.BuyPack : BuyType.BuyItem));
            Assert.True(customer.Storage.Money < money);
        }
    }

    [Fact]
    public void Clothes_say_what_they_give_with_its_unit()
    {
        using var customer = new Customer();
        Assert.Equal(["Odd weapons: damage 20%", "Stamina recovery 2.4/s", "Lightness 18%"],
            customer.Card("Clothes/ExternalBody/WizardSet").Stats.Select(stat => $"{stat.Name} {stat.Figure}"));
    }

    [Fact]
    public void A_better_gun_is_recommended_once_it_is_nearly_within_reach()
    {
        using var customer = new Customer();
        // The gun costs 2500. With 2200, or 88 % of that, it is not yet recommended; with 2300, or
        // 92 %, it is.
        foreach (var (money, isRecommended) in new[] { (2200, false), (2300, true) })
        {
            customer.Have(CurrencyInfo.Money, money);
            Assert.Equal(isRecommended, customer.Shop.GetRecommendedItems().Exists(item => item.GetName() == Customer.Doorbell));
        }
    }

    [Fact]
    public void The_news_come_up_once_on_the_way_back_to_the_menu_and_not_on_the_first_day()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        // Three starts over one folder: the first shows no news, the second shows them, and the
        // third knows that they were seen.
        foreach (bool isShown in (bool[])[false, true, false])
        {
            using var customer = new Customer(folder);
            customer.Game.Wait(2.5);
            customer.Game.Do(() => customer.Game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Menu));
            // Opening the menu straight from play must not bring up the news. Only the way back
            // from the shop, by PadB, may do that.
            Assert.False(customer.Game.Get<IPatchNoteView>().IsActive());
            customer.Game.Do(() => customer.Game.Get<IShopView>().Open());
            customer.Game.Press(Button.PadB);
            Assert.Equal(isShown, customer.Game.Get<IPatchNoteView>().IsActive());
            // The next start learns from the folder what this one has shown, so saving must be
            // finished before the customer is disposed.
            customer.Game.Do(() => customer.Game.Get<IPreferenceManager>().FinishSaving());
        }
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// Before and after its window the hat is overdue, and inside it neither count rises. On the
    /// last date it moves from overdue to inaccessible and is not counted twice. The cap has no
    /// window and no end, so it must never add to either count.
    /// </summary>
    [Theory]
    [InlineData("2027-01-05", 1, 0)]
    [InlineData("2027-01-15", 0, 0)]
    [InlineData("2027-01-25", 1, 0)]
    [InlineData("2027-02-01", 0, 1)]
    public void An_event_item_is_off_sale_outside_its_window_and_gone_after_its_last_day(string date, int overdue, int inaccessible)
    {
        var calendar = new PeriodicEventItemsInfo(new(["Hat"], "10/01/2027", "20/01/2027", "01/02/2027"), new(["Cap"], "", "", "never"));
        var state = calendar.At(DateTime.Parse(date, CultureInfo.InvariantCulture));
        Assert.Equal((overdue, inaccessible), (state.Overdue.Count, state.Inaccessible.Count));
    }
}
