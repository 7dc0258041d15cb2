using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Boats.</summary>
[Singleton]
public sealed class ShipFamily : VehicleFamily<ShipPreset>
{
    [Inject] private IWaterManager waterManager = null!;

    protected override string File => VehicleKind.Floating;

    protected override void Build(SceneObject model, VehicleInfo info, ShipPreset preset)
    {
        var kit = new ModelKit(model, info, preset);
        var size = info.VehicleDimensions;
        kit.AddTo(new ShipVehicleParent(preset, new(kit, size), new(waterManager, model, size), waterManager));
    }
}
