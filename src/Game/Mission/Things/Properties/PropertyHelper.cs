using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things.Properties;

/// <summary>Where a property stands on the map, and where its owner arrives.</summary>
public sealed record Property(Key<PropertyRecord> Id, Vector3 Position, Vector3 Entrance, Quaternion EntranceRotation);

/// <summary>The properties of a location. Stands on a root object of it.</summary>
public sealed class PropertyHelper : Component
{
    public required Property[] PropertyList { get; init; }
}
