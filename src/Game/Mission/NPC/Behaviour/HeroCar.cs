using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>The hero's vehicle from the point of view of people on foot.</summary>
[Singleton]
internal sealed class HeroCar : Component, IBean
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public IPlayerActorWithVehicle? Vehicle => currentActorProcessor.IsCurrentActorHasVehicle(out var actor) ? actor : null;

    /// <summary>Whether he sits in a car. Whoever has turned into one does not.</summary>
    public bool IsDriven => Vehicle is ICarPlayerActor and not IForceChangeTransformerState { TransformerState: TransformerState.Vehicle };

    /// <summary>A car from which he could be pulled: none in other vehicles, and none once he is beaten.</summary>
    public ICarPlayerActor? Car => IsDriven && playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive ? (ICarPlayerActor)Vehicle! : null;

    public int DriverId => playerManager.GetPlayerID();
}
