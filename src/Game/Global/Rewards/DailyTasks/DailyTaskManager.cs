/*
 * Deals out the day's tasks, counts progress on them, and pays for single tasks and for full days.
 * PostResolved loads what needs no clock; OnFrame then waits for the server's time and runs Init
 * once, which restores the saved tasks or draws new ones. From then on OnStatisticsUpdate moves
 * tasks forward, GetReward and GetDayReward pay out, and ReplaceTask swaps an open task, each
 * saving what it changed. Tasks are looked up by their statistic, so a type must not occur twice
 * in one day.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyTasks;

/// <summary>
/// The attribute names the two managers that PostResolved calls.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class DailyTaskManager : Component, IDailyTaskManager, IPostResolved
{
    public const int DayTaskCount = 5, DayCountInWeek = 7;

    /// <summary>
    /// The three counts must add up to DayTaskCount (1 + 2 + 2 = 5): LoadTasks rejects a shorter
    /// list, and a day is full at that number.
    /// </summary>
    private const int DaysForRemember = 3, EasyTasksCount = 1, MediumTasksCount = 2, HardTasksCount = 2;
    private const string EasyTasksKey = "DailyTaskDificulty/Easy", MediumTasksKey = "DailyTaskDificulty/Medium", HardTasksKey = "DailyTaskDificulty/Hard";
    private const string DailyTaskCompletedMessageKey = "daily task completed!";

    private static readonly (string Key, int Count)[] TaskCounts = [(EasyTasksKey, EasyTasksCount), (MediumTasksKey, MediumTasksCount), (HardTasksKey, HardTasksCount)];

    private readonly List<DailyTask> currentDayTasks = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IRewardView rewardView = null!;
    [Inject] private IDailyTaskView dailyTaskView = null!;

    private Dictionary<DailyTaskDifficulty, DailyTaskDifficultyInfo> taskSetMap = [];

    /// <summary>The task types of the last days; 0 is today.</summary>
    private Dictionary<int, List<GameStatisticsType>> previousTasks = [];
    private List<DayStatus> dayStatuses = [];
    private RandomSource random = null!;
    private bool inited;

    public void PostResolved()
    {
        // Keyed by difficulty because a saved task records its difficulty and not its content key.
        taskSetMap = TaskCounts.Select(set => databaseManager.GetInfo<DailyTaskDifficultyInfo>(set.Key)).ToDictionary(set => set.Difficulty);
        previousTasks = preferenceManager.LoadValue(DailyTaskKeysContainer.PreviousDailyTasks, previousTasks);
        dayStatuses = preferenceManager.LoadValue(DailyTaskKeysContainer.DayStatuses, NewWeek());
        random = World.RandomFor("DailyTasks");
    }

    public bool Inited() => inited;

    public IReadOnlyList<DailyTask> GetCurrentTasks() => currentDayTasks;

    public DailyTaskStatus GetTaskStatus(GameStatisticsType type) => Find(type)?.Status ?? DailyTaskStatus.None;

    /// <summary>
    /// An index outside the list gives None, and so does a task that is no longer open.
    /// </summary>
    public GameStatisticsType GetTaskStatisticType(int index)
        => currentDayTasks.ElementAtOrDefault(index) is { Status: DailyTaskStatus.Open } task ? task.StatisticsType : GameStatisticsType.None;

    public void OnStatisticsUpdate(GameStatisticsType type, int count)
    {
        if (Find(type) is not { Status: DailyTaskStatus.Open } task || gameConditionManager.IsTutorialActive()) return;
        // Capping the added count first keeps the sum from overflowing: with 3 of 10 done and a
        // huge count, 10 is added and the setter cuts 13 back to 10.
        task.ProgressCount += Math.Min(count, task.RequiredCount);
        SaveTasks();
        // The task was open on entry, so the lines below run once for it, at the step that
        // completes it.
        if (task.Status != DailyTaskStatus.Complete) return;
        Notify(task);
        // Claimed tasks count too, since the player may take some rewards before the last task is
        // done.
        if (currentDayTasks.Count(other => other.Status is DailyTaskStatus.Complete or DailyTaskStatus.RewardTook) >= DayTaskCount) MarkDayCompleted();
    }

    public void GetReward(GameStatisticsType type)
    {
        if (Find(type) is not { Status: DailyTaskStatus.Complete } task) return;
        // Set before the payout, so that a second call for the same task fails the test above and
        // pays nothing.
        task.Status = DailyTaskStatus.RewardTook;
        gameNotificationsManager.RemoveGameNotification(task.NotificationId);
        SaveTasks();
        rewardView.OpenBriefly(storageManager.GiveRewards(task.Set.RewardInfo));
    }

    public IReadOnlyList<RewardItem> GetRewardUIElements(GameStatisticsType type)
    {
        var items = new List<RewardItem>();
        storageManager.GetUIRewardItems(Find(type)?.Set.RewardInfo ?? [], items);
        return items;
    }

    public void GetDaysStatInfo(out IReadOnlyList<DayStatus> statuses, out IReadOnlyList<int> gemCounts)
    {
        int[] gems = new int[DayCountInWeek];
        // The day number is used as an index here, so the content must keep it between 0 and 6. A
        // day without an entry shows 0 gems.
        foreach (var day in databaseManager.GetAllInfoByType<FullDayReward>()) gems[day.DayNumber] = day.Reward.Count;
        (statuses, gemCounts) = (dayStatuses, gems);
    }

    public bool GetDayReward(int day)
    {
        var prize = databaseManager.GetAllInfoByType<FullDayReward>().FirstOrDefault(full => full.DayNumber == day);
        // A day without a prize entry fails the second test, as null is not the gems' name, so the
        // prize below is not null.
        if (dayStatuses.ElementAtOrDefault(day) != DayStatus.AllTasksCompleted || prize?.Reward.RewardName.Name != CurrencyInfo.Gems) return false;
        dayStatuses[day] = DayStatus.RewardTook;
        preferenceManager.SaveValue(DailyTaskKeysContainer.DayStatuses, dayStatuses);
        rewardView.OpenBriefly(storageManager.GiveRewards([prize.Reward]));
        return true;
    }

    public DailyTask? ReplaceTask(GameStatisticsType type)
    {
        // Drawing from the old task's own set keeps the difficulty. The old task is still in the
        // list at this point, so its type cannot be drawn again. If nothing can be drawn, no state
        // has changed yet.
        if (Find(type) is not { Status: DailyTaskStatus.Open } old || Draw(old.Set) is not { } task) return null;
        old.Status = DailyTaskStatus.Replaced;
        currentDayTasks[currentDayTasks.IndexOf(old)] = task;
        previousTasks[0] = [.. previousTasks.GetValueOrDefault(0) ?? [], type];
        preferenceManager.SaveValue(DailyTaskKeysContainer.PreviousDailyTasks, previousTasks);
        SaveTasks();
        return task;
    }

    protected override void OnFrame()
    {
        // Tried on each frame until the server's time is known, as the day is counted by that
        // clock.
        if (!inited && timeManager.GetServerTime(out var now)) Init(now.Date);
    }

    private static List<DayStatus> NewWeek() => [.. Enumerable.Repeat(DayStatus.InProgress, DayCountInWeek)];

    private static int NumberOf(DateTime date) => DateOnly.FromDateTime(date).DayNumber;

    private void Init(DateTime today)
    {
        if (!preferenceManager.LoadValue(DailyTaskKeysContainer.StartDateWasSaved, false))
        {
            preferenceManager.SaveValue(DailyTaskKeysContainer.StartDate, today);
            preferenceManager.SaveValue(DailyTaskKeysContainer.StartDateWasSaved, true);
        }

        // The week turns on the weekday of the first start, whether or not the game is started on that very day.
        int firstDay = NumberOf(preferenceManager.LoadValue(DailyTaskKeysContainer.StartDate, today)), day = NumberOf(today);
        // Without a saved date this is day number 0, which lies before any real day or week.
        int lastDay = NumberOf(preferenceManager.LoadValue(DailyTaskKeysContainer.LastSaveDate, DateTime.MinValue));
        // LoadTasks is tried if TurnTo returns true; if either of them returns false, new tasks
        // are drawn.
        if (!preferenceManager.TurnTo(DailyTaskKeysContainer.DailyTasks, new List<DailyTaskSaveData>(), day, lastDay) || !LoadTasks()) MakeTasks();
        preferenceManager.TurnTo(DailyTaskKeysContainer.DayStatuses, NewWeek(), WeekOf(day), WeekOf(lastDay));
        dayStatuses = preferenceManager.LoadValue(DailyTaskKeysContainer.DayStatuses, NewWeek());

        SaveTasks();
        // Overwrites the date that lastDay was read from, so it must stay below that read.
        preferenceManager.SaveValue(DailyTaskKeysContainer.LastSaveDate, today);
        // Notice ids are not saved, so tasks that were loaded as complete need a new notice.
        foreach (var task in currentDayTasks)
            if (task.Status == DailyTaskStatus.Complete) Notify(task);
        inited = true;

        // Shifts the numbers so that a new week begins on the first day's weekday. If firstDay is
        // 10, days 10 to 16 give 14 / 7 to 20 / 7, which is 2, and day 17 gives 21 / 7 = 3.
        int WeekOf(int number) => (number + DayCountInWeek - firstDay % DayCountInWeek) / DayCountInWeek;
    }

    private bool LoadTasks()
    {
        var saved = preferenceManager.LoadValue(DailyTaskKeysContainer.DailyTasks, new List<DailyTaskSaveData>());
        if (saved.Count < DayTaskCount) return false;
        foreach (var entry in saved)
        {
            // An entry is skipped if the content lacks its difficulty or its type.
            if (taskSetMap.GetValueOrDefault(entry.Difficulty)?.GetTask(entry.StatisticsType) is not { } task) continue;
            (task.ProgressCount, task.Status) = (entry.Progress, entry.Status);
            currentDayTasks.Add(task);
        }

        return true;
    }

    private void MakeTasks()
    {
        // Each task joins the list before the next draw, so Draw can see it and avoid its type. A
        // set that runs out ends its own loop early.
        foreach (var (key, count) in TaskCounts)
            for (int i = 0; i < count && Draw(databaseManager.GetInfo<DailyTaskDifficultyInfo>(key)) is { } task; i++) currentDayTasks.Add(task);

        // Ages the lists by a day: 0 and 1 become 1 and 2, the old 2 is dropped, and 0 is filled
        // anew below. This must follow the draws, which still need all the remembered days.
        previousTasks = previousTasks.Where(list => list.Key + 1 < DaysForRemember).ToDictionary(list => list.Key + 1, list => list.Value);
        previousTasks[0] = currentDayTasks.ConvertAll(task => task.StatisticsType);
        preferenceManager.SaveValue(DailyTaskKeysContainer.PreviousDailyTasks, previousTasks);
    }

    /// <summary>Draws a task type that the day lacks, and if possible one that the last days lacked too.</summary>
    private DailyTask? Draw(DailyTaskDifficultyInfo set)
    {
        var free = set.GetTypeList().FindAll(type => Find(type) == null);
        // If the set has types A, B and C, today has A and yesterday had B, then C is drawn. Had
        // yesterday had both B and C, either could come again.
        var fresh = free.FindAll(type => !previousTasks.Values.Any(list => list.Contains(type)));
        return free.Count == 0 ? null : set.GetTask(random.Pick(fresh.Count > 0 ? fresh : free));
    }

    private DailyTask? Find(GameStatisticsType type)
    {
        // No lambda: every metre that the hero walks comes through here.
        foreach (var task in currentDayTasks)
            if (task.StatisticsType == type) return task;
        return null;
    }

    private void MarkDayCompleted()
    {
        // Full days fill the week from the left, whatever their weekday: the third full day takes
        // index 2 even if days were missed between. The result is -1 once no entry is in progress.
        int day = dayStatuses.IndexOf(DayStatus.InProgress);
        if (day < 0) return;
        dayStatuses[day] = DayStatus.AllTasksCompleted;
        preferenceManager.SaveValue(DailyTaskKeysContainer.DayStatuses, dayStatuses);
        preferenceManager.SaveValue(DailyTaskKeysContainer.WeeklyProgress, preferenceManager.LoadValue(DailyTaskKeysContainer.WeeklyProgress, 0) + 1);
    }

    private void SaveTasks() => preferenceManager.SaveValue(DailyTaskKeysContainer.DailyTasks,
        currentDayTasks.ConvertAll(static task => new DailyTaskSaveData(task.StatisticsType, task.Difficulty, task.ProgressCount, task.Status)));

    /// <summary>
    /// The id goes in and the returned one is kept, so that GetReward can remove the notice. A
    /// click on it opens the tasks with this one selected.
    /// </summary>
    private void Notify(DailyTask task)
        => task.NotificationId = gameNotificationsManager.PostClaim(task.NotificationId, task.Info.Icon, task.Info.Title, DailyTaskCompletedMessageKey, () =>
        {
            canvasManager.OpenGlobalView(GlobalView.DailyTasks);
            dailyTaskView.ChangeItemByStatisticsType(task.StatisticsType);
        });
}
