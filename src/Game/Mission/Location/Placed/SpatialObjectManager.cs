using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>A named object of a location that quests can hide or show.</summary>
public sealed class SpatialObject : Component
{
    public required string SpatialObjectId { get; init; }
}

public interface ISpatialObjectManager : IBean
{
    /// <summary>Finds an object by its name, also one that is hidden; none for an unknown name.</summary>
    SpatialObject? GetSpatialObject(string id);

    void EnableObjectById(string id, bool status);
}

[Singleton]
public sealed class SpatialObjectManager : HelperManager<SpatialObject>, ISpatialObjectManager
{
    public SpatialObject? GetSpatialObject(string id)
    {
        foreach (var thing in AllObjects)
            if (thing.SpatialObjectId == id) return thing;
        return null;
    }

    public void EnableObjectById(string id, bool status) => GetSpatialObject(id)?.Object.IsActive = status;
}
