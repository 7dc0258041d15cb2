/*
 * Plays adverts in whole runs of the game and checks when they are offered, how they end and what
 * they leave behind. Each test opens a Visit, mostly through WithAdverts, which also serves
 * newcomers and waits 22 seconds for the service to load. Rewarded adverts report through a
 * callback into the shared list of answers, and the waits are chosen to fall just before and just
 * after a limit. A change to the length of an advert or to an interval therefore has to be
 * followed in these numbers.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Adverts.InHouse;
using Halyard.Game.Global.Adverts.Posters;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Services;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Global.Outside;

public sealed class AdvertTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    /// <summary>
    /// A list and not a single value, so that a second answer to the same advert shows up as a
    /// failure.
    /// </summary>
    private readonly List<AdsResult> answers = [];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(29, false)]
    [InlineData(30, true)]
    public void By_default_nothing_comes_that_the_player_did_not_ask_for_and_a_newcomer_is_offered_no_advert_at_all(int minutes, bool isOffered)
    {
        // Play time is saved in seconds, so the cases start from 1740 and 1800. This visit only
        // leaves the value in the folder for the next one.
        using (var before = new Visit(ServiceLevel.Off, folder: folder)) before.Get<IPreferenceManager>().SaveValue("TotalPlayTime", minutes * 60);
        using var game = new Visit(ServiceLevel.Usual, folder: folder, asksConsent: true);
        game.Wait(40);
        Assert.True(game.Shows("Options"));
        Assert.False(game.Shows("Store"));
        Assert.False(game.Get<GlobalCanvas>().BannerPanel.Object.IsActive);
        // Leaving the timer out shows that the refusal does not come from the interval between
        // adverts.
        Assert.False(game.Ads.IsRewardReady(ignoreTimer: true));
        // The first chapter of the story.
        game.Do(() => game.Get<IGlobalQuestManager>().Pass("MainPrologie/1"));
        game.Wait(31);
        game.World.Commands.Run("services offline");
        Assert.Equal((InterstitialState.NotAvailable, isOffered), (game.Ads.GetInterstitialState(), game.Ads.IsRewardReady()));
    }

    [Fact]
    public void A_beaten_hero_watches_an_advert_and_stands_where_he_fell_and_the_next_comes_after_the_interval()
    {
        using var game = new Visit(ServiceLevel.Usual, "Yard").WithAdverts();
        var hero = game.Get<IPlayerManager>();
        game.World.Commands.Run("hero to 5 0.1 -3 0");
        // Lets the hero settle, so that the place noted next is the one where he will fall.
        game.Wait(1);
        var place = hero.GetPlayerPosition();
        game.World.Commands.Run("hero hurt 1000");
        // The question comes once one has seen what happened, and can be answered once one has read it.
        game.Wait(1.6);
        game.Choose("YES");
        game.Wait(4.5);
        // The advert is still up after 4.5 seconds and the game stands still behind it; 1.5
        // seconds later it must be over.
        Assert.Equal((true, 0), (game.Get<PosterScreen>().IsActive(), game.World.Clock.Scale));
        game.Wait(1.5);
        Assert.Equal((hero.GetPlayerMaxHP(), 1), (hero.GetPlayerHP(), game.World.Clock.Scale));
        Assert.True(Vector3.Distance(place, hero.GetPlayerPosition()) < 0.5f);

        // Counted from the answer, 4.5 + 1.5 + 590 = 596 seconds have passed and only the timer
        // holds the next advert back. Six more make 602, and it is ready.
        game.Wait(590);
        Assert.Equal((false, true), (game.Ads.IsRewardReady(), game.Ads.IsRewardReady(ignoreTimer: true)));
        game.Wait(6);
        Assert.True(game.Ads.IsRewardReady());
    }

    [Theory]
    [InlineData("leaves", AdsResult.Skipped)]
    [InlineData("gives up on a slow network", AdsResult.Failed)]
    [InlineData("waits for a slow network", AdsResult.Finished)]
    [InlineData("meets a failing network", AdsResult.Skipped)]
    [InlineData("loses the scene", AdsResult.Failed)]
    public void Each_run_has_exactly_one_answer_and_gives_the_game_back(string player, AdsResult expected)
    {
        using var game = new Visit(ServiceLevel.Usual, "Yard").WithAdverts();
        // The name of the case also steers the test: its beginning and its end choose the network,
        // the waiting time and the key. Rewording a case changes what it does.
        if (player.EndsWith("network")) game.World.Commands.Run(player.Contains("slow") ? "services slow" : "services failing");
        game.Do(() => game.Ads.RunRewardAds(answers.Add, RewardedAdsPlacements.Bribe));
        game.Wait(player.StartsWith("gives up") ? 6.5 : 1);
        if (player == "leaves" || player.StartsWith("gives up")) game.Press(Button.Escape);
        if (player == "loses the scene") game.World.Commands.Run("mode None");
        // Leaves time for the slow network to deliver its advert, and for a wrong second answer to
        // arrive.
        game.Wait(20);

        Assert.Equal([expected], answers);
        Assert.Null(game.World.Interface.Focus.Modal);
        // The key that left the advert must not have opened the pause as well.
        Assert.Equal(1, game.World.Clock.Scale);
    }

    [Theory]
    [InlineData(Button.Enter)]
    [InlineData(Button.Escape)]
    public void A_key_that_is_pressed_as_the_advert_ends_does_not_cost_the_reward(Button key)
    {
        using var game = new Visit(ServiceLevel.Usual, "Yard").WithAdverts();
        game.Do(() => game.Ads.RunRewardAds(answers.Add, RewardedAdsPlacements.Bribe));
        while (game.Get<PosterScreen>().IsActive()) game.World.Frame(1 / 60.0);
        // The loop above stops at the first frame without the poster. Ten presses of two frames
        // each then cover the next third of a second.
        for (int press = 0; press < 10; press++) game.Press(key);
        Assert.Equal([AdsResult.Finished], answers);
    }

    [Fact]
    public void Interstitials_keep_their_distance_and_in_house_adverts_fill_in_offline()
    {
        using var game = new Visit(ServiceLevel.Trial).WithAdverts();
        Assert.Equal(InterstitialState.Cooldown, game.Ads.GetInterstitialState());
        Assert.True(game.Get<LocalAdService>().Banner.IsRunning);
        game.Do(() => game.Ads.RunRewardAds(answers.Add, RewardedAdsPlacements.IapView));
        // About 5 seconds for the advert and 28 after it, which is still too soon. With 3 more,
        // opening Skills brings an interstitial.
        game.Wait(5 + 28);
        Assert.Equal(InterstitialState.Cooldown, game.Ads.GetInterstitialState());
        game.Wait(3);
        game.Choose("Skills");
        Assert.True(game.Get<PosterScreen>().IsActive());
        game.World.Commands.Run("services offline");
        game.Wait(31);
        Assert.Equal((InterstitialState.VelmorAdsReady, 1), (game.Ads.GetInterstitialState(), game.Sent("FSStartOpenSkill")));

        game.Do(() => game.Ads.ShowInterstitial(InterstitialAdsPlacements.OpenShop));
        // Do has already waited 0.1, so Close is still missing after 4.1 seconds, and the keys
        // come at 5.3.
        game.Wait(4);
        Assert.False(game.Shows("Close"));
        game.Wait(1.2);
        game.Press(Button.Enter);
        game.Press(Button.Escape);
        game.Wait(0.5);
        Assert.Equal((true, false), (game.Get<AdsBannerView>().IsRunning, game.Get<LocalAdService>().Banner.IsRunning));
    }
}
