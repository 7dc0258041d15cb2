namespace Halyard.Game.Mission.Actor;

/// <summary>The shape of a transforming hero; other forms have none.</summary>
public enum TransformerState { None = 0, TransformationToRobot = 1, TransformationToVehicle = 2, Robot = 3, Vehicle = 4 }

public interface IForceChangeTransformerState
{
    TransformerState TransformerState { get; }

    /// <summary>Changes from robot to vehicle or back, if there is room for it.</summary>
    void ChangeTransformerState();
}
