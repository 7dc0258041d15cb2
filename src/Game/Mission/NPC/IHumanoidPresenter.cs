using Halyard.Engine.Animation;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.NPC;

/// <summary>The object that represents a person in the world.</summary>
public interface IHumanoidPresenter
{
    /// <summary>Follows the bone.</summary>
    Transform GetBoneTransform(HumanBone bone);
}
