/*
 * Plays quests in a simulated world and checks what talks and films do to the player: pausing,
 * skipping, who is visible, where the camera stands, and how play comes back. Each test makes its
 * own Yard, starts a quest by cheat or by handing task JSON to Begin, moves time on with Run, Tap
 * and Hold, and then asks the managers and views got from Find. The order and length of these
 * steps matter, because an assertion describes the moment that the steps before it have reached.
 * Direct changes to objects of the world are made inside yard.In. Talk and Wait are ready-made
 * tasks from QuestYard.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Things;
using Halyard.Game.Tests.Mission.Hero;
using static Halyard.Game.Tests.Mission.Quests.QuestYard;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Talks and films of quests, and what comes between them and the player.</summary>
public sealed class QuestTalkTests
{
    [Fact]
    public void A_film_that_pauses_has_the_heros_figure_and_giving_up_in_it_brings_all_back()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give Clothes/Body/Skin5");
        yard.Run(0.2);
        // Taken before the quest starts, so that the later checks speak of the hero's own renderer
        // and camera and not of those that the film brings.
        var (own, camera, screen) = (yard.Body.Renderer!, yard.Eye, yard.Find<ICutsceneUIController>());
        yard.Cheat("quest start Yard/Film");
        // The offer to skip comes later than the pause: at 1.9 s it must still be missing, and 0.2
        // s later, at about 2.1 s, it must be there.
        yard.Run(1.9);
        Assert.True(yard.IsPaused && !yard.ShowsHud && !screen.OffersSkip && !camera.IsRunning && !own.IsRunning);
        // Same compares references, so the figure in the film has to wear the very model the hero
        // has after the cheat gave him clothes, not a default one.
        Assert.Same(own.Model, yard.Quests.Object.FindNamed("Hero in a film")!.Get<ModelRenderer>().Model);
        yard.Run(0.2);
        Assert.True(screen.OffersSkip);

        // A tap pauses the film and does not skip it. The 20 s that follow would let a film that
        // runs on behind the menu come to its end, and Current would be null.
        yard.Tap("Escape");
        yard.Run(20);
        Assert.NotNull(yard.Find<IFilmManager>().Current);
        Click("AbortQuest");
        Click("Give up");
        // Click has already run 0.1 s, so the black screen is checked about 1.6 s after the push
        // on "Give up" and the return to play at about 2.2 s. Both moments depend on how long the
        // fade takes.
        yard.Run(1.5);
        Assert.True(yard.IsPaused && yard.Find<IBlackScreenView>().IsActive());
        yard.Run(0.6);
        Assert.True(!yard.IsPaused && yard.ShowsHud && own.IsRunning && yard.Quests.CurrentQuest == null);
        // The list must hold the hero's camera and nothing else; a camera left over from the film
        // would make it longer.
        Assert.Equal([camera], yard.World.Picture.Eyes);
        yard.Hold("W", 1);
        Assert.True(yard.Speed > 2);

        // Pushes a button by its name. A name that is not found, or one that is no PushButton,
        // makes the test fail with an exception. The short run afterwards gives the interface time
        // to show what the push opens, which the next Click may need.
        void Click(string name)
        {
            yard.In(((PushButton)yard.World.Interface.Find(name)!).Push);
            yard.Run(0.1);
        }
    }

    [Fact]
    public void The_sheet_of_a_talk_is_not_seen_empty_with_the_arrow_that_asks_for_the_next_line()
    {
        using var yard = Yard.WithQuests();
        // The wait of 0.2 s puts the opening of the dialog inside the run below, so that it is
        // watched from its first moment. The parts of the view are looked up while it is still
        // closed, hence withInactive.
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 0.2 }, { 'task': 'ShowDialogTask', 'lines': [{ 'name': 'Vane & Vane', 'says': 'MainPrologie/1/11' }] }");
        var view = (DialogView)yard.Find<IDialogView>();
        var sheet = view.Object.AllBelow<Group>(withInactive: true).First(group => group.Object.Name == "Sheet");
        var words = sheet.Object.AllBelow<DialogTyper>(withInactive: true).Single();
        var arrow = sheet.Object.AllBelow<IconVisual>(withInactive: true).First(icon => icon.Object.Name == "More");
        int seen = 0;
        yard.Run(1, () =>
        {
            // Moments at which the sheet cannot be seen do not count, neither as a failure nor in
            // the number of samples.
            if (!view.IsActive() || sheet.Opacity == 0) return;
            seen++;
            Assert.False(words.IsTyping && arrow.Object.IsActive);
        });
        // The lower bound keeps the test from passing without having looked at anything, as it
        // would if the dialog never opened and the assertion in the callback was never reached.
        Assert.InRange(seen, 30, 60);
    }

    [Theory]
    [InlineData("Yard/Film")]
    [InlineData("Yard/Errand")]
    public void Whoever_lies_beaten_where_a_film_or_a_talk_is_held_is_seen_only_after_it(string quest)
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("spawn NPC/StreetGangster1 4");
        yard.Run(0.2);
        NPCContainer[] people = [.. yard.Find<NPCRegistry>()];
        var beaten = Assert.Single(people);
        yard.Strike(beaten.Id, 999);
        yard.Run(2);
        // The beaten man must still be visible before the quest starts; otherwise his absence
        // during the film or talk would prove nothing.
        Assert.Contains(Shown(), renderer => renderer.IsEnabled);
        yard.Cheat("quest start " + quest);
        yard.Run(0.5);
        Assert.True(yard.IsPaused);
        Assert.DoesNotContain(Shown(), renderer => renderer.IsEnabled);
        yard.Hold("Escape", 0.8);
        Assert.Contains(Shown(), renderer => renderer.IsEnabled);

        // Climbs to the root of his object and gathers the renderers below it. It is called afresh
        // for each check, because what is found and enabled changes between them.
        IEnumerable<Renderer> Shown() => beaten.GetTargetTransform().Object.Root.AllBelow<Renderer>();
    }

    [Fact]
    public void Money_that_flies_to_the_hero_does_not_hang_in_the_picture_of_a_talk()
    {
        using var yard = Yard.WithQuests();
        yard.In(() => yard.Find<IPickupManager>().CreateFollowingPickup("Pickup/Currency/Money", 5, new(0, 1, 4), true, default, speed: 5));
        yard.Run(0.1);
        // The flying money is recognised by a trail that is being drawn. First throws if there is
        // none, so the test cannot go on without money in the air.
        var note = yard.World.Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.AllBelow<TrailRenderer>()).First(trail => trail.IsDrawing);
        Assert.True(yard.Eye.Sees.Has(note.Object.Layer));
        yard.Begin(Talk + "," + Wait);
        yard.Run(0.1);
        // The layer is read from the note each time, so it does not matter whether the camera
        // stops showing that layer or the note moves to another one.
        Assert.False(yard.Eye.Sees.Has(note.Object.Layer));
        yard.SkipTalk();
        Assert.True(yard.Eye.Sees.Has(note.Object.Layer));
    }

    [Fact]
    public void Escape_pauses_a_film_or_skips_it_when_held_from_its_first_moment_on()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("quest start Yard/Film");
        yard.Tap("Escape");
        // Leaving the scene view while Current is still set is how a pause shows; a skipped film
        // would have no Current.
        Assert.True(!yard.Find<ICanvasManager>().IsSceneView && yard.Find<IFilmManager>().Current != null);
        Assert.Equal(yard.Find<IFilmManager>().Eye?.Transform.Position, yard.Find<IUICameraManager>().GetCameraPosition());
        // The second tap closes the menu again. Enter must then leave the film running; holding
        // Escape for 0.8 s is what skips it.
        yard.Tap("Escape");
        yard.Hold("Enter", 0.1);
        Assert.NotNull(yard.Find<IFilmManager>().Current);
        yard.Hold("Escape", 0.8);
        Assert.True(yard.Find<ICanvasManager>().IsSceneView && yard.Find<IFilmManager>().Current == null);
        // Who still wanted to skip it does not want the menu.
        yard.Hold("Escape", 0.8);
        Assert.True(yard.Find<ICanvasManager>().IsSceneView);
    }

    [Theory]
    [InlineData(0.1, 0.15)]
    [InlineData(0.1, 0.65)]
    [InlineData(1.3, 0.1)]
    public void Blows_and_bursts_that_still_fall_do_not_go_on_with_a_talk_and_one_press_of_escape_pauses_it(double length, double pause)
    {
        using var yard = Yard.WithQuests();
        // The first blow falls before the talk begins, so that the talk opens in the middle of a
        // fight.
        yard.Press("MouseLeft");
        yard.Begin(Talk + "," + Wait);
        var talk = yard.Find<IDialogUIController>();
        // Repeats holding and letting go until about 6 s have passed: 0.1 and 0.15 give 24 short
        // blows, 0.1 and 0.65 give 8 slower ones, and 1.3 and 0.1 give 5 long bursts. None of them
        // may use up the line.
        for (double time = 0; time < 6; time += length + pause)
        {
            yard.Hold("MouseLeft", length);
            yard.Run(pause);
        }
        Assert.NotNull(talk.CurrentReplica);
        yard.Run(3);
        yard.Tap("Escape");
        Assert.False(yard.Find<ICanvasManager>().IsSceneView);
        yard.Tap("Escape");
        yard.Run(3);
        Assert.True(yard.Find<ICanvasManager>().IsSceneView && talk.CurrentReplica != null);
        // Shows that the talk was not deaf to input altogether: after the mouse has failed to move
        // it, a single Enter ends it.
        yard.Tap("Enter");
        Assert.Null(talk.CurrentReplica);
    }

    [Fact]
    public void A_key_goes_on_with_a_talk_from_its_first_moments_on()
    {
        using var yard = Yard.WithQuests();
        yard.Begin(Talk + "," + Wait);
        // At 0.4 s the talk has barely opened. Two taps must be enough to end it even then, so
        // neither may be swallowed by the opening.
        yard.Run(0.4);
        yard.Tap("Enter");
        yard.Tap("Enter");
        Assert.Null(yard.Find<IDialogUIController>().CurrentReplica);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("'name': 'Fitch',", true)]
    public void Words_in_the_dark_are_a_title_card_unless_somebody_says_them(string speaker, bool isCall)
    {
        using var yard = Yard.WithQuests();
        // The speaker fragment carries its own comma, because 'says' follows it in the JSON.
        // Doubled braces are literal ones in an interpolated string.
        yard.Begin($"{{ 'task': 'ShowDialogTask', 'lines': [{{ {speaker} 'says': 'Date/3/2', 'dark': true }}] }}");
        yard.Run(0.5);
        var sheet = ((DialogView)yard.Find<IDialogView>()).Object.FindNamed("Sheet")!;
        // Phone and Speaker go together: both are shown when the line has a speaker and both are
        // hidden when it is a title card.
        Assert.Equal((isCall, isCall), (sheet.FindNamed("Phone")!.IsActive, sheet.FindNamed("Speaker")!.IsActive));
        Assert.Equal(isCall, Rings());
        yard.Run(3);
        Assert.False(Rings());

        bool Rings() => yard.World.Sound.Voices.Any(voice => voice.Clip.Name == "quest/phone");
    }

    [Fact]
    public void A_talk_at_the_wheel_shows_the_driver_from_the_front_and_then_the_car_from_behind()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        // The wait leaves 8 s to get into the car. E is tapped after 1 s, the camera's place is
        // noted at a little over 7 s, before the talk, and 1.5 s later the talk has begun.
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 8 }," + Talk);
        yard.Run(1);
        yard.Tap("E");
        yard.Run(6);
        Assert.True(yard.Find<IPlayerManager>().IsPlayerCarDrive());
        var before = yard.Eye.Transform.Position;
        yard.Run(1.5);
        Assert.True(yard.IsPaused);
        var car = yard.Find<IPlayerManager>().GetPlayerTransform();
        // The dot product measures how far the camera is ahead of the car along its own direction,
        // here 2.5 to 5 units. The next check wants the camera to look back at it: below -0.5
        // means more than 120 degrees away from the car's forward.
        Assert.InRange(Vector3.Dot(yard.Eye.Transform.Position - car.Position, car.Forward), 2.5f, 5);
        Assert.True(Vector3.Dot(yard.Eye.Transform.Forward, car.Forward) < -0.5f);
        yard.Hold("Escape", 1);
        yard.Run(0.2);
        // After the skip the camera has to be back within 1 unit of where it followed the car
        // before the talk.
        Assert.Equal(0, Vector3.Distance(before, yard.Eye.Transform.Position), 1f);
    }

    [Theory]
    [InlineData("nothing", 0, 0, 0, false)]
    [InlineData("a wall where the camera would stand", 1.2f, 1.4f, 1.6f, true)]
    [InlineData("the front of a house, which he turns away from", 0, 0.7f, 12, true)]
    [InlineData("a wall in which his hand would be, so that he turns", -0.75f, 0, 0.4f, true)]
    [InlineData("a wall behind him", 0, -1, 1.6f, false)]
    [InlineData("a post that seems to grow out of his head", -1.7f, -3.3f, 0.2f, true)]
    [InlineData("a house behind him", -1.7f, -3.3f, 9, false)]
    public void The_camera_of_a_talk_stands_before_the_speaker_unless_a_wall_or_a_post_spoils_that(string what, float right, float ahead, float width, bool isAside)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        // A width of 0 builds nothing. The depth is the width but at most 0.4, so the post of 0.2
        // is square, while a wall 12 wide is 0.4 thick.
        if (width > 0) yard.Build(new(70 + right, 2, -60 + ahead), new(width, 4, MathF.Min(width, 0.4f)));
        yard.Begin(Talk);
        yard.Run(1);
        var eye = yard.Eye.Transform.Position - yard.Place;
        var straight = yard.Find<IPlayerManager>().GetPlayerTransform().Forward;
        // A camera right in front of him looks against his forward direction, which gives nearly
        // -1. Anything above -0.95 is more than about 18 degrees off that line and counts as
        // standing aside.
        Assert.Equal(isAside, Vector3.Dot(yard.Eye.Transform.Forward, straight) > -0.95f);
        // Wherever the camera ends up, nothing on the Default layer may stand between it and a
        // point 1.5 above the hero's place, roughly his head.
        Assert.False(yard.World.Physics.IsBlocked(yard.Place + Vector3.UnitY * 1.5f, yard.Eye.Transform.Position, yard.World.Layers.Mask("Default")), $"{what}: {eye}");
    }

    [Theory]
    [InlineData(Talk)]
    [InlineData("{ 'task': 'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [70, 0, -62] }")]
    [InlineData("{ 'task': 'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [70, 0, -59.5], 'needPause': false }")]
    public void A_passer_by_before_the_camera_of_a_talk_or_on_the_stage_of_a_film_is_not_seen_until_it_is_over(string task)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        var woman = SpawnWoman(yard, 1.3f);
        // Wait gives the quest a further step, so that the woman's return after Enter comes from
        // the end of the talk or film and not from the end of the quest.
        yard.Begin($"{task}, {Wait}");
        yard.Run(2.2);
        Assert.DoesNotContain(woman.AllBelow<Renderer>(), part => part.IsEnabled);
        yard.Tap("Enter");
        Assert.Contains(woman.AllBelow<Renderer>(), part => part.IsEnabled);
    }

    /// <summary>The street may still be set up as a talk begins.</summary>
    [Fact]
    public void Whom_the_edge_of_the_first_view_would_cut_is_seen_in_a_better_one()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        var woman = SpawnWoman(yard, 8);
        yard.Begin($"{Talk}, {Wait}");
        yard.Run(0.3);
        const float far = 3;
        // Puts her on the edge of the picture: at depth 3 the view reaches HalfView.X times 3 to
        // each side, so 0.5 would mean 1.5 units. WithY(0) sets her back on the ground.
        yard.In(() => woman.Transform.Position = yard.Eye.Transform.ToWorld(new(-yard.Eye.HalfView.X * far, 0, far)).WithY(0));
        yard.Run(0.3);
        Assert.DoesNotContain(woman.AllBelow<Renderer>(), part => part.IsEnabled);
        // A wall where the camera stands forces it to look for another view. In that one she is no
        // longer cut by the edge, so she has to be shown again although the talk goes on.
        yard.Build(yard.Eye.Transform.Position, new(1, 4, 0.4f));
        yard.Run(0.5);
        Assert.Contains(woman.AllBelow<Renderer>(), part => part.IsEnabled);
    }

    [Theory]
    [InlineData(1.2f, false)]
    [InlineData(2.2f, true)]
    public void Whoever_stands_shoulder_to_shoulder_with_a_speaker_is_not_seen_until_the_talk_is_over(float behind, bool isSeen)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        var woman = SpawnWoman(yard, 8);
        yard.Begin($"{Talk}, {Wait}");
        yard.Run(0.3);
        // Sets her behind the hero as the camera sees him, along its level line of sight. At 1.2
        // units she crowds the speaker and is hidden; at 2.2 she stays visible.
        yard.In(() => woman.Transform.Position = yard.Place + yard.Eye.Transform.Forward.Flat().Unit() * behind);
        yard.Run(0.5);
        Assert.Equal(isSeen, woman.AllBelow<Renderer>().Any(part => part.IsEnabled));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void Whoever_is_in_the_air_as_a_talk_begins_lands_first_and_loses_no_time_by_it(float height)
    {
        using var yard = Yard.WithQuests();
        // Keeps the fall from a height of 6 from hurting the hero, which could end the quest for
        // another reason.
        yard.Cheat("freeze health on");
        yard.Put(70, height, -60);
        // On the ground he gets into the air by jumping; at 6 he is simply dropped. The check
        // below makes sure that he is off the ground when the quest begins.
        if (height == 0) yard.Tap("Space");
        yard.Run(0.2);
        Assert.True(yard.Place.Y > 0.3f);
        // The limit of 0.2 s is far shorter than the 3.1 s that are run. If the wait for his
        // landing counted against it, the quest would be over and no dialog open.
        yard.Begin("{ 'task': 'StartQuestTimerTask', 'questTimeLimit': 0.2 }, " + Talk);
        yard.Run(0.1);
        Assert.False(yard.IsPaused);
        yard.Run(3);
        Assert.True(yard.IsPaused && yard.Find<IDialogView>().IsActive());
        Assert.Equal(0, yard.Place.Y, 0.3f);
        Assert.True(yard.Quests.Object.FindNamed("Hero in a talk")!.IsActive);
    }

    [Fact]
    public void A_film_that_is_skipped_before_he_has_landed_sends_its_people_away_too()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 6, -60);
        yard.Run(0.2);
        yard.Begin($"{{ 'task': 'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [70, 0, -62], 'leaving': ['Pim in the yard'] }}, {Wait}");
        // The film is still waiting for the landing, so it has no Current, and Pim is still there.
        // The cheat then skips a film that never began, and the people listed under 'leaving' must
        // go all the same.
        Assert.True(yard.Find<IFilmManager>().Current == null && IsThere());
        yard.Cheat("quest next");
        yard.Run(0.1);
        Assert.True(yard.Find<IFilmManager>().Current == null && !IsThere());

        // An infinite range leaves the hero's distance out of it, so null means that the figure is
        // gone and not merely far away.
        bool IsThere() => yard.Find<IQuestActors>().FindFigure("Pim in the yard", float.PositiveInfinity) != null;
    }

    [Fact]
    public void A_speaker_larger_than_people_is_seen_from_farther_off()
    {
        using var yard = Yard.WithQuests();
        yard.Put(-4, 0, 1);
        yard.Run(1);
        float usual = DistanceTo(1), large = DistanceTo(1.6f);
        // The distance should grow with the size: a figure 1.6 times as large should be seen from
        // about 1.6 times as far, give or take 0.2.
        Assert.InRange(large / usual, 1.4f, 1.8f);

        float DistanceTo(float size)
        {
            var figure = yard.Find<IQuestActors>().FindFigure("Pim in the yard", 10)!;
            yard.In(() => figure.Transform.LocalScale = new(size));
            yard.Begin("{ 'task': 'ShowDialogTask', 'lines': [{ 'who': 'Pim in the yard', 'says': 'Date/3/1' }] }");
            yard.Run(1);
            float distance = Vector3.Distance(yard.Eye.Transform.Position, figure.Face);
            // Ends the first talk, so that the second measurement starts from a new one with its
            // own camera.
            yard.SkipTalk();
            return distance;
        }
    }

    [Fact]
    public void Who_gives_up_in_a_talk_at_the_wheel_of_a_lent_car_is_seen_on_foot()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -55] }, { 'task': 'PutPlayerInCarTask' },"
            + "{ 'task': 'EmptyWaitTask', 'waitTime': 1 }," + Talk);
        yard.Run(2);
        Assert.True(yard.IsPaused && yard.Find<IPlayerManager>().IsPlayerCarDrive());
        yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: false));
        yard.Run(4);
        // He walks before the measurement, so that a camera which stayed with the car or the talk
        // would be left behind. One that follows him on foot is 1 to 6 units away.
        yard.Hold("W", 2);
        Assert.InRange(Vector3.Distance(yard.Eye.Transform.Position, yard.Place), 1, 6);
    }

    [Fact]
    public void A_yes_to_a_question_that_comes_after_another_quest_has_begun_starts_nothing()
    {
        using var yard = Yard.WithQuests();
        // The second argument adds a question to the quest, which has to be answered before it
        // starts. It ends in a comma because more JSON follows it.
        yard.Begin(Wait, "'confirm': { 'who': 'Zinnia', 'says': 'Date/3/Call' },");
        yard.Run(0.1);
        yard.Begin(Wait, id: "Other");
        // The answer to the first question arrives while "Other" is running; it must not put the
        // asked quest in its place.
        yard.In(yard.Find<IConfirmDialogUIController>().OnConfirmClick);
        Assert.Equal("Other", yard.Quests.CurrentQuest?.QuestId);
    }

    [Fact]
    public void A_dialog_that_something_opens_over_comes_back_or_gives_way_but_never_leaves_the_game_paused()
    {
        using var yard = Yard.WithQuests();
        // Fills up as quests end, with true for one that was completed and false for one that
        // failed, as after a death. It is taken before the first quest and read afterwards.
        var ends = yard.Ends();
        yard.Begin(Talk);
        // As they do for a hero whom a blast throws out of his car in the moment in which the talk begins.
        yard.In(yard.Find<IDefaultView>().Open);
        yard.Run(0.1);
        Assert.True(yard.IsPaused && yard.Find<IDialogView>().IsActive());
        yard.SkipTalk();
        Assert.Equal([true], ends);
        Assert.True(!yard.IsPaused && yard.ShowsHud && yard.Find<IDefaultView>().IsActive());

        yard.Begin(Wait, "'confirm': { 'who': 'Zinnia', 'says': 'Date/3/Call' },");
        yard.Run(0.1);
        Assert.True(yard.Find<IConfirmDialogView>().IsActive());
        // Here it is the question that gives way: the talk of another quest opens over it, and
        // once that is over the question must not come back or keep the game paused.
        yard.Begin(Talk, id: "Other");
        Assert.True(yard.Find<IDialogView>().IsActive());
        yard.SkipTalk();
        yard.Run(0.1);
        Assert.True(!yard.IsPaused && yard.Quests.CurrentQuest == null && !yard.Find<IConfirmDialogView>().IsActive());
    }

    [Fact]
    public void A_death_in_a_film_that_does_not_pause_ends_film_and_quest()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin("{ 'task': 'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [0, 0, 0], 'playerInCutscene': true, 'needPause': false }",
            "'end': [60, 0, -80],");
        yard.Run(1);
        yard.Do("hurt 1000");
        yard.Run(10);
        Assert.Equal([false], ends);
        // After his death the hero must be within 1 unit of the place given as 'end', with his own
        // renderer running again.
        Assert.True(yard.ShowsHud && !yard.IsPaused && yard.Body.Renderer!.IsRunning && Vector3.Distance(yard.Place, new(60, 0, -80)) < 1);
    }

    [Fact]
    public void A_talk_waits_until_the_player_has_left_the_table()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin("{ 'task': 'RunMiniGameTask', 'gameType': 'BlackJack' }, { 'task': 'EmptyWaitTask', 'waitTime': 0.1 },"
            + Talk);
        yard.Run(1);
        // The table pauses the game as well, so the pause alone says nothing about the talk; the
        // dialog must not be open yet.
        Assert.True(yard.IsPaused && !yard.Find<IDialogView>().IsActive());
        // Leaving the table may take several presses. The loop stops as soon as the dialog opens,
        // so that no further press reaches the talk, and gives up after three.
        for (int i = 0; i < 3 && !yard.Find<IDialogView>().IsActive(); i++)
        {
            yard.Tap("PadB");
            yard.Run(0.5);
        }
        Assert.True(yard.Find<IDialogView>().IsActive());
        yard.SkipTalk("PadB");
        Assert.Equal([true], ends);
        Assert.True(yard.ShowsHud && !yard.IsPaused);
    }

    [Fact]
    public void A_companion_who_fought_far_away_comes_to_where_the_talk_is_held()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("spawn NPC/QuestActors/Zerurar 25");
        yard.Run(0.5);
        var actors = yard.Find<IQuestActors>();
        var beside = yard.Place + Vector3.UnitX * 2;
        yard.In(() =>
        {
            // Within 10 units she is not found, since she was spawned 25 away. The call that also
            // names a place brings her there, and ReturnToPlaces makes that figure inactive again.
            // All this happens in one yard.In, with no run between the steps.
            Assert.Null(actors.FindFigure("Zinnia beside him", 10));
            var figure = actors.FindFigure("Zinnia beside him", 10, new(beside, Quaternion.Identity));
            Assert.Equal(beside, figure!.Transform.Position);
            actors.ReturnToPlaces();
            Assert.False(figure.Object.IsActive);
        });
    }

    [Fact]
    public void Whoever_waits_before_a_wall_leaves_room_for_the_flowers_at_its_windows()
    {
        using var yard = Yard.WithQuests();
        yard.Build(new(-4, 1.5f, 5), new(4, 3, 0.4f));
        var actors = yard.Find<IQuestActors>();
        // With the wall at z 5 he has to stand at z 4, one unit before it. The test of the hidden
        // figure below looks for him around z 4.5, where no wall was built.
        yard.In(() => Assert.Equal(4, actors.FindFigure("Pim in the yard", 100)!.Transform.Position.Z, 0.01f));
    }

    [Theory]
    [InlineData(Talk)]
    [InlineData("{ 'task': 'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [0, 0, 0], 'playerInCutscene': true }")]
    public void A_talk_and_a_film_shed_light_on_the_faces_until_they_are_over(string task)
    {
        using var yard = Yard.WithQuests();
        int before = Burning();
        yard.Begin(task);
        yard.Run(2.2);
        Assert.True(Burning() > before);
        yard.Hold("Escape", 1);
        yard.Run(0.2);
        Assert.Equal(before, Burning());

        // Counts lamps by their colour, because a lamp that is out may stay in the list with a
        // colour of zero.
        int Burning() => yard.World.Picture.Lamps.Count(lamp => lamp.Colour != Vector3.Zero);
    }

    [Fact]
    public void Nobody_comes_to_the_place_of_one_whom_a_cutscene_hides_for_a_while()
    {
        using var yard = Yard.WithQuests();
        var (actors, crowd, home) = (yard.Find<IQuestActors>(), yard.Find<IPedestrianManager>(), new Vector3(-4, 0, 4.5f));
        yard.Put(-4, 0, -26);
        yard.Run(1);
        Assert.Equal(1, CountPeople());
        // Hides him as a cutscene would. The count must stay at 0 through the following second,
        // which shows that the crowd puts nobody else in his place.
        yard.In(() => actors.FindFigure("Pim in the yard", float.PositiveInfinity)!.Object.IsActive = false);
        yard.Run(1);
        Assert.Equal(0, CountPeople());
        yard.In(actors.ReturnToPlaces);
        Assert.Equal(1, CountPeople());

        int CountPeople()
        {
            // GetIDsInSphereNonAlloc writes into the caller's list, so each count starts with an
            // empty one.
            List<int> near = [];
            yard.In(() => crowd.GetIDsInSphereNonAlloc(home, 3, near));
            return near.Count;
        }
    }

    [Fact]
    public void Whoever_of_the_story_is_knocked_down_talks_by_phone_and_stands_there_again_once_the_hero_was_away()
    {
        using var yard = Yard.WithQuests();
        var actors = yard.Find<IQuestActors>();
        yard.Put(-4, 0, 1);
        yard.Run(1);
        var (crowd, near) = (yard.Find<IPedestrianManager>(), new List<int>());
        yard.In(() => crowd.GetIDsInSphereNonAlloc(yard.Place, 5, near));
        // Single throws unless exactly one person is within 5 units, so the blow cannot land on a
        // passer-by instead.
        yard.Strike(near.Single(), 900);
        yard.Run(1);
        // No figure means that he cannot appear in person. He is back once the hero has spent 12 s
        // more than 40 units away; coming near again needs no further run.
        Assert.Null(Find());
        yard.Put(-4, 0, -40);
        yard.Run(12);
        yard.Put(-4, 0, 1);
        Assert.NotNull(Find());

        StageFigure? Find()
        {
            // Enters the world for the length of this method, as it is called outside yard.In.
            // ReturnToPlaces undoes what FindFigure set up, so that one check does not influence
            // the next.
            using var _ = yard.World.Enter();
            var figure = actors.FindFigure("Pim in the yard", 10);
            actors.ReturnToPlaces();
            return figure;
        }
    }

    private static SceneObject SpawnWoman(Yard yard, float ahead)
    {
        // Invariant formatting writes 1.3 with a point under any regional setting; a comma would
        // spoil the cheat's argument. The woman is then found by her kind, so this suits a yard
        // with one of her.
        yard.Cheat(FormattableString.Invariant($"spawn NPC/SimpleWoman1 {ahead}"));
        yard.Run(0.1);
        return yard.Find<INPCManager>().FindPerson(yard.Find<IDatabaseManager>().GetInfo<NPCInfo>("NPC/SimpleWoman1"))!.Object;
    }
}
