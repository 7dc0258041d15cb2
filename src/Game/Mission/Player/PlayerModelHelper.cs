using Halyard.Engine.Physics;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Player;

/// <summary>References to the parts of a model of the hero.</summary>
public sealed class PlayerModelHelper : ModelHelper
{
    /// <summary>Collider for a body that lies in the air, which turns with the hips.</summary>
    public CapsuleCollider? HipsOrientedCollider { get; set; }

    /// <summary>Horizontal collider for swimming, head first.</summary>
    public CapsuleCollider? SwimmingCollider { get; set; }
}
