using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>Registers him as the only one who runs for the hero's car, or clears that.</summary>
internal sealed class MarkNPCasChasingPlayersCarAction : NPCAction
{
    [Inject] private INPCManager npcManager = null!;

    public bool IsChasing { get; init; }

    public override void DoAction(NPCBehaviourController runner)
        => npcManager.IdChasingVehicleNPC = IsChasing ? runner.ID : RuntimeIDUtils.UndefinedID;
}

/// <summary>Prevents everybody from running for the hero's car for a while.</summary>
internal sealed class StopChasingCarToGetDriverForTimeAction : NPCAction
{
    [Inject] private INPCManager npcManager = null!;

    public float TimeNotToChaseCar { get; init; } = 10;

    public override void DoAction(NPCBehaviourController runner) => npcManager.SetTimeForbiddenToChasePlayersCar(TimeNotToChaseCar);
}

/// <summary>Lets others have a try at the door of the hero's car, to which he finds no way.</summary>
internal sealed class LeaveCarToOthersAction : NPCAction
{
    private const double Seconds = 12;

    public override void DoAction(NPCBehaviourController runner) => runner.LeavesCarUntil = runner.Now + Seconds;
}

/// <summary>Runs to the door of the hero's car through which he can pull him out, and stands still there.</summary>
internal sealed class GoToDriversDoorAction : NPCAction
{
    /// <summary>Metres from the place at the door within which he is there, and at which he would stop by himself.</summary>
    private const float Reach = 0.8f, StopDistance = 0.1f;

    /// <summary>Metres that he has to get on, or something holds him up.</summary>
    private const float Headway = 1;

    [Inject] private HeroCar heroCar = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        var (body, door) = (runner.Controller, heroCar.Car?.GetVehicleDriverSitPosition());
        bool isThere = door is { } place && (place - runner.Position).Flat().Length() < Reach;
        (body.ForwardInputWithoutAim, body.IsToIgnoreFrontBlockers) = (isThere ? 0 : 1, true);
        body.SetMovementPoint(door, StopDistance);
        if (runner.CacheVector is not { } last || Vector3.Distance(last, runner.Position) > Headway) runner.CacheVector = runner.Position;
        // He waits where he has come to: he would slide along beside a car that rolls off.
        (body.CurrentPositionPoint, body.CurrentLookPoint)
            = (isThere ? body.CurrentPositionPoint ?? door : null, isThere ? runner.FindPosition(NPCTargetType.Player) : null);
    }
}

/// <summary>Lets a driver go who has got away. Police who want him for little then leave him alone for a while.</summary>
internal sealed class LetDriverGoAction : NPCAction
{
    [Inject] private IPoliceManager policeManager = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (policeManager.WouldArrest(runner.ID)) policeManager.LetDriverGo();
    }
}

/// <summary>Opens the driver's door of the hero's car, once each time that the state is entered.</summary>
internal sealed class OpenVehicleDoorAction : NPCAction
{
    [Inject] private HeroCar heroCar = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (!runner.IsFirstTick || heroCar.Car is not { } car) return;
        car.OpenDriverDoor();
        runner.Controller.OpenDoor(heroCar.DriverId, car.GetPlayersVehicleID());
    }
}

/// <summary>Pulls the hero out of his car.</summary>
internal sealed class GetHumanFromVehicleAction : NPCAction
{
    [Inject] private HeroCar heroCar = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (heroCar.Car is not { } car) return;
        runner.Controller.GrabDriverFromVehicle(heroCar.DriverId, car.GetPlayersVehicleID());
        car.LeaveVehicleByForce();
    }
}
