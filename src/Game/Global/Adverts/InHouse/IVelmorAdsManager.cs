using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Adverts.InHouse;

/// <summary>Shows in-house adverts when the network can't be used.</summary>
public interface IVelmorAdsManager : IBean
{
    /// <summary>Opens the store's page of an app.</summary>
    void GoToStore(string packageName);

    void ToggleBanner(bool show);

    void ShowInterstitial();
}
