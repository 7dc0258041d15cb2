using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Adverts.Network;

public enum AdFormat { Banner, Interstitial, Rewarded }

public enum AdEvent { Loaded, FailedToLoad, Opening, FailedToShow, RewardEarned, Closed }

public readonly record struct AdUnitIds(string Banner, string Interstitial, string Rewarded);

/// <summary>An advertising network. It calls back on the main thread, and never from within a call.</summary>
public interface IAdService : IBean
{
    /// <summary>Whether it serves banners and interstitials, which no player asks for.</summary>
    bool HasUnaskedAdverts { get; }

    /// <param name="consentedPartners">Ids of the mediated networks that may learn about the player.</param>
    void Initialize(IReadOnlyList<string> consentedPartners, Action started);

    /// <summary>Requests one advert. A banner appears as soon as it has loaded.</summary>
    IAdvert Load(AdFormat format, string unitId, Action<AdEvent> listener);
}

public interface IAdvert
{
    void Show();

    /// <summary>Discards the advert; no more events come from it.</summary>
    void Destroy();
}
