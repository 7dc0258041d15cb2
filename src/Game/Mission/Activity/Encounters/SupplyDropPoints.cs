using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>Positions for supply drops in a location: level ground under the open sky.</summary>
public sealed class SupplyDropPoints : Component
{
    public required Vector3[] Points { get; init; }
}
