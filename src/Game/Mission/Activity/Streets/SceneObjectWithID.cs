using Halyard.Engine.Objects;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>Gives a fixed part of a street scene an id, so that it can be hit and stood on like anything else.</summary>
public sealed class SceneObjectWithID : Component, IWithID
{
    public int ID { get; set; } = RuntimeIDUtils.UndefinedID;
}
