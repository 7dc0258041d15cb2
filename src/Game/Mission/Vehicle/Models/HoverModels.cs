/*
 * Assembles a hovering vehicle by adding one VehicleModelHelper to its scene object, filled from a
 * ModelKit, with a controller that gets the rotors and the stick.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Builds the models of helicopters and submarines.</summary>
public static class HoverModels
{
    public static void Build(SceneObject model, VehicleInfo info, HelicopterPreset preset)
    {
        var kit = new ModelKit(model, info, preset);
        // Names that the model lacks are skipped, so one list serves differing models. The last
        // number multiplies the rate given to Show: at 300 degrees a second the tail rotor turns
        // at 900.
        var rotors = new Rotors(kit, ("Rotor", Vector3.UnitY, 1), ("TailRotor", Vector3.UnitX, 3), ("Propeller", Vector3.UnitZ, 1));
        model.Add(new VehicleModelHelper
        {
            Renderer = kit.Renderer,
            Seats = kit.Seats(),
            AllColliders = kit.Hull,
            DamageParticlePoint = kit.DamageParticlePoint,
            BeaconLights = kit.BeaconLights,
            Turrets = kit.Guns(),
            ShadowSettings = kit.ShadowSettings,
            VehicleParent = new HelicopterVehicleParent(preset, rotors, kit.Find("Stick")),
        });
    }
}
