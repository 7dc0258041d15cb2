/*
 * Drops no loot: DropLoot returns at once, without rolling the table, so nothing is thrown.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Things;

public sealed class NoPickups : Component, IStandIn, IPickupManager
{
    public void DropLoot(LootInfo loot, Vector3 position, float yOffset, float minSpreadForce, float maxSpreadForce) { }
}
