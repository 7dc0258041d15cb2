/*
 * Registers the services and views for offers and adds their screens to the tour. Pauses and
 * delays of the condition sets are chosen here, and DisplayOfferManager reads them from the sets.
 */
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Offers;

/// <summary>The exchange, video coins, weapon offers, and what pops up over the menu.</summary>
internal sealed class OffersSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new OffersManager());
        game.Services.Add(new VideoCoinsManager());
        game.Services.Add(new ShowInterstitialConditionsSet());
        // Once shown, it holds back unforced offers for 20 seconds of unscaled time.
        game.Services.Add(new PatchNoteConditionsSet { PauseForNextCondition = 20, IsUnscaledPause = true });
        // Tried only after the first 60 seconds, unless forced.
        game.Services.Add(new ArenaOfferConditionsSet { ConditionDelay = 60 });
        game.Services.Add(new DisplayOfferManager());
        ExchangeView.AddTo(game.Canvas);
        VideoCoinsPanelView.AddTo(game.Canvas);
    }

    public override void AddTo(ScreenTour tour)
    {
        // The controller lowers the 30 if the player has fewer gems.
        tour.AddOverMenu("exchange", () => tour.Get<IExchangeView>().Open(new ExchangeConfig(30)));
        tour.AddOverMenu("video-coins", () => tour.Get<IVideoCoinsManager>().OpenInfoPopUp());
        tour.AddOverMenu("gems", () => tour.Get<IVideoCoinsManager>().OpenGemsPopUp());
    }
}
