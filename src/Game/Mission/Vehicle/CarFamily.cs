/*
 * Supplies the vehicle base class with what differs for wheeled vehicles: one template parked,
 * another driven, the file key and the model builder.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Cars, motorbikes and bicycles.</summary>
[Singleton]
public sealed class CarFamily : VehicleFamily<CarPreset>
{
    public override Template Parked => DummyPhysicsCarPresenter.Template;
    public override Template Driven => ComplexCarPresenter.Template;

    protected override string File => VehicleKind.Wheels;

    /// <summary>
    /// The cast throws for an info of another type, so this family may only be given CarInfo.
    /// </summary>
    protected override void Build(SceneObject model, VehicleInfo info, CarPreset preset) => CarModels.Build(model, (CarInfo)info, preset);
}
