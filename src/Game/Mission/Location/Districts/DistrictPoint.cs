using System.Numerics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>Marks the kind of quarter at a position.</summary>
public readonly record struct DistrictPoint(Key<District> Type, Vector3 Position);
