using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Craft;

/// <summary>Making things from resources.</summary>
internal sealed class CraftSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoCraft());
}
