/*
 * Lists the names by which parameters are looked up. A name also serves as the source's key unless
 * RemoteConfigManager gives another, so renaming a member can cut it off from its remote value.
 */
namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Names of the parameters. The numbers are ids.</summary>
public enum RemoteConfigParameterName
{
    MobHealth = 0, MobDamage = 1, MobQuantity = 2, CameraAcceleration = 3, CameraFlinch = 4, AudienceNumber = 5, IsSystemLanguage = 6,
    InterstitialAdsTime = 7, RewardAdsTime = 8, GameplayStatusUpdateTime = 20, MediumQualityFPSThreshold = 30, HighQualityFPSThreshold = 40,
    UltraQualityFPSThreshold = 50, ApplyResolutionScale = 60, EnableAnalytics = 80, EnableCurrentTracking = 90, EnableTotalTracking = 100,
    EnableFSAfterDeath = 120, RemoteServicesAccessToken = 130, RemoteServicesAccessTokenEditor = 131, EnableDontDie = 140,
    /// <summary>
    /// UA_CohortCampaign and UA_DayOfWeekCampaign share 151, so they are equal at run time and look
    /// up the same entry.
    /// </summary>
    UA_CohortCampaign = 151, UA_DayOfWeekCampaign = 151, UA_Wheel_Reward_Disable = 160, AnalyticPrefix = 200, AnalyticParameterA = 201,
}
