namespace Halyard.Game.Global.Adverts.Network;

/// <summary>The game's client of the advertising network: one unit for each format. It does nothing until the network has started.</summary>
public sealed class NetworkAds
{
    public const string PartnerAId = "1301", PartnerBId = "3234", PartnerCId = "2707";

    private NetworkBannerAd? banner;
    private NetworkInterstitialAd? interstitial;
    private NetworkRewardedAd? rewarded;
    private bool wantsBanner;

    public NetworkAds(IAdService service, IReadOnlyList<string> consentedVendors, AdUnitIds ids)
        => service.Initialize([.. PartnerIds.Intersect(consentedVendors)], () =>
        {
            (banner, interstitial, rewarded) = (new(service, ids.Banner), new(service, ids.Interstitial), new(service, ids.Rewarded));
            banner.Toggle(wantsBanner);
            interstitial.LoadNew();
            rewarded.LoadNew();
        });

    public static IReadOnlyList<string> PartnerIds => [PartnerAId, PartnerBId, PartnerCId];

    /// <summary>Shows or hides the banner. A request from before the network's start is carried out then.</summary>
    public void ToggleBanner(bool show)
    {
        wantsBanner = show;
        banner?.Toggle(show);
    }

    public bool IsInterstitialReady() => interstitial?.IsReady() == true;

    public void ShowInterstitial(Action closed) => interstitial?.Show(closed);

    public bool IsRewardReady() => rewarded?.IsReady() == true;

    public void RunReward(Action<AdsResult> callback) => rewarded?.Run(callback);

    public void RewardUpdate(double unscaledNow) => rewarded?.RewardUpdate(unscaledNow);

    public void CheckLoadFail()
    {
        foreach (var unit in (ReadOnlySpan<NetworkAdUnit?>)[banner, interstitial, rewarded])
            if (unit?.IsFailedToLoad() == true) unit.LoadNew();
    }
}
