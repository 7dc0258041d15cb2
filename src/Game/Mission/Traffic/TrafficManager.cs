using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Traffic;

/// <summary>
/// Owns the parked cars and two-wheelers, those that the hero has left, and those that were knocked out of the <see cref="MovingTraffic"/>, until
/// they can join it again.
/// </summary>
[Singleton]
public sealed class TrafficManager : ParkingHolder, ITrafficManager, IPolicemanHolder
{
    private const float ExplosionForceMultiplier = 8;

    /// <summary>Distance within which a car that was knocked is at rest, in metres. One that leans on another trembles for good.</summary>
    private const float Tremble = 0.2f;

    /// <summary>Seconds that nobody waits where traffic flows, but for a red light.</summary>
    private const float QueueTime = 8;

    /// <summary>Distance from the hero beyond which a car that has lost its driver may be cleared out of the lane, in metres.</summary>
    private const float ClearedBeyond = 30;

    /// <summary>Share of the traffic that may drive anywhere around the hero while he sees hardly any.</summary>
    private const float OpenToAll = 0.6f;

    /// <summary>Share of the traffic that stays on the road while police are after somebody at the wheel.</summary>
    private const float InHunt = 0.6f;

    /// <summary>Seconds for which a driver stands nose to nose with the hero before he makes room.</summary>
    public const float FacingSeconds = 2;

    /// <summary>Metres between the middles of two vehicles that stand so, and the cosine of the angle by which each points at the other.</summary>
    private const float FacingDistance = 7.5f, FacingAngle = 0.8f;

    /// <summary>Speed of the hero in metres a second up to which a vehicle before him holds him up.</summary>
    private const float HeldUpSpeed = 2;

    /// <summary>Seconds after which somebody who was knocked drives on if the hero waits for him.</summary>
    private const float HastySeconds = 1;

    /// <summary>
    /// Seconds that somebody whom the hero pushes along puts up with that before he gets away from him, and those from one attempt or hoot of his to the next.
    /// </summary>
    private const float PushedSeconds = 0.8f, EscapeSeconds = 0.5f, HootSeconds = 2.2f;

    private readonly List<Bump> bumped = [];
    [Inject] private MovingTraffic moving = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IQualityManager qualityManager = null!;

    public int GetCountMoveCar() => moving.Held.Length + bumped.Count;

    public bool IsFull
    {
        get
        {
            int count = GetCountMoveCar();
            // Whoever waits in a queue counts twice: more traffic would only lengthen it. But nobody who looks down an empty street knows of that queue.
            if (!moving.IsPictureThin)
                foreach (var car in moving.Held) count += car.StuckTime > QueueTime ? 1 : 0;
            return count >= qualityManager.GetMaxMovingCarCount() * (moving.IsHunt ? InHunt : 1);
        }
    }

    public bool HasOnlyLastPlaces => GetCountMoveCar() >= OpenToAll * qualityManager.GetMaxMovingCarCount() && moving.IsPictureThin;

    public int GetCountParkingCar() => Held.Length - bumped.Count;

    public bool IsHeldUpByPeople(Vector3 place, float within)
    {
        foreach (var car in moving.Held)
            if (car.IsHeldUpByPeople && Vector3.Distance(car.Transform.Position, place) < within) return true;
        return false;
    }

    public int GetPoliceCarsCount()
    {
        int count = 0;
        foreach (var car in moving.Held) count += car.Info is { Kindred: Kindred.Police, Prototype: VehiclePrototype.Car } ? 1 : 0;
        return count;
    }

    /// <summary>Takes over a vehicle. One with a driver and a lane before it drives off, at once or as soon as it finds one.</summary>
    public override void AddVehicleControl(VehicleStatus vehStatus)
    {
        if (vehStatus is CarStatus { HasDriver: true }) TakeBack(vehStatus);
        else base.AddVehicleControl(vehStatus);
    }

    public void TakeBack(VehicleStatus status)
    {
        if (moving.FindWay(status, mayTurn: true) is { } way) moving.Join(status, way);
        else AddLoose(status);
    }

    /// <summary>Lets a parked car drive off with somebody at the wheel. False where it finds no lane before it.</summary>
    public bool TryDepart(ParkedVehicle car, Key<NPCInfo> driver)
    {
        var status = car.Status;
        status.SaveData(car.Presenter);
        Depot.Man(status, [driver]);
        if (moving.FindWay(status) is { } way)
        {
            moving.Join(Remove(car), way);
            return true;
        }
        status.NPCs.Remove(SitPosition.Driver);
        return false;
    }

    /// <summary>Whether a car stands nose to nose with the hero's.</summary>
    public bool FacesHero(VehicleContainer car)
    {
        if (!Player.IsPlayerCarDrive()) return false;
        var (hero, way) = (Player.GetPlayerTransform(), (Player.GetPlayerPosition() - car.Transform.Position).Flat());
        return way.Length() < FacingDistance && Vector3.Dot(way.Unit(), car.Transform.Forward) > FacingAngle
            && Vector3.Dot(way.Unit(), hero.Forward) < -FacingAngle;
    }

    /// <summary>Whether a vehicle stands right before the hero's, which can't get on.</summary>
    public bool HoldsUpHero(VehicleContainer car)
        => Player.IsPlayerCarDrive() && Player.GetPlayerVelocity().Length() <= HeldUpSpeed && car.IsInWayOf(Player.GetPlayerTransform());

    /// <summary>Takes a car of the traffic as a body.</summary>
    public void AddLoose(VehicleStatus status)
    {
        base.AddVehicleControl(status);
        float wait = ((CarStatus)status).CarInfo.AfterBumpWaitingTime.Random(World.Random);
        bumped.Add(new(Find(status.VehicleID)!, wait) { LastMoved = Clock.Now });
    }

    /// <summary>Passes a knock on to the driver. A robot does mind being leaned on.</summary>
    public override void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        base.CollisionEnter(ownerID, otherID, collision);
        if (Player.IsCarIDPlayer(otherID) && Find(ownerID) is { Status.IsRobot: true } robot) TryHandOver(robot);
    }

    public bool MakePolicemanActive(int id) => Find(id) is { } car && HasPolice(car, onlyAlive: true) && TryHandOver(car);

    protected override void OnStep()
    {
        base.OnStep();
        for (int i = bumped.Count - 1; i >= 0; i--)
            if (IsSettled(bumped[i])) bumped.RemoveAt(i);
        if (policeManager.CurrentCriminalStars() > 0) return;
        // The crews that left their lights on have nobody to look for any more.
        foreach (var car in Held)
            if (car is { Model.BeaconLights.IsOn: true, Status.HasDriver: false }) car.SwitchBeacon(false);
    }

    protected override bool TryHandOver(ParkedVehicle vehicle)
    {
        if (!smartCarManager.CanTake(vehicle.Status)) return false;
        smartCarManager.AddVehicleControl(Remove(vehicle));
        return true;
    }

    protected override void Blow(ParkedVehicle vehicle, Vector3 direction, float force, ForceMode mode)
        => Toss(vehicle, direction, force, mode, ExplosionForceMultiplier);

    protected override void Destroy(ParkedVehicle vehicle, bool isPlayerKill)
    {
        base.Destroy(vehicle, isPlayerKill);
        factManager.SendEvent(new TrafficManagerContainer(vehicle.ID, isPlayerKill,
            isPlayerKill && vehicle.Info.PreferredBehaviourType == CarBehaviourType.PoliceCar));
    }

    /// <summary>Whether a knocked car has settled. It drives on once it has rested, if it can; false while that is still open.</summary>
    private bool IsSettled(Bump bump)
    {
        var (car, status) = (bump.Car, bump.Car.Status);
        if (Find(car.ID) != car) return true;
        if (Vector3.Distance(car.Transform.Position, bump.Place) > Tremble) (bump.Place, bump.LastMoved) = (car.Transform.Position, Clock.Now);
        if (EscapesPush(bump)) return true;
        bool makesRoom = status.HasDriver && Clock.Now - bump.LastMoved > FacingSeconds && FacesHero(car);
        if (makesRoom && TryHandOver(car))
        {
            // His lane would only lead him back to where he stands.
            smartCarManager.SetCarBehaviour(status.VehicleID, CarBehaviourType.CowardCar);
            return true;
        }
        if (Clock.Now - bump.LastMoved < (HoldsUpHero(car) ? HastySeconds : bump.MaxBumpWaitingTime)) return false;
        bump.LastMoved = Clock.Now;
        if (!status.HasDriver) return IsCleared(car);
        status.SaveData(car.Presenter);
        if (car.HasFallen || moving.FindWay(status, mayTurn: true) is not { } way)
        {
            // Too many have a mind of their own already.
            if (!TryHandOver(car)) return IsCleared(car);
            // Whom nobody has offended only needs a lane: a robot, a patrol that has nobody to chase, and whoever was merely knocked.
            if (status.IsRobot || IsOnPatrol(status) || !IsOffended(status)) smartCarManager.SetCarBehaviour(car.ID, CarBehaviourType.ReturnToTraffic);
            return true;
        }
        moving.Join(Remove(car), way);
        return true;
    }

    /// <summary>
    /// Lets a driver whom the hero pushes hoot at him, and after a moment drive off before him. Without a lane ahead he can only let himself be pushed.
    /// </summary>
    private bool EscapesPush(Bump bump)
    {
        var (car, now) = (bump.Car, Clock.Now);
        bool isPushed = car is { Status.HasDriver: true, Presenter: CarPresenter { IsPushed: true, PusherID: var pusher } } && Player.IsCarIDPlayer(pusher);
        if (!isPushed) return false;
        if (now > bump.NextHoot)
        {
            car.Hoot();
            bump.NextHoot = now + HootSeconds;
        }
        bump.PushedFor += Clock.Step;
        bool comesFromBehind = Vector3.Dot(car.Transform.Position - Player.GetPlayerPosition(), car.Transform.Forward) > 0;
        if (bump.PushedFor < PushedSeconds || now < bump.NextEscape || !comesFromBehind || car.Info.Kindred == Kindred.Police) return false;
        bump.NextEscape = now + EscapeSeconds;
        if (!smartCarManager.CanTake(car.Status)) return false;
        car.Status.SaveData(car.Presenter);
        if (moving.FindWay(car.Status, mayTurn: true) == null || !TryHandOver(car)) return false;
        foreach (var (_, person) in car.Status.NPCs) person.AttackedByID(Player.GetPlayerID());
        smartCarManager.SetCarBehaviour(car.ID, CarBehaviourType.CowardCar);
        return true;
    }

    private bool IsOffended(VehicleStatus status)
        => status.Info.Kindred == Kindred.Police || status.NPCs[SitPosition.Driver]?.IsWasAttackedByID(Player.GetPlayerID(), out _) == true;

    private bool IsOnPatrol(VehicleStatus status)
        => status.Info.PreferredBehaviourType == CarBehaviourType.PoliceCar && policeManager.CurrentCriminalStars() == 0;

    /// <summary>
    /// Whether a car that blocks the lane may go: the queue behind it would last for as long as the hero stays. Whoever looks at it, or has only turned his back,
    /// keeps it.
    /// </summary>
    private bool IsCleared(ParkedVehicle car)
    {
        var place = car.Transform.Position;
        bool isMissed = Vector3.Distance(place, Player.GetPlayerPosition()) < ClearedBeyond || Camera.WouldMiss(car.Info, place, car.Transform.Rotation);
        return MayVanish(car, !isMissed) && ForcedRemoveObjectByID(car.ID);
    }

    private sealed record Bump(ParkedVehicle Car, float MaxBumpWaitingTime)
    {
        public double LastMoved { get; set; }

        /// <summary>Seconds for which the hero has pushed it, and when its driver tries again to get away and hoots at him again.</summary>
        public float PushedFor { get; set; }
        public double NextEscape { get; set; }
        public double NextHoot { get; set; }

        /// <summary>Where it was when it was last looked at.</summary>
        public Vector3 Place { get; set; } = Car.Transform.Position;
    }
}
