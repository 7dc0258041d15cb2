using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>The glow of a distant lamp.</summary>
internal readonly record struct Glow(Vector3 Place, PaintColour Colour);
