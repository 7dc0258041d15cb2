using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Mission.Traffic.Spawning;

namespace Halyard.Game.Mission.Traffic;

internal sealed class TrafficCheat() : Cheat("traffic", "on | off: lets cars come, or empties the lanes")
{
    protected override string Do(CommandWords words)
    {
        var traffic = Find<MovingTraffic>();
        bool isOn = Find<AutoSpawnController>().IsSpawning = IsOn(words, 0);
        while (!isOn && traffic.Held is [.., var last]) traffic.ForcedRemoveObjectByID(last.ID);
        return $"{traffic.Held.Length} cars drive.";
    }
}
