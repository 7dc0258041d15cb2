using System.Numerics;

namespace Halyard.Game.Mission.World.City.Blocks;

public readonly record struct Tree(string Kind, Vector2 At, float Height);
