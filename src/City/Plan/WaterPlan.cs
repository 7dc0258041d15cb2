using System.Numerics;

namespace Halyard.City.Plan;

public enum WaterKind { Channel, Canal, Dock, Lake }

/// <summary>A body of water. Points of a channel or canal carry its width; a lake or dock is an outline.</summary>
public sealed record WaterPlan(string Name, WaterKind Kind, float Depth, MarkedPoint[] At, float Level = 0)
{
    public Vector2[] Points { get; } = [.. At.Select(point => point.At)];
}
