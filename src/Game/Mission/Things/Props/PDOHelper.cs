using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>A prop placed in a location.</summary>
/// <param name="Place">Position, rotation and scale in the world.</param>
/// <param name="SetStanding">
/// Shows or hides the location's own picture of it, with all that belongs to it: its light, its room on the ways. Without it the mission draws it.
/// </param>
public readonly record struct PDOPlace(Key<PDOInfo> Kind, Matrix4x4 Place, Action<bool>? SetStanding = null)
{
    /// <summary>False where the location has left the prop's room out of its ways already.</summary>
    public bool BlocksWays { get; init; } = SetStanding == null;
}

/// <summary>All props placed in a location, on a root object of it.</summary>
public sealed class PDOHelper : Component
{
    public required PDOPlace[] PseudoDynObjects { get; init; }
}
