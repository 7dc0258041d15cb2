using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Turrets;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>A vehicle's model file with the builders of parts that all kinds share.</summary>
public sealed class ModelKit
{
    /// <summary>Rate of a tower, in degrees a second: one that is slower than the player's mouse feels broken.</summary>
    private const float TowerRate = 110, BarrelRate = 70;

    /// <summary>Height in metres from which a car is a box on wheels, and so is its shadow.</summary>
    private const float BoxyHeight = 1.9f;

    private static readonly string[] MuzzleNames = ["Muzzle", "MuzzleL", "MuzzleR"];

    private readonly SceneObject model;
    private readonly VehicleInfo info;
    private readonly SurfaceMaterial material;

    public ModelKit(SceneObject model, VehicleInfo info, VehiclePreset preset)
    {
        (this.model, this.info, material) = (model, info, new(preset.HullFriction, preset.HullBounce));
        var size = info.VehicleDimensions;
        Renderer = model.Add(new ModelRenderer { Model = model.World.Models.Get(info.Model), GivesWay = true, IsHull = true });
        Parts = model.Add(new ModelParts());
        // Legs hide nobody who stands between or beside them.
        float bottom = Find("ThighL") is { } thigh ? model.Transform.ToLocal(thigh.Position).Y : 0;
        Renderer.Hull = new(new(-size.X / 2, bottom, -size.Z / 2), new(size.X / 2, size.Y, size.Z / 2));
        if (info.Prototype == VehiclePrototype.Heli)
            Renderer.SolidParts = [.. preset.Hull.Select(box => new Box(box.Centre - box.Size / 2, box.Centre + box.Size / 2))];
        Hull = [.. preset.Hull.Select(AddHull)];
        DamageParticlePoint = Parts.Get("Engine").Transform;
        BeaconLights = Parts.Has("BeaconL") ? new(Renderer, Parts, info.BeaconFrequency) : null;
    }

    public ModelRenderer Renderer { get; }
    public ModelParts Parts { get; }
    public Collider[] Hull { get; }
    public Transform DamageParticlePoint { get; }
    public BeaconLights? BeaconLights { get; }

    public FakeShadowSettings ShadowSettings
        => new(Vector3.Zero, new(info.VehicleDimensions.X * 1.5f, info.VehicleDimensions.Z * 1.2f, 1), 0.6f, Shadow);

    private ShadowPrototype Shadow => info.Prototype switch
    {
        VehiclePrototype.Moto => ShadowPrototype.Bike0,
        VehiclePrototype.Bicycle => ShadowPrototype.Bike1,
        VehiclePrototype.Tank => ShadowPrototype.Tank,
        VehiclePrototype.Heli or VehiclePrototype.Aircraft => ShadowPrototype.Air,
        VehiclePrototype.Ball or VehiclePrototype.Mech => ShadowPrototype.Player,
        _ => info.VehicleDimensions.Y < BoxyHeight ? ShadowPrototype.Car0 : ShadowPrototype.Car1,
    };

    /// <summary>The part that turns with its guns, and often with whoever sits in it.</summary>
    private Transform? Tower => Find("Turret") ?? Find("Torso");

    /// <summary>Finds a part of the model. None where it has no such part.</summary>
    public Transform? Find(string name) => Parts.Has(name) ? Parts.Get(name).Transform : null;

    /// <param name="surface">Else that of the hull.</param>
    public BoxCollider AddBox(SceneObject to, Vector3 centre, Vector3 size, SurfaceMaterial? surface = null)
        => AddBox(to, new HullBox { Centre = centre, Size = size }, surface ?? material);

    /// <summary>Ends the model of a vehicle that has nothing of its own but a controller.</summary>
    public void AddTo(VehicleParent controller) => model.Add(new VehicleModelHelper
    {
        Renderer = Renderer, Seats = Seats(), AllColliders = Hull, DamageParticlePoint = DamageParticlePoint, BeaconLights = BeaconLights,
        Lights = new(Renderer, Parts, isOverhead: info.Kind.Handling == VehicleKind.Hovering), Turrets = Guns(),
        ShadowSettings = ShadowSettings, VehicleParent = controller,
    });

    /// <summary>Makes the seats: the driver's, and the passenger's where there is one.</summary>
    public VehicleSit[] Seats()
        => Parts.Has("SeatR") ? [Seat(isOnRight: false), Seat(isOnRight: true)] : [Seat(isOnRight: false)];

    /// <summary>
    /// Makes the guns. The first muzzle belongs to the main gun and the others to the second. A barrel goes up and down, in a tower if there is one.
    /// </summary>
    public TurretParts Guns()
    {
        var muzzles = MuzzleNames.Select(Find).OfType<Transform>().ToArray();
        if (muzzles.Length == 0 || !info.MainGunAvailable) return TurretParts.None;
        if (Find("GunL") is { } left && Find("GunR") is { } right)
            return new(Arm(TurretSlot.MainGun, Tower, left, muzzles[0]), Arm(TurretSlot.SecondGun, null, right, muzzles[1]));
        bool isShared = !info.SecondGunAvailable && Find("Barrel") == null;
        Transform[] main = isShared ? muzzles : muzzles[..1], second = info.SecondGunAvailable ? muzzles[1..] : [];
        Turret gun = Find("Barrel") is { } barrel ? Arm(TurretSlot.MainGun, Tower, barrel, main) : new SimpleTurret(TurretSlot.MainGun, main);
        return second.Length == 0 ? new(gun) : new(gun, new SimpleTurret(TurretSlot.SecondGun, second));
    }

    private TowerTurret Arm(TurretSlot slot, Transform? tower, Transform barrel, params Transform[] muzzles)
        => info.HasHeavyTower && tower != null ? new PhysicsTurret(slot, tower, barrel, muzzles) { TurnRate = BarrelRate }
            : new NonPhysicsTurret(slot, tower, barrel, muzzles) { TurnTowerRate = TowerRate, TurnRate = BarrelRate };

    private Collider AddHull(HullBox box)
        => !box.IsRound ? AddBox(model, box, material)
            : AddSolid(model, new SphereCollider { Centre = box.Centre, Radius = box.Size.X / 2, Material = material, Substance = Substance.Metal });

    private static BoxCollider AddBox(SceneObject to, HullBox box, SurfaceMaterial surface)
        => AddSolid(to, new BoxCollider { Centre = box.Centre, Size = box.Size, Bevel = box.Bevel, Material = surface, Substance = Substance.Metal });

    private static T AddSolid<T>(SceneObject to, T collider) where T : Collider
    {
        if (to.Find<Hittable>() == null) to.Add(new Hittable());
        return to.Add(collider);
    }

    private VehicleSit Seat(bool isOnRight)
    {
        bool isRidden = info.Kind.IsRidden;
        string side = isOnRight ? "R" : "L";
        var seat = Parts.Get(isRidden && !isOnRight ? "SeatF" : "Seat" + side);
        var target = model.AddChild("Occupant" + side);
        target.Transform.LocalPosition = model.Transform.ToLocal(seat.Transform.Position) + Vector3.UnitY * (isRidden ? 0.8f : 0.3f);
        return new()
        {
            Vehicle = model.Transform,
            SitPosition = seat.Transform,
            IsInTower = Tower is { } tower && seat.Parent == tower.Object,
            OpenPosition = Parts.Get("Stand" + side).Transform,
            DoorJoint = Find("DoorF" + side),
            DamageCheckSitPosition = target.Transform,
            IsOnRight = isOnRight,
            HumanoidIKFollowTargets = isOnRight ? null : new()
            {
                LeftHand = Find("HandL"), RightHand = Find("HandR"), LeftFoot = isRidden ? Heel("FootL") : null, RightFoot = isRidden ? Heel("FootR") : null,
            },
        };

        // A peg carries the ball of the foot, and a foot is led by the sole below its ankle.
        Transform? Heel(string name)
        {
            var heel = Find(name)?.Object.AddChild("Heel").Transform;
            heel?.LocalPosition = new(0, 0.03f, -0.12f);
            return heel;
        }
    }
}
