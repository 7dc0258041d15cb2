using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Store;

/// <summary>The store for products that cost real money.</summary>
internal sealed class StoreSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoStore());
}
