using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>A prop placed in a location.</summary>
/// <param name="Place">Position, rotation and scale in the world.</param>
/// <param name="Copy">The location's own picture of it. Without one the mission draws it.</param>
public readonly record struct PDOPlace(Key<PDOInfo> Kind, Matrix4x4 Place, PDOCopy? Copy = null)
{
    /// <summary>False where the location has left the prop's room out of its ways already.</summary>
    public bool BlocksWays { get; init; } = Copy == null;
}

/// <summary>The picture of a prop that its location draws, with all that belongs to it: its light, its room on the ways.</summary>
/// <param name="SetStanding">Shows or hides one of some copies. PERF: they share it, since a city has fifty thousand props.</param>
/// <param name="Index">Which of them it is.</param>
public readonly record struct PDOCopy(Action<int, bool> SetStanding, int Index)
{
    public void Show(bool isShown) => SetStanding(Index, isShown);
}

/// <summary>All props placed in a location, on a root object of it.</summary>
public sealed class PDOHelper : Component
{
    /// <summary>Empty once the mission has made its props of them.</summary>
    public required PDOPlace[] PseudoDynObjects { get; set; }
}
