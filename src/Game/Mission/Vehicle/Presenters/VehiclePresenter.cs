using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Presenters;

/// <summary>How a vehicle touches something in a step.</summary>
/// <param name="Slide">Velocity of what it slides along.</param>
/// <param name="IsFixed">Whether nothing moves that.</param>
/// <param name="Vehicle">Or the vehicle that it is.</param>
public readonly record struct VehicleTouch(Vector3 Place, Vector3 Slide, bool IsFixed, Transform? Vehicle);

/// <summary>
/// The root object of a vehicle, with its body and its id. The model below it is borrowed: <see cref="Setup"/> takes one and sets everything up anew,
/// and <see cref="Release"/> gives it back.
/// </summary>
public class VehiclePresenter : Component, IWithID, IStraining
{
    /// <summary>Height of a normal above which what it touches is a floor, along which it does not scrape.</summary>
    internal const float SteepestFloor = 0.7f;

    /// <summary>Speed at which it is pushed out of what it is stuck in, in metres a second.</summary>
    public const float MaxDepenetrationVelocity = 2;

    /// <summary>Mass of somebody on foot, in kilograms.</summary>
    internal const float WalkerMass = 80;

    /// <summary>Height in metres above which somebody on foot is a robot or a giant, and stands like a wall.</summary>
    private const float Tallest = 2.6f;

    /// <summary>Share of the throttle from which on it strains, and the speed in metres a second up to which it gets nowhere by that.</summary>
    private const float StrainingThrottle = 0.5f, StrainingSpeed = 1;

    private readonly CollisionEnterFilter collisionEnterFilter = new();
    private VehicleModelHelper? model;
    private VehicleDepot depot = null!;
    private VehicleSource source = null!;
    private bool beginsKinematic;
    private VehicleTouch? scrape;
    private bool isLit;

    public int ID { get; private set; }
    public Body Body { get; private set; } = null!;
    public VehicleModelHelper Model => model ?? throw new InvalidOperationException($"{this} is not set up.");
    public VehicleSit[] Seats => Model.Seats;
    internal Dents Dents => field ??= new(this);

    /// <summary>The template of a presenter that has nothing else on it.</summary>
    public static Template TemplateOf<T>(bool isKinematic = false) where T : VehiclePresenter, new() => new(typeof(T).Name, root =>
    {
        root.Layer = root.World.Layers[MissionLayers.Vehicle];
        var source = BaseSource.AddTo<VehicleSource>(root, Vector3.Zero, Vector3.One);
        var body = root.Add(new Body { IsKinematic = isKinematic, StaysBeforeWalls = true, PushesAside = true });
        root.Add(new T { Body = body, beginsKinematic = isKinematic, source = source });
    });

    public virtual void Setup(VehicleDepot owner, VehicleModelHelper lent, VehicleStatus status)
    {
        if (model != null) throw new InvalidOperationException("Presenter not clear after get from pool");
        (depot, model, ID, scrape) = (owner, lent, status.VehicleID, null);
        Body.IsKinematic = beginsKinematic;
        (Body.Mass, Body.SeparationLimit, Body.UsesGravity, Body.Freeze) = (status.Info.Mass, MaxDepenetrationVelocity, true, Freeze.None);
        lent.Object.SetParent(Object, keepWorldPose: false);
        lent.Transform.Reset();
        lent.ApplyColorToModel(status.CurrentVehiclePalette, status.Home);
        lent.SetFreezeAmount(status.FreezeAmount);
        lent.SetHeatAmount(status.HeatAmount);
        lent.BeaconLights?.Switch(false);
        SwitchLights(false);
        lent.BeaconLights?.SpeedRatio = 1 - status.FreezeAmount;
        foreach (var seat in lent.Seats) seat.ToggleDamageCollider(false);
        // Whoever stands at a wing stands at the plane.
        var size = status.Info.VehicleSpawnDimensions;
        source.Init(ID, Transform);
        source.SetCollider(size, Vector3.UnitY * (size.Y / 2));
        lent.VehicleParent?.SetupVehicle(Body.IsKinematic ? null : Body);
        status.RestoreData(this);
        Dents.Show(status);
    }

    public virtual VehicleModelHelper Release()
    {
        var lent = Model;
        Dents.Show(null);
        lent.VehicleParent?.SetupVehicle(null);
        foreach (var part in lent.PartsForScattering) part.ResetPart();
        model = null;
        return lent;
    }

    public void SwitchLights(bool isOn)
    {
        isLit = isOn;
        Model.Lights?.Switch(isOn, Model.BeaconLights is { IsOn: true });
    }

    public void SetEnableBeaconLight(bool enable)
    {
        Model.BeaconLights?.Switch(enable);
        SwitchLights(isLit);
    }

    public void CloseDoors(bool withAnimation)
    {
        foreach (var seat in Seats) seat.Close(withAnimation);
    }

    /// <summary>Whether a knock throws off those who ride it.</summary>
    public bool NeedDropToRagdoll(in Contact collision, VehicleInfo info, float shareOfImpulse = 1)
    {
        float impulse = collision.Impulse.Length() * shareOfImpulse;
        return IsAbove(info.DropRagdollImpulseThreshold)
            || (IsAbove(info.DropRagdollWithTagImpulseThreshold) && Array.IndexOf(Model.DropRagdollColliders, collision.Own) >= 0);

        bool IsAbove(float threshold) => threshold > 0 && impulse > threshold;
    }

    /// <summary>How it slid along something since it was last asked; none where it did not.</summary>
    public VehicleTouch? TakeScrape()
    {
        var taken = scrape;
        scrape = null;
        return taken;
    }

    /// <summary>Whether it can't move something. A tree that it can't fell stands as firmly as a house.</summary>
    public bool IsStoppedBy(Collider other) => MissionLayers.Fixed(World.Layers).Has(other.Object.Layer)
        || (other.Object.Find<PDOPresenter>() is { Prop: { IsDynamic: false } prop } && !prop.Info.YieldsTo(Body.Mass, float.PositiveInfinity));

    /// <summary>
    /// Share of a crash's speed that bends it: all of it at a wall, little where the other thing is so light that it flies off, and nothing in a bush or hay.
    /// </summary>
    public float GetBendingShare(in Contact crash)
    {
        var (other, body) = (crash.Other.Object, crash.OtherBody);
        float mass = float.PositiveInfinity;
        if (MissionLayers.Living(World.Layers).Has(other.Layer))
        {
            if (crash.Other.Bounds.Size.Y < Tallest) mass = MathF.Max(WalkerMass, body?.Mass ?? 0);
        }
        else if (other.Find<PDOPresenter>() is { Prop.Info: var prop })
        {
            if (!prop.YieldsTo(Body.Mass, crash.Impulse.Length())) return 1;
            if (prop.Substance == Substance.Grass) return 0;
            mass = prop.BodyMass;
        }
        // What moves on rails of its own has no mass to speak of, but for the cars of the traffic.
        else if (body != null && (body.Object.Layer == Object.Layer || !body.IsKinematic)) mass = body.Mass;
        return MathF.Min(1, 2 / (1 + Body.Mass / mass));
    }

    public bool StrainsAgainst(Vector3 place)
    {
        if (model?.VehicleParent is not CarVehicleParent { HandBrakeInput: 0 } car || Body.Velocity.Length() > StrainingSpeed) return false;
        float throttle = car.AccelInput - car.BrakeInput;
        return MathF.Abs(throttle) > StrainingThrottle && Transform.ToLocal(place).Z * throttle > 0;
    }

    protected override void OnFrame()
    {
        if (model == null) return;
        foreach (var seat in model.Seats)
        {
            if (seat.AnimationProcess(Clock.Delta))
                depot.Sounds.Play(seat.AnimationProgress > 0 ? VehicleSounds.DoorOpen : VehicleSounds.DoorClose, seat.DoorJoint!.Position, 0);
        }
        model.BeaconLights?.Process(Clock.Delta);
        if (Body.IsKinematic || !Body.IsAsleep) model.VehicleParent?.Show(Clock.Delta);
    }

    protected override void OnContact(in Contact contact)
    {
        if (model != null) collisionEnterFilter.Send(ID, contact, depot.Dialer);
    }

    protected override void OnContactStay(in Contact contact)
    {
        if (MathF.Abs(contact.Normal.Y) > SteepestFloor) return;
        var slide = contact.RelativeVelocity.Along(contact.Normal);
        if (scrape is { } other && slide.LengthSquared() <= other.Slide.LengthSquared()) return;
        var vehicle = contact.OtherBody is { } body && body.Object.Layer == Object.Layer ? body.Transform : null;
        scrape = new(VehicleUtils.GetCollisionHitEffectCoords(contact).Point, slide, IsStoppedBy(contact.Other), vehicle);
    }
}

/// <summary>The trigger by which a vehicle is found to be entered, hit or grabbed.</summary>
public sealed class VehicleSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.Vehicle;
}
