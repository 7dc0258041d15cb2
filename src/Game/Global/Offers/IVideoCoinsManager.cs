using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Offers;

/// <summary>Video coins: the currency that every rewarded advert pays.</summary>
public interface IVideoCoinsManager : IBean
{
    /// <summary>Explains the coins, and offers an advert that also pays gems.</summary>
    void OpenInfoPopUp();

    /// <summary>Pays for one advert that was watched to its end.</summary>
    void CompleteAdsViewing();

    /// <summary>Less than one does nothing.</summary>
    void AddVideoCoins(int amount);
}
