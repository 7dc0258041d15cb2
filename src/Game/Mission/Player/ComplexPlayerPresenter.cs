using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Player;

/// <summary>The body that stands, walks and jumps: it has weight, finds ways and notices what is around it.</summary>
public sealed class ComplexPlayerPresenter : BasePlayerPresenter
{
    public required Body Rigidbody { get; init; }
    public required NavigationAgent NavMeshAgent { get; init; }

    public override PlayerModelType UsedModelType() => PlayerModelType.Simple;

    public override NavigationAgent GetNavMeshAgent() => NavMeshAgent;

    public override Body GetRigidbody() => Rigidbody;

    public override void Setup(int id, SceneObject playerModelInstance, float mass)
    {
        NavMeshAgent.IsEnabled = false;
        Rigidbody.Mass = mass;
        base.Setup(id, playerModelInstance, mass);
    }
}
