namespace Halyard.Game.Mission.Actor;

public interface IForceChangeTransformerState
{
    /// <summary>From robot to vehicle or back.</summary>
    void ChangeTransformerState();
}
