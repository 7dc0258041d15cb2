using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>An off-mesh link between two places that no floor joins: stairs, a ladder, a jump, or a door that may be shut.</summary>
public sealed class NavigationLink(Vector3 from, Vector3 to)
{
    public Vector3 From { get; } = from;
    public Vector3 To { get; } = to;
    public bool IsOneWay { get; init; }

    /// <summary>Extra cost of using the link, in metres of detour.</summary>
    public float Trouble { get; init; }

    /// <summary>Whether the link can be used. May change at any time.</summary>
    public bool IsOpen { get; set; } = true;
}
