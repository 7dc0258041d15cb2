/*
 * Checks the progress that outlasts a mission: achievements, the five daily tasks with their week
 * track, and the login gifts. Start opens the menu on the test's folder at a chosen number of
 * hours from now and waits until the server's time is known, since tasks and gifts depend on it.
 * Tests about restarts save, dispose the visit and open another on the same folder with another
 * hour. Tasks, Kinds and CompleteAll read and finish the day's tasks, and sums are checked as the
 * gain over an earlier Purse.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Requests;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Rewards.DailyTasks;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Tests.Global.Outside;

namespace Halyard.Game.Tests.Global.Rewards;

public sealed class ProgressTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// At 99 jumps there is no notice and at 100 there is. The row with 500 jumps passes more than
    /// one level before claiming, so its sums include the 2 gems, 500 money and 20 experience of
    /// the first.
    /// </summary>
    [Theory]
    [InlineData(100, 2, 500, 20)]
    [InlineData(500, 7, 3000, 90)]
    public void Jumps_bring_a_notice_whose_claim_pays_every_level_once(int jumps, int gems, int money, int experience)
    {
        using var game = new Visit(ServiceLevel.Off, "Yard");
        game.Wait(0.5);
        var statistics = game.Get<IGameStatisticsManager>();
        game.Do(() => statistics.SendSimpleEvent(GameStatisticsType.Jumping, 99));
        Assert.Null(game.Notice("Achievement/Jumping"));
        game.Do(() => statistics.SendSimpleEvent(GameStatisticsType.Jumping, jumps - 99));
        var before = game.Purse();

        game.Do(() => game.Get<IGameNotificationsManager>().AcceptGameNotification(game.Notice("Achievement/Jumping")!.Value.Id));
        game.Press(Button.PadA);
        Assert.Equal((money, gems), game.Gained(before));
        Assert.Equal(experience, game.Experience());
        Assert.Equal([$"+{gems}", $"+{money}", $"+{experience}"], game.Plates<MenuRewardView>());
        Assert.Null(game.Notice("Achievement/Jumping"));

        game.Press(Button.PadA);
        Assert.False(game.Shows("Claim"));
        // Asks the manager directly, past the menu, so that a second payment is ruled out there
        // too.
        game.Do(() => game.Get<IAchievementManager>().GetReward(GameStatisticsType.Jumping, out _));
        Assert.Equal((money, gems), game.Gained(before));
    }

    [Fact]
    public void A_level_of_the_tutorial_waits_for_its_end_and_experience_for_the_next_mission()
    {
        using (var game = Start())
        {
            var (tutorial, achievements) = (new Tutorial(), game.Get<IAchievementManager>());
            game.Do(() => game.Get<IGameConditionManager>().AddCondition(tutorial));
            // Each piece has its own id, 0 to 4. The notice held back by the tutorial must appear
            // when it ends, without a further event.
            for (int piece = 0; piece < 5; piece++)
                game.Do(() => game.Get<IGameStatisticsManager>().SendEventWithID(GameStatisticsType.HookCollection, $"{piece}", 1));
            Assert.Null(game.Notice("Achievement/HookCollection"));
            Assert.False(game.Get<IDailyRewardManager>().AvailableDailyReward());
            game.Do(() => tutorial.IsOver = true);
            Assert.NotNull(game.Notice("Achievement/HookCollection"));
            game.Do(() => achievements.GetReward(GameStatisticsType.HookCollection, out _));
            game.Save();
        }

        // The level was claimed in the menu, so its 30 experience has to travel in the save and be
        // paid when a mission starts. The missing notice shows that the claim was saved with it.
        using var later = new Visit(ServiceLevel.Off, "Yard", folder);
        later.Wait(1);
        Assert.Equal(30, later.Experience());
        Assert.Null(later.Notice("Achievement/HookCollection"));
    }

    [Fact]
    public void A_task_that_needs_a_kick_says_where_to_get_one()
    {
        using var game = Start(hours: 0);
        var (manager, view) = (game.Get<IDailyTaskManager>(), game.Get<IDailyTaskView>());
        var type = Tasks(game)[0].StatisticsType;
        // Replaces the first task until the kick comes up, giving up after 100 tries. A
        // replacement keeps its difficulty, which is why the text can be expected to begin with
        // "An easy one".
        for (int i = 0; i < 100 && type != GameStatisticsType.KickNPC; i++) game.Do(() => type = manager.ReplaceTask(type)!.StatisticsType);
        game.Do(view.Open);
        Assert.Equal("You have no kick yet. The shop sells it, under Abilities.", Describe());
        game.Do(() => game.Storage.SetItemCount("Kick", 1, false));
        Assert.StartsWith("An easy one", Describe());

        string Describe()
        {
            // Selects the task anew each time, so the text is rebuilt after the kick has been
            // added. The parent's name is needed to single out one label.
            game.Do(() => view.ChangeItemByStatisticsType(type));
            return game.World.Scenes.AllComponents<Label>().Single(label => label.Object.Name == "Description" && label.Object.Parent!.Name == "Words").Plain;
        }
    }

    [Fact]
    public void The_five_tasks_of_a_day_survive_a_restart_pay_once_and_give_way_to_others()
    {
        List<GameStatisticsType> first;
        // Opened without Start on purpose: the view must first be seen without the server's time,
        // when it shows "Refresh" and not the tasks.
        using (var game = new Visit(ServiceLevel.Off, folder: folder))
        {
            game.Do(game.Get<IDailyTaskView>().Open);
            Assert.True(game.Shows("Refresh"));
            game.Wait(TimeManager.FirstSyncDelay + 0.5);
            Assert.False(game.Shows("Refresh"));
            Assert.Equal("Easy Medium Medium Hard Hard", string.Join(' ', Tasks(game).Select(task => task.Difficulty)));
            first = Kinds(game);
            Assert.Distinct(first);
            game.Do(() => game.Get<IGameStatisticsManager>().SendSimpleEvent(first[0], 2));
            game.Save();
        }

        using (var game = Start(hours: 1))
        {
            Assert.Equal(first, Kinds(game));
            Assert.Equal(2, Tasks(game)[0].ProgressCount);
            var (manager, before) = (game.Get<IDailyTaskManager>(), game.Purse());
            // The task stands at 2 and is unfinished. The purse was read before this call, so a
            // payment made too early would show in the sums below.
            game.Do(() => manager.GetReward(first[0]));
            Assert.False(manager.GetDayReward(0));

            CompleteAll(game);
            game.Do(game.Get<IDailyTaskView>().Open);
            // Claim and take, five times: the focus goes on to the next reward by itself.
            for (int i = 0; i < 10; i++) game.Press(Button.PadA);
            Assert.Equal((39_000, 31), game.Gained(before));
            game.Choose("FullDay1");
            game.Press(Button.PadB);
            Assert.False(manager.GetDayReward(0) || manager.GetDayReward(1));
            game.Do(() => manager.GetReward(first[0]));
            // The 10 gems above the earlier 31 come from "FullDay1". The repeated calls for the
            // day and for the first task add nothing.
            Assert.Equal((39_000, 41), game.Gained(before));
            game.Save();
        }

        using var next = Start(hours: 24);
        // After 24 hours the new five share no kind with the old.
        Assert.Equal(5, Kinds(next).Except(first).Count());
    }

    /// <summary>
    /// The first day is completed and then looked at later. After 6 days it still counts, after 7
    /// the track is new, and 9 shows that the player needn't return on the very day the week ends.
    /// </summary>
    [Theory]
    [InlineData(6, DayStatus.AllTasksCompleted)]
    [InlineData(7, DayStatus.InProgress)]
    [InlineData(9, DayStatus.InProgress)]
    public void The_week_track_begins_anew_after_a_week_on_whatever_day_the_player_returns(int days, DayStatus expected)
    {
        using (var game = Start())
        {
            CompleteAll(game);
            game.Save();
        }

        using var later = Start(hours: days * 24);
        later.Get<IDailyTaskManager>().GetDaysStatInfo(out var statuses, out _);
        Assert.Equal(expected, statuses[0]);
    }

    /// <summary>The starts before the wrong ones and those, in days from today. In some rows they fall into another week.</summary>
    [Theory]
    [InlineData(0, -1)]
    [InlineData(0, -400)]
    [InlineData(-1, 0, -1)]
    [InlineData(-2, 0, -1)]
    [InlineData(1)]
    [InlineData(0, 1)]
    [InlineData(-1, 0, 6)]
    [InlineData(0, 400)]
    [InlineData(0, 1, 2)]
    [InlineData(0, 6, 7, 8)]
    public void A_start_with_a_wrong_clock_takes_neither_finished_tasks_nor_the_week(params int[] days)
    {
        List<GameStatisticsType> done = [];
        foreach (int day in days)
        {
            using var game = Start(day * 24);
            // Tasks are finished on the start at day 0, or on the only start of a row, which may
            // itself have the wrong clock. The other starts only load and save, and so get their
            // chance to do damage.
            if (day == 0 || days.Length == 1)
            {
                CompleteAll(game);
                done = Kinds(game);
            }
            game.Save();
        }

        using (var right = Start(hours: 1))
        {
            right.Get<IDailyTaskManager>().GetDaysStatInfo(out var statuses, out _);
            // The finished day must count once and as the first: a start on another day may
            // neither fill the second place nor move the track.
            Assert.Equal((DayStatus.AllTasksCompleted, DayStatus.InProgress), (statuses[0], statuses[1]));
            Assert.Equal(done, Kinds(right));
            Assert.All(Tasks(right), task => Assert.Equal(DailyTaskStatus.Complete, task.Status));
            right.Save();
        }

        // In the row with the single 1 the tasks were finished 24 hours ahead, so only a time
        // beyond that shows that new tasks still come.
        using var later = Start(hours: 48);
        Assert.All(Tasks(later), task => Assert.Equal(DailyTaskStatus.Open, task.Status));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_finished_advert_replaces_a_task_in_its_place(bool isWatched)
    {
        using var game = new Visit(ServiceLevel.Usual).WithAdverts();
        var before = Kinds(game);
        game.Do(game.Get<IDailyTaskView>().Open);
        game.Press(Button.PadDown);
        game.Choose("Replace");
        game.Watch(isWatched);
        var after = Kinds(game);
        Assert.Distinct(after);
        // Compares the tasks place by place. PadDown moved to the second, so only that one may
        // differ, and only after a finished advert; the new one keeps the difficulty of its place.
        Assert.Equal([true, !isWatched, true, true, true], before.Zip(after, (old, now) => old == now));
        Assert.Equal(DailyTaskDifficulty.Medium, Tasks(game)[1].Difficulty);
    }

    [Theory]
    [InlineData(false, "+1 +20")]
    [InlineData(true, "+20")]
    public void Login_gifts_come_24_hours_apart_and_announce_only_what_they_give(bool ownsMachete, string lastPlates)
    {
        const string machete = "Weapon/Melee/Machete", tin = "Item/SmallMedkit";
        using var game = Start();
        if (ownsMachete) game.Do(() => game.Storage.SetItemCount(machete, 1, false));
        var (before, tins) = (game.Purse(), game.Storage.GetItemCount(tin));
        game.Do(() => game.Get<IGameNotificationsManager>().AcceptGameNotification(game.Notice("DAILY REWARD")!.Value.Id));
        game.Choose("Claim");
        Assert.Equal((3000, 0), game.Gained(before));
        // What it has shown needs no second press.
        Assert.True(game.Shows("Take"));
        game.Wait(3.5);
        Assert.False(game.Shows("Take"));

        // The second gift is tried a minute early in three ways: by the button, by the notice and
        // by asking the manager, which must return nothing.
        game.Skip(new TimeSpan(23, 59, 0));
        Assert.False(game.Shows("Claim"));
        Assert.Null(game.Notice("DAILY REWARD"));
        Assert.Empty(game.Get<IDailyRewardManager>().GiveCurrentDayReward());
        game.Skip(TimeSpan.FromMinutes(1));
        game.Choose("Claim");
        Assert.Equal(tins + 3, game.Storage.GetItemCount(tin));

        // Days 3 to 7 follow the same round. The purse is read again before each claim, so
        // afterwards it holds the state before the seventh gift alone.
        for (int day = 3; day <= 7; day++)
        {
            game.Choose("Take");
            game.Skip(TimeSpan.FromDays(1));
            before = game.Purse();
            game.Choose("Claim");
        }

        // The seventh gift is a machete and 20 gems. Whoever owns the machete still has one, and
        // its "+1" is missing from the plates.
        Assert.Equal(((0, 20), 1), (game.Gained(before), game.Storage.GetItemCount(machete)));
        Assert.Equal(lastPlates, string.Join(' ', game.Plates<MenuRewardView>()));
        // The call runs before the index is read, so next is already set. It must point at the
        // first gift of a week.
        Assert.Matches("Week[12]/1", game.Get<IDailyRewardManager>().GetCurrentWeekRewards(out int next)[next].GetName());
    }

    private static IReadOnlyList<DailyTask> Tasks(Visit game) => game.Get<IDailyTaskManager>().GetCurrentTasks();

    private static List<GameStatisticsType> Kinds(Visit game) => [.. Tasks(game).Select(task => task.StatisticsType)];

    /// <summary>
    /// Reports the full required count for each task straight to the manager. That finishes even a
    /// task with some progress but claims nothing, so the rewards are left to the test.
    /// </summary>
    private static void CompleteAll(Visit game)
    {
        foreach (var task in Tasks(game)) game.Do(() => game.Get<IDailyTaskManager>().OnStatisticsUpdate(task.StatisticsType, task.RequiredCount));
    }

    /// <summary>The menu, once the server's time is known.</summary>
    private Visit Start(double hours = 0)
    {
        var game = new Visit(ServiceLevel.Off, folder: folder, hours: hours);
        // Half a second beyond the first sync; before it the task view has only "Refresh" to show.
        game.Wait(TimeManager.FirstSyncDelay + 0.5);
        return game;
    }

    /// <summary>
    /// Active until the test sets IsOver, and otherwise without effect.
    /// </summary>
    private sealed class Tutorial : ITutorialConditions
    {
        public bool IsOver { get; set; }

        public bool IsTutorialActive() => !IsOver;

        public bool IsTutorialShowing() => false;

        public bool IsFinalScenarioElement() => false;
    }
}
