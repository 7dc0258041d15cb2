using System.Numerics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.World.Districts;

/// <summary>Says what kind of quarter lies here.</summary>
public readonly record struct DistrictPoint(Key<District> Type, Vector3 Position);
