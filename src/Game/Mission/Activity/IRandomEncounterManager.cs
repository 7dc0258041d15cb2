using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Activity;

/// <summary>Small events that happen in the streets by chance.</summary>
public interface IRandomEncounterManager : IBean
{
    /// <summary>Whether the next walker of the crowd shall be somebody whom an encounter needs.</summary>
    bool NeedSpawnSpecificPedestrian(out Key<NPCInfo> npcName);
}

/// <summary>Nothing happens by chance.</summary>
public sealed class NoEncounters : Component, IStandIn, IRandomEncounterManager
{
    public bool NeedSpawnSpecificPedestrian(out Key<NPCInfo> npcName)
    {
        npcName = default;
        return false;
    }
}
