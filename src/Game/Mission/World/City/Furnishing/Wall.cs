using System.Numerics;
using Halyard.Game.Mission.World.City.Blocks;

namespace Halyard.Game.Mission.World.City.Furnishing;

/// <summary>A spot on the wall of a house, the way that the wall looks, and how high it stands above the ground there.</summary>
internal readonly record struct Wall(Building House, Vector2 At, Vector2 Outwards, float Height);
