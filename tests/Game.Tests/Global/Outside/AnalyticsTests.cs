/*
 * Checks what the game reports about its player and what it asks him. Events are counted in the
 * list that DummyAnalyticsAdapter keeps, or read from the file that is written only in a trial
 * with consent. Several tests open one folder again and again, because days of retention, consent
 * and play time have to carry over from one run to the next. The tests of rating drive the prompt
 * through the same controls that a player would use.
 */
using System.Globalization;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Facts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Consent;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rating;
using Halyard.Game.Global.Services;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Global.Outside;

public sealed class AnalyticsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    /// <summary>
    /// Reads the file afresh at each use and gives an empty text while there is none, so that
    /// "nothing written" needs no case of its own.
    /// </summary>
    private string Written
        => File.Exists(Path.Combine(folder, FileAnalyticsClient.FileName)) ? File.ReadAllText(Path.Combine(folder, FileAnalyticsClient.FileName)) : "";

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_day_of_retention_is_sent_once_and_only_on_that_day()
    {
        // The visits share the folder, so their order matters. At 26 hours nothing is sent, since
        // the visit at 25 already counted for that day; 50 and 193 hours are returns on days
        // without an event of their own.
        foreach (var (hours, expected) in ((double, string)[])[(0, "Day0"), (1, ""), (25, "Day1 UserReturn"), (26, ""), (50, "UserReturn"), (193, "UserReturn")])
        {
            using var game = new Visit(ServiceLevel.Usual, folder: folder, hours: hours);
            // The last part of a log line, after the last comma, is the name that is compared.
            var sent = game.Get<DummyAnalyticsAdapter>().LogList.Where(line => line.Contains("Retention")).Select(line => line.Split(", ")[^1]);
            Assert.Equal((expected, hours == 0), (string.Join(' ', sent), game.Get<ISessionCondition>().isFirstSession()));
        }
        Assert.Equal("", Written);
    }

    [Theory]
    [InlineData(false, "Accept", true)]
    [InlineData(true, "Agree", true)]
    [InlineData(true, "Refuse", false)]
    public void The_trial_asks_once_before_anything_runs_and_writes_only_with_consent(bool isEuropean, string answer, bool writes)
    {
        // The country has to be settled before the game starts, since it decides which question is
        // asked: Agree or Refuse in Europe, Accept elsewhere.
        if (isEuropean) File.WriteAllText(Path.Combine(folder, ConsentManager.DebugDeviceFile), "");
        else CultureInfo.CurrentCulture = new("en-NZ");
        // The second visit gets no answer from the test, so it reaches Options only if the first
        // answer was kept.
        foreach (bool isFirst in (bool[])[true, false])
        {
            using var game = new Visit(ServiceLevel.Trial, folder: folder, asksConsent: true);
            game.Wait(1);
            if (isFirst)
            {
                Assert.Equal((false, ""), (game.Shows("Options"), Written));
                game.Choose(answer);
                game.Wait(1);
            }
            Assert.True(game.Shows("Options"));
            game.World.Commands.Run("analytics off");
            game.Get<IAnalyticsManager>().SendEvent(AnalyticsEventType.ArenaEnter);
            game.World.Commands.Run("analytics on");
            // A number outside the enum must neither throw nor keep the next event from being
            // sent.
            game.Get<IAnalyticsManager>().SendEvent((AnalyticsEventType)9999);
            game.Get<ITimedAnalyticManager>().SendEvent(AnalyticsEventType.QuestStart, "Main1");
        }
        // The line break at the end of each text makes sure that nothing follows on the line.
        Assert.Equal((writes, writes), (Written.Contains("event al_gm_Session_Start\n"), Written.Contains("event al_qs_Quest_StartMain1 time=0\n")));
        Assert.DoesNotContain("Arena", Written);
    }

    [Fact]
    public void Play_time_leaves_out_pauses_and_survives_a_restart()
    {
        using (var game = new Visit(ServiceLevel.Usual, "Yard", folder))
        {
            game.Wait(45);
            game.Press(Button.Escape);
            game.Wait(30);
            // 75 seconds have passed, but only the 45 before the pause count. With the pause, the
            // mark of one minute would have been reached.
            Assert.InRange(game.Get<IGameplayTrackingManager>().GetTotalPlayTime(), 44, 45);
            Assert.Equal((1, 0), (game.Sent("TimeInGame, 20s"), game.Sent("TimeInGame, 1m")));
        }
        using var again = new Visit(ServiceLevel.Usual, "Yard", folder);
        // Up to six seconds may be lost between the last save and the end. Even then 39 + 25 = 64
        // passes the minute.
        Assert.InRange(again.Get<IGameplayTrackingManager>().GetTotalPlayTime(), 39, 45);
        again.Wait(25);
        Assert.Equal(1, again.Sent("TimeInGame, 1m"));
    }

    [Theory]
    [InlineData(300, 0)]
    [InlineData(600, 1)]
    public void The_use_of_weapons_is_reported_after_ten_minutes_of_play(int playTime, int reports)
    {
        // Starts the count of seconds at 300 or 600. The test itself plays for little more than
        // 190, so the first case ends near 493 and stays below ten minutes.
        using (var before = new Visit(ServiceLevel.Off, folder: folder)) before.Get<IPreferenceManager>().SaveValue("TotalPlayTime", playTime);
        using var game = new Visit(ServiceLevel.Off, "Yard", folder);
        game.Wait(1);
        game.Press(Button.Q);
        game.World.Commands.Run("give Ammo/9mm 30");
        game.Wait(1);
        // Only the facts of nine kills are sent, in the player's name; nobody has to be hit.
        for (int kill = 0; kill < 9; kill++)
            game.Do(() => game.Get<IFactManager>().SendEvent(new DeadNPCContainer { OtherID = game.Get<IPlayerManager>().GetPlayerID(), NpcType = "" }));
        // Ninety rounds are seven clips and a half.
        for (int click = 0; click < 100; click++)
        {
            game.World.Input.Set(Button.MouseLeft, true);
            game.Wait(1.5);
            game.World.Input.Set(Button.MouseLeft, false);
            game.Wait(0.4);
        }
        Assert.Equal((reports, reports, reports), (game.Sent("Favorite, EffectPistol"), game.Sent("Favorite, UsePistol"), game.Sent("Favorite, StatusPistol")));
    }

    [Theory]
    [InlineData(ServiceLevel.Usual, "", false)]
    [InlineData(ServiceLevel.Trial, "Later", true)]
    [InlineData(ServiceLevel.Trial, "Star3 Rate Send CloseComment", true)]
    [InlineData(ServiceLevel.Trial, "NoThanks", false)]
    [InlineData(ServiceLevel.Trial, "Rate", false)]
    public void A_rating_is_asked_for_from_the_third_reward_on_until_the_player_has_answered(ServiceLevel services, string choices, bool asksAgain)
    {
        using var game = new Visit(services, "Yard");
        var prompt = game.Get<IRateUsView>();
        for (int reward = 1; reward <= 3; reward++)
        {
            // The first two closed rewards pass in silence, and the third opens the prompt only in
            // a trial.
            game.Do(prompt.RewardClosed);
            Assert.Equal(reward == 3 && services == ServiceLevel.Trial, prompt.IsActive());
        }
        // A case without choices leaves an empty list here, so the loop does nothing.
        foreach (string choice in choices.Split(' ', StringSplitOptions.RemoveEmptyEntries)) game.Choose(choice);
        Assert.Equal(1, game.World.Clock.Scale);
        game.Do(prompt.RewardClosed);
        Assert.Equal(asksAgain, prompt.IsActive());
    }

    [Fact]
    public void A_comment_becomes_a_mail_link_that_the_player_is_told_of()
    {
        using var game = new Visit(ServiceLevel.Trial, "Yard");
        var (prompt, links) = (game.Get<IRateUsView>(), new List<string>());
        game.World.Companion<LocalServices>().LinkOpened += links.Add;
        game.Do(prompt.Open);
        game.Choose("Star2");
        game.Choose("Rate");
        // The blanks at both ends are trimmed. The "&" has to be escaped as %26, or the body of
        // the mail would end there.
        prompt.GetViewObject()!.FindBelow<TextInput>()!.Text = " More gulls & boats ";
        game.Choose("Send");
        game.Wait(0.5);
        Assert.Equal(["mailto:feedback@halyard.invalid?subject=Halyard&body=More%20gulls%20%26%20boats"], links);
        Assert.Equal((false, true), (prompt.IsActive(), game.Get<IMessageView>().IsActive()));
        game.Press(Button.PadA);
        game.Wait(0.5);
        Assert.Equal((false, 1), (game.Get<IMessageView>().IsActive(), game.World.Clock.Scale));
    }
}
