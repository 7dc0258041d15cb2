/*
 * Buys, offers and grants packs in a trial run of the game. Payments come either through the
 * controls of the store or straight through IStoreListener, as a store would tell of them, and the
 * totals of money and gems show what was granted. A new game holds 1500 money and 20 gems, and the
 * expected totals start from there. Runs share a folder and are given a date in hours, so that
 * tests can end the program in the middle of a purchase or put the clock forward and back.
 */
using Halyard.Engine.Input;
using Halyard.Game.Global.Consent;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Tests.Global.Outside;

public sealed class StoreTests : IDisposable
{
    private const string Starter = "com.velmor.halyard.starter";

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_pack_that_was_paid_when_the_program_ended_is_granted_once_and_brings_a_week_without_banners()
    {
        using (var game = Open())
        {
            game.World.Commands.Run("offer");
            game.Choose("Offer");
            game.Choose("Accept");
            game.World.Commands.Run("services slow");
            game.Choose("Pay");
            game.Wait(1);
            // The payment is still under way: nothing is granted yet and the dark screen is up.
            // Leaving the block ends the program in just this state.
            Assert.Equal((1500, true), (game.Storage.Money, game.Get<IShopBlackScreenView>().IsActive()));
        }
        // The order matters. The visit 400 days ahead finds the week over, but once the clock is
        // put back, the visit at 6.9 days must find it running still.
        foreach (double days in (double[])[0, 400, -400, 6.9, 7.1])
        {
            using var game = Open(days * 24).WithAdverts();
            var store = game.Get<IIAPManager>();
            // 1500 + 25,000 money and 20 + 100 gems, the same at each visit, so the pack is
            // granted at the first and not again.
            Assert.Equal((26_500, 120), (game.Storage.Money, game.Storage.Gems));
            Assert.DoesNotContain(store.GetInAppsOfType(IAPViewTab.Packages), entry => entry.Id == Starter);
            Assert.Equal((days > 7, days > 7), (game.Get<GlobalCanvas>().BannerPanel.Object.IsActive, game.Shows("YES")));
            Assert.True(game.Ads.IsRewardReady());
        }
    }

    [Fact]
    public void A_payment_that_is_told_twice_is_granted_once()
    {
        for (int run = 0; run < 2; run++)
        {
            using var game = Open();
            // Both runs tell of the same receipt. 20 + 50 = 70 gems after the second shows that
            // the receipt is remembered in the save.
            game.Do(() => ((IStoreListener)game.Get<IAPManager>()).ProcessPurchase(new("receipt 1", "com.velmor.halyard.gem1")));
            Assert.Equal(70, game.Storage.Gems);
        }
    }

    [Theory]
    [InlineData("fine", "Pay", 21_500)]
    [InlineData("fine", "Leave", 1500)]
    [InlineData("failing", "Pay", 1500)]
    public void A_plain_pack_can_be_bought_again_and_again_and_only_a_paid_one_is_granted(string condition, string answer, int money)
    {
        using var game = Open();
        // Accepted beforehand, so that no question about the policy comes between the tile and the
        // payment.
        game.World.Preferences.SetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, true);
        game.World.Commands.Run("services " + condition);
        game.Choose("Store");
        for (int i = 0; i < 2; i++)
        {
            game.Choose("Tile0");
            game.Choose(answer);
            game.Wait(0.5);
            // Closes the reward, so that the tile can be chosen again in the second round.
            game.Do(game.Get<IRewardView>().Close);
        }
        // Two paid packs make 1500 + 2 * 10,000 = 21,500. Only then does the player count as one
        // who pays.
        Assert.Equal((money, money > 1500, false), (game.Storage.Money, game.Ads.IsPayUser(), game.Get<IShopBlackScreenView>().IsActive()));
    }

    [Fact]
    public void A_timed_offer_is_listed_only_while_its_time_runs_and_is_not_made_again()
    {
        using var game = Open();
        var store = game.Get<IIAPManager>();
        bool IsListed() => store.GetInAppsOfType(IAPViewTab.Packages).Any(entry => entry.Id == Starter);
        Assert.False(IsListed());
        Assert.Equal(Starter, store.GetLimitedOfferIAP()?.Id);
        game.World.Commands.Run("date +23");
        Assert.Equal((true, Starter), (IsListed(), store.GetLimitedOfferIAP()?.Id));
        // 23 + 2 = 25 hours, so the day is over and asking again does not start another.
        game.World.Commands.Run("date +2");
        Assert.Equal((false, null), (IsListed(), store.GetLimitedOfferIAP()?.Id));
    }

    /// <summary>Starts in hours from now, the last of them when the offer is over.</summary>
    [Theory]
    [InlineData(9000, 0, 25)]
    [InlineData(0, -120, 1, 23, 25)]
    [InlineData(0, -120, -119, 23, 25)]
    public void An_offer_runs_for_a_day_whether_the_clock_was_ahead_or_behind(params int[] starts)
    {
        foreach (int hours in starts)
        {
            using var game = Open(hours);
            // Compares by value, so the last number of a row must not occur earlier in it.
            Assert.Equal(hours == starts[^1] ? null : Starter, game.Get<IIAPManager>().GetLimitedOfferIAP()?.Id);
        }
    }

    [Fact]
    public void The_advert_tile_pays_ten_gems_for_an_advert_that_was_watched()
    {
        using var game = Open().WithAdverts();
        game.Choose("Store");
        game.Choose("GemsTab");
        game.Choose("AdvertTile");
        game.Wait(6);
        game.Do(game.Get<IRewardView>().Close);
        game.Wait(0.5);
        // 20 + 10 gems; the tile is gone after the advert, and the store stays on its tab.
        Assert.Equal((30, false, IAPViewTab.Gems), (game.Storage.Gems, game.Shows("AdvertTile"), game.Get<IIAPView>().GetOpenedViewTab()));
    }

    [Fact]
    public void The_offer_of_another_week_without_banners_waits_until_an_open_question_is_answered()
    {
        using (var before = Open())
        {
            before.World.Preferences.SetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, true);
            before.Do(() => ((IStoreListener)before.Get<IAPManager>()).ProcessPurchase(new("receipt 1", "com.velmor.halyard.gem1")));
        }
        using var game = Open(hours: 8 * 24);
        bool isAnswered = false;
        // Has to be open before the wait in WithAdverts, during which the offer falls due. Had the
        // offer taken its place, the first YES would not set isAnswered.
        game.Do(() => game.Get<IYesNoView>().OpenWithStandardConfig("ARE YOU SURE?", () => isAnswered = true, null));
        game.WithAdverts().Choose("YES");
        Assert.True(isAnswered);
        game.Wait(0.5);
        game.Choose("YES");
        Assert.True(game.Get<IIAPView>().IsActive());
    }

    [Fact]
    public void Whoever_sends_the_player_to_a_tab_that_is_open_already_hears_when_he_leaves()
    {
        using var game = Open();
        int calls = 0;
        game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.IAPCredits));
        game.Do(() => game.Get<IIAPView>().Open(IAPViewTab.Gems, () => calls++));
        game.Press(Button.Escape);
        Assert.Equal(1, calls);
    }

    /// <summary>
    /// Gives the menu half a second to appear. Whoever calls it disposes the game, and must do so
    /// before opening the next on the same folder.
    /// </summary>
    private Visit Open(double hours = 0)
    {
        var game = new Visit(ServiceLevel.Trial, folder: folder, hours: hours);
        game.Wait(0.5);
        return game;
    }
}
