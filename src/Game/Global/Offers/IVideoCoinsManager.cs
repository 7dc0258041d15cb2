using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Offers;

/// <summary>Video coins: a currency that every rewarded advert pays.</summary>
public interface IVideoCoinsManager : IBean
{
    /// <summary>Opens a pop-up that explains the coins and offers an advert that also pays gems.</summary>
    void OpenInfoPopUp();

    /// <summary>Opens the same with an explanation of gems, for a player who wants these.</summary>
    void OpenGemsPopUp();

    /// <summary>Pays for one advert that was watched to its end.</summary>
    void CompleteAdsViewing();

    /// <summary>Adds coins; less than one does nothing.</summary>
    void AddVideoCoins(int amount);
}
