using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Adverts;

/// <summary>Rewarded adverts, banners and interstitials.</summary>
internal sealed class AdvertsSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoAdverts());
}
