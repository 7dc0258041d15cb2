using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Location.Placed;

public interface IStaticColliderManager : IBean
{
    /// <summary>Whether a collider stands for good: a house, a bridge, a cliff.</summary>
    bool ColliderIsStatic(Collider? collider);
}

/// <summary>
/// Decides whether one can hold on to a collider. Parts of the city come and go, so there is no list: it is known by its layer, by having neither a
/// body nor an owner.
/// </summary>
[Singleton]
public sealed class StaticColliderManager : Component, IStaticColliderManager
{
    public bool ColliderIsStatic(Collider? collider) => collider is { Body: null, IsTrigger: false }
        && MissionLayers.Structures(World.Layers).Has(collider.Object.Layer) && RuntimeIDUtils.OwnerOf(collider) == RuntimeIDUtils.UndefinedID;
}
