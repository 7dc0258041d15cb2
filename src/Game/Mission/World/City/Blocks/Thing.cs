using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>A bench, a washing line, a kiosk: what makes a yard worth a look.</summary>
public readonly record struct Thing(string Kind, Vector2 At, float Turn, Colour Tint);
