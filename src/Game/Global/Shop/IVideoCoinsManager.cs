using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Shop;

public interface IVideoCoinsManager : IBean
{
    /// <summary>Pays for one advert that was watched to its end.</summary>
    void CompleteAdsViewing();
}
