/*
 * Pairs a pedestrian's key with a chance, compared by value.
 */
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Location.Districts;

public readonly record struct NpcWithChance(Key<NPCInfo> NpcName, float Chance);
