namespace Halyard.Game.Mission.Player;

/// <summary>Says where hands, feet and eyes of the hero's body shall be, whenever it has a new pose.</summary>
public interface IIKReactable
{
    void ProcessPlayerAnimatorIK(int layerIndex);
}
