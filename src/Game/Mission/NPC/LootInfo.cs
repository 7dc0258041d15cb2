using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

/// <summary>What somebody may leave behind.</summary>
[Database("loot", "Loot")]
public sealed class LootInfo : ContentInfo
{
    public LootDrop[] Drops { get; init; } = [];
}
