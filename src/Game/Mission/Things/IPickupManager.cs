using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Things;

/// <summary>What lies about to be picked up.</summary>
public interface IPickupManager : IBean
{
    /// <summary>Draws from the loot, and throws what comes out around a place.</summary>
    void DropLoot(LootInfo loot, Vector3 position, float yOffset, float minSpreadForce, float maxSpreadForce);
}
