namespace Halyard.Game.Mission.Player;

/// <summary>Sets IK targets for the hero's body, whenever it has a new pose.</summary>
public interface IIKReactable
{
    void ProcessPlayerAnimatorIK(int layerIndex);
}
