/*
 * Plugs the reward features into the game through three overloads of AddTo. The one for the game
 * setup registers the managers, builds the views and adds cheats and reports. The one for the
 * screen tour registers named steps, some of which change the game's state before they open a
 * view. The one for the content audit records faults in achievements and in the difficulties of
 * daily tasks.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Requests;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Rewards.DailyTasks;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Rewards.Window;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards;

/// <summary>Achievements, daily tasks, login rewards and the menu's reward pop-up.</summary>
internal sealed class RewardsSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new DailyTaskManager());
        game.Services.Add(new DailyRewardManager { StaticPeriodId = RewardPeriodName.Period0 });
        game.Services.Add(new AchievementManager());
        // The three tabs share this sheet as their parent, so it has to exist before them; the
        // reward pop-up goes on the canvas itself.
        var sheet = PlayerProgressCarcass.AddTo(game.Screens);
        AchievementsView.AddTo(sheet);
        DailyTaskPanelView.AddTo(sheet);
        DailyRewardView.AddTo(sheet);
        MenuRewardView.AddTo(game.Canvas);
        game.Cheats.Add(new TaskCheat());
        game.Cheats.Add(new CountCheat());
        // Without a tab the report gets null, which differs from a count of 0.
        game.Report<IAchievementUIController>("waiting.achievements", tab => tab?.GetCompleteTaskCount());
        game.Report<IDailyTaskUIController>("waiting.tasks", tab => tab?.GetCompleteTaskCount());
        game.Report<IDailyRewardUIController>("waiting.gift", tab => tab?.GetCompleteTaskCount());
    }

    public override void AddTo(ScreenTour tour)
    {
        var (achievements, tasks) = (tour.Get<IAchievementsView>(), tour.Get<IDailyTaskManager>());
        // Runs while the tour is being set up, not in a step, so the jumps are already counted
        // when the achievement screens open.
        tour.Get<IGameStatisticsManager>().SendSimpleEvent(GameStatisticsType.Jumping, 640);
        // One step for each category, opened at the first achievement found in it.
        foreach (var first in tour.Get<IAchievementManager>().GetAchievements().DistinctBy(info => info.Category))
            tour.Add("achievements-" + first.Category, () =>
            {
                achievements.Open();
                achievements.ViewByCategory(first.Category);
                achievements.ViewCurrentAchievement();
            });

        // The first of these waits for the server's time.
        tour.Add("tasks", tour.Get<IDailyTaskView>().Open, seconds: TimeManager.FirstSyncDelay + 1);
        tour.Add("tasks-complete", () =>
        {
            // The statistic is looked up when the step runs, after the step that waits for the
            // server's time. No required count can exceed the largest int.
            tasks.OnStatisticsUpdate(tasks.GetTaskStatisticType(1), int.MaxValue);
            tour.Get<IDailyTaskView>().Open();
        });
        tour.Add("gifts", tour.Get<IDailyRewardView>().Open);
        tour.Add("gifts-claimed", () =>
        {
            // This step comes after "gifts" because the claim changes the state which that step
            // shows.
            tour.Get<IDailyRewardManager>().GiveCurrentDayReward();
            tour.Get<IDailyRewardView>().Open();
        });
        tour.AddOverMenu("reward", () =>
        {
            var items = new List<RewardItem>();
            // The rewards of all days of the week are joined into one list, which gives the pop-up
            // a long row.
            tour.Get<IStorageManager>().GetUIRewardItems([.. tour.Get<IDailyRewardManager>().GetCurrentWeekRewards(out _).SelectMany(day => day.Rewards)], items);
            tour.Get<IMenuRewardView>().Open(items);
        });
        tour.AddOverMenu("reward-notes", () =>
        {
            var items = new List<RewardItem>();
            tour.Get<IStorageManager>().GetUIRewardItems(
                [new(new("Clothes/Body/Skin1"), 1), new(new("ArchetypePack/Transformer"), 1), new(new(CurrencyInfo.RelationshipGirl1), 5)], items);
            tour.Get<IMenuRewardView>().Open(items);
        });
    }

    public override void AddTo(ContentAudit audit)
    {
        var catalogue = audit.Catalogue;
        // The level rewards are shared by all achievements, so their number limits the levels of
        // each.
        int paidLevels = catalogue.Records.OfType<LevelReward>().Count();
        var followed = new HashSet<GameStatisticsType>();
        foreach (var info in catalogue.Records.OfType<AchievementInfo>())
        {
            // An achievement without levels counts as having none and passes both level checks.
            var levels = info.Levels ?? [];
            // Add returns false for a statistic already seen, so the fault goes to the later
            // record.
            if (!followed.Add(info.Type)) catalogue.AddFault(info, $"Another achievement follows {info.Type} already.");
            if (levels.Length > paidLevels) catalogue.AddFault(info, $"{info} has {levels.Length} levels, but only {paidLevels} have a reward.");
            // Compares each level with the next. Rates of 10, 20, 20 are a fault because of the
            // second pair; a single level has no pair and passes.
            if (levels.Zip(levels.Skip(1)).Any(step => step.First.Rate >= step.Second.Rate)) catalogue.AddFault(info, $"The levels of {info} don't rise.");
        }
        // The first record of a difficulty keeps it; each further one gets a fault that names the
        // first.
        foreach (var same in catalogue.Records.OfType<DailyTaskDifficultyInfo>().GroupBy(set => set.Difficulty))
            foreach (var second in same.Skip(1)) catalogue.AddFault(second, $"{same.First()} has the difficulty {same.Key} already.");
    }
}
