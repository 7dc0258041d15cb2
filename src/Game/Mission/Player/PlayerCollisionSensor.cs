using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Player;

/// <summary>Sits on a space beside the hero's body and tells his control mode who comes into it.</summary>
public sealed class PlayerCollisionSensor : Component, IBean
{
    [Inject] private IPlayerManager playerManager = null!;

    public required CollisionSensorType SensorType { get; init; }

    protected override void OnTriggerEnter(Collider own, Collider other) => playerManager.PresenterEnterInTrigger(other, SensorType);

    protected override void OnTriggerExit(Collider own, Collider other) => playerManager.PresenterExitFromTrigger(other, SensorType);
}
