/*
 * Plays short scenes in a simulated game and checks which notice the strip shows, which offer has
 * the notice key and what a press of it takes. A test builds a Yard, moves its clock on with Run,
 * Hold or Frame, and only then reads the strip or the NoticeKey, since most changes need at least
 * one frame to appear. Notices and offers made by the helpers write their names into a list that
 * the test shares with them, so the order of the names is the order in which presses were
 * answered. Many tests first call PutOffersAway or hand out the daily reward, because otherwise
 * those would take the strip or the key. The last test plays through the menu with a MenuDesk
 * instead, as it has to leave a mission.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Requests;
using Halyard.Game.Global.Rewards;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Tests.Global;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Hud;

public class NoticeTests
{
    /// <summary>
    /// One situation at a time owns the entry on the strip. A second one is dropped while the first
    /// lasts, drowning takes the entry over, and after the end nothing new is accepted for three
    /// seconds.
    /// </summary>
    [Fact]
    public void Burning_shows_poison_is_ignored_drowning_takes_the_same_entry_and_three_quiet_seconds_follow()
    {
        using var yard = new Yard();
        yard.Run(TimeManager.FirstSyncDelay);
        // The daily reward would otherwise come onto the strip after the first time sync and be
        // counted with the situation's entry.
        yard.Find<IDailyRewardManager>().GiveCurrentDayReward();
        var (situation, strip) = (yard.Find<INotification>(), yard.Find<IGameNotificationsUIController>());
        situation.CreateNotification(SituationType.Burning, "BurningDescription", [], 10);
        yard.Run(1);
        situation.CreateNotification(SituationType.Poisoned, "PoisonedDescription", [], 10);
        yard.Frame();
        var burning = strip.Shown!.Value;
        Assert.Equal("You are on fire", burning.ViewParams.ShortMessage);
        // Ten seconds were asked for and one has run, so 9 are left. The tolerance of 0.05 covers
        // the single extra frame.
        Assert.Equal(9, burning.ViewParams.Slider.Value, 0.05);

        situation.SetBreathParameters(30, 40);
        situation.CreateNotification(SituationType.Drowning, "PlayerDrowningKey", [], 0);
        // Burning is removed only after drowning was asked for, within the same frame. The entry
        // must survive that: same Id, new words, and still a count of 1.
        situation.RemoveNotification(SituationType.Burning);
        yard.Frame();
        Assert.Equal((burning.Id, "Holding your breath", 1), (strip.Shown!.Value.Id, strip.Shown.Value.ViewParams.ShortMessage, strip.Count));

        situation.RemoveNotification(SituationType.Drowning);
        double start = yard.World.Clock.Now;
        // Asks again on every frame, so the loop ends on the first frame at which a request is
        // accepted, and the time it took is the length of the quiet. The removal above has to
        // empty the strip at once, or the loop would be skipped and the measured time would be 0.
        while (strip.Shown == null)
        {
            situation.CreateNotification(SituationType.Burning, "BurningDescription", [], 2);
            yard.Frame();
        }
        Assert.Equal(3, yard.World.Clock.Now - start, 0.05);
        // Only the accepted request counts. It was made for 2 seconds, and the refused ones before
        // it have not lengthened it.
        yard.Run(2.1);
        Assert.Null(strip.Shown);
    }

    /// <summary>
    /// Covers the order on the strip by priority, and that both T and PadLeft act on the shown
    /// notice alone.
    /// </summary>
    [Fact]
    public void A_minor_notice_waits_behind_a_major_one_and_the_key_takes_the_one_that_is_shown()
    {
        using var yard = new Yard();
        yard.Run(TimeManager.FirstSyncDelay);
        yard.Find<IDailyRewardManager>().GiveCurrentDayReward();
        var (manager, strip, taken) = (yard.Find<IGameNotificationsManager>(), yard.Find<IGameNotificationsUIController>(), new List<string>());
        var major = Notice("Shop", taken, GameNotificationPriority.Major);
        // The Id is written back by hand, because the repaint and the comparisons below find the
        // notice by it.
        major.Id = manager.RegisterGameNotification(major);
        var minor = Notice("Map", taken);
        minor.Id = manager.RegisterGameNotification(minor);
        manager.RegisterGameNotification(Notice("Info", taken));
        PutOffersAway(yard);

        // The repaint of a waiting notice must not be drawn over the shown one.
        yard.Run(0.2, () => manager.UpdateNotificationParameters(minor));
        Assert.Equal(major.Id, strip.Shown?.Id);
        Tap(yard, "T");
        Assert.Equal(["Shop"], taken);

        // A hold of 0.6 seconds takes nothing, so the count stays at 1 from the tap before.
        // Afterwards Map is on show, and a short tap of the same pad button takes it.
        yard.Hold("PadLeft", 0.6);
        yard.Frame();
        Assert.Equal((minor.Id, 1), (strip.Shown?.Id, taken.Count));
        Tap(yard, "PadLeft");
        Tap(yard, "T");
        Assert.Equal(["Shop", "Map", "Info"], taken);
        // A notice whose button was pressed leaves the strip without any call to remove it.
        Assert.Equal(0, strip.Count);
    }

    [Fact]
    public void Rewards_that_wait_in_one_place_are_one_notice_and_the_next_comes_once_it_is_gone()
    {
        using var yard = new Yard();
        yard.Run(TimeManager.FirstSyncDelay);
        yard.Find<IDailyRewardManager>().GiveCurrentDayReward();
        var (manager, strip) = (yard.Find<IGameNotificationsManager>(), yard.Find<IGameNotificationsUIController>());
        // Posting with NoId makes a new claim each time and returns its Id. The three share one
        // entry on the strip, which shows the newest, here Info with ids[2]; when that is removed,
        // Map and Shop are left and ids[1] follows.
        int[] ids = [.. ((string[])["Map", "Shop", "Info"]).Select(title => manager.PostClaim(GameNotification.NoId, "gift", title, "Claim", static () => { }))];
        yard.Frame();
        Assert.Equal((1, ids[2]), (strip.Count, strip.Shown?.Id));
        using (yard.World.Enter()) manager.RemoveGameNotification(ids[2]);
        yard.Frame();
        Assert.Equal((1, ids[1]), (strip.Count, strip.Shown?.Id));
    }

    /// <summary>
    /// A claim stays in the menu, so the strip need not keep it. It is still shown after 15
    /// seconds, gone after 23, and comes back when it is posted anew.
    /// </summary>
    [Fact]
    public void What_waits_in_the_menu_is_told_for_some_seconds_and_again_only_with_news()
    {
        using var yard = new Yard(framesPerSecond: 20);
        PutOffersAway(yard);
        yard.Run(TimeManager.FirstSyncDelay);
        yard.Find<IDailyRewardManager>().GiveCurrentDayReward();
        var (manager, strip) = (yard.Find<IGameNotificationsManager>(), yard.Find<IGameNotificationsUIController>());
        int[] ids = [.. ((string[])["Map", "Shop"]).Select(title => manager.PostClaim(GameNotification.NoId, "gift", title, "Claim", static () => { }))];
        yard.Run(15);
        Assert.Equal(ids[1], strip.Shown?.Id);
        yard.Run(8);
        Assert.Null(strip.Shown);
        // Passing the old Id updates that claim instead of adding one. The update counts as news,
        // so the older Map comes up although Shop was posted after it.
        using (yard.World.Enter()) manager.PostClaim(ids[0], "gift", "Map", "Claim", static () => { });
        yard.Run(1);
        Assert.Equal(ids[0], strip.Shown?.Id);
    }

    [Fact]
    public void The_key_leads_to_the_skills_and_the_arenas_invitation_waits_until_he_comes_back_to_the_menu()
    {
        using var yard = new Yard(framesPerSecond: 20);
        // No invitation comes in the first minute.
        yard.Run(61);
        // The new level brings skill points, and their offer takes the key. That is why T opens
        // the skills here.
        yard.World.Commands.Run("level 3");
        yard.Run(1);
        Tap(yard, "T");
        yard.Frame();
        Assert.Equal("Skills", Screen());
        Tap(yard, "Escape");
        yard.Frame();
        Assert.Equal("Play", Screen());
        // The invitation comes once the arena's quest is open.
        yard.World.Commands.Run("quest pass Main1/3");
        // Whoever opens the map or the menu wants to see it.
        foreach (var (key, screen) in ((string, string)[])[("M", "Map"), ("Escape", "MainMenu")])
        {
            Tap(yard, key);
            yard.Frame();
            Assert.Equal(screen, Screen());
            Tap(yard, "Escape");
            yard.Run(0.5);
            Assert.Equal("Play", Screen());
        }

        // Opening the menu from play brought no invitation in the loop above. Here a view is
        // opened on top of the menu, and closing that view is the return to the menu which lets
        // the invitation come.
        Tap(yard, "Escape");
        using (yard.World.Enter()) yard.Find<ICanvasManager>().OpenView(GlobalView.Achievements);
        Tap(yard, "Escape");
        yard.Frame();
        Assert.Equal("ArenaAnnouncement", Screen());
        // A press that was meant for the menu below does not accept it.
        Tap(yard, "Enter");
        Assert.Equal("ArenaAnnouncement", Screen());
        // Enter was ignored just after the invitation opened. After another 0.6 seconds the same
        // key is heard, and it leads back to the menu, not to the arena.
        yard.Run(0.6);
        // A later one says no, and he stays where he is.
        Tap(yard, "Enter");
        Assert.Equal("MainMenu", Screen());

        string? Screen() => yard.World.Report.Take("screen")["screen"]?.ToString();
    }

    [Fact]
    public void Whoever_has_nothing_to_throw_is_offered_the_shop_and_money_draws_him_there_quietly()
    {
        using var yard = new Yard();
        PutOffersAway(yard);
        // G asks for a throw. With nothing in hand, the press turns into an offer of grenades from
        // the shop.
        Tap(yard, "G");
        Assert.Equal("Shelf/Grenade", Offered());
        Tap(yard, "T");
        Assert.Equal("Shop", yard.World.Report.Take("screen")["screen"]?.ToString());
        Tap(yard, "Escape");
        using (yard.World.Enter()) yard.Find<IStorageManager>().Money = 5000;
        yard.Run(0.5);
        Assert.Equal("Money waits", Offered());
        // The money is still there, so this also checks the order of the two: the skill points
        // push the money off the key.
        using (yard.World.Enter()) yard.Find<IStorageManager>().SkillPoints = 1;
        yard.World.Commands.Run("level 2");
        yard.Run(0.5);
        Assert.Equal("Skill points wait", Offered());

        string? Offered() => yard.Find<NoticeKey>().Shown?.TitleKey;
    }

    [Fact]
    public void A_new_level_is_told_once_whatever_comes_between()
    {
        using var yard = new Yard(framesPerSecond: 20);
        yard.Run(12);
        PutOffersAway(yard);
        using (yard.World.Enter()) yard.Find<IStorageManager>().SkillPoints = 1;
        // The pass for level 2 ends with the offer silent. Being told again half a second into
        // level 3 therefore has to come from the new level.
        foreach (int level in new[] { 2, 3 })
        {
            yard.World.Commands.Run($"level {level}");
            // Half a second is too short to read it, however long the chase that hides it then.
            foreach (var (seconds, comesAgain) in ((double, bool)[])[(0.5, true), (4, false)])
            {
                yard.Run(seconds);
                Assert.True(IsTold());
                yard.World.Commands.Run("stars");
                yard.Run(5);
                yard.World.Commands.Run("stars reset");
                yard.Run(2);
                // The first showing lasts 0.5 seconds, so the offer returns within 2 seconds of
                // the chase's end. By the second chase it has been up for part of those 2 seconds
                // and 4 more, which counts as read, and it stays away.
                Assert.Equal(comesAgain, IsTold());
            }
        }

        bool IsTold() => yard.Find<NoticeKey>().Shown?.TitleKey == "Skill points wait";
    }

    /// <summary>
    /// Offers are ordered by rank, not by when they came. The later parts check that a press is
    /// dropped when what it would take has changed too recently.
    /// </summary>
    [Fact]
    public void The_key_belongs_to_the_highest_offer_and_holding_it_leads_on_to_the_strip()
    {
        using var yard = new Yard();
        PutOffersAway(yard);
        var (key, taken) = (yard.Find<INoticeKey>(), new List<string>());
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Map", taken));
        key.Offer(Offer("urgent", OfferRank.Urgent, taken));
        key.Offer(Offer("idle", OfferRank.Idle, taken));
        Tap(yard, "T");
        // The hold takes nothing and only passes over the idle offer, so the next tap goes to Map
        // on the strip. The idle offer is kept, and the tap after that takes it.
        yard.Hold("T", 0.6);
        yard.Frame();
        Tap(yard, "T");
        Tap(yard, "T");
        Assert.Equal(["urgent", "Map", "idle"], taken);

        // An offer that comes while the key is down is not what the player meant.
        key.Offer(Offer("first", OfferRank.Idle, taken));
        yard.Hold("T", 0.1, () => key.Offer(Offer("sudden", OfferRank.Urgent, taken)));
        yard.Frame();
        // The press began on one offer and ended with another in front, so it goes to neither and
        // the list keeps its three names.
        Assert.Equal(3, taken.Count);

        // Nor is an advert that came a moment before, in place of another.
        key.Offer(Offer("advert", OfferRank.Call, taken, isAdvert: true));
        yard.Run(0.7);
        Tap(yard, "T");
        Assert.Equal(3, taken.Count);
        // The first tap came 0.7 seconds after the advert. With the 0.1 seconds that a tap lasts
        // and these 0.4, the second comes at about 1.2, which is long enough for the player to
        // have seen it.
        yard.Run(0.4);
        Tap(yard, "T");
        Assert.Equal("advert", taken[^1]);
    }

    [Fact]
    public void A_press_counts_for_what_the_key_did_before_something_else_flashed_up()
    {
        using var yard = new Yard();
        PutOffersAway(yard);
        var (key, taken) = (yard.Find<INoticeKey>(), new List<string>());
        var flash = Offer("flash", OfferRank.Urgent, taken);
        key.Offer(Offer("known", OfferRank.Useful, taken));
        yard.Run(1);
        key.Offer(flash);
        yard.Run(0.1);
        Tap(yard, "T");
        // The press is spent: the newcomer must not get it, and the known offer, which is no
        // longer in front, does not get it either.
        Assert.Empty(taken);
        // Once the newcomer is gone, one frame is enough. The known offer was already seen for a
        // second and need not wait again.
        key.Withdraw(flash);
        yard.Frame();
        Tap(yard, "T");
        Assert.Equal(["known"], taken);
    }

    [Fact]
    public void A_discount_waits_until_he_has_answered_whether_he_tries_a_lost_quest_again()
    {
        using var yard = new Yard();
        PutOffersAway(yard);
        var (key, taken) = (yard.Find<INoticeKey>(), new List<string>());
        key.Offer(Offer("discount", OfferRank.Idle, taken));
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Again", taken, GameNotificationPriority.Major));
        // The first tap goes to the lost quest, though the discount came earlier, and only the
        // second reaches the discount. The second of waiting before each tap lets the key settle
        // on its new owner.
        for (int i = 0; i < 2; i++)
        {
            yard.Run(1);
            Tap(yard, "T");
        }
        Assert.Equal(["Again", "discount"], taken);
    }

    /// <summary>He has been told that the key leads back to his quest, whatever comes or goes beside it.</summary>
    [Fact]
    public void No_advert_takes_the_key_from_the_way_back_to_a_lost_quest_unless_the_player_selects_it()
    {
        using var yard = new Yard(framesPerSecond: 20);
        PutOffersAway(yard);
        var (key, taken) = (yard.Find<NoticeKey>(), new List<string>());
        // Both offers stay until withdrawn, and they differ in what matters here: the bribe is an
        // advert, while ammo is none and ranks higher.
        NoticeOffer bribe = Standing("bribe", OfferRank.Useful, isAdvert: true), ammo = Standing("ammo", OfferRank.Urgent);
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Again", taken, GameNotificationPriority.Major));
        yard.Run(0.2);
        key.Offer(ammo);
        key.Offer(bribe);
        yard.Run(1);
        // An urgent offer that is no advert may take the key even from the way back to the quest.
        Assert.Equal(ammo, key.Holder);
        key.Withdraw(ammo);
        yard.Run(1);
        // Shown is the offer whose card can be seen, Holder the one that a press would take. With
        // no holder, the press belongs to the notice on the strip, though the advert stays in
        // sight.
        Assert.Equal((bribe, null), (key.Shown, key.Holder));

        // Past the daily gift.
        for (int i = 0; i < 2; i++)
        {
            yard.Hold("T", 0.6);
            yard.Run(1);
        }
        Assert.Equal(bribe, key.Holder);
        // Holding leads round in a circle. From the bribe, which the player had now selected
        // himself, it comes back to the lost quest, and the tap takes that.
        yard.Hold("T", 0.6);
        yard.Run(1);
        Tap(yard, "T");
        Assert.Equal(["Again"], taken);
        yard.Run(1);
        Assert.Equal(bribe, key.Holder);

        NoticeOffer Standing(string name, OfferRank rank, bool isAdvert = false)
            => new() { Icon = "gift", TitleKey = "Shop", AnswerKey = "GET", IsAdvert = isAdvert, Rank = rank, IsStanding = true, Accept = () => taken.Add(name) };
    }

    /// <summary>
    /// The strip's large line, Lead, runs only while the notice speaks. Together with the holder of
    /// the key it tells whether the offer or the notice has the word.
    /// </summary>
    [Fact]
    public void An_offer_that_has_spoken_leaves_the_key_to_a_notice_which_then_speaks_with_it_and_folds()
    {
        using var yard = new Yard(framesPerSecond: 20);
        PutOffersAway(yard);
        var (key, taken) = (yard.Find<NoticeKey>(), new List<string>());
        NoticeOffer ammo = Standing(OfferRank.Urgent), offer = Standing(OfferRank.Useful);
        key.Offer(offer);
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Map", taken, GameNotificationPriority.Standard));
        yard.Run(7);
        // The offer has the word at 7 seconds and has let go of the key by 9. At 17 the notice's
        // line has folded too, but the key is still the notice's, so the tap takes Map.
        Assert.Equal((offer, false), (key.Holder, Line(yard, "Lead").IsRunning));
        yard.Run(2);
        Assert.Equal((null, true), (key.Holder, Line(yard, "Lead").IsRunning));
        yard.Run(8);
        Assert.Equal((null, false), (key.Holder, Line(yard, "Lead").IsRunning));
        Tap(yard, "T");
        Assert.Equal(["Map"], taken);

        // Whoever is about to buy rounds gets them, however long he thinks about it.
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Map", taken, GameNotificationPriority.Standard));
        key.Offer(ammo);
        // Twelve seconds is well past the point at which the useful offer gave way. An urgent one
        // does not give way at all in that time.
        yard.Run(12);
        Assert.Equal(ammo, key.Holder);
        key.Withdraw(ammo);

        // Whoever has an empty gun in a fight must not open his presents.
        for (int i = 0; i < 6; i++)
        {
            var hero = yard.Find<IPlayerManager>();
            // A shot from 20 units away, repeated every 2 seconds, keeps the fight going for 12.
            // The offer spoke long ago and would yield in peace, but it holds the key throughout,
            // and lets go only in the 12 calm seconds after the loop.
            yard.Find<FightTurns>().MayFire(fighter: -5, hero.GetPlayerTransform().Position + new Vector3(0, 0, 20), hero.GetPlayerID(), isInPicture: true);
            yard.Run(2);
            Assert.Equal((offer, false), (key.Holder, Line(yard, "Lead").IsRunning));
        }
        yard.Run(12);
        Assert.Null(key.Holder);

        // A boss is a fight, too.
        yard.World.Commands.Run("freeze health on");
        // Nobody asks to fire at him from here on, so the boss alone has to count as a fight.
        // Health is frozen first, so that he lives through the wait.
        yard.World.Commands.Run("spawn Boss/Soldier 30");
        yard.Run(12);
        Assert.Equal(offer, key.Holder);

        static NoticeOffer Standing(OfferRank rank)
            => new() { Icon = "ammo", TitleKey = "Out of ammo", AnswerKey = "Buy ammo", Rank = rank, IsStanding = true, Accept = () => { } };
    }

    /// <summary>
    /// Map leaves its own figures on the strip when it is shown, and a major notice then takes its
    /// place.
    /// </summary>
    [Fact]
    public void A_notice_that_comes_after_another_has_none_of_its_keys_from_the_first_picture_on()
    {
        using var yard = new Yard(framesPerSecond: 20);
        PutOffersAway(yard);
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Map", [], GameNotificationPriority.Standard));
        yard.Run(1);
        var figures = yard.Find<ICommonGameView>().GetViewObject()!.FindNamed("Strip")!.FindNamed("Figures")!;
        Assert.True(figures.IsActive);
        var boss = new GameNotification(null, "fist", new("Shop")) { Priority = GameNotificationPriority.Major };
        using (yard.World.Enter()) yard.Find<IGameNotificationsManager>().RegisterGameNotification(boss);
        // No frame runs between the registration and this check. The registration itself must
        // clear the figures; leaving that to the next update would fail here.
        Assert.False(figures.IsActive);
    }

    /// <summary>Whoever knows the key need not wait for its card; but it never takes an unseen offer in place of a notice that he sees.</summary>
    [Fact]
    public void An_offer_that_can_wait_is_shown_once_a_newcomer_has_read_the_first_tips_and_the_key_takes_it_before()
    {
        using var yard = new Yard();
        PutOffersAway(yard);
        var (key, taken) = (yard.Find<INoticeKey>(), new List<string>());
        key.Offer(Offer("idle", OfferRank.Idle, taken));
        // Holds the card back but not the offer behind it. After one second the card is still
        // hidden, yet T already takes the offer.
        key.LetRead();
        yard.Run(1);
        Assert.False(IsShown());
        Tap(yard, "T");
        Assert.Equal(["idle"], taken);

        key.Offer(Offer("next", OfferRank.Idle, taken));
        key.LetRead();
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Map", taken, GameNotificationPriority.Major));
        yard.Run(0.5);
        Tap(yard, "T");
        // Now a visible notice competes with the hidden offer, and the press goes to what can be
        // seen. About 2.6 seconds after LetRead (0.5, 0.1 for the tap, then 2) the card is up.
        Assert.Equal(["idle", "Map"], taken);
        yard.Run(2);
        Assert.True(IsShown());

        bool IsShown() => yard.Find<ICommonGameView>().GetViewObject()!.FindNamed("Offer")!.IsActive;
    }

    [Fact]
    public void Presents_wait_until_nobody_is_after_the_hero_and_what_passes_soon_goes_before_them()
    {
        using var yard = new Yard(framesPerSecond: 20);
        PutOffersAway(yard);
        var strip = yard.Find<IGameNotificationsUIController>();
        yard.Run(TimeManager.FirstSyncDelay + 1);
        Assert.Equal("DAILY REWARD", strip.Shown?.LocalName.Key);
        yard.World.Commands.Run("stars");
        yard.Run(0.5);
        Tap(yard, "T");
        // The gift is hidden during the chase, not just covered: the press finds nothing to take
        // and opens no screen.
        Assert.Equal((null, "Play"), (strip.Shown, yard.World.Report.Take("screen")["screen"]?.ToString()));

        yard.World.Commands.Run("stars reset");
        yard.Run(4);
        // The end of the chase is not enough. The gift is still away 4 seconds later and is back
        // after 6.
        Assert.Null(strip.Shown);
        yard.Run(2);
        Assert.Equal("DAILY REWARD", strip.Shown?.LocalName.Key);
        // The encounter needs a place for its drop, and the yard has none of its own, so one point
        // is added before the command runs.
        using (yard.World.Enter()) yard.World.Scenes.Active.AddObject("Drops").Add(new SupplyDropPoints { Points = [new(60, 0, 60)] });
        yard.World.Commands.Run("encounter SuppliesEncounter");
        yard.Run(0.2);
        Assert.Equal("Encounter/Supplies", strip.Shown?.LocalName.Key);
    }

    [Fact]
    public void A_task_is_the_large_line_and_stays_and_the_jobs_name_goes_after_six_seconds()
    {
        using var yard = new Yard(framesPerSecond: 20);
        // For a task the two texts change places: the description, Shop, becomes the large line,
        // and the title, Map, goes into the small one above or below it.
        var job = new GameNotification(null, "gift", new("Map"), new("Shop")) { Priority = GameNotificationPriority.Major, ViewParams = { IsTask = true } };
        PutOffersAway(yard);
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(job);
        yard.Find<IGameNotificationsManager>().RegisterGameNotification(Notice("Info", []));
        yard.Run(5.8);
        Assert.Equal(("Shop", "Map", true), (Line(yard, "Lead").Text, Line(yard, "Note").Text, Line(yard, "Note").IsRunning));
        yard.Run(6);
        Assert.Equal((true, false), (Line(yard, "Lead").IsRunning, Line(yard, "Note").IsRunning));
        // How many others wait would read as a part of the task.
        Assert.False(Line(yard, "Waiting").IsRunning);
    }

    /// <summary>
    /// One key has two meanings for a call, told apart by how long it is down. Either way the phone
    /// hears exactly one answer and the panel closes.
    /// </summary>
    [Theory]
    [InlineData(0.05, "answered")]
    [InlineData(0.6, "declined")]
    public void A_press_answers_a_call_and_holding_the_key_declines_it(double seconds, string expected)
    {
        var phone = new Phone();
        using var yard = new Yard(neighbours: phone);
        var view = yard.Find<ICommonGameView>();
        view.OpenPhonePanel(null, "");
        yard.Hold("T", seconds);
        yard.Frame();
        Assert.Equal([expected], phone.Heard);
        Assert.False(view.IsPhonePanelOpened());
    }

    [Fact]
    public void The_notice_key_is_the_same_in_every_situation_and_shares_its_channel_with_nothing()
    {
        using var yard = new Yard();
        var bindings = yard.World.Input.Bindings;
        var keys = bindings.Find(nameof(InputType.Notice))!.Plus.Select(chord => chord.ToString()).ToList();
        // A rival is either a notice binding made for one particular situation, or another action
        // that has one of the notice's chords in either direction. Menu and Map are left out,
        // since the key may mean something else there.
        var rivals = bindings.All.Where(binding => binding.Situation is not (KeySituations.Menu or KeySituations.Map)
            && (binding.Action == nameof(InputType.Notice)
            ? binding.Situation != ""
            : binding.Plus.Concat(binding.Minus).Any(chord => keys.Contains(chord.ToString()))));
        Assert.Empty(rivals.Select(binding => $"{binding.Situation} {binding.Action}"));
        // Enum.GetValues repeats a value once for every name that has it, so two input types with
        // the same number would fail here.
        Assert.Distinct(Enum.GetValues<InputType>());
    }

    /// <summary>
    /// The strip keeps 100 notices. The 101st pushes one out, and that is number 40, the only one
    /// that may be swiped away, although 40 older ones stand before it.
    /// </summary>
    [Fact]
    public void A_full_strip_drops_what_may_be_swiped_away_before_the_oldest()
    {
        using var yard = new Yard();
        var (manager, dropped, all) = (yard.Find<IGameNotificationsManager>(), new List<int>(), new List<GameNotification>());
        for (int i = 0; i < 101; i++)
        {
            // The callback needs a copy of its own. It runs while the last notice is registered,
            // and with the loop variable it would report 100 instead of 40.
            int number = i;
            var notice = new GameNotification(null, null, new("Map"), removeCallback: () => dropped.Add(number));
            notice.ViewParams.CanSwipeRemove = i == 40;
            manager.RegisterGameNotification(notice);
        }
        manager.GetActualNotificationsList(all);
        Assert.Equal([40], dropped);
        Assert.Equal((100, 100), (all.Count, yard.Find<IGameNotificationsUIController>().Count));
        // A time below zero is shown as zero. 3725 seconds are 1 hour, 2 minutes and 5 seconds, of
        // which only the minutes and seconds are written.
        Assert.Equal(["01:05", "00:00", "02:05"], new[] { 65f, -3, 3725 }.Select(manager.SetNotificationTimer));
    }

    [Fact]
    public void Notices_of_a_mission_end_with_it()
    {
        using var desk = new MenuDesk();
        var (manager, left) = (desk.Get<IGameNotificationsManager>(), new List<GameNotification>());
        desk.Click("Continue");
        desk.Wait(2);
        manager.RegisterGameNotification(new(null, null, new("Map")));
        // Only this one is registered for the global context. The notice before it and the slowing
        // after it belong to the mission and must go when the mode ends.
        int lasting = manager.RegisterGameNotification(new(null, null, new("Shop"), contextType: EventContextType.Global));
        desk.Get<INotification>().CreateNotification(SituationType.Slowing, "SlowingDescription", [], 1);
        desk.Wait(0.1);
        desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(GameModeType.None));
        desk.Wait(3);
        // Takes the daily reward's notice out of the list, which would otherwise hold more than
        // the lasting one.
        desk.Do(() => desk.Get<IDailyRewardManager>().GiveCurrentDayReward());
        manager.GetActualNotificationsList(left);
        Assert.Equal([lasting], left.Select(notice => notice.Id));
    }

    /// <summary>
    /// A press short enough not to count as a hold, with the frames after it in which it takes
    /// effect. It moves the clock on by 0.1 seconds, which tests with tight times have to add.
    /// </summary>
    internal static void Tap(Yard yard, string key)
    {
        yard.Hold(key, 0.05);
        yard.Run(0.05);
    }

    /// <summary>A new game begins with skill points, which are offered for a minute, and offers leave the first word to a tip.</summary>
    internal static void PutOffersAway(Yard yard)
    {
        using (yard.World.Enter()) yard.Find<IStorageManager>().SkillPoints = 0;
        yard.Run(1.6);
    }

    /// <summary>A line of words on the strip.</summary>
    private static Label Line(Yard yard, string name)
        => yard.Find<ICommonGameView>().GetViewObject()!.FindNamed("Strip")!.FindNamed(name)!.Get<Label>();

    /// <summary>
    /// The key is both the title and the name that is written down when the notice is taken. The
    /// caller has to set the Id if it needs one.
    /// </summary>
    private static GameNotification Notice(string key, List<string> taken, GameNotificationPriority priority = GameNotificationPriority.Minor)
    {
        var notice = new GameNotification(null, "gift", new(key)) { Priority = priority };
        notice.ViewParams.Button.ButtonClickAction = () => taken.Add(key);
        return notice;
    }

    /// <summary>
    /// The title is the same for all of these, so only the name in the list tells which one was
    /// accepted. Unlike the standing offers above, these do not set IsStanding.
    /// </summary>
    private static NoticeOffer Offer(string name, OfferRank rank, List<string> taken, bool isAdvert = false)
        => new() { Icon = "gift", TitleKey = "Shop", AnswerKey = "GET", IsAdvert = isAdvert, Rank = rank, Accept = () => taken.Add(name) };

    /// <summary>
    /// Takes the phone's place among the yard's components and writes down which of the two answers
    /// the key gave. The panel is opened directly by the test, so calls that come or go need no
    /// handling.
    /// </summary>
    private sealed class Phone : Component, IPlayerPhoneManager
    {
        public List<string> Heard { get; } = [];

        public void AddIncomingCall(IncomingCall call) { }

        public void WithdrawCall(IncomingCall call) { }

        public void PickupPhone() => Heard.Add("answered");

        public void CancelIncomingCall() => Heard.Add("declined");
    }
}
