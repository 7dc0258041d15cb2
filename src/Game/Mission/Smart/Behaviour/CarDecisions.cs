using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Smart.Behaviour;

// Whether something is so.

internal sealed class AlwaysTrueDecision : BehaviourDecision<CarBehaviourController>
{
    public override bool GetDecision(CarBehaviourController runner) => true;
}

internal sealed class RandomDecision : BehaviourDecision<CarBehaviourController>
{
    public override bool GetDecision(CarBehaviourController runner) => runner.Car.Presenter.World.Random.Chance(0.5f);
}

/// <summary>Counts from when it is first asked in a state.</summary>
internal sealed class WaitTimeDecision : BehaviourDecision<CarBehaviourController>
{
    public float WaitTime { get; init; }

    public override bool GetDecision(CarBehaviourController runner) => runner.HasWaited(runner.Car.Body.Clock.Now, WaitTime);
}

/// <summary>Whether the driver has behaved like this for so long, in whatever states.</summary>
internal sealed class BehavesForLong : BehaviourDecision<CarBehaviourController>
{
    public float Seconds { get; init; } = 10;

    public override bool GetDecision(CarBehaviourController runner) => runner.Car.Body.Clock.Now - runner.BegunAt > Seconds;
}

internal sealed class DistanceToPlayer : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPlayerManager playerManager = null!;

    public float Distance { get; init; } = 20;
    public bool IgnoreAxisY { get; init; }

    public override bool GetDecision(CarBehaviourController runner)
    {
        var way = playerManager.GetPlayerPosition() - runner.Car.Transform.Position;
        return (IgnoreAxisY ? way.Flat() : way).Length() < Distance;
    }
}

/// <summary>Whether the player has it in the picture, or something that hides it.</summary>
internal sealed class IsInPicture : BehaviourDecision<CarBehaviourController>
{
    [Inject] private ICameraManager cameraManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
        => cameraManager.IsInCameraFrustum(runner.Car.Transform.Position + Vector3.UnitY);
}

/// <summary>Whether nothing stands between the car's gun and its target. True without a gun.</summary>
internal sealed class HasLineOfFire : BehaviourDecision<CarBehaviourController>
{
    public override bool GetDecision(CarBehaviourController runner) => runner.Car.WeaponController is not { HasLineOfFire: false };
}

internal sealed class DriverAttackedByPlayer : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
        => runner.Car.Status.NPCs[SitPosition.Driver]?.IsWasAttackedByID(playerManager.GetPlayerID(), out _) == true;
}

/// <summary>Whether the hero, on foot, is being attacked on the road ahead.</summary>
internal sealed class IsFightAhead : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Distance in metres from which an attacker counts, and the least cosine between the car's way and that to the hero.</summary>
    private const float AttackDistance = 40, Ahead = 0.7f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] attackers = null!;

    /// <summary>Distance to the hero in metres beyond which the driver takes no notice.</summary>
    public float Distance { get; init; } = 60;

    public override bool GetDecision(CarBehaviourController runner)
    {
        var hero = playerManager.GetPlayerPosition();
        var way = (hero - runner.Car.Transform.Position).Flat();
        return way.Length() < Distance && Vector3.Dot(way.Unit(), runner.Car.Transform.Forward) > Ahead && !playerManager.IsPlayerCarDrive()
            && IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), hero, AttackDistance);
    }
}

/// <summary>Whether the car is about to pass between the hero and somebody who attacks him from afar.</summary>
internal sealed class IsLineOfFireAhead : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Metres from the hero within which an attacker counts, and those ahead of the car's middle within which the line crosses its way.</summary>
    private const float AttackDistance = 60, Least = 3, Most = 30;

    /// <summary>Metres across the car's way that the line has to be long. Along the road it is simply a fight ahead.</summary>
    private const float Across = 5;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] attackers = null!;

    private readonly List<Vector3> places = [];

    public override bool GetDecision(CarBehaviourController runner)
    {
        var (hero, car) = (playerManager.GetPlayerPosition(), runner.Car.Transform);
        IAttackers.FindAttackers(attackers, playerManager.GetPlayerID(), hero, AttackDistance, places);
        Vector3 ahead = car.Forward.Flat().Unit(), toHero = (hero - car.Position).Flat();
        float heroBeside = Beside(toHero);
        foreach (var place in places)
        {
            var toAttacker = (place - car.Position).Flat();
            float beside = Beside(toAttacker);
            if (heroBeside * beside >= 0 || MathF.Abs(heroBeside - beside) < Across) continue;
            float crossing = Vector3.Dot(Vector3.Lerp(toHero, toAttacker, heroBeside / (heroBeside - beside)), ahead);
            if (crossing is > Least and < Most) return true;
        }
        return false;

        float Beside(Vector3 way) => Vector3.Cross(ahead, way).Y;
    }
}

/// <summary>Whether the driver is dead or missing.</summary>
internal sealed class DriverIsDead : BehaviourDecision<CarBehaviourController>
{
    public override bool GetDecision(CarBehaviourController runner) => !runner.Car.Status.HasDriver;
}

/// <summary>Whether somebody sits beside the driver.</summary>
internal sealed class HasPassenger : BehaviourDecision<CarBehaviourController>
{
    public override bool GetDecision(CarBehaviourController runner) => runner.Car.Status.NPCs[SitPosition.FirstPassenger] is { IsDead: false };
}

internal sealed class CheckDriverFractionDecision : BehaviourDecision<CarBehaviourController>
{
    public FractionType TargetFraction { get; init; }

    public override bool GetDecision(CarBehaviourController runner)
        => runner.Car.Status.NPCs[SitPosition.Driver]?.NPCInfo.Fraction == TargetFraction;
}

internal sealed class CheckVelocityDecision : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Speed below which this is true, in metres a second.</summary>
    public float MinVelocity { get; init; }

    public override bool GetDecision(CarBehaviourController runner) => runner.Car.Body.Velocity.Length() < MinVelocity;
}

internal sealed class CheckWheelsOnRoadDecision : BehaviourDecision<CarBehaviourController>
{
    public override bool GetDecision(CarBehaviourController runner) => runner.Car.GroundedWheels > 0;
}

internal sealed class IsInWater : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IWaterManager waterManager = null!;

    /// <summary>How deep the car has to be in the water. Without any it is true once the engine has drowned.</summary>
    public WaterInteractionType[] InWaterTypes { get; init; } = [];

    public override bool GetDecision(CarBehaviourController runner) => InWaterTypes.Length == 0
        ? waterManager.IsInWater(runner.Car.Model.DamageParticlePoint.Position)
        : InWaterTypes.Contains(waterManager.GetWaterInteractionType(runner.Car.Transform.Position));
}

internal sealed class IsPlayerCarDrive : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => playerManager.IsPlayerCarDrive();
}

internal sealed class IsTransformer : BehaviourDecision<CarBehaviourController>
{
    [Inject] private ITransformerManager transformerManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => transformerManager.IsTransformer(runner.Car.ID);
}

/// <summary>Whether a robot has room to stand up.</summary>
internal sealed class CanTransformation : BehaviourDecision<CarBehaviourController>
{
    [Inject] private ITransformerManager transformerManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => transformerManager.CanTransformationToRobot(runner.Car.ID);
}

[WrittenAs("PoliceStarsGraterThan")]
internal sealed class PoliceStarsGreaterThan : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPoliceManager policeManager = null!;

    public int PoliceStars { get; init; }

    public override bool GetDecision(CarBehaviourController runner) => policeManager.CurrentCriminalStars() > PoliceStars;
}

internal sealed class PlayerInPoliceSearchRadius : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => policeManager.PlayerInSearchRadius();
}

/// <summary>Whether other police cars are with the hero already. A third would leave him no gap to break through.</summary>
internal sealed class IsPlayerBoxedIn : BehaviourDecision<CarBehaviourController>
{
    private const int Enough = 2;
    private const float Near = 11;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private SmartCarManager smartCarManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
        => smartCarManager.CountPoliceCars(playerManager.GetPlayerPosition(), Near, runner.Car.ID) >= Enough;
}

/// <summary>Whether another patrol that is after the hero is nearer to him.</summary>
internal sealed class IsAnotherNearer : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private SmartCarManager smartCarManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
    {
        var hero = playerManager.GetPlayerPosition();
        return smartCarManager.CountPoliceCars(hero, Vector3.Distance(runner.Car.Transform.Position, hero), runner.Car.ID, onlyOnCall: true) > 0;
    }
}

/// <summary>
/// Whether it can drive right at the hero's vehicle, and nothing fixed stands between them: it drives his way, since nobody is rammed head-on, or he stands before
/// it.
/// </summary>
internal sealed class CanRamPlayer : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Least cosine between both ways.</summary>
    private const float SameWay = 0.5f;

    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
    {
        var (world, hero) = (runner.Car.Presenter.World, new HeroCourse(playerManager));
        var way = hero.IsUnderWay ? hero.Way : (hero.Place - runner.Car.Transform.Position).Flat().Unit();
        return Vector3.Dot(way, runner.Car.Transform.Forward) > SameWay
            && !world.Physics.IsBlocked(runner.Car.Autopilot.SensorPoint, playerManager.GetPlayerPosition() + Vector3.UnitY,
                MissionLayers.FixedGround(world.Layers));
    }
}

/// <summary>Whether it is right before the hero's vehicle, which drives: he would push it along.</summary>
internal sealed class IsInPlayersWay : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Metres ahead of his middle within which it is, and those beside his way.</summary>
    private const float Least = 2.5f, Most = 9, Beside = 2;

    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
    {
        var (hero, place) = (new HeroCourse(playerManager), runner.Car.Transform.Position);
        return hero.Ahead(place) is > Least and < Most && MathF.Abs(hero.Beside(place)) < Beside;
    }
}

/// <summary>
/// Whether somebody to whom it gives way stands nose to nose with it in a lane that is one car wide: the hero at the wheel, or of two patrols the one that is
/// nearer to him.
/// </summary>
internal sealed class IsMetInNarrowLane : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Metres between the middles of both, those beside its way within which the other is in it, and the least cosine of their facing.</summary>
    private const float Most = 10, Beside = 1.8f, Facing = 0.7f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private SmartCarManager smartCarManager = null!;
    [Inject] private IRoadManager roadManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
        => (IsMetByPlayer(runner.Car) || IsMetByPatrol(runner.Car)) && NarrowLane.Find(roadManager, runner.Car) is { IsAside: false };

    private bool IsMetByPlayer(SmartCar car) => playerManager.IsPlayerCarDrive() && IsMetBy(car, playerManager.GetPlayerTransform());

    private bool IsMetByPatrol(SmartCar car)
    {
        if (!car.IsOnCall) return false;
        var hero = playerManager.GetPlayerPosition();
        float away = Vector3.Distance(car.Transform.Position, hero);
        foreach (var other in smartCarManager.Held)
        {
            bool isPatrol = other != car && other.Info.Kindred == Kindred.Police;
            if (isPatrol && IsMetBy(car, other.Transform) && Vector3.Distance(other.Transform.Position, hero) < away) return true;
        }
        return false;
    }

    private static bool IsMetBy(SmartCar car, Transform other)
    {
        var place = car.Transform.ToLocal(other.Position);
        return place.Z is > 0 and < Most && MathF.Abs(place.X) < Beside && Vector3.Dot(car.Transform.Forward, other.Forward) < -Facing;
    }
}

/// <summary>Whether it leaves others room to get past, as on every street that is wide enough.</summary>
internal sealed class IsPulledOver : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IRoadManager roadManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => NarrowLane.Find(roadManager, runner.Car) is not { IsAside: false };
}

/// <summary>Whether its middle is in a range of metres along the way of the hero's vehicle: 0 is level with his, and less is behind.</summary>
internal sealed class IsAlongPlayer : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPlayerManager playerManager = null!;

    public float From { get; init; } = float.NegativeInfinity;
    public float To { get; init; } = float.PositiveInfinity;

    public override bool GetDecision(CarBehaviourController runner)
        => new HeroCourse(playerManager).Ahead(runner.Car.Transform.Position) is var ahead && ahead > From && ahead < To;
}

internal sealed class IsPlayerSpotted : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => policeManager.IsPlayerSpotted();
}

/// <summary>Whether they only keep behind the hero for now, who flees at the wheel.</summary>
internal sealed class OnlyTails : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => policeManager.OnlyTails();
}

/// <summary>Whether a lane leads on before it, with nothing in the way: it has got past what it went round.</summary>
internal sealed class IsLaneFree : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Metres ahead that have to be free, and the size of what would fit through there.</summary>
    private const float Ahead = 9, Width = 1.8f, Height = 0.6f;

    [Inject] private IRoadManager roadManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
    {
        var (car, place) = (runner.Car, runner.Car.Transform);
        if (roadManager.GetGroundedVehicleMap().FindLaneAhead(place.Position, place.Forward) is not { } lane) return false;
        var way = (lane.Point - place.Position).Flat().Unit();
        var world = car.Presenter.World;
        var room = Probe.Box(car.Autopilot.SensorPoint, new(Width, Height, Height), Rotations.Look(way));
        return !world.Physics.Sweep(room, way, Ahead, new(MissionLayers.Obstructions(world.Layers), Except: car.Presenter.Object)).Found;
    }
}

internal sealed class TargetWayPointReached : BehaviourDecision<CarBehaviourController>
{
    public override bool GetDecision(CarBehaviourController runner) => runner.Car.Autopilot.LastWaypointReached;
}

// How much of something there is.

internal enum OperationsFunc { LessThan = 0, GreaterThan = 1, Equal = 2 }

internal abstract class CheckFloatValueCarDecision : BehaviourDecision<CarBehaviourController>
{
    public OperationsFunc OperationsFunc { get; init; } = OperationsFunc.GreaterThan;
    public float Value { get; init; }

    public sealed override bool GetDecision(CarBehaviourController runner)
    {
        float value = GetCheckValue(runner);
        return OperationsFunc switch
        {
            OperationsFunc.LessThan => value < Value,
            OperationsFunc.GreaterThan => value > Value,
            _ => Numbers.Approximately(value, Value),
        };
    }

    protected abstract float GetCheckValue(CarBehaviourController runner);
}

/// <summary>Whether its health, as a fraction, is in a range.</summary>
internal sealed class CheckHealthDecision : CheckFloatValueCarDecision
{
    protected override float GetCheckValue(CarBehaviourController runner) => runner.Car.Status.CurrentHealth / runner.Car.Status.MaxHealth;
}

/// <summary>Whether the hero's speed in metres a second is in a range.</summary>
internal sealed class CheckPlayerVelocityDecision : CheckFloatValueCarDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    protected override float GetCheckValue(CarBehaviourController runner) => playerManager.GetPlayerVelocity().Length();
}

/// <summary>Whether the hero comes running towards it.</summary>
internal sealed class PlayerRunsUp : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Metres a second by which he comes nearer by himself.</summary>
    private const float Velocity = 3;

    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
        => Vector3.Dot(playerManager.GetPlayerVelocity(), (runner.Car.Transform.Position - playerManager.GetPlayerPosition()).Flat().Unit()) > Velocity;
}

/// <summary>Whether it has been stuck for so many seconds.</summary>
[WrittenAs("CheckTotalTimeStack")]
internal sealed class CheckTotalTimeStuckDecision : CheckFloatValueCarDecision
{
    protected override float GetCheckValue(CarBehaviourController runner) => runner.Car.Autopilot.TotalStuckTime;
}

/// <summary>Whether the Y of its up vector is in a range: 1 on its wheels, -1 on its roof.</summary>
internal sealed class CheckUpDotVehicleDecision : CheckFloatValueCarDecision
{
    protected override float GetCheckValue(CarBehaviourController runner) => runner.Car.Transform.Up.Y;
}

internal sealed class CheckGroundedWheelsDecision : CheckFloatValueCarDecision
{
    protected override float GetCheckValue(CarBehaviourController runner) => runner.Car.GroundedWheels;
}
