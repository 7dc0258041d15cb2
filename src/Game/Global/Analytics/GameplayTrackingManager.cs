/*
 * Counts the seconds played in mission scenes and turns them into analytics events. PostResolved
 * loads the saved total and listens for scene loads; SceneLoaded then decides whether time counts
 * and whether the arena rules apply, and OnStep acts on those flags. CountTime advances the total,
 * sends milestones and drives the periodic save and status, while the arena timers run beside it.
 * The total is also saved before each timed event, after a milestone and on quitting.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Analytics;

/// <summary>Tracks and saves the total play time, and reports its milestones, a periodic status and long stays in the arena.</summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class GameplayTrackingManager : Component, IGameplayTrackingManager, ITimedAnalyticManager, IPostResolved
{
    private const string TotalPlayTimeKey = "TotalPlayTime", TimeParamName = "time";
    private const int OneMinute = 60, OneHour = 3600, DieCountForArenaFan = 5;

    /// <summary>Seconds.</summary>
    private const float FirstCheckDelay = 20, SlowUpdateDeltaTime = 20, MinimumTrackingUpdateTime = 20,
        SendArenaStatusDeltaTime = 180, SendArenaFanStatusDeltaTime = 180, TimeForArenaFan = 600;

    private readonly record struct TimeEvent(AnalyticsEventType EventType, int TimeCutoff);

    /// <summary>
    /// Must stay in ascending order, because timeEventIndex walks through it and PostResolved uses
    /// the count of passed entries as that index.
    /// </summary>
    private static readonly TimeEvent[] TimeCutoffs =
    [
        new(AnalyticsEventType.TimeInGame1m, OneMinute), new(AnalyticsEventType.TimeInGame2m, 2 * OneMinute),
        new(AnalyticsEventType.TimeInGame3m, 3 * OneMinute), new(AnalyticsEventType.TimeInGame5m, 5 * OneMinute),
        new(AnalyticsEventType.TimeInGame10m, 10 * OneMinute), new(AnalyticsEventType.TimeInGame15m, 15 * OneMinute),
        new(AnalyticsEventType.TimeInGame30m, 30 * OneMinute), new(AnalyticsEventType.TimeInGame1h, OneHour),
        new(AnalyticsEventType.TimeInGame2h, 2 * OneHour), new(AnalyticsEventType.TimeInGame8h, 8 * OneHour),
        new(AnalyticsEventType.TimeInGame24h, 24 * OneHour), new(AnalyticsEventType.TimeInGame48h, 48 * OneHour),
    ];

    /// <summary>
    /// Reused for each timed event, so a receiver must not keep it after the call.
    /// </summary>
    private readonly Dictionary<string, object> tempParams = [];
    private readonly SlowUpdateProc slowUpdateProc, sendStatusUpdateProc, sendArenaStatusUpdateProc, sendArenaFanStatusUpdateProc;

    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;
    private int totalPlayTime, timeEventIndex, diedOnArenaCount;
    private float gameplayStartTimer = FirstCheckDelay, oneSecondTimer = 1;
    private bool isCounting, event20SecSent, isInArena, isArenaFan;
    private double arenaStartTime;

    public GameplayTrackingManager()
    {
        slowUpdateProc = new(Save, SlowUpdateDeltaTime);
        // This goes through the SendEvent of this class, so the status carries the play time; the
        // arena events go straight to the service without it.
        sendStatusUpdateProc = new(() => SendEvent(AnalyticsEventType.GamePlayStatus), MinimumTrackingUpdateTime);
        sendArenaStatusUpdateProc = new(() => analyticsManager.SendEvent(AnalyticsEventType.ArenaStatus), SendArenaStatusDeltaTime);
        sendArenaStatusUpdateProc.Reset();
        sendArenaFanStatusUpdateProc = new(() => analyticsManager.SendEvent(AnalyticsEventType.ArenaFanStatus), SendArenaFanStatusDeltaTime);
    }

    public void PostResolved()
    {
        totalPlayTime = preferenceManager.LoadValue(TotalPlayTimeKey, 0);
        // Milestones passed in earlier runs are not sent again: a saved total of 130 covers 60 and
        // 120, so the index is 2 and the 3-minute event is next.
        timeEventIndex = TimeCutoffs.Count(milestone => milestone.TimeCutoff <= totalPlayTime);
        loadSceneManager.AddListener<LoadSceneEvent>(_ => SceneLoaded(), EventContextType.Global);
    }

    public int GetTotalPlayTime() => totalPlayTime;

    public void PlayerDied()
    {
        // The order of the tests matters: deaths outside the arena are not counted, the first four
        // only raise the count, and the fifth makes the player a fan unless a long stay already
        // did.
        if (!isInArena || ++diedOnArenaCount < DieCountForArenaFan || isArenaFan) return;
        isArenaFan = true;
        sendArenaFanStatusUpdateProc.CallTick(resetTimer: true);
    }

    public void SendEvent(AnalyticsEventType type, string eventValue = "", params ReadOnlySpan<KeyValuePair<string, object>> parameters)
    {
        Save();
        tempParams.Clear();
        tempParams.Add(TimeParamName, totalPlayTime);
        // Add throws on a repeated name, so parameters need distinct names other than "time".
        foreach (var (name, value) in parameters) tempParams.Add(name, value);
        analyticsManager.SendEventParams(type, eventValue, tempParams);
    }

    protected override void OnStep()
    {
        if (isCounting) CountTime();
        if (!isInArena) return;
        sendArenaStatusUpdateProc.ProceedOnFixedUpdate();
        // A stay of 600 seconds is the other way to become a fan; the flag then holds until the
        // arena is next loaded.
        isArenaFan |= Clock.Now - arenaStartTime >= TimeForArenaFan;
        if (isArenaFan) sendArenaFanStatusUpdateProc.ProceedOnFixedUpdate();
    }

    protected override void OnQuit() => Save();

    private void SceneLoaded()
    {
        string mode = gameModeManager.CurrentGameMode();
        isCounting = mode != GameModeType.Tutorial && loadSceneManager.IsAnyMissionSceneLoaded();
        long period = remoteConfigManager.GetLongValue(RemoteConfigParameterName.GameplayStatusUpdateTime);
        // The configured period has a floor of 20 seconds: 5 gives 20, and 90 stays 90.
        sendStatusUpdateProc.UpdateTime = Math.Max(period, MinimumTrackingUpdateTime);
        isInArena = mode == GameModeType.ArenaBoss1;
        if (!isInArena) return;
        (isArenaFan, diedOnArenaCount, arenaStartTime) = (false, 0, Clock.Now);
        sendStatusUpdateProc.Reset();
    }

    private void CountTime()
    {
        if (timeEventIndex < TimeCutoffs.Length && TimeCutoffs[timeEventIndex].TimeCutoff < totalPlayTime)
        {
            // At most one milestone goes out per step, and moving the index on keeps it from being
            // repeated.
            analyticsManager.SendEvent(TimeCutoffs[timeEventIndex++].EventType);
            Save();
        }
        // This timer is not saved, so the event can come once in each run, after more than 20
        // counted seconds.
        if (gameplayStartTimer < 0 && !event20SecSent)
        {
            event20SecSent = true;
            analyticsManager.SendEvent(AnalyticsEventType.TimeInGame20s);
        }
        if (oneSecondTimer < 0)
        {
            // Adding 1 instead of setting 1 keeps the overshoot: -0.02 becomes 0.98, so the total
            // does not fall behind the clock.
            oneSecondTimer++;
            totalPlayTime++;
        }
        slowUpdateProc.ProceedOnFixedUpdate();
        sendStatusUpdateProc.ProceedOnFixedUpdate();
        gameplayStartTimer -= Clock.Delta;
        oneSecondTimer -= Clock.Delta;
    }

    private void Save() => preferenceManager.SaveValue(TotalPlayTimeKey, totalPlayTime);
}
