using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Map;

/// <summary>The large map, the mini-map and their marks.</summary>
internal sealed class MapSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoMap());
}
