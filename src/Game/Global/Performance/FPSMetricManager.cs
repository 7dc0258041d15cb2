using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Performance;

/// <summary>
/// Finds the best quality preset for the machine, once, in the first minute of play. Vertical sync hides how much faster the machine could draw, so a
/// better preset is tried before it is kept, and a worse one until it is good enough.
/// </summary>
[Singleton]
public sealed class FPSMetricManager : Component, IPostResolved
{
    /// <summary>Seconds of play before the first measurement, and after each change of the preset.</summary>
    public const float StartTime = 5, SettleTime = 2;

    public const float TestTime = 5;

    private const string MetricSentKey = "FPSMetricPerformed";
    private const int LowFPSThreshold = 20, MidFPSThreshold = 35;

    // From the second preset on: what the machine has to reach with it.
    private static readonly RemoteConfigParameterName[] Thresholds =
        [RemoteConfigParameterName.MediumQualityFPSThreshold, RemoteConfigParameterName.HighQualityFPSThreshold, RemoteConfigParameterName.UltraQualityFPSThreshold];

    private readonly FPSCounter counter = new();

    [Inject] private readonly IPreferenceManager preferenceManager = null!;
    [Inject] private readonly IAnalyticsManager analyticsManager = null!;
    [Inject] private readonly IQualityManager qualityManager = null!;
    [Inject] private readonly IRemoteConfigManager remoteConfigManager = null!;
    private float timeToStart = StartTime;
    private int measuredIndex;
    private bool isFirst = true;
    private bool hasFallen;

    public void PostResolved()
    {
        // Where time is stepped, frames say nothing about the machine.
        if (World.Scenes.WaitsForPreparation || preferenceManager.LoadValue(MetricSentKey, false)) IsEnabled = false;
        Begin(StartTime);
    }

    protected override void OnFrame()
    {
        if (Clock.Delta <= 0) return;
        // What is seen until then says nothing about the new preset.
        if (World.Picture.IsQualityPending) timeToStart = SettleTime;
        timeToStart -= Clock.Delta;
        if (timeToStart > 0) return;
        counter.AddFrame(Clock.UnscaledDelta);
        if (!counter.IsTestFinished) return;
        float rate = counter.GetAverageFPS();
        if (isFirst) Report(rate);
        isFirst = false;

        // The player knows best.
        int index = qualityManager.GetCurrentConfigIndex();
        if (index != measuredIndex) Finish();
        else if (index > 0 && rate <= ThresholdOf(index)) Change(index - 1);
        else if (!hasFallen && IsBetterPossible(index) && rate > ThresholdOf(index + 1)) Change(index + 1);
        else Finish();
    }

    private bool IsBetterPossible(int index)
        => !World.Picture.IsDrawnByProcessor && index < Thresholds.Length && qualityManager.IsConfigAvailable(index + 1);

    private void Change(int index)
    {
        hasFallen |= index < measuredIndex;
        qualityManager.SetConfig(index);
        Begin(SettleTime);
    }

    private void Begin(float delay)
    {
        timeToStart = delay;
        measuredIndex = qualityManager.GetCurrentConfigIndex();
        counter.StartCounter(TestTime);
    }

    private double ThresholdOf(int index) => remoteConfigManager.GetDoubleValue(Thresholds[index - 1]);

    private void Finish()
    {
        preferenceManager.SaveValue(MetricSentKey, true);
        IsEnabled = false;
    }

    private void Report(float rate)
    {
        analyticsManager.SendEvent(rate >= LowFPSThreshold ? AnalyticsEventType.FNormal20p : AnalyticsEventType.FNormal020);
        if (rate > MidFPSThreshold) analyticsManager.SendEvent(AnalyticsEventType.FNormal35p);
        analyticsManager.SendEventParams(AnalyticsEventType.FPS,
            new Dictionary<string, object> { ["average_fps"] = (int)rate, ["quality"] = qualityManager.GetCurrentQualityAnalyticId() });
    }
}
