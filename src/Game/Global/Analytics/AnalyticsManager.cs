/*
 * Turns event types into authored names and passes them to the adapters on the same object.
 * PostResolved has to run first: it fills the dictionary and the adapter list, then reports
 * session start and retention. Describe decides for both ways of sending whether an event goes
 * out. OnFrame runs the actions queued by SendAfterInit and counts toward the periodic session
 * event. The isEnabled switch stops events and user properties, but not the queue.
 */
using System.Collections.Concurrent;
using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Analytics;

/// <summary>Sends events under their authored names to all adapters, and reports sessions and retention by itself.</summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager))]
public sealed class AnalyticsManager : Component, IAnalyticsManager, ISessionCondition, IPostResolved
{
    public const float SendGameSessionIntervalSeconds = 180;

    private const string FirstOpenKey = "FirstOpenDateTime", RetentionKey = "RetentionDaySent", OpenTimeProperty = "halyard_open_time";
    private const string SideloadedPrefix = "al_";

    private static readonly AnalyticsEventType[] OneTimeEvents =
        [AnalyticsEventType.FirstOpenCraftPanel, AnalyticsEventType.FirstPressCraftButton, AnalyticsEventType.FirstLootResourceObject];

    /// <summary>
    /// Keyed by whole days since the first start; days in between have no event of their own.
    /// </summary>
    private static readonly Dictionary<int, AnalyticsEventType> Retentions = new()
    {
        [0] = AnalyticsEventType.RetentionDay0, [1] = AnalyticsEventType.RetentionDay1,
        [7] = AnalyticsEventType.RetentionDay7, [30] = AnalyticsEventType.RetentionDay30,
    };

    private readonly Dictionary<AnalyticsEventType, AnalyticsEvent> eventDictionary = [];
    private readonly HashSet<AnalyticsEventType> savedOneTimeEvents = [];
    private readonly Dictionary<string, object> tempParamDict = [];
    /// <summary>
    /// A concurrent queue, so that SendAfterInit may be called from another thread while OnFrame
    /// empties it.
    /// </summary>
    private readonly ConcurrentQueue<Action> analyticEvents = new();

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IRemoteServicesManager remoteServicesManager = null!;
    private IAnalyticsAdapter[] adapters = [];
    private bool isEnabled = true;
    private bool firstSession;
    private double gameSessionTime;

    /// <summary>Whether the game comes from a store; events of other copies carry a prefix.</summary>
    public bool IsInstalledViaStore { get; init; }

    /// <summary>Sends every event a second time, with <see cref="AnalyticPrefix"/> before its name.</summary>
    public bool IsDoubleAnalytics { get; init; }

    public string AnalyticPrefix { get; init; } = "";

    public void PostResolved()
    {
        // If the database holds two entries for one type, TryAdd keeps the first and ignores the
        // second.
        foreach (var entry in databaseManager.GetAllInfoByType<AnalyticsEvent>()) eventDictionary.TryAdd(entry.Type, entry);
        // The adapters must be collected and initialised before the first event, as SendEvent
        // loops over this array: with it still empty, SessionStart would reach nobody.
        adapters = [.. Object.Components.OfType<IAnalyticsAdapter>()];
        foreach (var adapter in adapters) adapter.Init(remoteServicesManager);
        SendEvent(AnalyticsEventType.SessionStart);
        SendRetention();
    }

    public void SendEvent(AnalyticsEventType type, string eventValue = "")
    {
        // Add returns false for a type already in the set, so a one-time event gets past this line
        // once per manager instance.
        if (OneTimeEvents.Contains(type) && !savedOneTimeEvents.Add(type)) return;
        if (Describe(type) is not { } entry) return;
        Send(entry.EventName);
        if (IsDoubleAnalytics) Send(Doubled(entry));

        void Send(string name)
        {
            foreach (var adapter in adapters)
            {
                // Without a value name the eventValue is dropped. With one, the authored Value
                // goes in front: "lvl" and "3" are sent as "lvl3".
                if (entry.ValueName == "") adapter.SendEvent(Decorated(name));
                else adapter.SendEvent(Decorated(name), entry.ValueName, entry.Value + eventValue);
            }
        }
    }

    public void SendEventParams(AnalyticsEventType type, string eventValue, IReadOnlyDictionary<string, object> parameters)
    {
        if (Describe(type) is not { } entry) return;
        Send(Decorated(entry.EventName));
        if (IsDoubleAnalytics) Send(Doubled(entry));

        void Send(string name)
        {
            foreach (var adapter in adapters) adapter.SendEventParam(name, entry.ValueName, entry.Value + eventValue, parameters);
        }
    }

    public void SendEventParams(AnalyticsEventType type, IReadOnlyDictionary<string, object> parameters) => SendEventParams(type, "", parameters);

    public void SendEventParams(AnalyticsEventType type, string paramName, object paramValue)
    {
        // One dictionary is refilled for each call, so an adapter that wants to keep the
        // parameters has to copy them.
        tempParamDict.Clear();
        tempParamDict.Add(paramName, paramValue);
        SendEventParams(type, "", tempParamDict);
    }

    public void SetUserProperty(string propName, string value)
    {
        if (!isEnabled || propName == "" || value == "") return;
        foreach (var adapter in adapters) adapter.SetUserProperty(propName, value);
    }

    public void SetAnalyticsEnabled(bool isEnabled) => this.isEnabled = isEnabled;

    public bool AnalyticsEnable() => isEnabled;

    public void SendAfterInit(Action action) => analyticEvents.Enqueue(action);

    public bool isFirstSession() => firstSession;

    protected override void OnFrame()
    {
        SendAnalyticsAfterInit();
        gameSessionTime += Clock.UnscaledDelta;
        if (gameSessionTime <= SendGameSessionIntervalSeconds) return;
        // Subtracting the interval rather than setting zero carries the excess over: at 180.02 the
        // next count starts from 0.02, so the events don't drift later by a fraction of a frame
        // each time.
        gameSessionTime -= SendGameSessionIntervalSeconds;
        SendEvent(AnalyticsEventType.GameSessionTime);
    }

    private void SendAnalyticsAfterInit()
    {
        // Runs until the queue is empty, so an action queued by another action still runs in the
        // same frame. An exception is logged and doesn't keep the remaining actions from running.
        while (analyticEvents.TryDequeue(out var action))
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                remoteServicesManager.CrashLogException(error, logLoadedScenes: true);
            }
        }
    }

    /// <summary>The names of an event, or null if it is not sent.</summary>
    private AnalyticsEvent? Describe(AnalyticsEventType type)
    {
        // Tested before the lookup, so nothing is logged while analytics is off. An entry with an
        // empty name is dropped silently; a type with no entry at all gets a warning.
        if (!isEnabled || type == AnalyticsEventType.Disabled) return null;
        if (eventDictionary.TryGetValue(type, out var entry)) return entry.EventName == "" ? null : entry;
        World.Log.Warn($"The analytics event {type} has no entry and is not sent.");
        return null;
    }

    private string Decorated(string name) => IsInstalledViaStore ? name : SideloadedPrefix + name;

    private string Doubled(AnalyticsEvent entry) => $"{AnalyticPrefix}_{entry.EventName}";

    /// <summary>Reports the days since the first start, in units of 24 hours. A day without a start is never made up for.</summary>
    private void SendRetention()
    {
        var now = timeManager.GetCurrentDateTime();
        var first = preferenceManager.LoadValue(FirstOpenKey, now);
        // The cast drops the fraction, so 47 hours after the first start is day 1. The fallback of
        // -1 stands for nothing sent yet and lets day 0 pass the test below.
        int sent = preferenceManager.LoadValue(RetentionKey, -1), days = (int)(now - first).TotalDays;
        // Both must hold: first equals now when LoadValue hands back its fallback, and sent is
        // negative until a day has been saved.
        firstSession = first == now && sent < 0;
        if (firstSession) SetUserProperty(OpenTimeProperty, ((long)timeManager.GetCurrentUTCUnixMilliseconds()).ToString(CultureInfo.InvariantCulture));
        // A second start on a day already reported ends here: with 1 saved and 30 hours gone, days
        // is 1 again. So does a start with the clock set back to before the saved day.
        if (sent >= days) return;
        // Day 3, for example, has no entry and yields Disabled, which Describe drops.
        // RetentionUserReturn is still sent for it, and the day is saved.
        SendEvent(Retentions.GetValueOrDefault(days));
        if (days > 0) SendEvent(AnalyticsEventType.RetentionUserReturn);
        preferenceManager.SaveValue(RetentionKey, days);
    }
}
