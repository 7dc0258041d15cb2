/*
 * Builds hovering vehicles for the base family: the named parts of a model are gathered in a kit,
 * turned into rotors and given to a controller, which the kit adds to the model.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Helicopters and submarines.</summary>
[Singleton]
public sealed class HoverFamily : VehicleFamily<HelicopterPreset>
{
    protected override string File => VehicleKind.Hovering;

    protected override void Build(SceneObject model, VehicleInfo info, HelicopterPreset preset)
    {
        var kit = new ModelKit(model, info, preset);
        var rotors = new Rotors(kit, ("Rotor", Vector3.UnitY, 1), ("TailRotor", Vector3.UnitX, 3));
        // Without a Tail part the controller gets null as its last argument.
        kit.AddTo(new HelicopterVehicleParent(preset, rotors, kit.Find("Stick"), kit.Find("Tail") == null ? null : new(kit)));
    }
}
