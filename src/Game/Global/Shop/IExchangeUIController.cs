using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Shop;

public interface IExchangeUIController : IBean
{
    /// <summary>Whether the player has the gems that make up for missing money, and how many that takes.</summary>
    bool EnoughGemToBuyItem(float shortfall, out int gems);
}
