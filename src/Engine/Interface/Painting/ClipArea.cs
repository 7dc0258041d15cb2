using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Clips drawing and pointer events of the children to the rectangle.</summary>
public sealed class ClipArea : Component
{
    /// <summary>Extends the clipping beyond the rectangle, so that flags at its edge keep their tails.</summary>
    public Edges Beyond { get; init; }
}
