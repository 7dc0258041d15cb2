using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Player;

/// <summary>A trigger beside the hero's body. It reports who enters to the control mode, and what is inside to the presenter.</summary>
public sealed class PlayerCollisionSensor : Component, IBean
{
    private readonly Collider[] met = new Collider[1];

    [Inject] private IPlayerManager playerManager = null!;

    public required ComplexPlayerPresenter Presenter { get; init; }
    public required CollisionSensorType SensorType { get; init; }

    /// <summary>Whether it always works; the others rest until a control mode needs them.</summary>
    public bool IsAlwaysOn { get; init; }

    public Vector3 Size { get; init; }

    /// <summary>Layers that block the sensor.</summary>
    public LayerMask Obstacles { get; init; }

    /// <summary>Looks for obstacles with a query: a trigger would not notice the walls of the city, which are thin sheets.</summary>
    protected override void OnStep()
    {
        if (Size == Vector3.Zero) return;
        var space = Probe.Box(Transform.Position, Size, Transform.Rotation);
        if (World.Physics.Overlap(space, new(Obstacles, Except: Object.Root), met) > 0) Presenter.CollisionSensorBlocked(SensorType, met[0]);
    }

    protected override void OnTriggerEnter(Collider own, Collider other) => playerManager.PresenterEnterInTrigger(other, SensorType);

    protected override void OnTriggerExit(Collider own, Collider other) => playerManager.PresenterExitFromTrigger(other, SensorType);
}
