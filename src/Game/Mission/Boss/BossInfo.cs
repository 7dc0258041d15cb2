using Halyard.Game.Content;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Mission.Boss;

[Database("bosses", "Boss")]
public sealed class BossInfo : ContentInfo
{
    public float MaxHealth { get; init; }
    public Key<Resists> Resists { get; init; }
    public Key<NPCWeaponInfo>[] UsedWeapons { get; init; } = [];
    public Key<LootInfo> LootInfo { get; init; }
}
