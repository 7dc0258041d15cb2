using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Activity.Delivery;

/// <summary>The object of a falling vehicle.</summary>
public sealed class DeliveryVehiclePresenter : VehiclePresenter;

/// <summary>
/// Drops ordered vehicles near the hero, in a crate on parachutes. From the first contact on, the holder of its kind owns the vehicle, and this
/// manager only marks it for him.
/// </summary>
[Singleton]
public sealed class VehicleDeliveryManager : Component, IVehicleDeliveryManager, ICollisionEnterManager, IPostResolved
{
    /// <summary>Horizontal distance in metres beyond which he may order one anew that he has left, and beyond which one that others drive is removed.</summary>
    private const float RemoveDistance = 200;

    /// <summary>Height in metres from which it is dropped.</summary>
    private const float DropDeliveryHeightOffset = 20;

    /// <summary>Speed in metres a second on the parachutes, and after the crate has absorbed the impact.</summary>
    private const float FallSpeed = 8, SoftSpeed = 2;

    private const float EffectDimensionsMultiplier = 1.3f, BoxDimensionsMultiplier = 1.2f;

    /// <summary>Depth in metres of the crate below the wheels.</summary>
    private const float BoxDepth = 0.1f;

    /// <summary>Metres between the road points of two deliveries.</summary>
    private const float DistanceApart = 10;

    /// <summary>Number of those that he has not driven yet.</summary>
    private const int DeliveredVehiclesCount = 2;

    private static readonly Template FallingPresenter = VehiclePresenter.TemplateOf<DeliveryVehiclePresenter>();

    /// <summary>Delivered vehicles in the order in which they were ordered.</summary>
    private readonly List<DeliveredVehicle> vehicleContainers = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private VehicleDepot depot = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IVehiclePaints vehiclePaints = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private INPCManager npcManager = null!;

    private DropPlaces places = null!;
    private QuestLocationType locationType = QuestLocationType.Tutorial;
    private bool isVehicleInWater;

    public void PostResolved()
    {
        World.Preload.Models([VehicleDeliveryBox.CrateModel, VehicleDeliveryBox.ParachuteModel]);
        places = context.InjectDependenciesTo<DropPlaces>();
        loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
        {
            if (loaded.SceneContainer.SceneType == SceneType.Location) locationType = loaded.SceneContainer.QuestType;
        }, EventContextType.Scene);
    }

    public bool IsCanOrderVehicle(string vehicleName)
        => locationType == QuestLocationType.Main && depot.CanMake(Record(vehicleName))
            && (isVehicleInWater || FindByName(vehicleName) is not { } delivered || IsFarAway(delivered));

    public float? DistanceTo(string vehicleName)
        => FindByName(vehicleName) is { } delivered && FindPlace(delivered) is var (place, _) ? (place - playerManager.GetPlayerPosition()).Flat().Length() : null;

    public bool OrderVehicle(string vehicleName)
    {
        var info = Record(vehicleName);
        if (FindByName(vehicleName) is { } left && IsFarAway(left)) Delete(left);
        RemoveOlder();
        if (FindDrop(info, vehicleContainers.Exists(other => other is { IsLanded: false, HeldRoadPoint: null })) is not { } place) return false;
        var status = depot.Create(info, place.Point.Position + Vector3.UnitY * DropDeliveryHeightOffset, place.Point.Rotation, vehiclePaints.PaletteFor(info));
        var falling = new VehicleContainer(depot, status, FallingPresenter);
        (falling.Body.Drag, falling.Body.Freeze) = (-World.Physics.Gravity.Y / FallSpeed, Freeze.Rotation);
        var delivered = new DeliveredVehicle(status, place.Held) { Falling = falling };
        Pack(delivered, falling);
        vehicleContainers.Add(delivered);
        isVehicleInWater = false;
        return true;
    }

    public bool IsDeliveryPointInWater(string vehicleName) => FindDrop(Record(vehicleName), isOtherSide: false) == null;

    public bool IsDeliveredVehicle(int id) => Find(id) != null;

    public bool IsDriving(string vehicleName) => FindByName(vehicleName) is { } delivered && playerManager.IsCarIDPlayer(delivered.ID);

    public void TakeBack(string vehicleName)
    {
        if (FindByName(vehicleName) is { } delivered) Delete(delivered);
    }

    public bool IsRemoveByDistance(Vector3 position) => (position - playerManager.GetPlayerPosition()).Flat().Length() > RemoveDistance;

    public void RemoveVehicleFromWater() => isVehicleInWater = true;

    // As the owner of what is still falling.

    public bool IsContainsParentId(int id) => Find(id) is { IsLanded: false };

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        foreach (var delivered in vehicleContainers)
            if (delivered.Falling is { } falling && Vector3.Distance(falling.Transform.Position, center) <= radius) withIDs.Add(delivered.ID);
    }

    public Vector3 GetInstancePosition(int id) => Find(id)?.Falling?.Transform.Position ?? new(float.PositiveInfinity);

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (otherID == ownerID || Find(ownerID) is not { Falling: { } falling } delivered) return;
        EndLanding(delivered, falling);
        if (pedestrianManager.RemovePedestrianControl(otherID, out var model) is not { } struck) return;
        npcManager.TakeControlAboveBystander(model!, struck);
        npcManager.DropNPCToRagdoll(otherID, OrderExecute.Delay, Vector3.Zero, ownerID);
    }

    protected override void OnStep()
    {
        for (int i = vehicleContainers.Count - 1; i >= 0; i--)
        {
            var delivered = vehicleContainers[i];
            // The wheels hang below the hull that would touch the ground.
            if (delivered.Falling is { } falling && places.FindGroundBelow(falling, Clock.Delta) is { } ground)
            {
                falling.Transform.Position = ground;
                EndLanding(delivered, falling);
            }
            if (FindPlace(delivered) is not var (position, rotation))
            {
                if (playerManager.IsCarIDPlayer(delivered.ID)) delivered.HaveBeenUsed = true;
                else Delete(delivered);
                continue;
            }
            mapManager.SetMapIcon(delivered.ID, MapIconType.DeliveredVehicle, position, rotation);
            if (!delivered.HaveBeenUsed)
                targetMarkManager.SetTarget(TargetMarkType.DeliveredVehicle, delivered.ID, position,
                    Vector3.UnitY * (delivered.Status.Info.VehicleDimensions.Y + 0.5f));
        }
    }

    private VehicleInfo Record(string vehicleName) => depot.Database.GetInfo<VehicleInfo>(vehicleName);

    private DeliveredVehicle? Find(int id)
    {
        foreach (var delivered in vehicleContainers)
            if (delivered.ID == id) return delivered;
        return null;
    }

    private DeliveredVehicle? FindByName(string name) => vehicleContainers.Find(delivered => delivered.Status.Info.GetName() == name);

    /// <summary>Finds a drop position; none for a prisoner, who could not get at it and is released far from there.</summary>
    private (Standpoint Point, RoadPoint? Held)? FindDrop(VehicleInfo info, bool isOtherSide)
        => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive ? places.Find(info, IsHeld, isOtherSide) : null;

    /// <summary>Whether one waits so far from him that he may have it brought to him once more.</summary>
    private bool IsFarAway(DeliveredVehicle delivered) => FindPlace(delivered) is var (place, _) && IsRemoveByDistance(place);

    /// <summary>Whether another delivery has a road point, or one so near that it would be closed in.</summary>
    private bool IsHeld(RoadPoint point)
        => vehicleContainers.Exists(delivered => delivered.HeldRoadPoint is { } held && Vector3.Distance(held.Point, point.Point) < DistanceApart);

    /// <summary>Finds the present position of a delivered vehicle; null once it is gone or the hero alone has it.</summary>
    private (Vector3, Quaternion)? FindPlace(DeliveredVehicle delivered)
    {
        if (delivered.Falling is { Transform: var place }) return (place.Position, place.Rotation);
        return depot.Dialer.Dial<IVehicleManager>(delivered.ID).GetVehiclePositionAndRotation(delivered.ID, out var position, out var rotation)
            ? (position, rotation) : null;
    }

    private void Pack(DeliveredVehicle delivered, VehicleContainer falling)
    {
        var size = falling.Info.VehicleDimensions;
        var shield = size * EffectDimensionsMultiplier;
        delivered.Shield.Set("Other/BoxShield", falling.Transform, Vector3.UnitY * (shield.Y / 2 - BoxDepth), shield);
        depot.Effects.PlayEffect(delivered.Shield);
        var box = delivered.BoxInstance = poolManager.GetFromPool<VehicleDeliveryBox>(VehicleDeliveryBox.Template);
        box.Object.SetParent(falling.Transform.Object, keepWorldPose: false);
        (box.Transform.LocalPosition, box.Transform.LocalRotation) = (Vector3.UnitY * -BoxDepth, Quaternion.Identity);
        box.Init(size * BoxDimensionsMultiplier);
    }

    private void EndLanding(DeliveredVehicle delivered, VehicleContainer falling)
    {
        var place = falling.Transform.Position;
        depot.Effects.StopEffect(delivered.Shield);
        if (delivered.BoxInstance is { } box)
        {
            box.Object.SetParent(null);
            // Its fallen sides lie on the ground, not in it.
            box.Transform.Position = place + Vector3.UnitY * 0.06f;
            box.Open(() => PutAway(delivered));
        }
        delivered.Falling = null;
        falling.Body.Velocity = falling.Body.Velocity.ClampLength(SoftSpeed);
        depot.Park(falling.PutAway());
        var dust = new SizedExplosionParameters("Explosion/Dust");
        dust.Set(place + Vector3.UnitY * 0.3f, falling.Info.VehicleDimensions.Z * 0.7f);
        depot.Effects.PlayEffect(dust);
        depot.Sounds.Play("Environment/LootableCrate", place, 0);
    }

    private void PutAway(DeliveredVehicle delivered)
    {
        poolManager.ReturnToPool(delivered.BoxInstance);
        delivered.BoxInstance = null;
    }

    /// <summary>Removes the oldest if there are too many, but never the one that he sits in.</summary>
    private void RemoveOlder()
    {
        for (int i = vehicleContainers.Count - 1; i >= 0; i--)
        {
            if (playerManager.IsCarIDPlayer(vehicleContainers[i].ID)) continue;
            Delete(vehicleContainers[i]);
            if (vehicleContainers.Count < DeliveredVehiclesCount) return;
        }
    }

    private void Delete(DeliveredVehicle delivered)
    {
        vehicleContainers.Remove(delivered);
        if (delivered.Falling is { } falling)
        {
            depot.Effects.StopEffect(delivered.Shield);
            PutAway(delivered);
            falling.PutAway();
        }
        else depot.Dialer.Dial<IVehicleManager>(delivered.ID).RemoveVehicleControl(delivered.ID);
    }
}
