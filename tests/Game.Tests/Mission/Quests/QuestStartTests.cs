/*
 * Plays the life of a quest around its tasks: how it is offered by a card, a call, the map or the
 * menu, what can refuse or delay it, how it begins, and how it is lost and taken up again. Most
 * tests build a yard with quests, begin either a named quest from the content or a few tasks given
 * as JSON, then press keys and let time pass. Where progress must outlast the program, several
 * yards are opened one after the other on the same save folder, and disposing of one stands for
 * quitting. Local functions repeat the steps or questions that a test needs more than once.
 */
using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Hud.Look;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Traffic.Gps;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Global;
using Halyard.Game.Tests.Mission.Hero;
using static Halyard.Game.Tests.Mission.Quests.QuestYard;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>How quests are offered, asked for, prepared and begun.</summary>
public sealed class QuestStartTests
{
    /// <summary>
    /// The first half loses by the clock and tries again with the key, the second loses by death
    /// and lets the notice run out. The new attempt has to restore what the tasks before the
    /// checkpoint had set up, without playing them again.
    /// </summary>
    [Fact]
    public void A_lost_quest_says_why_until_it_was_read_and_its_key_leads_back_to_the_last_checkpoint()
    {
        using var yard = Yard.WithQuests();
        var strip = yard.Find<IGameNotificationsUIController>();
        // Everything before 'ResumeHereTask' leaves a trace to look for later: the hour, the
        // shotgun and a crate that was spawned and removed. The timer of 4 s comes after the
        // checkpoint, so waiting 5 s loses the quest.
        yard.Begin("{ 'task': 'ShowDialogTask', 'hour': 22, 'lines': [{ 'who': 'Hero', 'says': 'Date/3/2' }] }, "
            + "{ 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/Shotgun/M34' }, "
            + "{ 'task': 'SpawnCustomPrefabTask', 'spawnedPrefab': 'city/crate', 'at': [[3, 0, 3]] }, { 'task': 'RemoveCustomPrefabTask' }, "
            + "{ 'task': 'MoveToTask', 'at': [60, 0, -80] }, { 'task': 'ResumeHereTask', 'at': [60, 0, -80] }, "
            + "{ 'task': 'StartQuestTimerTask', 'questTimeLimit': 4 }, " + Wait, "'start': [0, 0, -4],");
        yard.SkipTalk();
        yard.Put(60, 0, -80);
        yard.Run(5);
        Assert.Equal("Lost/Clock", strip.Shown?.LocalText.Key);
        // It folds after he has stood still, however long he was on his way before.
        var words = yard.Find<ICommonGameView>().GetViewObject()!.FindNamed("Strip")!.FindNamed("Note")!;
        for (int i = 0; i < 2; i++)
        {
            // Both rounds make 24 s on the move, longer than the 14 s at rest after which the
            // words have folded. Time spent walking is thus shown not to count.
            yard.Hold("W", 6);
            yard.Hold("S", 6);
        }
        Assert.True(words.IsActiveInTree);
        yard.Run(14);
        Assert.False(words.IsActiveInTree);
        // Place and hour are changed on purpose, so that finding both as they were at the
        // checkpoint cannot be chance.
        yard.Put(20, 0, 20);
        yard.World.Picture.Hour = 9;
        yard.Tap("T");
        Assert.True(yard.Quests.CurrentTask is EmptyWaitTask && Vector3.Distance(yard.Place, new(60, 0, -80)) < 1);
        Assert.Equal(22, yard.World.Picture.Hour, 0.1);
        Assert.Equal("Weapon/Shotgun/M34", yard.Find<IPlayerWeaponManager>().GetHeldWeapon(ShotSlot.Shoot)?.GetName());
        // The crate's removal came before the checkpoint as well, so it may not be standing there
        // after the new start.
        Assert.DoesNotContain(yard.World.Scenes.AllComponents<ModelRenderer>(), model => model.Object is { Name: "city/crate(Clone)", IsActiveInTree: true });

        yard.Do("hurt 1000");
        // He gets up again after some time that is not fixed here. The loop waits for his health
        // to return and gives up after 3000 frames.
        for (int i = 0; i < 3000 && yard.Player.GetPlayerHP() <= 0; i++) yard.Frame();
        yard.Run(6);
        Assert.Equal("Lost/Beaten", strip.Shown?.LocalText.Key);
        // A call has the key while it rings, so that time does not count.
        yard.In(() => yard.Find<ICommonGameView>().OpenPhonePanel(null, ""));
        // Forty seconds are enough to make the notice vanish, as the end of the test shows, but
        // not while the phone has the key.
        yard.Run(40);
        yard.In(() => yard.Find<ICommonGameView>().ClosePhonePanel());
        yard.Run(2);
        Assert.Equal("Lost/Beaten", strip.Shown?.LocalText.Key);
        yard.Run(40);
        Assert.NotEqual("Lost/Beaten", strip.Shown?.LocalText.Key);
    }

    /// <summary>
    /// A talk pauses the game, so IsPaused tells whether one is being shown. After a loss the first
    /// talk is skipped and the second, not yet heard, comes after the pause of 0.5 s. After giving
    /// up without a restart the first one is back.
    /// </summary>
    [Fact]
    public void Whoever_tries_again_hears_only_the_talks_that_are_new_to_him_and_after_giving_up_all_of_them()
    {
        using var yard = Yard.WithQuests();
        const string limit = "{ 'task': 'StartQuestTimerTask', 'questTimeLimit': 1 }, ", pause = "{ 'task': 'EmptyWaitTask', 'waitTime': 0.5 }, ";
        Begin();
        yard.SkipTalk();
        yard.Run(0.2);
        yard.In(() => yard.Quests.FailCurrentQuest(QuestLoss.Beaten));
        Begin();
        Assert.False(yard.IsPaused);
        yard.Run(0.8);
        Assert.True(yard.IsPaused);
        yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: false));
        yard.Run(3);
        Begin();
        Assert.True(yard.IsPaused);

        void Begin() => yard.Begin(Talk + ", " + pause + Talk + ", " + limit + Wait, "'start': [0, 0, -4],");
    }

    /// <summary>
    /// The notice of a lost quest and the card at its start offer the same thing, so only one may
    /// show. The card takes over once the notice has run out, was pushed out or was put aside by a
    /// fight, and the three parts go through these cases.
    /// </summary>
    [Fact]
    public void One_card_at_a_time_offers_a_lost_quest_to_whoever_stands_at_its_start()
    {
        using var yard = Yard.WithQuests();
        var (strip, cards) = (yard.Find<IGameNotificationsUIController>(), yard.Find<IActivityOfferPanel>());
        yard.Cheat("quest start Yard/Errand");
        yard.SkipTalk();
        yard.Cheat("quest fail");
        yard.Put(-4, 0, 3);
        yard.Run(1);
        Assert.Equal((true, null), (IsOfferedAgain(), cards.Shown?.DescriptionKey));
        yard.Run(8);
        Assert.Equal((false, "Date/3"), (IsOfferedAgain(), cards.Shown?.DescriptionKey));

        // Newer ones may push the notice out before he has read it.
        yard.Cheat("quest start Yard/Errand");
        yard.SkipTalk();
        yard.Cheat("quest fail");
        yard.Put(-4, 0, 3);
        yard.Run(1);
        Assert.True(IsOfferedAgain());
        // The notice is removed by its id, as if it had been replaced, long before its own time is
        // over.
        yard.In(() => yard.Find<IGameNotificationsManager>().RemoveGameNotification(strip.Shown!.Value.Id));
        yard.Run(1);
        Assert.Equal((false, "Date/3"), (IsOfferedAgain(), cards.Shown?.DescriptionKey));

        // A fight may put it aside just as well.
        yard.Cheat("quest start Yard/Errand");
        yard.SkipTalk();
        yard.Cheat("quest fail");
        yard.Put(-4, 0, 3);
        yard.Cheat("freeze health on");
        yard.Cheat("spawn NPC/Story/Gull 6");
        yard.Run(8);
        Assert.Equal((false, "Date/3"), (IsOfferedAgain(), cards.Shown?.DescriptionKey));

        // The notice is recognised by the words on its button, so another notice in the strip does
        // not count as an offer.
        bool IsOfferedAgain() => strip.Shown?.ViewParams.Button.ButtonTextKey == "Again";
    }

    /// <summary>
    /// In the car the key means getting out, and the card has to say so. The first press leaves the
    /// car without beginning the quest, the second, on foot, begins it.
    /// </summary>
    [Fact]
    public void Whoever_comes_to_a_quest_at_the_wheel_is_told_to_get_out()
    {
        using var yard = Yard.WithQuests();
        yard.Put(-4, 0, -2);
        yard.Cheat("spawn Vehicle/Car/SedanB 4");
        yard.Run(1);
        yard.Hold("E", 0.1);
        // Getting in takes as long as its movement does, so the actor is asked frame by frame, for
        // 600 frames at most.
        for (int i = 0; i < 600 && yard.Actor != "CarPlayerActor"; i++) yard.Frame();
        yard.Run(1);
        var card = yard.Find<ICommonGameView>().GetViewObject()!.FindNamed("PlaceOffer")!.Children[0];
        Assert.True(card.IsActiveInTree);
        Assert.Contains("Get out", yard.World.Scenes.AllComponents<KeyPrompt>().Where(prompt => prompt.Object.IsActiveInTree).Select(prompt => prompt.Words));
        yard.Hold("E", 0.1);
        yard.Run(4);
        Assert.Equal(("DefaultPlayerActor", null), (yard.Actor, yard.Quests.CurrentQuest));
        // Beside his car the same key begins it.
        yard.Hold("E", 0.1);
        Assert.Equal(("DefaultPlayerActor", "Date/3"), (yard.Actor, yard.Quests.CurrentQuest?.TitleKey));
    }

    /// <summary>
    /// The key is pressed over and over while he climbs out, so that one press falls into the
    /// moment when the card is already there but he is not yet on his feet. The quest may be taken
    /// up then, but he has to stand when it has begun.
    /// </summary>
    [Fact]
    public void Whoever_takes_up_a_quest_while_he_gets_out_of_his_car_stands_beside_it_when_it_begins()
    {
        using var yard = Yard.WithQuests();
        yard.Put(-4, 0, -2);
        yard.Cheat("spawn Vehicle/Car/SedanB 4");
        yard.Run(1);
        yard.Hold("E", 0.1);
        for (int i = 0; i < 600 && yard.Actor != "CarPlayerActor"; i++) yard.Frame();
        yard.Run(1);
        yard.Hold("E", 0.1);
        bool isOffered = false;
        for (int i = 0; i < 100 && yard.Quests.CurrentQuest == null; i++)
        {
            // This remembers that the card did show during the way out. Without it the test could
            // pass by beginning the quest only afterwards.
            isOffered |= yard.Actor != "DefaultPlayerActor" && yard.Find<IActivityOfferPanel>().Shown != null;
            yard.Hold("E", 0.05);
        }
        Assert.Equal((true, "DefaultPlayerActor", "Date/3"), (isOffered, yard.Actor, yard.Quests.CurrentQuest?.TitleKey));
    }

    /// <summary>
    /// He waits at z = -40 and the quest starts at 40. Without the field he stays where he is, with
    /// it he is moved, each to within one metre.
    /// </summary>
    [Theory, InlineData(false, -40), InlineData(true, 40)]
    public void A_quest_brings_him_to_its_start_only_if_it_asks_for_that(bool asks, float begins)
    {
        using var yard = Yard.WithQuests();
        yard.Put(0, 0, -40);
        yard.Begin(QuestYard.Wait, $"'start': [0, 0, 40], 'isNeedTeleportToStartPoint': {(asks ? "true" : "false")},");
        Assert.Equal(begins, yard.Place.Z, 1f);
    }

    /// <summary>
    /// Both steps start at z = 40. Whoever finishes the first at z = 0 is 40 m away and walks,
    /// whoever finishes it at -40 is 80 m away and is brought there.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(-40, 40)]
    public void The_next_step_of_a_tutorial_brings_him_to_its_start_only_from_afar(float ends, float begins)
    {
        var (content, folder) = (ContentFolder.Find(), Directory.CreateTempSubdirectory("halyard-steps-"));
        string quests = folder.CreateSubdirectory("quests/Yard").FullName;
        const string mode = "\"gameModeType\": \"QuestYard\",";
        // The line of quests becomes a tutorial by a replacement in the text. It relies on the
        // exact spelling of the mode's entry: if that changes, Replace alters nothing and the
        // second step no longer follows by itself.
        string lines = File.ReadAllText(content.PathOf("quests/lines.json")).Replace(mode, mode + " \"isTutorial\": true,");
        File.WriteAllText(Path.Combine(quests, "../lines.json"), lines);
        foreach (string step in (string[])["Call", "Porter"])
            File.WriteAllText(Path.Combine(quests, step + ".json"), """
                { "titleKey": "Quests", "descriptionKey": "Quests", "start": [0, 0, 40], "tasks": [{ "task": "EmptyWaitTask", "waitTime": 99 }] }
                """);
        content.AddLayer(folder.FullName);
        using var yard = Yard.WithQuests(content: content);
        yard.Cheat("quest start Yard/Call");
        yard.Put(0, 0, ends);
        yard.Cheat("quest complete");
        // The second step begins without being asked for, after a delay that is not fixed here, so
        // up to 900 frames are allowed.
        for (int i = 0; i < 900 && yard.Quests.CurrentQuest == null; i++) yard.Frame();
        Assert.Equal("Yard/Porter", yard.Quests.CurrentQuest?.QuestId);
        Assert.Equal(begins, yard.Place.Z, 1f);
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// An empty text means that nothing is missing. With the police after him a distant quest is
    /// refused, but once he stands at its start nobody has to bring him, and the same quest is open
    /// again.
    /// </summary>
    [Fact]
    public void Map_and_list_say_that_nobody_is_brought_to_a_quest_from_before_the_police_except_to_one_where_he_stands()
    {
        using var yard = Yard.WithQuests();
        var list = yard.Find<IGlobalQuestManager>();
        const string quest = "Yard/Call";
        yard.Put(30, 0.05f, -40);
        yard.In(() => yard.Quests.ActivateQuestManually(quest));
        yard.Run(0.2);
        Assert.Equal("", Missing());
        yard.Cheat("stars");
        Assert.StartsWith("Not with the police after you", Missing());
        var start = yard.Quests.FindStart(quest)!.Value;
        yard.Put(start.X, start.Y, start.Z);
        yard.Run(0.1);
        Assert.Equal("", Missing());

        string Missing()
        {
            var entry = list.GetQuestsFromQuestLine("Quests").Single(entry => entry.QuestId == quest);
            string onMap = ((IQuestMapInfo)yard.Quests.GetQuestMapInfo(yard.Quests.GetQuestMapMarkId(quest), isSelected: true)!).Missing;
            // List and map are compared at every call, so the two can never give different reasons
            // in this test without it failing.
            Assert.Equal(entry.Available ? "" : entry.Dependencies, onMap);
            return onMap;
        }
    }

    /// <summary>
    /// The hero is down, so neither quest can begin at once. The first has to wait, and the second
    /// takes its place. Only the second message may name a quest that no longer waits.
    /// </summary>
    [Fact]
    public void A_quest_that_was_to_begin_later_gives_way_to_the_next_one_and_the_player_reads_so()
    {
        using var yard = Yard.WithQuests();
        yard.Do("hurt 1000");
        yard.Run(0.1);
        yard.In(() => yard.Find<ICanvasManager>().OpenGlobalView(GlobalView.Menu));
        yard.Begin(Wait, id: "First");
        Assert.DoesNotContain("No longer waiting", Message());
        yard.Begin(Wait, id: "Second");
        Assert.EndsWith("\nNo longer waiting: Quests", Message());

        string Message()
        {
            yard.Run(0.1);
            // The message is found by way of the control that has the focus, which lies inside the
            // view on top.
            return yard.World.Interface.Focus.Current!.Object.FindUpwards<MessageView>()!.Object.FindNamed("Text")!.Get<Label>().Text;
        }
    }

    /// <summary>
    /// The gift comes after the checkpoint, so its task runs again with each attempt. It may only
    /// fill up what is missing, or every loss would earn him three more tins.
    /// </summary>
    [Fact]
    public void Whoever_tries_again_gets_only_what_he_has_used_up_of_his_gifts()
    {
        using var yard = Yard.WithQuests();
        var storage = yard.Find<IStorageManager>();
        const string tin = "Item/SmallMedkit";
        storage.SetItemCount(tin, 1, forceSave: false);
        yard.Begin("{ 'task': 'ResumeHereTask', 'at': [0, 0, 0] }, { 'task': 'GiveItemsToPlayerTask', 'itemContainers': { 'Item/SmallMedkit': 3 } }, "
            + "{ 'task': 'StartQuestTimerTask', 'questTimeLimit': 1 }, " + Wait, "'start': [0, 0, -4],");
        Assert.Equal(4, storage.GetItemCount(tin));
        // Nothing was used: one of his own and three given are still four after the new attempt.
        TryAgain();
        Assert.Equal(4, storage.GetItemCount(tin));
        storage.SetItemCount(tin, 1, forceSave: false);
        // One of four is left. The gift fills this up to its own number, three, and the fourth,
        // which was his own, is not replaced.
        TryAgain();
        Assert.Equal(3, storage.GetItemCount(tin));
        const string rounds = "Ammo/9mm";
        int loaded = storage.GetItemCount(rounds);
        Assert.True(loaded > 0);
        storage.SetItemCount(rounds, 0, forceSave: false);
        yard.Do("hurt 60");
        // Here the quest restarts by itself without the key. Health and ammunition return to what
        // they were, while the three tins are neither used nor increased.
        yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: true));
        yard.Run(2.5);
        Assert.NotNull(yard.Quests.CurrentQuest);
        Assert.Equal(3, storage.GetItemCount(tin));
        // He begins it as well off as the first time.
        Assert.Equal((yard.Player.GetPlayerMaxHP(), loaded), (yard.Player.GetPlayerHP(), storage.GetItemCount(rounds)));

        void TryAgain()
        {
            // The timer of one second has run out by then, so the quest is lost before the key is
            // pressed.
            yard.Run(3);
            Assert.Null(yard.Quests.CurrentQuest);
            yard.Tap("T");
            Assert.NotNull(yard.Quests.CurrentQuest);
        }
    }

    /// <summary>
    /// Five sessions follow each other on one save. The offer has to return at every start until he
    /// fails the resumed quest, after which the notice is the same as on a fresh save. The second
    /// row ends sessions like a killed program, from the files as they lie on the disk.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_start_offers_a_quest_that_was_left_in_the_middle_from_its_last_checkpoint_until_he_has_answered(bool isKilled)
    {
        string folder = Directory.CreateTempSubdirectory("halyard-left-quest-").FullName, save = Path.Combine(folder, "save");
        object? before = NoticeAtStart(yard =>
        {
            yard.Cheat("quest start Yard/Errand");
            yard.SkipTalk();
            yard.Put(7.5f, 0, 3);
            yard.Run(0.2);
        });
        Assert.Equal("Lost/LeftGame", NoticeAtStart(yard =>
        {
            // Resuming is not yet an answer: this session also ends in the middle of the quest, so
            // the next ones must offer it again.
            yard.Tap("T");
            Assert.Equal("Yard/Errand", yard.Quests.CurrentQuest?.QuestId);
            Assert.True(yard.Quests.CurrentTask is ShowDialogTask && Vector3.Distance(yard.Place, new(7.5f, 0, 3)) < 1);
        }));
        // Whoever only looks round has not answered, until he gives up that quest or begins another.
        Assert.Equal("Lost/LeftGame", NoticeAtStart());
        Assert.Equal("Lost/LeftGame", NoticeAtStart(yard =>
        {
            yard.Tap("T");
            yard.Cheat("quest fail");
        }));
        Assert.Equal(before, NoticeAtStart());
        Directory.Delete(folder, recursive: true);

        // Opens a session on the current save and returns the notice it starts with, read before
        // anything is played. Without an action it merely looks.
        object? NoticeAtStart(Action<Yard>? play = null)
        {
            using var yard = Yard.WithQuests(save);
            yard.Run(2);
            object? notice = yard.Find<IGameNotificationsUIController>().Shown?.LocalText.Key;
            play?.Invoke(yard);
            yard.Run(1);
            // The copy has to be made before the yard is disposed of, since what a proper end
            // writes must not be in it. The variable then points to the copy, and all later
            // sessions go on from there.
            if (isKilled && play != null) save = WhatIsOnTheDisk(yard);
            return notice;
        }

        string WhatIsOnTheDisk(Yard yard)
        {
            // A write may still be under way, and copying then could catch half a file.
            Assert.True(yard.World.Preferences.UrgentWrite.Wait(TimeSpan.FromSeconds(30)));
            string copy = Directory.CreateDirectory(save + "-killed").FullName;
            foreach (string file in Directory.GetFiles(save)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
            return copy;
        }
    }

    /// <summary>
    /// Three sessions share one save. The first two find the same mark before and after a race, and
    /// a finished chapter moves it on. Once he has removed it, it stays away in the third until he
    /// sets it himself.
    /// </summary>
    [Fact, NeedsCity]
    public void The_way_to_each_chapter_is_marked_until_he_takes_the_mark_off_on_the_map()
    {
        string save = Directory.CreateTempSubdirectory("halyard-mark-").FullName;
        var marked = new List<Vector3?>();
        var chapter = Vector3.Zero;
        Play(yard =>
        {
            marked.Add(Mark(yard));
            // The route of a race must not cross it.
            yard.Cheat("quest start Race/1");
            Assert.Null(Mark(yard));
            yard.Cheat("quest fail");
            marked.Add(Mark(yard));
        });
        Play(yard =>
        {
            marked.Add(Mark(yard));
            // One distinct value out of three means that the mark neither moved through the race
            // nor through the restart.
            Assert.Single(marked.Distinct());
            yard.Cheat("quest start MainPrologie/1");
            yard.Cheat("quest complete");
            Assert.NotNull(Mark(yard));
            Assert.DoesNotContain(Mark(yard), marked);
            chapter = Mark(yard)!.Value;
            // Time stands still behind the reward, as it does behind the map.
            yard.Run(0.5);
            yard.In(yard.Find<IMapManager>().RemoveUserMark);
        });
        Play(yard =>
        {
            Assert.Null(Mark(yard));
            // He asks for the way after all, and keeps it over the next quest.
            var map = yard.Find<IMapManager>();
            // The map takes a point of its view and not of the world, so the chapter's x and z are
            // converted by its camera first.
            yard.In(() => map.SetUserMark(map.Chart.Camera.ToViewport(new(chapter.X, chapter.Z))));
            yard.Cheat("quest start Race/1");
            yard.Cheat("quest fail");
            Assert.NotNull(Mark(yard));
        });
        Directory.Delete(save, recursive: true);

        void Play(Action<Yard> play)
        {
            using var yard = Yard.City(save);
            yard.Run(1.5);
            play(yard);
        }

        static Vector3? Mark(Yard yard) => yard.Find<IMapManager>().UserMark?.Position;
    }

    /// <summary>
    /// A mark set before a quest keeps its place on the map but loses its sign and its route while
    /// the quest is on, and regains both afterwards. One that he sets during the quest leads him at
    /// once.
    /// </summary>
    [Fact]
    public void The_players_own_mark_leads_nowhere_during_a_quest_unless_he_sets_it_then()
    {
        using var yard = Yard.WithQuests();
        var map = yard.Find<IMapManager>();
        Mark(300);
        Assert.Equal((true, true), WhatLeads());
        yard.Begin(QuestYard.Wait);
        Assert.Equal((false, false), WhatLeads());
        Assert.NotNull(map.UserMark);
        yard.Cheat("quest fail");
        Assert.Equal((true, true), WhatLeads());

        yard.Begin(QuestYard.Wait);
        Mark(400);
        Assert.Equal((true, true), WhatLeads());

        void Mark(float z) => yard.In(() => map.SetUserMark(map.Chart.Camera.ToViewport(new(0, z))));

        (bool Sign, bool Route) WhatLeads()
        {
            // The signs and lines are brought up to date as time passes, so a moment is given
            // before they are read.
            yard.Run(0.1);
            return (yard.Find<TargetMarkManager>().Marks.Any(mark => mark.MarkName == TargetMarkType.PlayerMapMark),
                yard.Find<GpsManager>().Lines.Any(line => line is { Type: GpsLineType.PlayerMark, TargetPos: not null }));
        }
    }

    /// <summary>
    /// He stands at the quest's start with a car 2 m in front of him, so one key could mean either.
    /// The quest has the right of way.
    /// </summary>
    [Fact]
    public void At_the_start_of_a_quest_the_key_steals_no_car_that_has_stopped_there()
    {
        using var yard = Yard.WithQuests();
        yard.Put(-2.3f, 0.05f, 3, -90);
        yard.Cheat("spawn Vehicle/Car/SedanA 2");
        yard.Run(1);
        // A rival offer has to be present, or the test would only show that the key begins a quest
        // when nothing else is near.
        Assert.NotNull(yard.Find<IActivityOfferPanel>().Rival);
        yard.Tap("E");
        yard.Run(0.5);
        Assert.NotNull(yard.Quests.CurrentQuest);
    }

    /// <summary>
    /// The first session plays the quest up to its reward and quits there, the second looks at what
    /// was saved. The 800 must have been paid once, and the quest can be neither found on the map
    /// nor started again.
    /// </summary>
    [Fact]
    public void A_quest_is_offered_within_two_metres_and_paid_once_though_the_player_quits_at_the_reward()
    {
        var save = Directory.CreateTempSubdirectory("halyard-quests-");
        int before;
        using (var yard = Yard.WithQuests(save.FullName))
        {
            var offers = yard.Find<IActivityOfferPanel>();
            before = yard.Money;
            // The start is at x = -4, so this is 2.1 m away. The next place, at -2.001, is a
            // millimetre inside the limit of 2 m.
            yard.Put(-1.9f, 0, 3);
            Assert.Null(offers.Shown);
            yard.Put(-2.001f, 0, 3);
            Assert.NotNull(offers.Shown);
            yard.Tap("E");
            Assert.True(yard.IsPaused && !yard.ShowsHud);

            // Who stands there needs no portrait.
            Assert.Null(yard.Find<IQuestPortraitSetter>().Sitter);
            // The speaker is somebody who already stands in the yard. He has to talk, turn to the
            // hero within 3 degrees and be seen from less than 2 m.
            var speaker = yard.Find<IQuestActors>().FindFigure("Pim in the yard", 10)!;
            yard.Run(1);
            Assert.True(speaker.Life.IsTalking);
            Assert.True(Vectors.Angle(speaker.Transform.Forward, yard.Place - speaker.Transform.Position) < 3);
            Assert.True(yard.Eye.IsInView(speaker.Face) && Vector3.Distance(yard.Eye.Transform.Position, speaker.Face) < 2);
            yard.SkipTalk();
            Assert.True(!yard.IsPaused && yard.ShowsHud);
            yard.Put(6.5f, 0, 3);
            yard.SkipTalk();
            Assert.True(yard.Find<IGameRewardView>().IsActive());
        }
        using (var yard = Yard.WithQuests(save.FullName))
        {
            Assert.Equal(before + 800, yard.Money);
            Assert.Equal(-1, yard.Quests.GetQuestMapMarkId("Yard/Errand"));
            yard.In(() => yard.Quests.StartQuest("Yard/Errand"));
            Assert.Null(yard.Quests.CurrentQuest);
        }
        save.Delete(recursive: true);
    }

    /// <summary>
    /// The first row breaks when its task begins, the second only when the quest ends, since 'end'
    /// is not needed before. Either way no quest may be left behind, the player is told, and the
    /// next one begins.
    /// </summary>
    [Theory]
    [InlineData("{ 'task': 'MoveToTask', 'description': 'Date/3/Go', 'at': 'Nowhere' }", "")]
    [InlineData(Wait, "'end': 'Nowhere',")]
    public void A_quest_whose_place_is_missing_is_called_off_and_the_next_one_begins(string task, string fields)
    {
        using var yard = Yard.WithQuests();
        yard.World.Failures.AreForgiven = true;
        // The failure is wanted here, so it is forgiven and its text is announced as expected. The
        // count at the end makes sure that it happened just once.
        yard.World.Failures.Happened += _ => yard.ExpectError("Nowhere");
        yard.Begin(task, fields);
        // The second row is still running at this point and has to be ended before it meets its
        // missing place.
        if (yard.Quests.CurrentQuest != null) yard.In(yard.Quests.FailCurrentQuest);
        yard.Run(0.2);
        Assert.Null(yard.Quests.CurrentQuest);
        Assert.Contains(yard.World.Scenes.AllComponents<Label>(), label => label.Text.StartsWith("Part of the game has failed"));
        yard.Tap("Enter");
        yard.Tap("Escape");
        yard.Begin(Wait);
        Assert.NotNull(yard.Quests.CurrentQuest);
        Assert.Equal(1, yard.World.Failures.Count);
    }

    /// <summary>
    /// Escape at the question drops the quest at once. After Enter it waits in the shop for a
    /// rifle, and leaving the shop drops it there.
    /// </summary>
    [Fact]
    public void The_question_and_the_shop_can_each_turn_a_quest_down_and_leave_none_behind()
    {
        using var yard = Yard.WithQuests();
        var conditions = yard.Find<IGameConditionManager>();
        const string Question = "'confirm': { 'who': 'Zinnia', 'says': 'Date/3/Call' },";
        yard.Begin(Wait, Question);
        yard.Tap("Escape");
        Assert.False(yard.IsPaused || conditions.IsQuestActive());

        yard.Begin(Wait, Question + "'needPreparation': true, 'weaponRequirement': 'Rifle',");
        yard.Run(0.2);
        yard.Tap("Enter");
        Assert.True(conditions.PreparingForQuest());
        // The elements of a tuple are evaluated from left to right, so the missing category has
        // been filled in by the call before it is compared.
        Assert.Equal((false, ShopCategory.Rifle), (yard.Quests.CanStartQuest(out var lacks), lacks));
        yard.In(yard.Find<ICanvasManager>().OpenSceneView);
        yard.Run(0.2);
        Assert.False(conditions.PreparingForQuest() || conditions.IsQuestActive());
    }

    /// <summary>
    /// The quest begins with a talk at its start, although one speaker has a place and the other
    /// has none. The talk is skipped with the gamepad's button, after which the waiting task runs
    /// and the game is no longer paused.
    /// </summary>
    [Fact]
    public void A_quest_that_is_prepared_in_the_shop_begins_at_its_start_point_when_the_player_is_ready()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'ShowRandomDialogTask', 'lines': [{ 'name': 'Quests', 'says': 'Date/3/1', 'at': [62, 0, -80] }, { 'says': 'Date/3/1' }] }," + Wait,
            "'needPreparation': true, 'start': [60, 0, -80],");
        yard.Run(0.3);
        // The button is pushed directly, so the test does not depend on where the focus is in the
        // shop.
        yard.In(((PushButton)yard.World.Interface.Find("Ready")!).Push);
        yard.Run(0.3);
        Assert.True(yard.Find<IDialogView>().IsActive() && Vector3.Distance(yard.Place, new(60, 0, -80)) < 1);
        yard.SkipTalk("PadB");
        Assert.True(yard.Quests.CurrentTask is EmptyWaitTask && !yard.IsPaused && yard.Find<IGameConditionManager>().IsQuestActive());
    }

    /// <summary>
    /// The choice is made while the arrest is being shown. It may not begin then, only be kept, and
    /// he reads why. It begins by itself when he is free, alive and at the quest's start.
    /// </summary>
    [Fact]
    public void A_quest_chosen_during_an_arrest_begins_when_the_hero_is_free()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("arrest");
        for (int i = 0; i < 600 && yard.Find<IFilmManager>().Current == null; i++) yard.Frame();
        yard.Run(0.5);
        yard.Tap("Escape");
        yard.In(() => yard.Find<IGlobalQuestManager>().PrepareAndStartQuest("Yard/Zone"));
        yard.Run(1);
        Assert.Null(yard.Quests.CurrentQuest);
        DismissMessage(yard, "You can’t get away");
        yard.Tap("Escape");
        // The rest of the arrest takes a long time, so up to 9000 frames are allowed and the loop
        // ends as soon as the quest is there.
        for (int i = 0; i < 9000 && yard.Quests.CurrentQuest == null; i++) yard.Frame();
        yard.Run(0.5);
        Assert.Equal(("Yard/Zone", PlayerGameCondition.Alive), (yard.Quests.CurrentQuest?.QuestId, yard.Player.PlayerCurrentCondition()));
        Assert.True(yard.ShowsHud && !yard.IsPaused && Vector3.Distance(yard.Place, new(0, 0, -4)) < 1);
    }

    /// <summary>
    /// The quest belongs to "QuestYard", so the rows with "Yard" would also have to change the
    /// place. The refusal has to name its reason and leave mode, pause and quest untouched.
    /// </summary>
    [Theory]
    [InlineData("QuestYard", "stars", "Lose your stars")]
    [InlineData("QuestYard", "hero up 40", "Land first")]
    [InlineData("Yard", "stars", "Lose your stars")]
    [InlineData("Yard", "arrest", "You can’t get away")]
    public void The_menu_is_no_way_out_of_a_chase_a_fall_or_an_arrest_not_even_to_another_place(string mode, string trouble, string reason)
    {
        using var yard = Yard.WithQuests();
        if (mode != "QuestYard")
        {
            yard.Cheat("mode " + mode);
            yard.Run(5);
        }
        yard.Cheat(trouble);
        yard.Run(0.2);
        yard.Tap("Escape");
        yard.In(() => yard.Find<IGlobalQuestManager>().PrepareAndStartQuest("Yard/Zone"));
        DismissMessage(yard, reason);
        yard.Tap("Escape");
        yard.Run(0.2);
        Assert.False(yard.IsPaused || yard.Find<IGameConditionManager>().IsQuestActive());
        Assert.Equal(mode, yard.Find<IGameModeManager>().CurrentGameMode());
        // The steps below need trouble that passes. Eight seconds without stars, or back on the
        // ground, and the same choice is accepted.
        if (trouble == "arrest") return;
        yard.Cheat("stars reset");
        yard.Run(8);
        yard.Tap("Escape");
        yard.In(() => yard.Find<IGlobalQuestManager>().PrepareAndStartQuest("Yard/Zone"));
        yard.Run(5);
        Assert.Equal("Yard/Zone", yard.Quests.CurrentQuest?.QuestId);
    }

    /// <summary>
    /// The first session is closed right after the choice, while he is still under arrest. The
    /// second has to know of it from the save alone.
    /// </summary>
    [Fact]
    public void What_somebody_under_arrest_has_chosen_begins_once_he_is_free_even_if_the_program_has_ended_in_between()
    {
        var save = Directory.CreateTempSubdirectory("halyard-chosen-");
        using (var yard = Yard.WithQuests(save.FullName))
        {
            yard.Cheat("arrest");
            yard.Run(0.2);
            yard.Tap("Escape");
            yard.In(() => yard.Find<IGlobalQuestManager>().PrepareAndStartQuest("Yard/Zone"));
            DismissMessage(yard, "as soon as you can");
        }
        using (var yard = Yard.WithQuests(save.FullName))
        {
            // How long he is held is not fixed here, so the loop looks once a second and gives up
            // after 90.
            for (int second = 0; second < 90 && yard.Quests.CurrentQuest == null; second++) yard.Run(1);
            Assert.Equal("Yard/Zone", yard.Quests.CurrentQuest?.QuestId);
        }
        save.Delete(recursive: true);
    }

    /// <summary>
    /// Leaving for another mode ends the running quest, and choosing one that belongs to the first
    /// mode leads back before it begins. In the second half a task itself causes the change.
    /// </summary>
    [Fact]
    public void A_task_leads_to_another_mode_and_a_quest_chosen_there_leads_back()
    {
        using var yard = Yard.WithQuests();
        var (modes, registry) = (yard.Find<IGameModeManager>(), yard.Find<IGlobalQuestManager>());
        yard.In(() => registry.PrepareAndStartQuest("Yard/Film"));
        yard.Run(0.5);
        yard.Cheat("mode Yard");
        yard.Run(5);
        Assert.False(yard.IsPaused || yard.Find<IGameConditionManager>().IsQuestActive());
        yard.In(() => registry.PrepareAndStartQuest("Yard/Zone"));
        yard.Run(5);
        Assert.Equal(("QuestYard", "Yard/Zone"), (modes.CurrentGameMode(), yard.Quests.CurrentQuest?.QuestId));

        yard.Cheat("quest fail");
        yard.Begin("{ 'task': 'RunGameModeTask', 'modeType': 'Yard', 'playerSpawnWorldPosition': [60, 0, -80] }, "
            + "{ 'task': 'ShowDialogTask', 'lines': [{ 'says': 'Date/3/1' }] }");
        yard.Run(5);
        // He stands where the task has put him, and no quest is active. The talk that was listed
        // after the change is not played, as it would have paused the game.
        Assert.True(Vector3.Distance(yard.Find<IPlayerManager>().GetPlayerPosition(), new(60, 0, -80)) < 1);
        Assert.False(yard.IsPaused || yard.Find<IGameConditionManager>().IsQuestActive());
    }

    /// <summary>
    /// The quest is started from a place that is not its own, so the mode has to change to
    /// "QuestYard" before it can begin.
    /// </summary>
    [Theory]
    [InlineData("Mission/Casino")]
    [InlineData("Mission/Arena/Boss1")]
    public void Nobody_calls_outside_the_city_and_a_quest_of_another_place_begins_there(string mode)
    {
        using var yard = Yard.WithQuests();
        Assert.True(Rings());
        yard.Cheat("mode " + mode);
        yard.Run(5);
        yard.Tap("Escape");
        yard.Run(1);
        Assert.False(Rings() || yard.IsPaused);
        yard.In(() => yard.Quests.StartQuest("Yard/Zone"));
        yard.Run(5);
        Assert.Equal(("QuestYard", "Yard/Zone"), (yard.Find<IGameModeManager>().CurrentGameMode(), yard.Quests.CurrentQuest?.QuestId));

        bool Rings()
        {
            // As soon as a first call may come.
            yard.Cheat("call Yard/Zone -29");
            // A first call waits 30 s plus the number given, here 30 - 29 = 1 s, so two seconds
            // are enough to hear it.
            yard.Run(2);
            return yard.Find<ICommonGameView>().IsPhonePanelOpened();
        }
    }

    /// <summary>
    /// The announcement is followed twice, first with the police after him and then without. Only
    /// the visit that succeeds is remembered in the preferences and leads to the quest.
    /// </summary>
    [Fact]
    public void The_arenas_announcement_leads_to_its_quest_from_any_place()
    {
        using var yard = Yard.WithQuests();
        var news = (AnnouncementManager)yard.Find<IAnnouncementManager>();
        // The quest's name is set by reflection, so that one from the test content can take the
        // place of the real one. The property has to keep a setter for this.
        typeof(AnnouncementManager).GetProperty(nameof(news.ArenaQuestName))!.SetValue(news, "Yard/Zone");
        yard.Cheat("mode Yard");
        yard.Run(5);
        // Whoever is refused has not been there.
        yard.Cheat("stars");
        yard.Tap("Escape");
        StepIn();
        Assert.False(WasThere());
        DismissMessage(yard, "Lose your stars");
        yard.Tap("Escape");
        yard.Cheat("stars reset");
        StepIn();
        Assert.True(WasThere());
        yard.Run(5);
        Assert.Equal(("QuestYard", "Yard/Zone"), (yard.Find<IGameModeManager>().CurrentGameMode(), yard.Quests.CurrentQuest?.QuestId));

        bool WasThere() => yard.Find<IPreferenceManager>().LoadValue("EnterArena", false);

        // The view is opened first, as the arena is entered from there.
        void StepIn() => yard.In(() =>
        {
            yard.Find<IAnnouncementView>().OpenAndShowBonus(false);
            news.OpenArenaScene();
        });
    }

    /// <summary>
    /// Finishing "Main1/2" is one quest too few, "Main1/3" opens the arena's. Entering is tried in
    /// both rows, so the first also shows that nothing is prepared while the quest is closed.
    /// </summary>
    [Theory]
    [InlineData("Main1/2", false)]
    [InlineData("Main1/3", true)]
    public void The_arena_is_announced_once_its_quest_is_open_and_leads_there_from_the_menu(string finished, bool isOpen)
    {
        using var desk = new MenuDesk();
        var (news, quests) = (desk.Get<IAnnouncementManager>(), desk.Get<IGlobalQuestManager>());
        desk.Do(() => quests.Pass(finished));
        desk.Wait(61);
        desk.Do(news.CheckArenaAnnouncement);
        Assert.Equal(isOpen, desk.Get<IAnnouncementView>().IsActive());
        desk.Wait(1);
        desk.Do(news.OpenArenaScene);
        Assert.Equal(isOpen, desk.Get<IGameConditionManager>().PreparingForQuest());
    }

    /// <summary>
    /// Enter changes his form and begins the quest in one step. When he drops the form later he is
    /// asked again, and refusing then costs him the quest, which is more than refusing before it.
    /// </summary>
    [Fact]
    public void A_quest_for_one_form_offers_the_change_and_fails_for_whoever_refuses_it_later()
    {
        using var yard = Yard.WithQuests();
        var (slots, ends, question) = (yard.Find<ISlotsManager>(), yard.Ends(), yard.Find<IYesNoView>());
        yard.In(() => yard.Find<IStorageManager>().GiveReward(new(new("ArchetypePack/Transformer"), 1)));
        yard.Begin(Wait, "'availableArchetypes': ['Archetype/Transformer'],");
        yard.Run(0.5);
        Assert.True(question.IsActive() && yard.Quests.CurrentQuest == null);
        yard.Tap("Enter");
        Assert.Equal(("Archetype/Transformer", "Test", false), (slots.GetEquippedArchetype().GetName(), yard.Quests.CurrentQuest?.QuestId, yard.IsPaused));

        yard.In(() => slots.UnequipItem("ArchetypePack/Transformer"));
        yard.Run(1.5);
        Assert.True(question.IsActive());
        yard.Tap("Escape");
        Assert.Equal([false], ends);
        Assert.False(yard.IsPaused);
    }

    /// <summary>
    /// The quest names no form of its own. That hands are needed follows from its task of getting
    /// into a car, and agreeing gives him back the default form before it begins.
    /// </summary>
    [Theory]
    [InlineData("ArchetypePack/Transformer")]
    [InlineData("Archetype/MonsterMutant")]
    public void Whoever_has_no_hands_for_a_wheel_is_asked_to_change_first(string form)
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give " + form);
        yard.In(() => yard.Find<ISlotsManager>().EquipItem(form));
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/Van', 'at': [8, 0, 4] }, { 'task': 'GetIntoSpawnedCarTask' }");
        yard.Run(0.5);
        Assert.True(yard.Find<IYesNoView>().IsActive() && yard.Quests.CurrentQuest == null);
        yard.Tap("Enter");
        Assert.Equal(("Archetype/Default", "Test"), (yard.Find<ISlotsManager>().GetEquippedArchetype().GetName(), yard.Quests.CurrentQuest?.QuestId));
    }

    /// <summary>
    /// One yard is used throughout, and later parts rely on the count of answers and on the first
    /// call being over. The delay of a call is its own number added to a fixed wait: 30 + 10 = 40 s
    /// for the first, 600 - 599 = 1 s for the others.
    /// </summary>
    [Fact]
    public void A_call_rings_after_forty_seconds_six_times_and_is_dropped_or_answered()
    {
        using var yard = new Yard(30);
        var hud = yard.Find<ICommonGameView>();
        int answered = 0, rings = 0;
        bool wasRinging = false;
        Call(10);
        yard.Run(39.9);
        Assert.False(hud.IsPhonePanelOpened());
        yard.Run(19.9, () =>
        {
            // A ring is counted when the sound sets in and not for each frame that it lasts. The
            // phone's clips are compared, since any other voice may be playing.
            bool isRinging = yard.World.Sound.Voices.Any(voice => yard.World.Sound.Library.Find(SoundType.QuestPhone)!.Clips.Contains(voice.Clip));
            (rings, wasRinging) = (rings + (isRinging && !wasRinging ? 1 : 0), isRinging);
        });
        Assert.True(hud.IsPhonePanelOpened());
        // This passes the sixtieth second: the call began at 40 and is dropped after 20 s with six
        // rings, unanswered.
        yard.Run(0.4);
        Assert.Equal((false, 6, 0), (hud.IsPhonePanelOpened(), rings, answered));

        // Later calls wait ten minutes, which this one makes up for, but nobody calls in the middle of a pursuit, nor right after it.
        yard.Cheat("stars");
        Call(-599);
        yard.Run(1.5);
        Assert.False(hud.IsPhonePanelOpened());
        yard.Cheat("stars reset");
        yard.Run(9);
        Assert.False(hud.IsPhonePanelOpened());
        // Nine seconds after the pursuit were too early, ten and a half are enough.
        yard.Run(1.5);
        yard.Tap("T");
        Assert.Equal((false, 1), (hud.IsPhonePanelOpened(), answered));

        // Nor does it ring in a fight, and a caller whom one interrupts tries it again after that.
        Call(-599);
        yard.Run(1.5);
        Assert.True(hud.IsPhonePanelOpened());
        yard.Cheat("freeze health on");
        yard.Cheat("spawn NPC/Story/Gull 5");
        yard.Run(3);
        Assert.False(hud.IsPhonePanelOpened());
        yard.In(() => yard.Find<INPCManager>().RemoveAllNotQuestActorNPC());
        // The interrupted caller needs no new call to be added. He tries again by himself within
        // these 13 s after the fight.
        yard.Run(13);
        Assert.True(hud.IsPhonePanelOpened());
        yard.Tap("T");
        Assert.Equal(2, answered);

        // Declining silences the phone for a day.
        Call(-599);
        yard.Run(1.5);
        // A short press answers and a long one declines, which is why the count stays at two from
        // here on.
        yard.Hold("T", 1.5);
        Call(-599);
        yard.Run(2);
        Assert.Equal((false, 2), (hud.IsPhonePanelOpened(), answered));
        yard.Cheat("date +25");
        yard.Run(1.5);
        Assert.True(hud.IsPhonePanelOpened());

        // On the way to the menu the mission still plays, but nobody calls any more.
        yard.Tap("T");
        Assert.Equal(3, answered);
        yard.In(() => yard.Find<IGameModeManager>().RunGameMode(GameModeType.None));
        // No assertion follows: the call only has to be accepted without an error while the
        // mission is being left.
        Call(-599);

        void Call(float seconds) => yard.In(() => yard.Find<IPlayerPhoneManager>().AddIncomingCall(new(() => answered++, null, null, "", seconds)));
    }

    /// <summary>
    /// The quest is hidden at first, with -1 for its mark and no entry that is available.
    /// Activating it by name brings up both. Quest and beacon are then removed in different ways,
    /// and both have to leave the map.
    /// </summary>
    [Fact]
    public void A_quest_shows_itself_when_it_is_activated_by_name_and_a_beacon_stands_until_it_is_removed()
    {
        using var yard = Yard.WithQuests();
        var (marks, map) = (yard.Find<IMarkManager>(), yard.Find<MapManager>().Chart);
        Assert.Equal((-1, false), (yard.Quests.GetQuestMapMarkId("Yard/Call"), IsListed()));
        yard.In(() => yard.Quests.ActivateQuestManually("Yard/Call"));
        yard.In(() => marks.SpawnMark(MarkType.MiniBoss, 77, new(5, 0, 5)));
        yard.Run(0.2);
        // The number is kept for the check after the removal, because the quest's name gave -1 as
        // long as it had no mark.
        int quest = yard.Quests.GetQuestMapMarkId("Yard/Call");
        Assert.True(map.Find(quest) != null && map.Find(77) != null && IsListed());
        yard.In(() => yard.Quests.DeactivateManuallyQuest("Yard/Call"));
        yard.In(() => marks.RemoveMark(77));
        yard.Run(0.7);
        Assert.True(map.Find(quest) == null && map.Find(77) == null);

        bool IsListed() => yard.Find<IGlobalQuestManager>().GetQuestsFromQuestLine("Quests").Single(entry => entry.QuestId == "Yard/Call").Available;
    }

    /// <summary>
    /// Both places are at the same spot, and the one that was added first takes the key. When it
    /// goes, the second is offered although the hero has not moved, and 4 m away there is no offer.
    /// </summary>
    [Fact]
    public void Of_overlapping_places_the_older_is_offered_and_the_next_follows_its_removal()
    {
        using var yard = new Yard();
        var (places, panel) = (yard.Find<IPlayerActivityManager>(), yard.Find<IActivityOfferPanel>());
        List<IActivityObject> taken = [];
        ActivityObject first = Place("Shop"), second = Place("Quests");
        yard.In(() => places.AddListener<PlayerActivityActivate>(place => taken.Add(place.ActivityObject), EventContextType.Scene));
        yard.Run(0.3);
        yard.Tap("PadY");
        Assert.Equal([first], taken);
        yard.In(() => places.RemoveObject(first));
        yard.Run(0.3);
        Assert.Same(second.OfferDescription, panel.Shown);
        yard.Put(0, 0, 4);
        Assert.Null(panel.Shown);

        ActivityObject Place(string title)
        {
            var place = yard.World.Scenes.Active.AddObject(title).Add(new ActivityObject { OfferDescription = new("money", title) });
            yard.In(() => places.AddObject(place));
            return place;
        }
    }

    /// <summary>
    /// Checks that a message with these words is visible and then closes it with Enter. It fails
    /// when no such message is there, so a caller can rely on the key having gone to it.
    /// </summary>
    private static void DismissMessage(Yard yard, string words)
    {
        yard.Run(0.1);
        // A label also has to be active in its tree, so words in a hidden view do not count.
        Assert.Contains(yard.World.Scenes.AllComponents<Label>(), label => label.Text.Contains(words) && label.Object.IsActiveInTree);
        yard.Tap("Enter");
    }
}
