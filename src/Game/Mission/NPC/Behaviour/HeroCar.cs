using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>What the hero drives, as people on foot see it.</summary>
[Singleton]
internal sealed class HeroCar : Component, IBean
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public IPlayerActorWithVehicle? Vehicle => currentActorProcessor.IsCurrentActorHasVehicle(out var actor) ? actor : null;

    /// <summary>A car from which he could be pulled: none in other vehicles, and none once he is beaten.</summary>
    public ICarPlayerActor? Car => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive ? Vehicle as ICarPlayerActor : null;

    public int DriverId => playerManager.GetPlayerID();
}
