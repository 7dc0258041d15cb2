using Halyard.Engine.Objects;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>Lets a fixed part of a set piece be hit and stood on like any other thing with an id.</summary>
public sealed class SceneObjectWithID : Component, IWithID
{
    public int ID { get; set; } = RuntimeIDUtils.UndefinedID;
}
