using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Player;

/// <summary>Sits beside an animator and has somebody else say where hands and eyes shall be.</summary>
public sealed class IKReceiver : Component
{
    private IIKReactable? ikReactable;

    public void SetIKReactable(IIKReactable newIKReactable) => ikReactable = newIKReactable;

    protected override void OnPose(int layer) => ikReactable?.ProcessPlayerAnimatorIK(layer);
}
