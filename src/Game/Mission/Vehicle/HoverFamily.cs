using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Helicopters and submarines.</summary>
[Singleton]
public sealed class HoverFamily : VehicleFamily<HelicopterPreset>
{
    protected override string File => VehicleKind.Hovering;

    protected override void Build(SceneObject model, VehicleInfo info, HelicopterPreset preset) => HoverModels.Build(model, info, preset);
}
