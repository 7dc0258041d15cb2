using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Mission.Crowd;

internal sealed class CrowdCheat() : Cheat("crowd", "[on | off]: counts the people in the streets, lets them come, or sends them all home")
{
    protected override string Do(CommandWords words)
    {
        var (crowd, spawner) = (Find<PedestrianManager>(), Find<PedestrianSpawner>());
        if (words.Count > 0) spawner.IsSpawning = IsOn(words, 0);
        while (!spawner.IsSpawning && crowd.Held is [.., var last]) crowd.Dismiss(last.GetInstanceID());
        return $"{crowd.GetDebugInfo()}";
    }
}
