using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>A role of a street scene, played by a spawned person.</summary>
/// <param name="Role">Its name in the timeline.</param>
/// <param name="NpcNames">The kinds of people among whom one is drawn each time.</param>
public sealed record NpcSpawnPoint(string Role, Key<NPCInfo>[] NpcNames)
{
    /// <summary>Whether he is removed when the scene is disturbed: a quest spawns somebody else in his place.</summary>
    public bool DontTransferToSmartNpc { get; init; }

    /// <summary>His behaviour once the scene was disturbed; none for the default of his kind.</summary>
    public NPCBehaviourType? NPCBehaviourType { get; init; }

    /// <summary>Held in his hand while the scene plays: a weapon, or a model such as "weapons/hand_phone".</summary>
    public Key<NPCWeaponInfo> Weapon { get; init; }

    public string Stuff { get; init; } = "";
}
