using Halyard.Engine.Animation;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Common;

/// <summary>A person whose limbs fall by themselves.</summary>
public interface IRagdoll : IHumanoidPresenter
{
    Ragdoll GetRagdoll();
}
