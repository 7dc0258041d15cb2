/*
 * Adds the notice for unopened links and the cheat for the connection's quality to the game's
 * setup.
 */
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Services;

/// <summary>Registers what all outside services share.</summary>
internal sealed class ServicesSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new LinkNotice());
        game.Cheats.Add(new ServicesCheat());
    }
}
