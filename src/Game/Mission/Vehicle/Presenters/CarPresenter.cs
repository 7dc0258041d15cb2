using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Presenters;

/// <summary>The presenter of a wheeled vehicle. Its kinds differ in who moves it.</summary>
public abstract class CarPresenter : VehiclePresenter, IShowsGuides
{
    /// <summary>Impulse of a step in newton seconds from which on another vehicle pushes it, and the seconds after which it has stopped doing so.</summary>
    private const float LeastPush = 20, PushSeconds = 0.2f;

    /// <summary>The same for a two-wheeler on its stand, which a cyclist has to be able to move.</summary>
    private const float LeastPushOnStand = 1;

    /// <summary>Seconds for which a driver stands his ground against that.</summary>
    private const float StubbornSeconds = 0.3f;

    private CarInfo info = null!;
    private double pushedSince, pushedAt = double.NegativeInfinity;

    /// <summary>Whether another vehicle pushes against it.</summary>
    public bool IsPushed => Clock.Now - pushedAt < PushSeconds;

    /// <summary>Id of the vehicle that does so, or did last.</summary>
    public int PusherID { get; private set; } = RuntimeIDUtils.UndefinedID;

    /// <summary>Whether it has done so for long enough that a car of the traffic leaves its lane to be pushed.</summary>
    public bool YieldsToPush => IsPushed && Clock.Now - pushedSince > StubbornSeconds;

    private bool IsOnStand => info.Kind.IsRidden && this is DummyPhysicsCarPresenter;

    public CarModelHelper Car => (CarModelHelper)Model;
    public CarVehicleParent Vehicle => Car.Vehicle;

    public override void Setup(VehicleDepot owner, VehicleModelHelper lent, VehicleStatus status)
    {
        if (lent is not CarModelHelper car) throw new ArgumentException("Presenter not compatible for this VehicleModel", nameof(lent));
        base.Setup(owner, lent, status);
        car.FallenBody?.IsActive = false;
        info = (CarInfo)status.Info;
        SetEnableBeaconLight(status is CarStatus { BeaconLightEnable: true });
    }

    /// <summary>
    /// Draws what a driver in traffic watches, the size of the record, the point about which it steers, and its reach for way points.
    /// </summary>
    public void ShowGuides(IGuides guides)
    {
        const uint blue = 0x3050FF, yellow = 0xFFE030, cyan = 0x30E0FF, red = 0xFF3030, white = 0xFFFFFF, magenta = 0xFF40FF;
        Show(info.FullStopForwardSensor, blue);
        Show(info.FullStopLeftSensor, yellow);
        Show(info.FullStopRightSensor, cyan);
        Show(info.DecelerationForwardSensor, red);
        guides.Box(Vector3.UnitY * (info.VehicleDimensions.Y / 2), info.VehicleDimensions, white);
        guides.Sphere(Vector3.UnitZ * -info.RearOffset, 0.5f, magenta);
        guides.Sphere(Vector3.Zero, info.CheckPointDetectionRadius, magenta);

        void Show(SensorBox box, uint colour) => guides.Box(box.Offset, box.HalfExtends * 2, colour);
    }

    protected override void OnContactStay(in Contact contact)
    {
        base.OnContactStay(contact);
        if (contact.Impulse.Length() < (IsOnStand ? LeastPushOnStand : LeastPush)) return;
        if (contact.OtherBody?.Object.Find<VehiclePresenter>() is not { } other) return;
        if (!IsPushed) pushedSince = Clock.Now;
        (pushedAt, PusherID) = (Clock.Now, other.ID);
    }
}

/// <summary>The presenter of a car without physics, as in traffic.</summary>
public sealed class SimpleCarPresenter : CarPresenter
{
    public static Template Template { get; } = TemplateOf<SimpleCarPresenter>(isKinematic: true);
}

/// <summary>The presenter of a car without a driver, which stands, rolls or is thrown about.</summary>
public sealed class DummyPhysicsCarPresenter : CarPresenter
{
    public static Template Template { get; } = TemplateOf<DummyPhysicsCarPresenter>();
}

/// <summary>The presenter of a car with a driver.</summary>
public sealed class ComplexCarPresenter : CarPresenter
{
    public static Template Template { get; } = TemplateOf<ComplexCarPresenter>();
}
