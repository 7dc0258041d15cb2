using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Casino;

/// <summary>Card, dice and slot games, and the wheels.</summary>
internal sealed class CasinoSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoCasino());
}
