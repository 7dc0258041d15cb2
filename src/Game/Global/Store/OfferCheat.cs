/*
 * Adds a command that fetches the limited offer, opens the menu and then the offer's banner, and
 * answers with the product id. Without an offer it fails before opening anything.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Store;

internal sealed class OfferCheat() : Cheat("offer", ": shows the store's limited offer over the menu, and starts its time")
{
    protected override string Do(CommandWords words)
    {
        var offer = Find<IIAPManager>().GetLimitedOfferIAP() ?? throw new CommandException("The store has no limited offer.");
        Find<ICanvasManager>().OpenGlobalView(GlobalView.Menu);
        Find<IIAPOfferView>().Open(offer.Id);
        return offer.Id;
    }
}
