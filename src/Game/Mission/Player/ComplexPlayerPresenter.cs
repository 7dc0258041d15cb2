using System.Numerics;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Player;

/// <summary>The presenter of a standing hero: a dynamic body with path finding and sensors.</summary>
public sealed class ComplexPlayerPresenter : BasePlayerPresenter
{
    /// <summary>Factor of his mass in a charge.</summary>
    private const float ChargeWeight = 6;

    /// <summary>Colliders that each sensor has met since the last query.</summary>
    private readonly Dictionary<CollisionSensorType, Collider> blockers = [];

    private PlayerCollisionSensor[] collisionSensors = [];

    public required Body Rigidbody { get; init; }
    public required NavigationAgent NavMeshAgent { get; init; }

    /// <summary>The trigger in which things can be struck without a step.</summary>
    public required BoxCollider Reach { get; init; }

    /// <summary>Mass of his form in kilograms.</summary>
    public float Mass
    {
        private get;
        set
        {
            field = value;
            Weigh();
        }
    }

    /// <summary>Whether he throws his whole weight ahead, as large forms do in a sprint: vehicles then give way instead of stopping him.</summary>
    public bool Charges
    {
        private get;
        set
        {
            if (field == value) return;
            field = value;
            Weigh();
        }
    }

    public override PlayerModelType UsedModelType() => PlayerModelType.Simple;

    public override NavigationAgent GetNavMeshAgent() => NavMeshAgent;

    public override Body GetRigidbody() => Rigidbody;

    public override void Setup(int id, SceneObject playerModelInstance, float mass)
    {
        NavMeshAgent.IsEnabled = false;
        Mass = mass;
        if (collisionSensors.Length == 0) collisionSensors = [.. Object.AllBelow<PlayerCollisionSensor>(withInactive: true)];
        ToggleCollisionSensors(false);
        base.Setup(id, playerModelInstance, mass);
    }

    /// <summary>Fits the reach of his blows to his height: a giant's arms are longer, and he stands farther from what he strikes.</summary>
    public void FitReach(float height)
    {
        float scale = height / Person.Height;
        (Reach.Centre, Reach.Size) = (new Vector3(0, 1, 0.75f) * scale, new Vector3(1.1f, 1.5f, 1.1f) * scale);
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

    private void Weigh() => Rigidbody.Mass = Mass * (Charges ? ChargeWeight : 1);

    public bool IsSensorBlocked(CollisionSensorType sensorType) => blockers.ContainsKey(sensorType);

    public void CollisionSensorBlocked(CollisionSensorType sensorType, Collider blockedCollider) => blockers[sensorType] = blockedCollider;

    /// <summary>Clears all sensors. One that has met something stays blocked until then.</summary>
    public void ResetSensors() => blockers.Clear();
}
