/*
 * Follows offers that end in an advert or in the store, from the moment they appear to the reward,
 * in a game with its outside services running. Play prepares a saved game and opens it; the tests
 * then wait, press keys and choose answers, and read the clock's scale to see whether the game is
 * paused. FinishAdvert lets a running advert end, and rewards are expected only after it.
 */
using Halyard.Engine.Input;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Store;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Police;
using Halyard.Game.Tests.Global.Outside;

namespace Halyard.Game.Tests.Mission.Hud;

public sealed class OfferTests : IDisposable
{
    /// <summary>
    /// Holds the saved game, through which one visit hands its state to the next. It is deleted
    /// after each test, when the visits opened with using are already closed.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Once_nobody_is_after_him_the_bribe_waits_on_the_key_and_clears_the_stars_only_after_its_advert()
    {
        using var visit = Play();
        var (police, key) = (visit.Get<IPoliceManager>(), visit.Get<NoticeKey>());
        // Each command adds a star. The two are what the refused and the broken-off advert must
        // leave unchanged.
        visit.World.Commands.Run("stars");
        visit.World.Commands.Run("stars");
        visit.Wait(2);
        Assert.Equal((null, TipType.BribePolice), (key.Shown, visit.Get<HudTips>().Shown?.GetTipName()));
        // How to get away is there long enough to read it at a run.
        visit.Wait(4);
        Assert.Equal(TipType.BribePolice, visit.Get<HudTips>().Shown?.GetTipName());
        visit.Wait(3.2);
        Assert.Equal(("Lose the stars", 1f), (key.Shown?.TitleKey, visit.World.Clock.Scale));

        // A leap takes it away for a while only.
        visit.Press(Button.Space);
        visit.Wait(1.2);
        Assert.Null(key.Shown);
        visit.Wait(10);

        visit.Press(Button.T);
        visit.Wait(0.3);
        // The game stands still only once the player has pressed the key; the offer alone left the
        // scale at 1. Refusing lets it run again with both stars kept.
        Assert.Equal(0, visit.World.Clock.Scale);
        visit.Choose("Second");
        Assert.Equal((2, 1f), (police.CurrentCriminalStars(), visit.World.Clock.Scale));

        // An advert that he breaks off is offered again.
        Accept();
        visit.Press(Button.Escape);
        visit.Wait(1.2);
        Assert.Equal((2, "Lose the stars"), (police.CurrentCriminalStars(), key.Shown?.TitleKey));

        Accept();
        Assert.Equal(2, police.CurrentCriminalStars());
        FinishAdvert(visit);
        Assert.Equal((0, 1f, null), (police.CurrentCriminalStars(), visit.World.Clock.Scale, key.Shown));
        Assert.Null(visit.Get<HudTips>().Shown);

        void Accept()
        {
            visit.Wait(1.2);
            visit.Press(Button.T);
            visit.Wait(0.3);
            // The refusal has the focus when the question opens, so a hasty confirmation starts no
            // advert.
            Assert.Equal("Second", visit.World.Interface.Focus.Current?.Object.Name);
            visit.Choose("First");
            visit.Wait(3);
        }
    }

    [Fact]
    public void An_offer_of_a_kit_never_pauses_by_itself_and_lapses_without_an_answer()
    {
        using var visit = Play();
        var (hud, heard) = (visit.Get<ICommonGameUIController>(), new List<string>());
        hud.OpenAidKitDialog(() => heard.Add("kit"), () => heard.Add("refused"));
        visit.Wait(9);
        // The offer has lapsed after 9 seconds. A late press pauses nothing, and neither callback
        // is called, not even the refusal.
        visit.Press(Button.T);
        Assert.Equal((0, 1f), (heard.Count, visit.World.Clock.Scale));

        foreach (string answer in (string[])["Second", "First"])
        {
            hud.OpenAidKitDialog(() => heard.Add("kit"), () => heard.Add("refused"));
            visit.Press(Button.T);
            visit.Choose(answer);
        }
        // Choosing First only starts the advert. The kit is reported once it has ended, after the
        // refusal from the first round.
        FinishAdvert(visit);
        Assert.Equal(["refused", "kit"], heard);
    }

    [Fact]
    public void Whoever_is_out_of_breath_is_offered_an_advert_on_firm_ground_only_and_once_in_ten_minutes()
    {
        using var visit = Play();
        var (hud, key) = (visit.Get<ICommonGameUIController>(), visit.Get<NoticeKey>());
        visit.World.Commands.Run("hero to 5 30 -3 0");
        visit.Wait(0.5);
        Assert.False(IsOffered());
        visit.Wait(20);
        Assert.True(IsOffered());
        // 580 seconds are too few and 20 more make the ten minutes. The request refused in between
        // does not start the wait anew.
        visit.Wait(580);
        Assert.False(IsOffered());
        visit.Wait(20);
        Assert.True(IsOffered());

        bool IsOffered()
        {
            visit.Do(() => hud.OpenStaminaDialog(() => { }));
            return key.Shown?.TitleKey == "Out of breath";
        }
    }

    [Theory]
    [InlineData(1600, null)]
    [InlineData(1800, "Free sea glass")]
    public void Free_gems_are_offered_after_two_minutes_and_lead_to_the_store_but_no_newcomer_sees_them(int playTime, string? offered)
    {
        using var visit = Play(playTime);
        var strip = visit.Get<IGameNotificationsUIController>();
        Assert.Null(strip.Shown);
        // With the 14.5 seconds spent in Play this makes 123.5, just over two minutes. The same
        // wait brings nothing to the player with only 1600 seconds behind him.
        visit.Wait(109);
        Assert.Equal(offered, strip.Shown?.ViewParams.ShortMessage);
        visit.Press(Button.T);
        Assert.Equal(offered != null, visit.Get<IIAPView>().IsActive());
    }

    /// <param name="playTime">Seconds for which he has played before.</param>
    private Visit Play(int playTime = 0)
    {
        // The play time has to be in the folder before the real visit opens it, so this first
        // visit is closed again at once.
        using (var before = new Visit(ServiceLevel.Off, folder: folder)) before.Get<IPreferenceManager>().SaveValue("TotalPlayTime", playTime);
        var visit = new Visit(ServiceLevel.Usual, "Yard", folder);
        visit.Wait(0.5);
        visit.Do(() => visit.Storage.SkillPoints = 0);
        visit.World.Commands.Run("adverts");
        visit.Wait(14);
        visit.Do(() => visit.Get<IDailyRewardManager>().GiveCurrentDayReward());
        return visit;
    }

    private static void FinishAdvert(Visit visit)
    {
        visit.Wait(6);
        // Some adverts leave the game paused until they are closed. The button is pressed only
        // then, as in a running game it would act on the hero.
        if (visit.World.Clock.Scale == 0) visit.Press(Button.PadA);
        visit.Wait(1.2);
    }
}
