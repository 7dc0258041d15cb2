/*
 * Stands between the game and two sources of adverts, NetworkAds and IVelmorAdsManager. OnFrame
 * first counts down to Initialize, which builds the network part unless the device is ignored;
 * until then interstitials are unavailable and reward requests are answered with NotReady.
 * Afterwards each frame settles the banner, the offer to remove adverts and the network's upkeep.
 * ShowInterstitial and RunRewardAds check their conditions, cover the game with the AdsResetter
 * and hand over to the network, whose callbacks come back through the main thread executor. A
 * rewarded run ends in Answer, by whichever comes first: the result, the player giving up or a
 * scene change.
 */
using System.Runtime.InteropServices;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Threads;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Adverts.InHouse;
using Halyard.Game.Global.Adverts.Network;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Consent;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Adverts;

/// <summary>Decides when an advert may be shown, and whose: the network's, or in-house ones where that can't be reached.</summary>
public sealed class AdsManager : Component, IAdsManager, IPostResolved
{
    public const string PayingUserKey = "PayingUser";

    /// <summary>Seconds.</summary>
    private const double InterstitialShowMinTime = 30, DefaultRewardShowMinTime = 120, RewardFirstTime = 10, FailCheckDeltaTime = 30,
        BannerActivationTime = 0.2, AdditionalTimeForInterstitial = 30;

    private const double NoAdsCooldownInDays = 7;
    private const int AnalyticIdsLength = 4, LogIdsLength = 6;
    private const string IsAdsFreeKey = "IsAdsFree", SwitchOffTimeKey = "FullScreenAdsSwitchOffTime";

    /// <summary>A running rewarded advert without a result.</summary>
    private sealed record RewardRun(Action<AdsResult>? Callback, string Placement);

    private readonly SlowUpdateProc countdown;

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IMainThreadExecutor mainThreadExecutor = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IGlobalCanvas globalCanvas = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IVelmorAdsManager velmorAdsManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;
    [Inject] private ISharedPreferencesManager sharedPreferencesManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IAdService adService = null!;
    [Inject] private AdsResetter emergencyResetRewardUI = null!;

    /// <summary>The network's adverts; null before the start, and on an ignored device.</summary>
    private NetworkAds? network;

    /// <summary>
    /// Null while no rewarded advert is out. While it is set, neither another rewarded advert nor
    /// an interstitial can start.
    /// </summary>
    private RewardRun? running;
    private bool isAdsInit, isNoAds, bannerToggled, isNoAdsPushDue;
    private int timeToAdsInit = 20;
    /// <summary>
    /// interstitialLastTime starts at 0, so the first interstitial too has to wait until the clock
    /// has passed the interval.
    /// </summary>
    private double interstitialLastTime, lastFailCheckTime;
    /// <summary>
    /// Null means that no timed rewarded advert has run yet, and that no banner is requested.
    /// </summary>
    private double? rewardLastTime, showBannerRequestTime;

    public AdsManager() => countdown = new(CountDown, 1);

    public required AdUnitIds UnitIds { get; set; }
    public DevicesToIgnoreConfig DevicesToIgnoreConfig { get; init; } = new([]);

    private double Now => Clock.UnscaledNow;
    private bool IsInternetAvailable => World.Companion<LocalServices>().IsReachable;
    private double InterstitialShowTime => Interval(RemoteConfigParameterName.InterstitialAdsTime, InterstitialShowMinTime);
    private bool IsInterstitialTimeOk => Now - interstitialLastTime > InterstitialShowTime;

    /// <summary>
    /// With a last advert at 100, an interval of 120 and the clock at 150, the wait is 70 seconds.
    /// Before the first one only the clock counts: at 4 seconds the wait is 6. The clamp gives
    /// exactly 0 once the time is over, which IsRewardReady compares against.
    /// </summary>
    public double RewardWait => Math.Max(0,
        rewardLastTime is { } last ? last + Interval(RemoteConfigParameterName.RewardAdsTime, DefaultRewardShowMinTime) - Now : RewardFirstTime - Now);

    /// <summary>
    /// Ends a running advert before its scene goes: the caller may belong to the mission, and gets his answer while that still stands.
    /// </summary>
    public void PostResolved() => loadSceneManager.AddListener<BeforeLoadSceneEvent>(_ => Answer(running, AdsResult.Failed), EventContextType.Global);

    /// <summary>
    /// Only notes the request; UpdateBanner acts on it. A repeated request keeps the time of the
    /// first, so that calling this again and again does not put the banner off.
    /// </summary>
    public void ToggleBanner(bool show)
        => showBannerRequestTime = show && adService.HasUnaskedAdverts && !gameConditionManager.IsTutorialActive() ? showBannerRequestTime ?? Now : null;

    public InterstitialState GetInterstitialState()
    {
        if (!isAdsInit || isNoAds || !adService.HasUnaskedAdverts || gameConditionManager.IsTutorialActive()) return InterstitialState.NotAvailable;
        if (!IsInterstitialTimeOk) return InterstitialState.Cooldown;
        if (network?.IsInterstitialReady() == true) return InterstitialState.PaidAdsReady;
        // In-house adverts stand in only where the network is missing or out of reach. With a
        // connection but nothing loaded yet, there is no interstitial.
        return network == null || !IsInternetAvailable ? InterstitialState.VelmorAdsReady : InterstitialState.NotAvailable;
    }

    public void ShowInterstitial(string adsPlacement)
    {
        var state = GetInterstitialState();
        // GetInterstitialState does not look at a running rewarded advert, so that is checked
        // here.
        if (running != null || state is not (InterstitialState.PaidAdsReady or InterstitialState.VelmorAdsReady)) return;
        // The interval runs from the start of the interstitial, for in-house ones as well.
        interstitialLastTime = Now;
        if (state == InterstitialState.VelmorAdsReady)
        {
            velmorAdsManager.ShowInterstitial();
            return;
        }
        emergencyResetRewardUI.Show(CloseOverlay);
        // The network's callback is passed to the main thread executor, since closing the overlay
        // touches the scene and the input. Giving up in the overlay ends in the same CloseOverlay.
        network!.ShowInterstitial(() => mainThreadExecutor.RunGlobal(CloseOverlay));
        Report(AnalyticsEventType.AdsFSStart, UnitIds.Interstitial, AnalyticsEventType.PlcFSStart, adsPlacement);
    }

    /// <summary>
    /// Before the start and on an ignored device network is null, which makes this false even with
    /// ignoreTimer.
    /// </summary>
    public bool IsRewardReady(bool ignoreTimer = false) => running == null && (ignoreTimer || RewardWait == 0) && network?.IsRewardReady() == true;

    public void RunRewardAds(Action<AdsResult>? callback, string adsPlacement, bool ignoreTimer = false)
    {
        if (!IsRewardReady(ignoreTimer))
        {
            callback?.Invoke(AdsResult.NotReady);
            return;
        }
        if (!ignoreTimer) rewardLastTime = Now;
        // Both ways out below capture this run, not the field, so that a late result of an old
        // advert cannot answer a newer one.
        var run = running = new(callback, adsPlacement);
        emergencyResetRewardUI.Show(() => Answer(run, AdsResult.Failed));
        network!.RunReward(result => mainThreadExecutor.RunGlobal(() => TakeResult(run, result)));
        Report(AnalyticsEventType.AdsRWStart, UnitIds.Rewarded, AnalyticsEventType.PlcRWStart, adsPlacement);
    }

    public void MakeAdsFree()
    {
        // Saves the moment from which the seven days count; Initialize checks at the next start
        // whether they still last. The flag below takes effect at once, and the next UpdateBanner
        // removes a banner on show.
        preferenceManager.SaveValue(SwitchOffTimeKey, timeManager.GetCurrentDateTime());
        preferenceManager.SaveValue(IsAdsFreeKey, true);
        isNoAds = true;
    }

    public bool IsPayUser() => preferenceManager.LoadValue(PayingUserKey, false);

    public void ChangePlacementsIds(string banner, string interstitial, string rewarded)
    {
        // NetworkAds receives the ids when Initialize creates it, so they can change only before
        // that.
        if (!isAdsInit) UnitIds = new(banner, interstitial, rewarded);
    }

    public void SkipInitializationTimer() => timeToAdsInit = 0;

    protected override void OnFrame()
    {
        if (!isAdsInit)
        {
            countdown.ProceedOnFixedUpdate(Clock.UnscaledDelta);
            return;
        }
        UpdateBanner();
        if (isNoAdsPushDue) PushNoAds();
        network?.RewardUpdate(Now);
        // What follows runs once in 30 seconds; work for each frame belongs above this line.
        if (Now - lastFailCheckTime < FailCheckDeltaTime) return;
        lastFailCheckTime = Now;
        network?.CheckLoadFail();
    }

    private void CountDown()
    {
        // Compares before it subtracts: from 20, twenty calls lower the count to 0 and the next
        // one starts the service. After SkipInitializationTimer the next call does so.
        if (timeToAdsInit-- <= 0) Initialize();
    }

    private void Initialize()
    {
        // Set before the return for ignored devices, so that in-house banners and interstitials
        // work there while network stays null.
        isAdsInit = true;
        isNoAds = preferenceManager.StillLasts(SwitchOffTimeKey, timeManager.GetCurrentDateTime(), TimeSpan.FromDays(NoAdsCooldownInDays));
        preferenceManager.SaveValue(IsAdsFreeKey, isNoAds);
        bool hasAccepted = World.Preferences.GetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey);
        // The offer goes to players who have paid before, have accepted the privacy policy and are
        // not free of adverts already.
        isNoAdsPushDue = adService.HasUnaskedAdverts && hasAccepted && IsPayUser() && !isNoAds;
        World.Log.Info($"Ads Init. RewardedId: {Tail(UnitIds.Rewarded)}, InterstitialId: {Tail(UnitIds.Interstitial)}, BannerId: {Tail(UnitIds.Banner)}");
        if (DevicesToIgnoreConfig.Contains(RuntimeInformation.RuntimeIdentifier)) return;
        bool isEuropean = World.Preferences.GetBool(PrivacyPolicyKeysContainer.EuropeanUserKey);
        // For European users the partner list comes from their stored consents. For others it is
        // all or nothing: every partner id if the policy was accepted, otherwise none.
        network = new(adService, isEuropean ? sharedPreferencesManager.GetNonIabVendorConsents() : hasAccepted ? NetworkAds.PartnerIds : [], UnitIds);
        ReportUnit(AnalyticsEventType.AdsBNInit, UnitIds.Banner);
        ReportUnit(AnalyticsEventType.AdsFSInit, UnitIds.Interstitial);
        ReportUnit(AnalyticsEventType.AdsRWInit, UnitIds.Rewarded);

        static string Tail(string id) => VelmorUtils.GetTail(id, LogIdsLength);
    }

    /// <summary>
    /// Offers the product that removes adverts. It waits for a menu, and for the player's answer to another question, whose dialog it would take
    /// over.
    /// </summary>
    private void PushNoAds()
    {
        // The flag stays set on this return, so the offer is tried again in the next frame.
        if (canvasManager.IsSceneView || yesNoView.IsActive()) return;
        isNoAdsPushDue = false;
        // Asked again because MakeAdsFree may have been called while the offer was waiting.
        if (!isNoAds) yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("YES", iapView.Open, true, "NO", null, false, "No Ads push"));
    }

    /// <summary>Updates the banner. A request has to stand for a moment, so that a screen which only passes by loads no banner.</summary>
    private void UpdateBanner()
    {
        // Without a request the difference is null, and comparing null gives false, so the banner
        // counts as unwanted.
        bool wanted = !isNoAds && Now - showBannerRequestTime > BannerActivationTime;
        if (wanted == bannerToggled) return;
        bannerToggled = wanted;
        // The source is chosen only when the banner is switched. Both sources are told each time,
        // so that the one not chosen is off.
        bool isFromNetwork = network != null && IsInternetAvailable;
        network?.ToggleBanner(wanted && isFromNetwork);
        velmorAdsManager.ToggleBanner(wanted && !isFromNetwork);
        globalCanvas.CalculateSizeForBanner(wanted);
    }

    /// <summary>
    /// Moves the interstitial clock so that at least 30 seconds remain. With an interval of 100 and
    /// the time at 500, the last time becomes 500 - 100 + 30 = 430, and the next interstitial may
    /// come after 530. Math.Max keeps a later time if there is one. Analytics gets the callback
    /// even if the run was answered before; Answer then ignores it.
    /// </summary>
    private void TakeResult(RewardRun run, AdsResult result)
    {
        Report(AnalyticsEventType.AdsRWCallback, UnitIds.Rewarded, AnalyticsEventType.PlcRWCallback, run.Placement);
        // No interstitial follows on the heels of a rewarded advert.
        if (result is AdsResult.Finished or AdsResult.Skipped)
            interstitialLastTime = Math.Max(interstitialLastTime, Now - InterstitialShowTime + AdditionalTimeForInterstitial);
        Answer(run, result);
    }

    /// <summary>Reports the result of a run. Only the first one counts.</summary>
    private void Answer(RewardRun? run, AdsResult result)
    {
        if (run == null || !ReferenceEquals(run, running)) return;
        // Cleared before the callback, which may then start another advert. The overlay also
        // closes first, or it would hide the one that a new advert has just opened.
        running = null;
        CloseOverlay();
        run.Callback?.Invoke(result);
    }

    private void CloseOverlay()
    {
        emergencyResetRewardUI.Hide();
        canvasManager.ResetAllActiveInputCallers();
    }

    /// <summary>
    /// A negative remote value selects the fallback; 0 is valid and means no interval.
    /// </summary>
    private double Interval(RemoteConfigParameterName name, double otherwise)
        => remoteConfigManager.GetLongValue(name) is >= 0 and var seconds ? seconds : otherwise;

    private void Report(AnalyticsEventType ofUnit, string unitId, AnalyticsEventType ofPlacement, string placement)
    {
        ReportUnit(ofUnit, unitId);
        timedAnalyticManager.SendEvent(ofPlacement, placement);
    }

    /// <summary>
    /// Analytics gets only the tail of a unit id, cut with length 4, where the log uses 6.
    /// </summary>
    private void ReportUnit(AnalyticsEventType type, string unitId) => timedAnalyticManager.SendEvent(type, VelmorUtils.GetTail(unitId, AnalyticIdsLength));
}
