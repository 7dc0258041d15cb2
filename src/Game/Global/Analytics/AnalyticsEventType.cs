/*
 * Gives the kinds of events their numbers; AnalyticsManager uses them as keys to find the names to
 * send, and the adapters receive those names, not the enum.
 */
namespace Halyard.Game.Global.Analytics;

/// <summary>Kinds of analytics events. The names that are sent stand in content/records/analytics-events.csv.</summary>
public enum AnalyticsEventType
{
    /// <summary>
    /// The numbers are explicit and out of order, QuestDone being 100 between 15 and 16, so a new
    /// member needs one that is still free: a repeated number compiles as an alias and would share
    /// the other's entry. Disabled has to stay 0, the enum's default, because SendRetention gets it
    /// from GetValueOrDefault on days without an event of their own and relies on its not being
    /// sent.
    /// </summary>
    Disabled = 0, Played10Seconds = 1, SessionStart = 2, RetentionDay0 = 4, RetentionDay1 = 5, RetentionDay7 = 6, RetentionDay30 = 7,
    RetentionUserReturn = 8, InAppOpen = 9, PayingUser = 10, InAppBuy = 11, AdsFSStart = 12, AdsRWStart = 13, AdsRWCallback = 14,
    QuestStart = 15, QuestDone = 100, TimeInGame20s = 16, TimeInGame1m = 17, TimeInGame2m = 26, TimeInGame3m = 27, TimeInGame5m = 18,
    TimeInGame10m = 29, TimeInGame15m = 19, TimeInGame30m = 20, TimeInGame1h = 21, TimeInGame2h = 22, TimeInGame8h = 23, TimeInGame24h = 24,
    TimeInGame48h = 25, GamePlayStatus = 30, FNormal020 = 40, FNormal20p = 50, FPS = 55, FNormal35p = 56, AudienceNumber = 60,
    TutorialSkipped = 61, ShopOpen = 70, TrackingSpend = 120, TrackingAds = 140, TrackingAdsTotal = 150, DonateOpen = 180, FortuneStop = 190,
    FortuneSpin = 191, FortuneDoubleReward = 192, FortuneClaimReward = 193, ArenaStatus = 250, ArenaFanStatus = 260, ArenaEnter = 270,
    GameSessionTime = 280, PlcFSStart = 290, PlcRWStart = 300, PlcRWCallback = 310, AdsIgNoFll = 320, AdsIgShow = 330, PlcIgShow = 340,
    SessionRef = 350, AdsBNInit = 360, AdsFSInit = 370, AdsRWInit = 380, gm_ourrtus_opn = 390, gm_nativrtus_opn = 400, InstallRef = 410,
    SkillUpdate = 450, WeaponFavoriteStatus = 500, WeaponFavoriteUse = 501, WeaponFavoriteEffectivity = 502, WeaponBuyTier = 503,
    WeaponChange = 504, WeaponChangeSelector = 505, WeaponChangeShop = 506, WeaponChangeSwipe = 507, WeaponBuyType = 508, OpenCraftPanel = 600,
    PressCraftButton = 601, CraftItem = 602, LootResourceObject = 603, FirstOpenCraftPanel = 604, FirstPressCraftButton = 605,
    FirstLootResourceObject = 606,
}
