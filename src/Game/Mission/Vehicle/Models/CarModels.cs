using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Builds the models of wheeled and roaming vehicles and of planes from the named parts of their files.</summary>
public static class CarModels
{
    /// <summary>Angles in degrees by which a steering column rises toward the driver, and by which the wheel on it turns at full lock.</summary>
    private const float ColumnRake = 20, WheelLock = 75;

    /// <summary>The axis about which a steering wheel turns to the right.</summary>
    public static readonly Vector3 ColumnAxis = Vector3.Transform(-Vector3.UnitZ, Rotations.Euler(ColumnRake, 0, 0));

    private static readonly string[] CarWheels = ["WheelFL", "WheelFR", "WheelRL", "WheelRR"], BikeWheels = ["WheelF", "WheelR"],
        PlaneWheels = ["WheelF", "WheelL", "WheelR"];

    public static string[] WheelsOf(bool isRidden) => isRidden ? BikeWheels : CarWheels;

    public static void Build(SceneObject model, CarInfo info, CarPreset preset)
    {
        var kit = new ModelKit(model, info, preset);
        bool isRidden = info.Kind.IsRidden;
        var seats = kit.Seats();
        Collider[] riders = isRidden ? [kit.AddBox(seats[0].DamageCheckSitPosition.Object, new(0, 0.35f, 0.1f), new(0.4f, 0.7f, 0.45f))] : [];
        var fallen = isRidden ? model.AddChild("FallenBody") : null;
        Collider[] lying = fallen == null ? []
            : [kit.AddBox(fallen, new(0, 0.3f, 0), new(0.1f, 0.6f, info.VehicleDimensions.Z * 0.85f), SurfaceMaterial.Default)];
        model.Add(new CarModelHelper
        {
            Renderer = kit.Renderer,
            Seats = seats,
            AllColliders = [.. kit.Hull, .. lying, .. riders],
            DropRagdollColliders = riders,
            FallenBody = fallen,
            DamageParticlePoint = kit.DamageParticlePoint,
            BeaconLights = kit.BeaconLights,
            Turrets = kit.Guns(),
            Lights = new(kit.Renderer, kit.Parts),
            ShadowSettings = kit.ShadowSettings,
            VehicleParent = Controller(model.Transform, kit, preset, info),
        });
    }

    private static CarVehicleParent Controller(Transform root, ModelKit kit, CarPreset preset, VehicleInfo info)
    {
        bool isRidden = info.Kind.IsRidden;
        if (kit.Find("Shell") != null) return new BallVehicleParent(preset, new(root, kit));
        if (kit.Find("ThighL") != null)
            return new MechVehicleParent(preset, new(kit.Parts), [kit.Parts.Get("JetL").Transform, kit.Parts.Get("JetR").Transform]);
        if (kit.Find("Tail") != null)
        {
            var submarine = new CarVehicleParent(preset, []);
            submarine.Engine = new SubmarineMotor(submarine, new(kit));
            return submarine;
        }
        bool isTracked = kit.Find("TrackL") != null, isPlane = kit.Find("GearF") != null;
        var steering = kit.Find("Steering");
        WheelMount[] wheels = [.. (isTracked ? RoadWheels(kit) : isPlane ? PlaneWheels : WheelsOf(isRidden)).Select(name => kit.Parts.Get(name).Transform)
            .Select(wheel => new WheelMount(Rounded(root.ToLocal(wheel.Position)), wheel, wheel.Object.Parent == steering?.Object, isTracked))];
        if (isPlane) return new AircraftVehicleParent(preset, wheels, new(kit, preset.Flight));
        var bar = steering == null ? null
            : isRidden ? new RotationPart(steering, -wheels[0].Visual!.LocalPosition, preset.Front.SteerRangeMax * 0.7f)
            : new RotationPart(steering, ColumnAxis, WheelLock);
        var vehicle = new CarVehicleParent(preset, wheels, bar) { Tracks = isTracked ? new(kit) : null };
        if (info.Prototype == VehiclePrototype.Car) vehicle.Flotation = new(vehicle, info.VehicleDimensions);
        if (kit.Find("Crank") is { } crank) vehicle.AddPedals(crank, [kit.Parts.Get("PedalL").Transform, kit.Parts.Get("PedalR").Transform]);
        return vehicle;
    }

    /// <summary>The wheels that run in the belts, from the front to the back.</summary>
    private static IEnumerable<string> RoadWheels(ModelKit kit)
        => Enumerable.Range(0, 16).SelectMany(number => new[] { $"WheelL{number}", $"WheelR{number}" }).Where(kit.Parts.Has);

    /// <summary>Rounds to millimetres, so that the wheels of an axle are exactly abreast wherever the model was built.</summary>
    private static Vector3 Rounded(Vector3 place) => Vector3.Round(place * 1000) / 1000;
}
