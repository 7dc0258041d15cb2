/*
 * Wires the store into the game: it registers its services, views and a cheat, and puts the
 * checkout on a canvas of its own. Two more overloads serve the screen tour, which opens the
 * store's screens, and the content audit, which faults products that find no tile.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Store;

/// <summary>The store for products that cost real money.</summary>
internal sealed class StoreSubject : Subject
{
    /// <summary>Sorting order of the checkout, above menus and missions.</summary>
    private const int CheckoutOrder = 250;

    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new LocalStore());
        game.Services.Add(new IAPManager());
        IAPView.AddTo(game.Screens);
        IAPOfferView.AddTo(game.Canvas);
        CheckoutScreen.AddTo(game.AddCanvas("CheckoutCanvas", CheckoutOrder));
        game.Cheats.Add(new OfferCheat());
    }

    public override void AddTo(ScreenTour tour)
    {
        var (store, checkout) = (tour.Get<IIAPManager>(), tour.Get<CheckoutScreen>());
        // The checkout entry needs the offer's product, and the return stands before the loop, so
        // without a limited offer the tour gets no store tabs either.
        if (store.GetLimitedOfferIAP() is not { } offer) return;
        foreach (var tab in Enum.GetValues<IAPViewTab>().Where(tab => tab != IAPViewTab.None))
            tour.AddOverMenu($"store-{tab}".ToLowerInvariant(), () => tour.Get<IIAPView>().Open(tab));
        tour.AddOverMenu("store-offer", () => tour.Get<IIAPOfferView>().Open(offer.Id));
        tour.Add("store-checkout", () => checkout.Show(offer.Product.NameKey, "1.99", _ => { }), close: () => checkout.Decide(false));
    }

    public override void AddTo(ContentAudit audit)
    {
        // Products past MostTiles within a tab, in catalogue order, each get a fault: two too many
        // give two.
        foreach (var tab in audit.Catalogue.Records.OfType<SingleIAP>().GroupBy(product => product.ViewTab))
            foreach (var product in tab.Skip(IAPView.MostTiles)) audit.Catalogue.AddFault(product, $"The tab {tab.Key} has no room for {product}.");
    }
}
