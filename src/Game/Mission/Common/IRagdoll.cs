using Halyard.Engine.Animation;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Common;

/// <summary>A person who can become a ragdoll.</summary>
public interface IRagdoll : IHumanoidPresenter
{
    Ragdoll GetRagdoll();
}
