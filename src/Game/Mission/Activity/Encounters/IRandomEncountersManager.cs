using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>Starts random encounters in the city while the hero is free.</summary>
public interface IRandomEncountersManager : IBean
{
    /// <summary>Whether the next walker of the crowd shall be somebody whom an encounter needs.</summary>
    bool NeedSpawnSpecificPedestrian(out Key<NPCInfo> pedestrianName);
}
