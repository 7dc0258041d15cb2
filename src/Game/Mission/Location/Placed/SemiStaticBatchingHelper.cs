using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>The scenery of a location that is too small to be seen beyond the active sectors, on a root object of it.</summary>
public sealed class SemiStaticBatchingHelper : Component
{
    public required SceneObject[] SectorStaticObjects { get; init; }
}
