using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Sounds;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>Owns the wrecks while they burn, and for as long as somebody looks at them.</summary>
[Singleton]
public sealed class DestroyedVehiclesManager : VehicleKeeper<DestroyedVehiclesManager.Wreck>, IDestroyedVehiclesManager, IKickableManager,
    ICrushableManager
{
    public const float DestroyedVehicleLifeTime = 5;

    /// <summary>Seconds before its end at which a wreck burns no more, those for which it stays in view, and those in which it then fades.</summary>
    private const float BurntOutSeconds = 1.5f, SeenSeconds = 40, FadeSeconds = 0.8f;

    /// <summary>Wrecks that may lie about. The first of more fades.</summary>
    private const int MostLying = 8;

    /// <summary>Metres from the hero within which a wreck lies on though he looks elsewhere: he would miss it as he turns round.</summary>
    private const float AtHand = 25;

    /// <summary>Steps from one look for a wreck to the next. PERF: each takes rays through the world.</summary>
    private const int LookEvery = 8;

    /// <summary>Speeds with which the blast throws a wreck, whatever it weighs, in metres and radians a second.</summary>
    private const float BlastSpeed = 4.5f, BlastSpin = 1.6f;

    /// <summary>Upward speed and spin of a vehicle that only breaks: it hops, and falls to its side.</summary>
    private const float BreakSpeed = 2, BreakSpin = 3;

    /// <summary>Height in metres that is left of what a heavy vehicle has rolled over, and the seconds in which it is pressed flat.</summary>
    private const float FlatHeight = 0.42f, FlatteningSeconds = 0.14f;

    /// <summary>Share of its speed that such a vehicle keeps: it stays where it is run down.</summary>
    private const float SpeedWhenFlat = 0.15f;

    /// <summary>Speeds with which one throws up the tank that drives onto it, and that end of its hull, in metres and radians a second.</summary>
    private const float Heave = 1.9f, Rear = 0.75f;

    /// <summary>Speed of the tank from which on it does, in metres a second.</summary>
    private const float FullHeaveSpeed = 5;

    private const float KickForceMultiplier = 2;

    /// <summary>Share of its speed and spin that the water takes from a wreck in a second, so that one sees it sink.</summary>
    private const float WaterDrag = 3;

    /// <summary>Speed downwards in metres a second from which on its air escapes, and the seconds from one gush to the next.</summary>
    private const float SinkSpeed = 1;

    private const double GushSeconds = 0.12;

    private static readonly Template Presenter = VehiclePresenter.TemplateOf<DestroyedVehiclePresenter>();

    private readonly SimplePointVFXParameters crushed = new(VisualEffectType.VehicleCrushed), gush = new(VisualEffectType.HullLeak);

    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    public Transform DestroyVehicle(VehicleStatus status)
    {
        status.ResetSoundController();
        status.CurrentHealth = MathF.Min(status.CurrentHealth, 0);
        var wreck = new Wreck(Depot, status, Clock.Now);
        Add(wreck);
        statusEffectManager.RemoveTargetStatusEffects(status.VehicleID);
        bool blowsUp = status.Info.BlowsUp && !wreck.IsCrushed;
        if (wreck.IsCrushed) Crush(wreck);
        else
        {
            wreck.Body.Velocity += Vector3.UnitY * (blowsUp ? BlastSpeed : BreakSpeed);
            wreck.Body.AngularVelocity += blowsUp ? World.Random.InSphere() * BlastSpin : wreck.Transform.Forward * BreakSpin;
        }

        foreach (var part in wreck.Model.PartsForScattering) part.DetachPart(wreck.Presenter);
        // The blast of a car that the hero has flung is a weapon of his, and spares him.
        bool isFlung = status.IsFlung(Clock.Now);
        int initiator = isFlung ? playerManager.GetPlayerID() : RuntimeIDUtils.UndefinedID;
        Collider[] spared = isFlung ? [.. wreck.Model.AllColliders, .. playerManager.GetCurrentPlayerPresenter().GetAllColliders()] : wreck.Model.AllColliders;
        explosionManager.InitExplosion(initiator, blowsUp ? ExplosionType.Car : ExplosionType.Bicycle, wreck.Body.WorldCentreOfMass,
            HitCondition.None, spared);
        Quest.VehicleWasDestroy(status.VehicleID);
        factManager.SendEvent(new DestroyedVehiclesManagerContainer(status.Info.Prototype, status.Info.Kindred));
        return wreck.Transform;
    }

    /// <summary>Lets the heavy vehicle over it, whose tracks still climb on what is left.</summary>
    private void Crush(Wreck wreck)
    {
        crushed.Set(wreck.Transform.Position);
        Depot.Effects.EmitEffect(crushed);
        Depot.Sounds.Play(VehicleSounds.Crushed, wreck.Transform.Position, 0);
        wreck.Body.Velocity *= SpeedWhenFlat;
        wreck.Body.AngularVelocity = Vector3.Zero;
        if (Depot.Find(wreck.Status.CrusherID!.Value) is not { } heavy) return;
        foreach (var hull in heavy.Model.AllColliders)
            foreach (var own in wreck.Model.AllColliders) World.Physics.Ignore(hull, own);
        if (heavy.Info.Prototype != VehiclePrototype.Tank) return;
        // A narrow car fits between the tracks, which would pass it by.
        var way = heavy.Body.Velocity.Flat();
        float share = MathF.Min(1, way.Length() / FullHeaveSpeed);
        heavy.Body.Velocity += Vector3.UnitY * (Heave * share);
        heavy.Body.AngularVelocity += Vector3.Cross(way.Unit(), Vector3.UnitY) * (Rear * share);
    }

    public void Crush(int id, int heavyID, float speed)
    {
        if (Find(id) is not { IsCrushed: false } wreck) return;
        wreck.GiveWay(heavyID, Clock.Now);
        Crush(wreck);
    }

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (Find(id)?.Body is { } body)
            body.PushAt(kickDir * (parameters.GetForceByMass(body.Mass) * KickForceMultiplier), kickPos, ForceMode.Impulse);
    }

    protected override void Step(Wreck vehicle)
    {
        float age = (float)(Clock.Now - vehicle.DeadTime);
        if (vehicle.CrushedAt is { } time) vehicle.Press(MathF.Min(1, (float)(Clock.Now - time) / FlatteningSeconds));
        bool isInWater = waterManager.IsInWater(vehicle.Transform.Position);
        if (isInWater) Sink(vehicle);
        if (isInWater || age > DestroyedVehicleLifeTime - BurntOutSeconds) vehicle.StopDamageEffect();
        if (age < DestroyedVehicleLifeTime) return;
        bool isTooMuch = age > DestroyedVehicleLifeTime + SeenSeconds || Held.Length > MostLying && vehicle == Held[0];
        if (isTooMuch || vehicle.IsFading) vehicle.Fade(Clock.Step / FadeSeconds);
        if (vehicle.IsGone || vehicle.IsLookedFor(LookEvery) && IsLeft(vehicle)) Remove(vehicle);
    }

    private void Sink(Wreck wreck)
    {
        var body = wreck.Body;
        body.Push(body.Velocity * -WaterDrag, ForceMode.Acceleration);
        body.AngularVelocity *= 1 - WaterDrag * Clock.Step;
        if (body.Velocity.Y > -SinkSpeed || Clock.Now < wreck.NextGush) return;
        wreck.NextGush = Clock.Now + GushSeconds;
        gush.Set(body.WorldCentreOfMass);
        Depot.Effects.EmitEffect(gush);
    }

    private bool IsLeft(Wreck wreck) => Vector3.Distance(wreck.Transform.Position, playerManager.GetPlayerPosition()) > AtHand
        && !cameraManager.WouldMiss(wreck.Info, wreck.Transform.Position, wreck.Transform.Rotation);

    public sealed class Wreck(VehicleDepot depot, VehicleStatus status, double deadTime)
        : VehicleContainer(depot, status, DestroyedVehiclesManager.Presenter, isWreck: !status.IsCrushed)
    {
        private float shown = 1;
        private int steps;

        public double DeadTime => deadTime;

        /// <summary>Time of its next bubbles while it sinks.</summary>
        public double NextGush { get; set; }

        /// <summary>When a heavy vehicle has rolled over it. One that was whole until then does not burn out, but lies flat in its own paint.</summary>
        public double? CrushedAt { get; private set; } = status.IsCrushed ? deadTime : null;

        public bool IsCrushed => CrushedAt != null;

        public void GiveWay(int heavyID, double now) => (Status.CrusherID, CrushedAt) = (heavyID, now);

        /// <summary>Whether it is its turn again, which comes once in so many steps.</summary>
        public bool IsLookedFor(int interval) => steps++ % interval == 0;

        /// <summary>Presses it down, by a share of the whole way.</summary>
        public void Press(float share) => Transform.LocalScale = Vector3.Lerp(Vector3.One, new(1.12f, FlatHeight / Info.VehicleDimensions.Y, 1.05f), share);

        public override VehicleStatus PutAway()
        {
            Transform.LocalScale = Vector3.One;
            return base.PutAway();
        }

        public bool IsFading => shown < 1;

        public bool IsGone => shown <= 0;

        /// <summary>Shows a share less of it.</summary>
        public void Fade(float share)
            => Model.Renderer.Values.Set(LookNames.Colour, new Vector4(1, 1, 1, MathF.Max(shown -= share, 0)));
    }

    private sealed class DestroyedVehiclePresenter : VehiclePresenter;
}
