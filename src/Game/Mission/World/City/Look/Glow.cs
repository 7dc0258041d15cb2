using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>What is left of a lamp far away.</summary>
internal readonly record struct Glow(Vector3 Place, Colour Colour);
