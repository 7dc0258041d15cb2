using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Weapon.Shots;
using Halyard.Game.Mission.World.Shadows;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Builds the models of cars and two-wheelers from the named parts of their files.</summary>
public static class CarModels
{
    /// <summary>Degrees by which a steering column rises toward the driver, and by which the wheel on it turns at full lock.</summary>
    private const float ColumnRake = 20, WheelLock = 75;

    private static readonly string[] CarWheels = ["WheelFL", "WheelFR", "WheelRL", "WheelRR"], BikeWheels = ["WheelF", "WheelR"];

    public static string[] WheelsOf(bool isRidden) => isRidden ? BikeWheels : CarWheels;

    public static void Build(SceneObject model, CarInfo info, CarPreset preset)
    {
        var renderer = model.Add(new ModelRenderer { Model = model.World.Models.Get(info.Model) });
        var parts = model.Add(new ModelParts());
        bool isRidden = info.Kind.IsRidden;
        var material = new SurfaceMaterial(preset.HullFriction);
        List<Collider> hull = [.. preset.Hull.Select(box => AddBox(model, box.Centre, box.Size, material))];
        VehicleSit[] seats = [Seat(model, parts, isOnRight: false, isRidden), Seat(model, parts, isOnRight: true, isRidden)];
        Collider[] riders = isRidden ? [AddBox(seats[0].DamageCheckSitPosition.Object, new(0, 0.35f, 0.1f), new(0.4f, 0.7f, 0.45f), material)] : [];
        var fallen = isRidden ? model.AddChild("FallenBody") : null;
        var size = info.VehicleDimensions;
        if (fallen != null) hull.Add(AddBox(fallen, new(0, 0.3f, 0), new(0.1f, 0.6f, size.Z * 0.85f), SurfaceMaterial.Default));
        model.Add(new CarModelHelper
        {
            Renderer = renderer,
            Seats = seats,
            AllColliders = [.. hull, .. riders],
            DropRagdollColliders = riders,
            FallenBody = fallen,
            DamageParticlePoint = parts.Get("Engine").Transform,
            BeaconLights = parts.Has("BeaconL") ? new(renderer, parts) : null,
            Lights = new(renderer, parts),
            ShadowSettings = new(Vector3.Zero, new(size.X * 1.35f, size.Z * 1.2f, 1), 0.5f, isRidden ? ShadowPrototype.Bike0 : ShadowPrototype.Car0),
            VehicleParent = Controller(model.Transform, parts, preset, isRidden),
        });
    }

    private static BoxCollider AddBox(SceneObject to, Vector3 centre, Vector3 size, SurfaceMaterial material)
    {
        if (to.Find<Hittable>() == null) to.Add(new Hittable());
        return to.Add(new BoxCollider { Centre = centre, Size = size, Material = material, Substance = Substance.Metal });
    }

    private static CarVehicleParent Controller(Transform root, ModelParts parts, CarPreset preset, bool isRidden)
    {
        var steering = parts.Get("Steering").Transform;
        WheelMount[] wheels = [.. WheelsOf(isRidden).Select(name => parts.Get(name).Transform)
            .Select(wheel => new WheelMount(Rounded(root.ToLocal(wheel.Position)), wheel, IsOnFork: wheel.Object.Parent == steering.Object))];
        var bar = isRidden
            ? new RotationPart(steering, -wheels[0].Visual!.LocalPosition, preset.Front.SteerRangeMax * 0.7f)
            : new RotationPart(steering, Vector3.Transform(-Vector3.UnitZ, Rotations.Euler(ColumnRake, 0, 0)), WheelLock);
        var vehicle = new CarVehicleParent(preset, wheels, bar);
        if (parts.Has("Crank")) vehicle.AddPedals(parts.Get("Crank").Transform, [parts.Get("PedalL").Transform, parts.Get("PedalR").Transform]);
        return vehicle;
    }

    /// <summary>To millimetres, so that the wheels of an axle are exactly abreast wherever the model was built.</summary>
    private static Vector3 Rounded(Vector3 place) => Vector3.Round(place * 1000) / 1000;

    private static VehicleSit Seat(SceneObject model, ModelParts parts, bool isOnRight, bool isRidden)
    {
        string side = isOnRight ? "R" : "L";
        var seat = parts.Get(isRidden && !isOnRight ? "SeatF" : "Seat" + side);
        var target = model.AddChild("Occupant" + side);
        target.Transform.LocalPosition = seat.Transform.LocalPosition + Vector3.UnitY * (isRidden ? 0.8f : 0.3f);
        return new()
        {
            SitPosition = seat.Transform,
            OpenPosition = parts.Get("Stand" + side).Transform,
            DoorJoint = Find("DoorF" + side),
            DamageCheckSitPosition = target.Transform,
            IsOnRight = isOnRight,
            HumanoidIKFollowTargets = isOnRight ? null : new()
            {
                LeftHand = Find("HandL"), RightHand = Find("HandR"), LeftFoot = Heel("FootL"), RightFoot = Heel("FootR"),
            },
        };

        Transform? Find(string name) => parts.Has(name) ? parts.Get(name).Transform : null;

        // A peg carries the ball of the foot, and a foot is led by the sole below its ankle.
        Transform? Heel(string name)
        {
            var heel = Find(name)?.Object.AddChild("Heel").Transform;
            heel?.LocalPosition = new(0, 0.03f, -0.12f);
            return heel;
        }
    }
}
