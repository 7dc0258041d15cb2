using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>A car on display, without physics.</summary>
public sealed class PodiumVehicle : CarPresenter
{
    public static Template Template { get; } = TemplateOf<PodiumVehicle>(isKinematic: true);
}

/// <summary>Settings of a turntable.</summary>
/// <param name="Angle">Degrees a second.</param>
/// <param name="IsWorldSpace">The axis is the world's, and not the turntable's own.</param>
public readonly record struct RotationSettings(Vector3 RotateAxis, float Angle = 10, bool IsWorldSpace = false);

/// <summary>
/// A showroom's turntable with a car on it, each time in another paint. From afar only a picture of the car turns there. A wrecked car is only replaced
/// when the hero comes back.
/// </summary>
public sealed class PodiumVehicleActivity : PseudoActivity, IPostInject
{
    public const string BaseModel = "city/podium", PlateModel = "city/podium_plate";

    /// <summary>Newton seconds of a contact that is worth a mention, and metres from the ground to the plate.</summary>
    private const float IgnoreCollisionThreshold = 5, PlateHeight = 0.276f, PlateRadius = 3;

    private const string HitSound = "Hit/Car/Light";

    private readonly SimpleDirectedVFXParameters hitVFXParams = new("Hit/Sparks");

    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private VehicleDepot depot = null!;
    [Inject] private IDestroyedVehiclesManager destroyedVehiclesManager = null!;

    private Vector3 podiumAngularVelocity;
    private VehicleContainer? vehicle;
    private VehiclePalette palette;

    /// <summary>The vehicle on display; none for an empty turntable.</summary>
    public Key<VehicleInfo> SpawnVehicleName { get; init; }

    public RotationSettings PodiumSettings { get; init; } = new(Vector3.UnitY);
    public required SceneObjectWithID Podium { get; init; }

    /// <summary>The car while the hero is far away.</summary>
    public required ModelRenderer Picture { get; init; }

    public bool HasCar => vehicle != null;

    public static PodiumVehicleActivity Build(SceneObject stage, Key<VehicleInfo> vehicle, PseudoActivityGroup group)
    {
        var models = stage.World.Models;
        stage.Layer = stage.World.Layers[MissionLayers.Default];
        stage.Add(new ModelRenderer { Model = models.Get(BaseModel) });
        var plate = stage.AddChild("Plate");
        plate.Add(new ModelRenderer { Model = models.Get(PlateModel) });
        // Eight-sided, as two boxes: the edge is low enough to step on from everywhere.
        foreach (float yaw in (ReadOnlySpan<float>)[0, 45])
        {
            var part = plate.AddChild("Floor");
            part.Transform.LocalRotation = Rotations.Yaw(yaw);
            part.Add(new BoxCollider { Centre = Vector3.UnitY * (PlateHeight / 2), Size = new(PlateRadius * 1.85f, PlateHeight, PlateRadius * 1.85f) });
        }
        plate.Add(new Body { IsKinematic = true });
        var car = plate.AddChild("Car");
        car.Transform.LocalPosition = Vector3.UnitY * PlateHeight;
        stage.IsActive = true;
        return stage.Add(new PodiumVehicleActivity
        {
            Podium = plate.Add(new SceneObjectWithID()), Picture = car.Add(new ModelRenderer { IsEnabled = false }), SpawnVehicleName = vehicle, Group = group,
        });
    }

    public void PostInject() => ShowPicture();

    public override float GetQualityConfigWeight() => 1;

    public override bool IsContainsParentId(int id) => id != RuntimeIDUtils.UndefinedID && (id == vehicle?.ID || id == Podium.ID);

    public override Vector3 GetPointVelocity(int id, Vector3 point)
        => IsContainsParentId(id) ? Vector3.Cross(podiumAngularVelocity, point - (id == Podium.ID ? Podium.Transform : vehicle!.Transform).Position)
            : Vector3.Zero;

    public override void Activate()
    {
        Podium.ID = generatorID.GetUniqueID();
        CreateVehicle();
    }

    public override void Deactivate()
    {
        Podium.ID = RuntimeIDUtils.UndefinedID;
        RemoveVehicle();
        ShowPicture();
    }

    public override void Hit(HitParams hit)
    {
        if (vehicle == null || hit.OwnerId != vehicle.ID) return;
        // Below nothing, and not at it, it goes up in the next step.
        vehicle.SetHealth(vehicle.Status.CurrentHealth - hit.Damage);
        if (hit.DamageType == DamageType.Bullet)
        {
            hitVFXParams.Set(hit.HitPos, -hit.HitDir);
            depot.Effects.PlayEffect(hitVFXParams);
        }
        else if (hit.DamageType is DamageType.Blunt or DamageType.Slice) depot.Sounds.Play(HitSound, hit.HitPos, 0);
    }

    /// <summary>Contacts never harm it.</summary>
    public override void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (collision.Impulse.Length() >= IgnoreCollisionThreshold)
            Hit(VehicleUtils.PlainHit(ownerID, otherID, 0, DamageType.Collision, collision.Point, collision.Normal));
    }

    protected override void OnStep()
    {
        var (before, turn) = (Podium.Transform.Rotation, Rotations.About(PodiumSettings.RotateAxis, PodiumSettings.Angle * Clock.Delta));
        var after = PodiumSettings.IsWorldSpace ? turn * before : before * turn;
        Podium.Transform.Rotation = after;
        podiumAngularVelocity = Vector3.Transform(PodiumSettings.RotateAxis, PodiumSettings.IsWorldSpace ? Quaternion.Identity : after).Unit()
            * (float.DegreesToRadians(PodiumSettings.Angle));
        if (vehicle == null) return;
        vehicle.Transform.Rotation = after;
        if (vehicle.Status.CurrentHealth < 0 && RemoveVehicle() is { } wrecked) destroyedVehiclesManager.DestroyVehicle(wrecked);
    }

    private void CreateVehicle()
    {
        if (SpawnVehicleName.IsNone) return;
        var status = depot.Create(depot.Database.GetInfo(SpawnVehicleName), Podium.Transform.Position + Vector3.UnitY * PlateHeight,
            Podium.Transform.Rotation, palette);
        Picture.IsEnabled = false;
        vehicle = new(depot, status, PodiumVehicle.Template);
        ((PodiumVehicle)vehicle.Presenter).SwitchLights(true);
    }

    private void ShowPicture()
    {
        if (SpawnVehicleName.IsNone) return;
        var info = depot.Database.GetInfo(SpawnVehicleName);
        palette = depot.DrawPalette(info);
        // The model of one that is parked.
        (Picture.Model, Picture.IsEnabled) = (World.Models.Get(info.Model.Replace("/", "/parked_")), true);
        Picture.Paint(palette);
    }

    private VehicleStatus? RemoveVehicle()
    {
        var status = vehicle?.PutAway();
        status?.LastAngularVelocity = podiumAngularVelocity;
        vehicle = null;
        return status;
    }
}
