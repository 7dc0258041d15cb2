using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Player;

/// <summary>Forwards an animator's pose callback to whoever sets the IK targets.</summary>
public sealed class IKReceiver : Component
{
    private IIKReactable? ikReactable;

    public void SetIKReactable(IIKReactable newIKReactable) => ikReactable = newIKReactable;

    protected override void OnPose(int layer) => ikReactable?.ProcessPlayerAnimatorIK(layer);
}
