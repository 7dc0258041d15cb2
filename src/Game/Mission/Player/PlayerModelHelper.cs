using Halyard.Engine.Physics;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Player;

/// <summary>Knows the parts of a model of the hero.</summary>
public sealed class PlayerModelHelper : ModelHelper
{
    /// <summary>For a body that lies in the air.</summary>
    public Collider? HipsOrientedCollider { get; set; }

    public Collider? SwimmingCollider { get; set; }
}
