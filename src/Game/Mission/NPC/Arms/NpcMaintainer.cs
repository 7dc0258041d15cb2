using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Arms;

public interface INpcMaintainer : IBean
{
    /// <summary>Creates a configuration for each weapon of the kind, in their order.</summary>
    NPCWeaponConfig[] GetPrepareWeapons(NPCInfo npcInfo);
}

/// <summary>Prepares people's weapons.</summary>
[Singleton]
public sealed class NpcMaintainer : Component, INpcMaintainer
{
    /// <summary>Share of frost above which somebody breaks when he dies.</summary>
    public const float FrozenNpcDieThreshold = 0.2f;

    /// <summary>Radians a second by which a jump pad spins somebody who lies on it.</summary>
    public const float JumperRagdollTorque = 10;

    [Inject] private IDatabaseManager databaseManager = null!;

    public NPCWeaponConfig[] GetPrepareWeapons(NPCInfo npcInfo)
        => [.. npcInfo.UsedWeapons.Select(key => new NPCWeaponConfig(databaseManager.GetInfo(key)))];
}
