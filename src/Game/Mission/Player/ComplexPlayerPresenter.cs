using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Player;

/// <summary>The presenter of a standing hero: a dynamic body with path finding and sensors.</summary>
public sealed class ComplexPlayerPresenter : BasePlayerPresenter
{
    /// <summary>Colliders that each sensor has met since the last query.</summary>
    private readonly Dictionary<CollisionSensorType, Collider> blockers = [];

    private PlayerCollisionSensor[] collisionSensors = [];

    public required Body Rigidbody { get; init; }
    public required NavigationAgent NavMeshAgent { get; init; }

    public override PlayerModelType UsedModelType() => PlayerModelType.Simple;

    public override NavigationAgent GetNavMeshAgent() => NavMeshAgent;

    public override Body GetRigidbody() => Rigidbody;

    public override void Setup(int id, SceneObject playerModelInstance, float mass)
    {
        NavMeshAgent.IsEnabled = false;
        Rigidbody.Mass = mass;
        if (collisionSensors.Length == 0) collisionSensors = [.. Object.AllBelow<PlayerCollisionSensor>(withInactive: true)];
        ToggleCollisionSensors(false);
        base.Setup(id, playerModelInstance, mass);
    }

    public override void DeInit()
    {
        ToggleCollisionSensors(false);
        NavMeshAgent.IsEnabled = false;
        base.DeInit();
    }

    public void ToggleCollisionSensors(bool status)
    {
        ResetSensors();
        foreach (var sensor in collisionSensors)
            if (!sensor.IsAlwaysOn) sensor.Object.IsActive = status;
    }

    public bool IsSensorBlocked(CollisionSensorType sensorType) => blockers.ContainsKey(sensorType);

    public void CollisionSensorBlocked(CollisionSensorType sensorType, Collider blockedCollider) => blockers[sensorType] = blockedCollider;

    /// <summary>A sensor stays blocked until then; whoever has decided which way to go asks anew.</summary>
    public void ResetSensors() => blockers.Clear();
}
