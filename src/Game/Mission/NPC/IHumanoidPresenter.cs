using Halyard.Engine.Animation;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.NPC;

/// <summary>Whatever stands for a person in the world.</summary>
public interface IHumanoidPresenter
{
    /// <summary>Follows the bone.</summary>
    Transform GetBoneTransform(HumanBone bone);
}
