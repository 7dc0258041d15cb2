using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>Where supplies may come down in a location: level ground below an open sky.</summary>
public sealed class SupplyDropPoints : Component
{
    public required Vector3[] Points { get; init; }
}
