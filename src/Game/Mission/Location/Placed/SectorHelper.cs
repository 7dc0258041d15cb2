using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>All objects of one kind in a location, on a root object of it.</summary>
public sealed class SectorHelper<T> : Component where T : Component
{
    public required T[] Elements { get; init; }

    /// <summary>Tells whoever has taken the things over that they are gone.</summary>
    internal Action? OnDestroyAction { get; set; }

    protected override void OnDestroy() => OnDestroyAction?.Invoke();
}
