/*
 * Answers yes-or-no questions with which a person on foot decides whether to go for the hero's
 * car. The questions about the hero's vehicle read HeroCar, whose Vehicle covers whatever he is
 * in, while Car is null unless he sits alive in a real car. The race for the door rests on the one
 * chaser ID in INPCManager, which MarkNPCasChasingPlayersCarAction sets and clears, and on the
 * runner's own timers, which the car actions write.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.NPC.Behaviour;

internal sealed class PlayerInVehicleDecision : NPCDecision
{
    [Inject] private HeroCar heroCar = null!;

    public override bool GetDecision(NPCBehaviourController runner) => heroCar.Vehicle != null;
}

internal sealed class PlayerInCarDecision : NPCDecision
{
    [Inject] private HeroCar heroCar = null!;

    public enum PlayerState { Driving = 0, GettingOut = 1 }

    public PlayerState CurrentPlayerState { get; init; }

    /// <summary>
    /// Driving leaves out a hero who has himself turned into a car; getting out is told by the type
    /// of the current actor alone.
    /// </summary>
    public override bool GetDecision(NPCBehaviourController runner)
        => CurrentPlayerState == PlayerState.Driving ? heroCar.IsDriven : heroCar.Vehicle is IGetOutFromCarPlayerActor;
}

/// <summary>Whether the hero drives a vehicle of this kind.</summary>
internal sealed class TargetInConcreteVehicleTypeDecision : NPCDecision
{
    [Inject] private HeroCar heroCar = null!;

    public VehiclePrototype CheckedType { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => heroCar.Vehicle?.GetVehiclePrototype() == CheckedType;
}

/// <summary>Whether the hero drives a vehicle of one of these kinds.</summary>
internal sealed class TargetInVehicleTypesDecision : NPCDecision
{
    [Inject] private HeroCar heroCar = null!;

    public VehiclePrototype[] CheckedType { get; init; } = [];

    public override bool GetDecision(NPCBehaviourController runner)
        => heroCar.Vehicle is { } vehicle && Array.IndexOf(CheckedType, vehicle.GetVehiclePrototype()) >= 0;
}

/// <summary>Whether his best target is in a vehicle.</summary>
internal sealed class TargetInVehicleDecision : NPCDecision
{
    [Inject] private HeroCar heroCar = null!;

    /// <summary>Whether the hero is meant where there is no target.</summary>
    public bool CheckIsTargetPlayer { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
    {
        var target = runner.Find(NPCTargetType.BestTarget);
        // With the flag set, a target of the player's fraction is judged by the vehicle he has
        // now, not by the state noted in the target; other targets go by that state.
        return CheckIsTargetPlayer && target.Fraction == FractionType.Player
            ? heroCar.Vehicle != null : target.TargetState == NPCTargetState.InVehicle;
    }
}

/// <summary>Whether vehicles stand so close before and behind the hero's car that he can't drive off.</summary>
internal sealed class IsDriverWedgedInDecision : NPCDecision
{
    [Inject] private HeroCar heroCar = null!;

    public override bool GetDecision(NPCBehaviourController runner) => heroCar.Car?.IsWedgedIn == true;
}

internal sealed class IsDoorOpenDecision : NPCDecision
{
    [Inject] private HeroCar heroCar = null!;

    public SitPosition SitPosition { get; init; }

    /// <summary>
    /// A null Car gives false, so no door counts as open once the hero is out or beaten.
    /// </summary>
    public override bool GetDecision(NPCBehaviourController runner) => heroCar.Car?.IsDoorOpened(SitPosition) == true;
}

internal sealed class IsNPCCanChasePlayersCarDecision : NPCDecision
{
    [Inject] private INPCManager npcManager = null!;

    /// <summary>
    /// His own wait comes from LeaveCarToOthersAction: set at 100, it holds him back up to and
    /// including 112.
    /// </summary>
    public override bool GetDecision(NPCBehaviourController runner) => runner.Now > runner.LeavesCarUntil && npcManager.IsNpcCanChasePlayersCar();
}

/// <summary>Whether something has held him up for some seconds on his way to the door of the hero's car.</summary>
internal sealed class IsHeldUpDecision : NPCDecision
{
    private const double Patience = 2;

    /// <summary>
    /// GoToDriversDoorAction renews the cached place after more than a metre of headway, so an old
    /// one means that he is stuck. Standing at the door ages it too.
    /// </summary>
    public override bool GetDecision(NPCBehaviourController runner) => runner.CacheVector != null && runner.Now > runner.TimeVectorCached + Patience;
}

internal sealed class IsSomeoneChasesPlayerInVehicleDecision : NPCDecision
{
    [Inject] private INPCManager npcManager = null!;

    public enum CheckType { IsSomeoneChasePlayerCar = 0, IsThisNpcChasePlayerCar = 1, IsThisNpcClosestToPlayerCar = 2 }

    public CheckType Check { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
    {
        int chaser = npcManager.IdChasingVehicleNPC;
        if (Check == CheckType.IsSomeoneChasePlayerCar) return chaser != RuntimeIDUtils.UndefinedID;
        if (Check == CheckType.IsThisNpcChasePlayerCar) return chaser == runner.ID;
        // With no rival registered he counts as the closest.
        if (chaser == RuntimeIDUtils.UndefinedID || chaser == runner.ID) return true;
        var hero = runner.FindPosition(NPCTargetType.Player)!.Value;
        // Distances are to the hero, not the door; at 5 m against 6, 25 < 36 lets him take over. A
        // tie, or a chaser without a transform, gives false.
        return npcManager.GetTargetTransform(chaser) is { } other
            && Vector3.DistanceSquared(runner.Position, hero) < Vector3.DistanceSquared(other.Position, hero);
    }
}
