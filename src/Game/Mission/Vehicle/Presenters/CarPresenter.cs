using Halyard.Engine.Objects;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Presenters;

/// <summary>Shows a vehicle on wheels. Its kinds differ in who moves it.</summary>
public abstract class CarPresenter : VehiclePresenter
{
    private bool isLit;

    public CarModelHelper Car => (CarModelHelper)Model;
    public CarVehicleParent Vehicle => Car.Vehicle;

    public override void Setup(VehicleDepot owner, VehicleModelHelper lent, VehicleStatus status)
    {
        if (lent is not CarModelHelper car) throw new ArgumentException("Presenter not compatible for this VehicleModel", nameof(lent));
        base.Setup(owner, lent, status);
        car.FallenBody?.IsActive = false;
        isLit = false;
        SetEnableBeaconLight(status is CarStatus { BeaconLightEnable: true });
    }

    public void SwitchLights(bool isOn)
    {
        isLit = isOn;
        Car.Lights.Switch(isLit, Car.BeaconLights is { IsOn: true });
    }

    public void SetEnableBeaconLight(bool enable)
    {
        Car.BeaconLights?.Switch(enable);
        SwitchLights(isLit);
    }
}

/// <summary>A car that is put from place to place, as in traffic.</summary>
public sealed class SimpleCarPresenter : CarPresenter
{
    public static Template Template { get; } = TemplateOf<SimpleCarPresenter>(isKinematic: true);
}

/// <summary>A car that stands, rolls or is thrown about with nobody at the wheel.</summary>
public sealed class DummyPhysicsCarPresenter : CarPresenter
{
    public static Template Template { get; } = TemplateOf<DummyPhysicsCarPresenter>();
}

/// <summary>A car that somebody drives.</summary>
public sealed class ComplexCarPresenter : CarPresenter
{
    public static Template Template { get; } = TemplateOf<ComplexCarPresenter>();
}
