/*
 * Holds the game's parameters with their defaults and replaces them with values from the source.
 * PostResolved starts the first load; Load awaits the source on whatever thread it ends, then
 * passes the result to TakeOver through the main thread executor. TakeOver either schedules a
 * retry, which OnFrame starts when its time comes, or reads the values, informs analytics and
 * raises the event. The getters work at any moment, with defaults until newer values arrive.
 */
using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Threads;
using Halyard.Game.Global.Analytics;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Fetches newer values once, and retries after a while if that fails. Then they stay until the game ends.</summary>
[Singleton]
public sealed class RemoteConfigManager : Component, IRemoteConfigManager, IPostResolved
{
    /// <summary>Seconds.</summary>
    public const float FirstRetryDelay = 100, StepDelay = 10;

    private const string AudienceProperty = "audience_number";

    private readonly EventController<OnLoadRemoteConfigEvent, OnLoadRemoteConfigEventParameters> eventController = new();

    /// <summary>
    /// A name missing here can't be updated by the source, and its getters return their fallbacks.
    /// The type of each default decides which getter works and how new text is parsed, so 180L and
    /// 180.0 are not interchangeable.
    /// </summary>
    private readonly Dictionary<RemoteConfigParameterName, RemoteConfigParameter> parameters = new RemoteConfigParameter[]
    {
        new(RemoteConfigParameterName.AudienceNumber, -1L),
        // None: whoever shows adverts has his own.
        new(RemoteConfigParameterName.RewardAdsTime, -1L),
        new(RemoteConfigParameterName.InterstitialAdsTime, -1L),
        new(RemoteConfigParameterName.GameplayStatusUpdateTime, 180L),
        new(RemoteConfigParameterName.MediumQualityFPSThreshold, 35.5),
        new(RemoteConfigParameterName.HighQualityFPSThreshold, 40.5),
        new(RemoteConfigParameterName.UltraQualityFPSThreshold, 55.5),
        new(RemoteConfigParameterName.ApplyResolutionScale, false),
        new(RemoteConfigParameterName.EnableAnalytics, true),
        new(RemoteConfigParameterName.EnableCurrentTracking, true),
        new(RemoteConfigParameterName.EnableTotalTracking, false),
        new(RemoteConfigParameterName.EnableFSAfterDeath, false),
        new(RemoteConfigParameterName.RemoteServicesAccessToken, ""),
        new(RemoteConfigParameterName.RemoteServicesAccessTokenEditor, ""),
        new(RemoteConfigParameterName.EnableDontDie, true),
        new(RemoteConfigParameterName.UA_CohortCampaign, "", "UA_CAMPAIGN_IDS_V2"),
        new(RemoteConfigParameterName.UA_Wheel_Reward_Disable, false),
    }.ToDictionary(parameter => parameter.ParameterName);

    [Inject] private readonly IRemoteConfigSource source = null!;
    [Inject] private readonly IAnalyticsManager analyticsManager = null!;
    [Inject] private readonly IMainThreadExecutor mainThreadExecutor = null!;
    private float retryDelay;
    /// <summary>
    /// The largest double means that no retry is planned: before the first failure, during a load
    /// and after a success.
    /// </summary>
    private double nextRetryTime = double.MaxValue;

    EventController<OnLoadRemoteConfigEvent, OnLoadRemoteConfigEventParameters>
        IEventController<OnLoadRemoteConfigEvent, OnLoadRemoteConfigEventParameters>.Events => eventController;

    public void PostResolved() => Load();

    /// <summary>
    /// The fallback of 1 applies to unlisted names and to parameters of another type, not to a
    /// listed long, which returns its default or newer value.
    /// </summary>
    public long GetLongValue(RemoteConfigParameterName name) => Get(name, 1L);

    public double GetDoubleValue(RemoteConfigParameterName name) => Get(name, 1.0);

    public string GetStringValue(RemoteConfigParameterName name) => Get(name, "");

    public bool GetBoolValue(RemoteConfigParameterName name) => Get(name, false);

    protected override void OnFrame()
    {
        if (Clock.RealNow <= nextRetryTime) return;
        // Cleared before loading, or each following frame would start another load until the first
        // one ended.
        nextRetryTime = double.MaxValue;
        Load();
    }

    /// <summary>
    /// The type must match exactly, as a boxed long is no double: GetDoubleValue for RewardAdsTime
    /// gives 1.0, not -1.
    /// </summary>
    private T Get<T>(RemoteConfigParameterName name, T otherwise)
        => parameters.TryGetValue(name, out var parameter) && parameter.Value is T value ? value : otherwise;

    private async void Load()
    {
        // Stays null if the fetch fails, which TakeOver takes as the sign to retry. An empty
        // dictionary is a success that changes nothing.
        IReadOnlyDictionary<string, string>? values = null;
        try
        {
            values = await source.Fetch().ConfigureAwait(false);
        }
        catch (Exception error)
        {
            World.Log.Warn($"Newer parameters could not be loaded; the game goes on with those it has. {error.Message}");
        }
        // A change of the scene doesn't lose the news.
        mainThreadExecutor.RunGlobal(() => TakeOver(values));
    }

    private void TakeOver(IReadOnlyDictionary<string, string>? values)
    {
        if (values == null)
        {
            // The delay starts at 0, so the first failure gives max(0 + 10, 100) = 100 seconds,
            // and the next ones 110, 120 and so on.
            retryDelay = Math.Max(retryDelay + StepDelay, FirstRetryDelay);
            nextRetryTime = Clock.RealNow + retryDelay;
            return;
        }
        // Keys absent from the answer keep their values. Invalid text is logged and skipped
        // without stopping the other parameters.
        foreach (var parameter in parameters.Values)
            if (values.TryGetValue(parameter.Key, out string? text) && !parameter.Read(text))
                World.Log.Warn($"\"{text}\" is no value for the parameter {parameter.Key}.");

        // Analytics gets its new switch before the audience is sent, so that the event already
        // meets the new setting.
        analyticsManager.SetAnalyticsEnabled(GetBoolValue(RemoteConfigParameterName.EnableAnalytics));
        string audience = GetLongValue(RemoteConfigParameterName.AudienceNumber).ToString(CultureInfo.InvariantCulture);
        analyticsManager.SendEvent(AnalyticsEventType.AudienceNumber, audience);
        analyticsManager.SetUserProperty(AudienceProperty, audience);
        // Raised last, when all values are in place, so listeners can read them through the
        // getters.
        eventController.RaiseEvent<OnLoadRemoteConfigEvent>(default);
    }
}
