using Halyard.Engine.Content;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Cars, motorbikes and bicycles.</summary>
[Singleton]
public sealed class CarFamily : Component, IVehicleFamily
{
    public Template Parked => DummyPhysicsCarPresenter.Template;
    public Template Driven => ComplexCarPresenter.Template;

    private CarPresets Presets => field ??= Load();

    public bool Serves(VehicleInfo info) => info is CarInfo { Model: not "" } car && Presets.Find(car.Handling) != null;

    public VehicleStatus NewStatus(int id, VehicleInfo info) => new CarStatus { VehicleID = id, Info = info };

    public void BuildModel(SceneObject model, VehicleInfo info) => CarModels.Build(model, (CarInfo)info, Presets.Find(((CarInfo)info).Handling)!);

    private CarPresets Load()
    {
        var faults = new Faults($"content/{CarPresets.File}");
        var presets = CarPresets.Load(World.Content, faults);
        foreach (string fault in faults.All) World.Log.Error(fault);
        return presets;
    }
}
