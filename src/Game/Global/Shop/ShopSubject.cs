using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Shop;

/// <summary>The shop with its previews, offers and exchange.</summary>
internal sealed class ShopSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new NoShop());
        game.Cheats.Add(new DiscountCheat());
        game.Services.Add(new NoExchange());
        game.Services.Add(new NoVideoCoins());
    }
}
