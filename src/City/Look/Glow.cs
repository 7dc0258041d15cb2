using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>What is left of a lamp far away.</summary>
internal readonly record struct Glow(Vector3 Place, Colour Colour);
