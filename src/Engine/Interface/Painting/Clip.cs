using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Children show, and can be pointed at, only within the rectangle.</summary>
public sealed class Clip : Component
{
    /// <summary>How far the window reaches beyond the rectangle, so that flags at its edge keep their tails.</summary>
    public Edges Beyond { get; init; }
}
