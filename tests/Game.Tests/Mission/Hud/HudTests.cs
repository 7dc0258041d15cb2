/*
 * Plays short scenes in a running game world and checks what the displays over the picture then
 * show: messages, marks, tips, the key notice, the interact button and gauges. Each test builds
 * its own Yard, brings about a situation through commands, managers or simulated keys and touches,
 * lets game time pass with Run, and then reads the display objects. Many calls into the game stand
 * inside World.Enter, whose result is disposed before time runs on. A callback given to Run
 * samples or refreshes things while time passes, which is how order, gaps and durations are
 * measured. Parts finds display objects by type below the common game view.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Sound;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Requests;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Effects;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;
using static Halyard.Game.Tests.Mission.Quests.QuestYard;

namespace Halyard.Game.Tests.Mission.Hud;

public class HudTests
{
    /// <summary>
    /// Ten messages are asked for in the same moment. Each may stand for one second and the next
    /// begins 0.8 seconds after it, so neighbours overlap for 0.2 seconds and the last one ends
    /// about 9 * 0.8 + 1 = 8.2 seconds after the first began.
    /// </summary>
    [Fact]
    public void Ten_messages_come_one_by_one_none_is_lost_in_a_pause_and_a_warning_does_not_wait()
    {
        using var yard = new Yard();
        var hud = yard.Find<ICommonGameUIController>();
        var streams = Parts<MessageStream>(yard);
        var (usual, urgent) = (streams.Single(stream => !stream.IsUrgent), streams.Single(stream => stream.IsUrgent));
        var seen = new Dictionary<string, (double First, double Last)>();
        for (int i = 0; i < 10; i++) hud.CreateInGameMessage($"{i}", MessageType.Money);
        yard.Run(2, Watch);

        // Asked for while usual messages are still waiting, and looked for after only 0.02
        // seconds: the urgent stream has to be independent of the queue of the usual one.
        hud.CreateInGameMessage("Too far", MessageType.Chase);
        yard.Run(0.02, Watch);
        Assert.Equal("Too far", Assert.Single(urgent.Shown).Text);

        // Said again, it stays in place of standing there twice.
        for (int i = 0; i < 4; i++)
        {
            yard.Run(1, Watch);
            hud.CreateInGameMessage("Too far", MessageType.Chase);
            Assert.Single(urgent.Shown);
        }

        // The pause falls about six seconds in, while a message is standing and others wait. Its
        // five seconds go unwatched, so the times checked below only come out right if the streams
        // and the world's clock both stand still in the menu.
        NoticeTests.Tap(yard, "Escape");
        yard.Run(5);
        yard.Hold("Escape", 0.05, Watch);
        yard.Run(8, Watch);
        // Compares the order too: keys of a dictionary from which nothing is removed come out as
        // they were put in, so this fails on a lost message as well as on two that changed places.
        Assert.Equal(Enumerable.Range(0, 10).Select(i => $"{i}"), seen.Keys);
        // The tolerance of 0.04 is for the frames, since a message can only be seen to begin or
        // end when Watch is called.
        Assert.All(seen.Values, times => Assert.Equal(1, times.Last - times.First, 0.04));
        Assert.All(seen.Values.Zip(seen.Values.Skip(1)), pair => Assert.Equal(0.8, pair.Second.First - pair.First.First, 0.04));

        void Watch()
        {
            double now = yard.World.Clock.Now;
            Assert.InRange(usual.Shown.Count, 0, 2);
            // Keeps the time at which a text was first seen and moves the last one on, so that
            // Last - First becomes the time it stood there.
            foreach (var message in usual.Shown) seen[message.Text] = (seen.TryGetValue(message.Text, out var times) ? times.First : now, now);
        }
    }

    /// <summary>
    /// The sentence is still fresh when the count arrives 0.3 seconds later. Single in the second
    /// pass then demands both that the count is there and that the sentence has made way for it.
    /// </summary>
    [Theory, InlineData("The police let you go, since they are needed elsewhere"), InlineData("你甩掉他们了！")]
    public void A_count_does_not_wait_for_a_sentence(string sentence)
    {
        using var yard = new Yard();
        var hud = yard.Find<ICommonGameUIController>();
        foreach (string words in (string[])[sentence, "3"])
        {
            hud.CreateInGameMessage(words, MessageType.Undefined);
            yard.Run(0.3);
            Assert.Equal(words, Assert.Single(yard.UrgentMessages.Shown).Text);
        }
    }

    /// <summary>
    /// The same words are said twice, first in peace and then with a boss 12 metres off. In peace
    /// they take the urgent stream in all three cases; in the fight "Nice trick" has to go to the
    /// other stream, while the count and the warning stay.
    /// </summary>
    [Theory]
    [InlineData("Nice trick", MessageType.Undefined, false)]
    [InlineData("3", MessageType.Undefined, true)]
    [InlineData("Too far", MessageType.Chase, true)]
    public void In_a_fight_only_warnings_and_counts_lie_over_the_middle(string words, MessageType type, bool isInMiddle)
    {
        using var yard = new Yard();
        var hud = yard.Find<ICommonGameUIController>();
        hud.CreateInGameMessage(words, type);
        yard.Run(0.1);
        Assert.Equal(words, Assert.Single(yard.UrgentMessages.Shown).Text);
        // Lets the first message run out. Otherwise the count of shown messages below would
        // include it and say nothing about the second one.
        yard.Run(5);
        yard.World.Commands.Run("spawn Boss/Zombie 12");
        hud.CreateInGameMessage(words, type);
        yard.Run(0.1);
        Assert.Equal(isInMiddle, yard.UrgentMessages.Shown.Count > 0);
        // Whichever stream took it, the message has to be shown exactly once: moving it out of the
        // middle must neither drop nor double it.
        Assert.Equal(words, Assert.Single(Parts<MessageStream>(yard).SelectMany(stream => stream.Shown)).Text);
    }

    /// <summary>
    /// The counterpart to the pause in the first test: there a message that had begun goes on after
    /// five seconds in the menu, here one that was seen for 0.2 seconds is gone after 7.5.
    /// </summary>
    [Fact]
    public void What_he_has_seen_begin_is_no_news_after_a_long_time_in_the_menu()
    {
        using var yard = new Yard();
        yard.Find<ICommonGameUIController>().CreateInGameMessage("-500", MessageType.NegativeMoney);
        yard.Run(0.2);
        Assert.Single(Told());
        yard.Hold("Escape", 0.1);
        // Makes sure that the menu did hide the view. Without this the message could simply have
        // run out in play, and the test would prove nothing.
        Assert.False(yard.Find<ICommonGameView>().GetViewObject()!.IsActiveInTree);
        yard.Run(7.5);
        yard.Hold("Escape", 0.1);
        yard.Run(0.4);
        Assert.True(yard.Find<ICommonGameView>().GetViewObject()!.IsActiveInTree);
        Assert.Empty(Told());

        IEnumerable<InGameMessage> Told() => Parts<MessageStream>(yard).SelectMany(stream => stream.Shown).Where(message => message.Text == "-500");
    }

    /// <summary>
    /// The statistic is sent while he is wanted, and a second later nothing may be said of it. Once
    /// the criminal points are reset the message has to follow within 0.1 seconds, so it was kept
    /// back and not thrown away.
    /// </summary>
    [Fact]
    public void An_achievement_says_what_it_is_its_name_and_level_once_the_police_have_lost_him()
    {
        using var yard = new Yard();
        yard.Cheat("stars");
        yard.In(() => yard.Find<IGameStatisticsManager>().SendSimpleEvent(GameStatisticsType.Jumping, 100));
        yard.Run(1);
        Assert.Empty(Told());
        yard.In(() => yard.Find<IPoliceManager>().ResetCriminalPoints(sendStatistics: false, setCooldown: false));
        yard.Run(0.1);
        Assert.Equal("Achievement: Light on Your Feet, level 1", Assert.Single(Told()).Text);

        IEnumerable<InGameMessage> Told() => Parts<MessageStream>(yard).SelectMany(stream => stream.Shown).Where(message => message.Text.Contains("Light"));
    }

    /// <summary>
    /// Six targets are set, out of order, and the one at 70 metres has to be left out. The marks
    /// must be refreshed as long as they are wanted, because they vanish by themselves half a
    /// second or so after the last SetTarget.
    /// </summary>
    [Fact]
    public void The_five_nearest_marks_show_those_behind_sit_above_the_quests_line_and_all_lapse()
    {
        using var yard = new Yard();
        var marks = yard.Find<ITargetMarkManager>();
        int[] distances = [60, 20, 70, 30, 50, 40];
        yard.Run(0.2, Refresh);
        // Order sorts text, not numbers, which gives the right sequence here because the distances
        // all have two digits.
        Assert.Equal(["20 M", "30 M", "40 M", "50 M", "60 M"], Shown().Select(marker => marker.DistanceText).Order());
        Assert.All(Shown(), marker => Assert.InRange(marker.Point.Y, 400, 800));

        // Turned by 180 degrees he has all the targets at his back. Their marks stay, but now line
        // up at one height, 215.
        yard.Look(180, 0, 0.5, Refresh);
        yard.Run(0.3, Refresh);
        Assert.All(Shown(), marker => Assert.Equal(215, marker.Point.Y, 0.01));

        // From here on nothing refreshes the marks. They still have to stand after 0.45 seconds
        // and be gone after 0.55, which pins down how long a mark outlives its last refresh.
        yard.Run(0.45);
        Assert.Equal(5, Shown().Count);
        yard.Run(0.1);
        Assert.Empty(Shown());

        List<TargetMarkObject> Shown() => Parts<TargetMarkObject>(yard).FindAll(marker => marker.IsRunning);

        void Refresh()
        {
            using var visit = yard.World.Enter();
            // The distance serves twice, as the number that tells one target from another and as
            // the way ahead. The small offsets of 2 and 1 hardly lengthen it: 20 ahead makes about
            // 20.1, still shown as "20 M".
            foreach (int distance in distances) marks.SetTarget(TargetMarkType.EnemyTarget, distance, yard.Place + new Vector3(2, 1, distance));
        }
    }

    /// <summary>
    /// The flag is held 45 units inside the edge of a 1920 by 1080 picture, so X is 1875 on the
    /// right and 45 on the left.
    /// </summary>
    [Theory]
    [InlineData(-3)]
    [InlineData(3)]
    public void The_flag_of_a_place_behind_the_hero_stands_at_the_side_to_which_he_has_to_turn(float right)
    {
        using var yard = new Yard();
        // These are captured by Refresh, so giving them new values further down moves the place
        // from the next frame on, while the same mark goes on running.
        float ahead = -8, up = 1;
        yard.Run(0.2, Refresh);
        var flag = Parts<TargetMarkObject>(yard).Find(marker => marker.IsRunning)!;
        Assert.Equal(right > 0 ? 1920 - 45 : 45, flag.Point.X, 0.5);
        Assert.True(flag.IsBehind);

        // Where he turns only a little past it, it does not jump across him.
        right /= -20;
        yard.Run(0.2, Refresh);
        // The condition is turned round on purpose. From 3, right has become -0.15, just across
        // the line behind him, and the flag is expected to stay on the right, where it was.
        Assert.Equal(right < 0 ? 1920 - 45 : 45, flag.Point.X, 0.5);

        // What is only beside him is not behind him.
        (right, ahead) = (right * 200, 8);
        // From -0.15, right is now -30 with 8 ahead: far outside the picture, hence at the edge,
        // yet in front of him.
        yard.Run(0.2, Refresh);
        Assert.Equal((true, false), (flag.IsAtEdge, flag.IsBehind));

        // To the top of a tower he has to look up.
        (right, ahead, up) = (right / 10, -8, 30);
        // Now right is -3, with the place 8 behind and 30 above him. The height outweighs the
        // rest, so the flag goes to the upper edge at 1080 - 45 = 1035, Y being counted from
        // below, and does not count as behind.
        yard.Run(0.2, Refresh);
        Assert.Equal((1080 - 45, false), (MathF.Round(flag.Point.Y), flag.IsBehind));

        void Refresh()
        {
            using var visit = yard.World.Enter();
            yard.Find<ITargetMarkManager>().SetTarget(TargetMarkType.Quest, 1, yard.Place + new Vector3(right, up, ahead));
        }
    }

    /// <summary>
    /// The opacity is read from the group on the parent of the game view, which covers the displays
    /// together. It has to be near zero a second after his death and exactly 1 again once he is
    /// alive.
    /// </summary>
    [Fact]
    public void No_display_lies_over_the_words_on_a_dark_screen_and_all_come_back()
    {
        using var yard = new Yard();
        yard.Run(0.2);
        var displays = yard.Find<ICommonGameView>().GetViewObject()!.Parent!.Get<Group>();
        yard.World.Commands.Run("hero die");
        yard.Run(1);
        Assert.InRange(displays.Opacity, 0, 0.01);
        yard.Run(10);
        Assert.Equal((PlayerGameCondition.Alive, 1), (yard.Find<IPlayerManager>().PlayerCurrentCondition(), displays.Opacity));
    }

    /// <summary>
    /// The view is closed while the news of the payment is fully visible, so its fading is cut
    /// short. What was left of it must not be there when the view opens again six seconds later.
    /// </summary>
    [Fact]
    public void What_he_has_paid_before_a_talk_does_not_flash_up_after_it()
    {
        using var yard = new Yard();
        var hud = yard.Find<ICommonGameView>();
        var news = hud.GetViewObject()!.FindNamed("Money")!;
        using (yard.World.Enter()) yard.Find<IStorageManager>().Money -= 100;
        yard.Run(0.5);
        Assert.Equal(1, news.Get<Group>().Opacity);
        using (yard.World.Enter()) hud.Close();
        yard.Run(6);
        using (yard.World.Enter()) hud.Open();
        // One frame only: a longer run would give a leftover time to fade and hide it from the
        // check. Either being inactive or having no opacity is good enough.
        yard.Frame();
        Assert.False(news.IsActiveInTree && news.Get<Group>().Opacity > 0);
    }

    /// <summary>
    /// Where a tip stands is told from its X alone: within one unit of the canvas's middle it is
    /// the upper place, anything else the place below the offers. The boss tip belongs to a fight
    /// as well but is expected at the side.
    /// </summary>
    [Fact]
    public void A_tip_on_a_fight_stands_in_the_upper_middle_and_any_other_below_the_offers_also_one_on_a_boss_whose_head_it_would_hide()
    {
        using var yard = new Yard();
        NoticeTests.PutOffersAway(yard);
        var tips = yard.Find<HudTips>();
        foreach (var (tip, isAbove) in new[] { (TipType.GuardedBoss, false), (TipType.Chase, false), (TipType.Striker, true) })
        {
            using (yard.World.Enter()) tips.Show(tip);
            yard.Run(1);
            var area = Parts<Rectangle>(yard).Single(part => part.Object.Name == "Tip");
            Assert.Equal((tip, isAbove), (tips.Shown?.GetTipName(), MathF.Abs(area.Middle.X - area.Canvas!.Object.Get<Rectangle>().Width / 2) < 1));
            // Puts the tip away, so that the place is free for the next one in the list.
            tips.OnClick();
            yard.Run(1);
        }
    }

    /// <summary>
    /// Another offer already holds the key when the tip comes. Without the kick, the offer of it
    /// has to take that place and lead to the shop; with it, the tip comes alone.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tip_that_names_the_kick_offers_it_to_whoever_has_none(bool hasKick)
    {
        using var yard = new Yard();
        if (hasKick) yard.World.Commands.Run("give Kick");
        var key = yard.Find<NoticeKey>();
        using (yard.World.Enter()) key.Offer(new() { Icon = "phone", TitleKey = "Health", AnswerKey = "Shop", Accept = () => { } });
        yard.Run(0.5);
        using (yard.World.Enter()) yard.Find<HudTips>().Show(TipType.GuardedBoss);
        // Stops in the very frame in which the kick's offer appears, so that the press below comes
        // as early as it can. Where he has the kick the offer never comes, and the limit of 30
        // frames ends the wait.
        for (int frame = 0; frame < 30 && key.Shown?.TitleKey != "Kick"; frame++) yard.Frame();
        // A press right then was meant for what stood there.
        NoticeTests.Tap(yard, "T");
        Assert.False(yard.Find<IShopView>().IsActive());
        yard.Run(0.5);
        // Half a second on, the offer has to be still there: the early press neither accepted it
        // nor used it up. Only the next press may open the shop.
        Assert.Equal((TipType.GuardedBoss, !hasKick), (yard.Find<HudTips>().Shown?.GetTipName(), yard.Find<NoticeKey>().Shown?.TitleKey == "Kick"));
        if (hasKick) return;
        NoticeTests.Tap(yard, "T");
        yard.Run(0.5);
        Assert.True(yard.Find<IShopView>().IsActive());
    }

    /// <summary>
    /// Two conditions have to meet, health of half or less and a kit in his possession. So 0.51
    /// brings nothing, 0.5 without a kit brings nothing, and then the kit alone sets the tip off.
    /// </summary>
    [Theory]
    [InlineData(Device.Keyboard, "Press 4 ")]
    [InlineData(Device.Gamepad, "Press D-pad up ")]
    [InlineData(Device.Touch, "Press Plaster Tin ")]
    public void At_half_health_the_tip_names_the_key_of_a_kit_that_he_has_once_in_a_life(Device device, string expected)
    {
        var saves = Directory.CreateTempSubdirectory();
        try
        {
            // This yard has to be disposed before the next one opens the same folder, hence the
            // block of its own.
            using (var yard = new Yard(saveFolder: saves.FullName))
            {
                var tips = yard.Find<HudTips>();
                yard.World.Input.LastDevice = device;
                Hurt(yard, toShare: 0.51f);
                Assert.Null(tips.Shown);
                Hurt(yard, toShare: 0.5f);
                Assert.Null(tips.Shown);
                yard.World.Commands.Run("give Item/SmallMedkit");
                yard.Run(0.05);
                Assert.Contains(expected, tips.Text);
                yard.Run(9);
                Hurt(yard, toShare: 0.3f);
                Assert.Null(tips.Shown);
            }

            // A new game on the same saves, with a kit and low health at once: that the tip has
            // been told must have been saved. This yard is disposed at the end of the try block,
            // before finally deletes the folder.
            using var again = new Yard(saveFolder: saves.FullName);
            again.World.Commands.Run("give Item/SmallMedkit");
            Hurt(again, toShare: 0.4f);
            Assert.Null(again.Find<HudTips>().Shown);
        }
        finally
        {
            saves.Delete(recursive: true);
        }

        static void Hurt(Yard yard, float toShare)
        {
            // Blows are not exact, so he gets too much and is healed to the point.
            float wanted = toShare * yard.Player.GetPlayerMaxHP();
            // With 100 of 100 health and a share of 0.5, wanted is 50 and the blow is 50 + 5 = 55.
            // The healing then gives back whatever is missing to 50, which also evens out a blow
            // that was a little off.
            yard.Do($"hurt {(int)(yard.Player.GetPlayerHP() - wanted) + 5}");
            using (yard.World.Enter()) yard.Player.HealPlayer(wanted - yard.Player.GetPlayerHP());
            yard.Run(0.05);
        }
    }

    /// <summary>
    /// What has been told is remembered by subject and not by kind of tip. Asking twice while it
    /// stands changes nothing, asking again after ten seconds brings no text, and another subject
    /// is told all the same.
    /// </summary>
    [Theory]
    [InlineData("Telekinesis", "In the shop now: Light Touch")]
    [InlineData("ElectroGloveComplex", "In the shop now: Static Glove")]
    [InlineData("HerculesGloveComplex", "In the shop now: Stevedore Gloves")]
    public void A_touch_screen_also_tells_what_a_quest_has_brought_into_the_shop_once_for_each(string item, string expected)
    {
        using var yard = new Yard();
        NoticeTests.PutOffersAway(yard);
        yard.World.Input.LastDevice = Device.Touch;
        var tips = yard.Find<HudTips>();
        Show(item);
        Assert.Equal(expected, tips.Text);
        Show(item);
        yard.Run(10);
        Show(item);
        Assert.Equal("", tips.Text);
        Show("Clothes/Body/Skin5");
        Assert.NotEqual("", tips.Text);

        void Show(string subject)
        {
            using (yard.World.Enter()) tips.Show(TipType.InShop, subject);
            yard.Run(0.1);
        }
    }

    /// <summary>
    /// The shop's tip is asked for first and still has to come second, 60 to 75 seconds after the
    /// story's. The lower frame rate keeps the 80 seconds of play cheap.
    /// </summary>
    [Fact]
    public void What_is_in_the_shop_is_told_a_calm_minute_after_where_the_story_goes_on()
    {
        using var yard = new Yard(framesPerSecond: 20);
        NoticeTests.PutOffersAway(yard);
        var tips = yard.Find<HudTips>();
        using (yard.World.Enter())
        {
            tips.Show(TipType.InShop, "Telekinesis");
            tips.Show(TipType.Story, "Item/SmallMedkit");
        }
        List<(string Tip, double At)> shown = [];
        yard.Run(80, () =>
        {
            // Adds an entry only when the tip differs from the last one noted, so At is the moment
            // at which it appeared. Spells without a tip leave no entry.
            if (tips.Shown?.GetTipName() is { } tip && (shown.Count == 0 || shown[^1].Tip != tip)) shown.Add((tip, yard.World.Clock.Now));
        });
        // Find gives a time of 0 for a tip that never came. A missing story fails the first check,
        // and a missing shop makes the difference negative and fails the second.
        double story = shown.Find(entry => entry.Tip == TipType.Story).At, shop = shown.Find(entry => entry.Tip == TipType.InShop).At;
        Assert.True(story > 0);
        Assert.InRange(shop - story, 60, 75);
    }

    /// <summary>
    /// The tip is asked for while an attacker is near and must not appear then. When he is removed
    /// it has to come without being asked for again.
    /// </summary>
    [Fact]
    public void Where_the_story_goes_on_is_told_after_a_fight()
    {
        using var yard = new Yard();
        var (tips, people) = (yard.Find<HudTips>(), yard.Find<INPCManager>());
        int gull;
        using (yard.World.Enter())
            gull = people.SpawnSmartNPC("NPC/StreetGangster1", NPCBehaviourType.ChaseAndAttackPlayer, yard.Place + Vector3.UnitZ * 15, Quaternion.Identity);
        yard.Run(1);
        using (yard.World.Enter()) tips.Show(TipType.Story, "Item/SmallMedkit");
        yard.Run(1.5, () => Assert.NotEqual(TipType.Story, tips.Shown?.GetTipName()));
        using (yard.World.Enter()) people.ForcedRemoveObjectByID(gull);
        yard.Run(12);
        // Looks at the list of tips instead of the screen, since the tip may have come and gone in
        // 12 seconds: no story tip with a subject may still be waiting to be activated.
        Assert.DoesNotContain(tips.All, tip => tip is { ShouldActivate: true, Subject: not null } && tip.GetTipName() == TipType.Story);
    }

    [Fact]
    public void The_tip_on_the_map_leaves_a_rest_after_the_one_on_the_story()
    {
        using var yard = new Yard();
        var tips = yard.Find<HudTips>();
        yard.Run(10);
        yard.In(() =>
        {
            tips.Show(TipType.Story, "Item/SmallMedkit");
            tips.Show(TipType.Map);
        });
        // Infinity stands for "nothing told yet": if the map's tip came before any other, rest
        // would be minus infinity and fail. If it never came, rest would stay 0 and fail too.
        double lastTold = double.PositiveInfinity, rest = 0;
        yard.Run(40, () =>
        {
            // Has to stand before the next line. In the first frame of the map's tip lastTold is
            // still the last frame of the tip before it; the other way round the rest would come
            // out as 0.
            if (tips.Shown?.GetTipName() == TipType.Map && rest == 0) rest = yard.World.Clock.Now - lastTold;
            if (tips.Shown != null) lastTold = yard.World.Clock.Now;
        });
        Assert.InRange(rest, 4.5, 30);
    }

    /// <summary>
    /// He has a pistol and an attacker six metres away, which would call for the tips on fighting,
    /// but he is wanted as well. The tip on bribing the police has to win, and for 15 seconds
    /// neither fighting nor the story may be brought up.
    /// </summary>
    [Fact]
    public void Whoever_is_wanted_is_told_how_to_get_away_and_not_how_to_fight()
    {
        using var yard = new Yard();
        var (tips, people) = (yard.Find<HudTips>(), yard.Find<INPCManager>());
        yard.Cheat("give Weapon/Pistol/Pistol9mm");
        yard.In(() => people.SpawnSmartNPC("NPC/StreetGangster1", NPCBehaviourType.ChaseAndAttackPlayer, yard.Place + Vector3.UnitZ * 6, Quaternion.Identity));
        yard.Cheat("stars");
        yard.Run(2);
        Assert.Equal(TipType.BribePolice, tips.Shown?.GetTipName());
        yard.In(() => tips.Show(TipType.Story, "Item/SmallMedkit"));
        yard.Run(15, () => Assert.DoesNotContain(tips.Shown?.GetTipName(), (string[])[TipType.Strike, TipType.Draw, TipType.Story]));
    }

    /// <summary>
    /// Nobody is spawned here, so being wanted is the only difference between the two cases. The
    /// flag is gathered over all 12 seconds, because a tip seen in between may be gone at the end.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Where_the_story_goes_on_waits_for_the_end_of_a_chase_though_nobody_is_near(bool isWanted)
    {
        using var yard = new Yard();
        var tips = yard.Find<HudTips>();
        if (isWanted) yard.Cheat("stars");
        yard.In(() => tips.Show(TipType.Story, "Item/SmallMedkit"));
        bool isTold = false;
        yard.Run(12, () => isTold |= tips.Shown?.GetTipName() == TipType.Story);
        Assert.Equal(!isWanted, isTold);
    }

    [Fact]
    public void At_the_first_wheel_he_is_told_how_to_drive_and_then_of_the_hand_brake()
    {
        using var yard = new Yard();
        yard.Cheat("spawn Vehicle/Car/SedanB 5");
        yard.Act("go vehicle 10");
        yard.Hold("E", 0.1);
        List<string?> told = [];
        yard.Run(12, () =>
        {
            if (yard.Find<HudTips>().Shown?.GetTipName() is TipType.Drive or TipType.Car) told.Add(yard.Find<HudTips>().Text);
        });
        // The text is noted in each frame in which one of the two tips stands, and Distinct keeps
        // the order of first appearance. So this checks both wordings and that driving comes
        // before the hand brake.
        Assert.Equal(["Go: W. Brake: S. Steer: A, D.", "For sharp corners there is the hand brake: Space."], told.Distinct());
    }

    [Fact]
    public void Who_pushes_against_a_wall_at_the_wheel_is_told_how_to_back_out()
    {
        using var yard = new Yard();
        yard.Put(-70, 0, 20, yaw: 90);
        yard.World.Commands.Run("spawn Vehicle/Car/SedanB 5");
        yard.Act("go vehicle 10");
        yard.Hold("E", 0.1);
        yard.Run(5);
        // Built only now, because he has to be in the car before its place is known. Yaw 90 has
        // turned him towards positive X, so the wall stands five metres ahead.
        yard.Build(yard.Player.GetPlayerTransform().Position + Vector3.UnitX * 5, new(1, 6, 20));
        var tips = yard.Find<HudTips>();
        // W stays down from here to the end. The first three seconds include the way to the wall
        // and must bring no advice yet; five seconds later it has to be there.
        yard.Press("W");
        yard.Run(3, () => Assert.NotEqual(TipType.Reverse, tips.Shown?.GetTipName()));
        yard.Run(5);
        Assert.Equal("No way ahead? S backs you out.", tips.Text);
    }

    [Fact]
    public void The_first_swim_names_its_keys_on_the_device_in_use()
    {
        using var yard = new Yard();
        var tips = yard.Find<HudTips>();
        yard.Put(-40, 3, -40);
        yard.Run(1.5);
        Assert.StartsWith("Dive with C, come up with Space. Tap Shift ", tips.Text);
        // The device changes while the tip is standing, and 0.1 seconds later the same tip has to
        // name the other keys, so its text cannot be fixed at the moment it appears.
        yard.World.Input.LastDevice = Device.Gamepad;
        yard.Run(0.1);
        Assert.StartsWith("Dive with \uE0A1, come up with \uE0A0. Tap ", tips.Text);
        yard.Run(9);
        Assert.Null(tips.Shown);
    }

    /// <summary>
    /// Both cases have to name the key. Only the addition "by itself" depends on the preference,
    /// which is saved before the wound brings the tip up.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_tip_on_kits_says_that_they_use_themselves_only_if_they_do(bool areAutomatic)
    {
        using var yard = new Yard();
        using (yard.World.Enter()) yard.Find<IPreferenceManager>().SaveValue(OptionsKeysContainer.AutoUseConsumables, areAutomatic);
        yard.World.Commands.Run("give Item/SmallMedkit");
        yard.World.Commands.Run("hero hurt 60");
        yard.Run(0.5);
        Assert.Contains("Press 4 to use a Plaster Tin.", yard.Find<HudTips>().Text);
        Assert.Equal(areAutomatic, yard.Find<HudTips>().Text.Contains("by itself"));
    }

    [Fact]
    public void A_tip_comes_while_its_keys_are_of_use_or_not_at_all()
    {
        using var yard = new Yard();
        var tips = yard.Find<HudTips>();
        yard.World.Commands.Run("give Item/SmallMedkit");
        yard.World.Commands.Run("hero hurt 60");
        yard.Run(0.5);
        Assert.Equal(TipType.Heal, tips.Shown?.GetTipName());
        // A dip of a second, while another tip can still be read.
        yard.Put(-40, 3, -40);
        yard.Run(1.5);
        yard.Put(0, 0.05f, 0);
        yard.Run(1);
        Assert.Equal(TipType.Heal, tips.Shown?.GetTipName());
        // The healing tip runs out here. Had the swim tip been queued during the dip, it would now
        // come up on dry land.
        yard.Run(7);
        Assert.Null(tips.Shown);

        // Back in the water with nothing else to read, the tip does come: being passed over before
        // must not have counted as being told.
        yard.Put(-40, 3, -40);
        yard.Run(1.5);
        Assert.Equal(TipType.Swim, tips.Shown?.GetTipName());
    }

    /// <summary>
    /// A round costs one unit of money and a full supply is 240. With 100 he gets 100 rounds and
    /// has nothing left, with 1500 he gets 240 and keeps 1260, and with nothing the same key opens
    /// the shop instead.
    /// </summary>
    [Theory]
    [InlineData(100, 100)]
    [InlineData(1500, 240)]
    [InlineData(0, 0)]
    public void One_press_buys_as_many_rounds_for_an_empty_pistol_as_it_holds_or_the_money_pays(int money, int rounds)
    {
        using var yard = new Yard();
        NoticeTests.PutOffersAway(yard);
        var (storage, weapons, key) = (yard.Find<IStorageManager>(), yard.Find<IPlayerWeaponManager>(), yard.Find<NoticeKey>());
        // Leaves just two rounds and no cartridge in reserve, so that two seconds on the trigger
        // below are enough to empty the pistol.
        using (yard.World.Enter())
        {
            storage.Money = money;
            storage.SetItemCount("Ammo/9mm", 2, false);
            storage.SetItemCount(storage.GetAmmoTypeCartridge("Weapon/Pistol/Pistol9mm"), 0, false);
        }
        NoticeTests.Tap(yard, "Q");
        yard.Run(2);
        var ammo = weapons.GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo();
        Assert.Null(key.Shown);
        yard.Hold("MouseLeft", 2);
        yard.Run(0.1);
        Assert.Equal((money > 0 ? "Buy ammo" : "Shop", TipType.ZeroAmmo), (key.Shown?.AnswerKey, yard.Find<HudTips>().Shown?.GetTipName()));

        NoticeTests.Tap(yard, "T");
        Assert.Equal(money == 0, yard.Find<IShopView>().IsActive());
        if (money == 0) return;
        yard.Run(2);
        // Total, loaded and money are compared together: the purchase must also have put up to 12
        // rounds into the pistol, without a further key being pressed.
        Assert.Equal((rounds, Math.Min(rounds, 12), money - rounds), (ammo.GetTotalAmmo(), ammo.GetLoadedAmmo(), storage.Money));
        Assert.Null(key.Shown);
    }

    /// <summary>
    /// The times add up from the level: at 7 seconds the key's holder names it and no tip is there,
    /// at 9 the tip has come, and at 59 the key still leads to the skills.
    /// </summary>
    [Fact]
    public void A_new_level_is_told_once_and_a_tip_explains_the_flag_that_leads_to_the_skills_for_a_minute()
    {
        using var yard = new Yard(framesPerSecond: 10);
        var key = yard.Find<NoticeKey>();
        // The daily reward is taken before the offers are put away, so that the new level is what
        // remains to be told.
        yard.Run(TimeManager.FirstSyncDelay);
        yard.Find<IDailyRewardManager>().GiveCurrentDayReward();
        NoticeTests.PutOffersAway(yard);
        yard.World.Commands.Run("level 2");
        yard.Run(7);
        Assert.Equal((true, null), (key.Holder?.Name?.Invoke().Contains('2'), yard.Find<HudTips>().Shown));
        Assert.False(Parts<ExperienceLook>(yard)[0].IsRunning);
        yard.Run(2);
        Assert.Equal(TipType.FirstLevelUP, yard.Find<HudTips>().Shown?.GetTipName());
        yard.Run(50);
        NoticeTests.Tap(yard, "T");
        Assert.True(yard.Find<ISkillView>().IsActive());
        // By now the invitation to the arena may lie over the menu.
        for (int i = 0; i < 3 && yard.World.Clock.Scale == 0; i++) NoticeTests.Tap(yard, "Escape");
        yard.Run(1);
        Assert.Equal((1f, null), (yard.World.Clock.Scale, key.Shown));
    }

    /// <summary>
    /// The same finger moves to the left in steps of 20 pixels. At 40 the weapon must still be the
    /// old one, at 60 another: a small slip of the finger is no swipe.
    /// </summary>
    [Fact]
    public void A_swipe_over_the_weapon_brings_the_next_one()
    {
        using var yard = new Yard();
        var (weapons, input) = (yard.Find<IPlayerWeaponManager>(), yard.World.Input);
        var (before, start) = (weapons.GetEquippedWeapon(ShotSlot.Shoot), yard.World.Interface.PixelOf(Sewing.AreaOf(Parts<WeaponSwipe>(yard)[0])));
        foreach (float way in (float[])[0, 20, 40])
        {
            input.SetTouch(1, start - new Vector2(way, 0));
            yard.Run(0.05);
        }
        Assert.Same(before, weapons.GetEquippedWeapon(ShotSlot.Shoot));
        input.SetTouch(1, start - new Vector2(60, 0));
        yard.Run(0.05);
        Assert.NotSame(before, weapons.GetEquippedWeapon(ShotSlot.Shoot));
    }

    [Fact]
    public void A_finger_on_the_menu_button_is_heard_at_once()
    {
        using var yard = new Yard();
        var input = yard.World.Input;
        // The first finger lies in a corner, off the button, and stays down. The second has to be
        // heard beside it, and while it is still touching, not when it lifts.
        input.SetTouch(1, new(10));
        yard.Run(0.1);
        Assert.DoesNotContain(yard.World.Sound.Voices, IsClick);
        input.SetTouch(2, yard.World.Interface.PixelOf(Parts<TouchBar>(yard)[0].Object.FindNamed("Menu")!.Get<Rectangle>()));
        yard.Run(0.05);
        Assert.Contains(yard.World.Sound.Voices, IsClick);

        static bool IsClick(Voice voice) => voice.Clip.Name.Contains("button_click", StringComparison.Ordinal);
    }

    /// <summary>
    /// Aiming hides the offer within 0.1 seconds, and 1.5 seconds after letting go it is back.
    /// After a shot it stays away longer: still hidden at 1.5 seconds, back at 4.5.
    /// </summary>
    [Fact]
    public void The_offer_to_get_in_is_not_before_the_crosshair_while_he_aims_and_soon_after_a_shot()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give Weapon/Rifle/AssaultRifle");
        yard.World.Commands.Run("spawn Vehicle/Car/SedanA 4");
        yard.Run(1);
        yard.Hold("W", 0.5);
        yard.Run(1);
        Assert.True(IsOffered());
        yard.Press("MouseRight");
        yard.Run(0.1);
        Assert.False(IsOffered());
        yard.Press("MouseRight", false);
        yard.Run(1.5);
        Assert.True(IsOffered());
        yard.Hold("MouseLeft", 0.3);
        yard.Run(1.5);
        Assert.False(IsOffered());
        yard.Run(3);
        Assert.True(IsOffered());

        bool IsOffered()
            => yard.Find<IDefaultView>().GetViewObject()!.AllBelow<ShotButton>().Any(button => button.Object.Name == "Interact" && button.IsShown);
    }

    /// <summary>
    /// Of two quick taps only the first may reach the subscriber. After the second is over, a fresh
    /// press is needed, which is why the long hold adds nothing and the last tap makes it two.
    /// </summary>
    [Fact]
    public void The_interact_key_is_held_back_for_a_second_after_it_was_used()
    {
        using var yard = new Yard();
        var panel = yard.Find<IDefaultUIController>();
        int presses = 0;
        yard.Find<IInputManager>().SubscribeToInputEvent(InputType.Interact, value => presses += (int)value, false);
        panel.ToggleInteractButton(true);
        yard.Frame();
        NoticeTests.Tap(yard, "E");
        NoticeTests.Tap(yard, "E");

        // Nor does a key that is still down count when the second is over.
        yard.Hold("E", 1.2);
        yard.Frame();
        Assert.Equal(1, presses);
        NoticeTests.Tap(yard, "E");
        Assert.Equal(2, presses);
    }

    /// <summary>
    /// The second press comes about 0.6 seconds after the first, while the key is still held back.
    /// It is expected to be delivered late, making two, unless the view is closed in the meantime;
    /// then it must be forgotten even though the view opens again.
    /// </summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void A_press_just_before_the_interact_key_is_back_counts_unless_its_screen_closes(bool closes, int expected)
    {
        using var yard = new Yard();
        var (panel, view) = (yard.Find<IDefaultUIController>(), yard.Find<IDefaultView>());
        int presses = 0;
        yard.Find<IInputManager>().SubscribeToInputEvent(InputType.Interact, value => presses += (int)value, false);
        // The offer is renewed in every frame of the runs, so that the key being held back is the
        // only thing that can stop a press.
        yard.Run(0.1, Offer);
        NoticeTests.Tap(yard, "E");
        yard.Run(0.6, Offer);
        NoticeTests.Tap(yard, "E");
        if (closes)
        {
            using (yard.World.Enter()) view.Close();
            yard.Run(1, Offer);
            using (yard.World.Enter()) view.Open();
        }
        yard.Run(1, Offer);
        Assert.Equal(expected, presses);

        void Offer() => panel.ToggleInteractButton(true);
    }

    /// <summary>
    /// The border splits the gauge, and each section is filled by its own share. Heat 0.5 with
    /// border 0.75 fills 0.5 / 0.75 = 2/3 of the first; heat 0.9 fills it and (0.9 - 0.75) / (1 -
    /// 0.75) = 0.6 of the second. With a border of 1 there is no second section, and its heat has
    /// to be 0.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.75f, 2 / 3f, 0)]
    [InlineData(0.9f, 0.75f, 1, 0.6f)]
    [InlineData(1, 1, 1, 0)]
    public void The_heat_gauge_fills_its_two_sections_and_fades_in_a_second(float heat, float border, float normal, float overclock)
    {
        using var yard = new Yard();
        var (panel, gauge) = (yard.Find<IDefaultUIController>(), yard.Find<HeatProgress>());
        panel.SetWeaponHeat(heat, border, false, "");
        yard.Frame();
        // The whole gauge spans 120 degrees, so a border of 0.75 gives the normal section 90 of
        // them.
        Assert.Equal((120 * border, 1), (gauge.Normal.Angle, gauge.Visibility));
        Assert.Equal(normal, gauge.Normal.Heat, 0.001);
        Assert.Equal(overclock, gauge.Overclock.Heat, 0.001);

        // Without heat the gauge fades evenly: half the visibility is left after half a second.
        panel.SetWeaponHeat(0, border, false, "");
        yard.Run(0.5);
        Assert.Equal(0.5, gauge.Visibility, 0.02);
    }

    /// <summary>
    /// Ten splashes are asked for but only six may be fading at a time. The wind needs its speed
    /// reported again and again: once the reports stop, it has to be still within 1.5 seconds.
    /// </summary>
    [Fact]
    public void Wind_blows_as_long_as_a_speed_is_reported_and_splashes_fade()
    {
        using var yard = new Yard();
        var (hud, wind, blood) = (yard.Find<ICommonGameUIController>(), Parts<UIAirEffect>(yard)[0], Parts<BloodEmitter>(yard)[0]);
        for (int i = 0; i < 10; i++) hud.EmitUIBlood(Palette.Red);
        yard.Run(0.1, () => hud.RefreshAirEffect(15));
        Assert.Equal((0.5f, 6), (wind.Alpha, blood.Fading));
        yard.Run(1.5);
        Assert.Equal((0f, 0), (wind.Alpha, blood.Fading));
    }

    /// <summary>
    /// Inactive objects are included, so a part can be found before it is first shown or while the
    /// menu hides the view; whether it is visible has to be asked of the part itself. Each call
    /// searches anew and returns a list of its own.
    /// </summary>
    private static List<T> Parts<T>(Yard yard) where T : class => [.. yard.Find<ICommonGameView>().GetViewObject()!.AllBelow<T>(withInactive: true)];
}
