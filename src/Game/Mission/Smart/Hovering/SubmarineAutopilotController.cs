using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>
/// Steers a submarine along the fairways, at the surface. Once the hero swims near it, it dives and approaches him. Then it circles round him, turns its bow
/// to him with flaring eyes, fires a torpedo, and circles on at another depth.
/// </summary>
public sealed class SubmarineAutopilotController : HoverAutopilotController
{
    private const float MinDistanceToChasePlayer = 100, MinDistanceToPoint = 30, PatrolSpeed = 0.5f;

    /// <summary>Depth of the hull below the surface on patrol and in a chase, in metres.</summary>
    private const float PatrolDepth = 1.7f, ChaseDepth = 2.35f;

    /// <summary>Distance ahead that it keeps free of the shore and whatever stands in the water, in metres.</summary>
    private const float LookAhead = 25, LookSeconds = 0.2f;

    /// <summary>Metres of water that it wants beside and below its hull on a way that is no fairway.</summary>
    private const float Berth = 0.5f;

    /// <summary>Size in metres and strength of each eye's light in a hunt, and how much larger it gets before a shot.</summary>
    private const float EyeSize = 0.75f, EyeGlow = 9, Flare = 1.2f;

    /// <summary>
    /// Share of light that murky water takes on each metre, for which its lights make up until they are so many times as strong, and the distance in metres
    /// from which on they look no smaller. So one sees from afar whom one fights.
    /// </summary>
    private const float Murk = 0.025f, MostPiercing = 8, LeastSizeFrom = 45;

    /// <summary>
    /// Radius of its circle round him while he leaves it that, how near it lets him come, and the distance in which it gets back to either, in metres.
    /// </summary>
    private const float Circle = 23, NearestCircle = 15, CircleWidth = 10;

    /// <summary>Seconds for which it circles, and for which it then aims: long enough to get out of the way.</summary>
    private const double CircleSeconds = 2.6, AimSeconds = 1.2;

    /// <summary>Cosine of the angle between its bow and him at which it counts as turned to him.</summary>
    private const float Faces = 0.9f;

    /// <summary>Metres by which it goes deeper than he is at most, and which it keeps from the bed.</summary>
    private const float MostBelow = 6, Clearance = 4;

    /// <summary>Its right eye, from the middle of the hull, and the scale that mirrors a place to the left.</summary>
    private static readonly Vector3 Eye = new(0.5f, 0.35f, 4.9f), LeftSide = new(-1, 1, 1);

    /// <summary>Where the hull is torn, once it is.</summary>
    private static readonly Vector3 Leak = new(0.7f, 0.9f, -0.8f);

    /// <summary>Its lamps along one flank, and the size and strength of each. In a hunt they draw the line of its hull in the murk.</summary>
    private static readonly Vector3[] Lamps = [new(1.15f, 0.5f, 2.2f), new(1.25f, 0.6f, 0.4f), new(1.05f, 0.6f, -1.4f), new(0.5f, 0.6f, -3.2f)];

    private const float LampSize = 0.55f, LampGlow = 7;

    /// <summary>
    /// Size and strength of the glow of all its lamps in the water round it, before which its hull stands out, and the distance in metres from which it is
    /// needed for that.
    /// </summary>
    private const float HazeSize = 12, HazeGlow = 0.9f, HazeFrom = 16;

    /// <summary>Places above and beside it from which its own light falls on its hull, and its colour and reach in metres.</summary>
    private static readonly Vector3[] Floods = [new(0, 4.5f, 2.5f), new(4.5f, 1, -1.5f), new(-4.5f, 1, -1.5f)];
    private static readonly Vector3 FloodColour = new(520, 150, 60);
    private const float FloodReach = 12;

    /// <summary>Where its searchlight sits, the length of the beam, its width at both ends in metres, and its strength.</summary>
    private static readonly Vector3 Searchlight = new(0, 0.4f, 4.6f);
    private const float BeamLength = 26, BeamWidth = 0.5f, BeamEndWidth = 6, BeamGlow = 0.9f;

    /// <summary>Colour of the beam while it looks for him, and while it is about to fire.</summary>
    private static readonly Vector4 Looks = new(1, 0.8f, 0.45f, 0.5f), Threatens = new(1, 0.25f, 0.12f, 0.8f);

    /// <summary>Share of its health below which it leaks, lists by so many degrees and runs without its lights, and the seconds between two gushes.</summary>
    private const float Wounded = 0.5f, List = 24, GushSeconds = 0.12f;

    private readonly SimplePointVFXParameters gush = new(VisualEffectType.HullLeak);
    private readonly Lamp[] floods;
    private readonly SpriteRenderer[] eyes, lamps;
    private readonly SpriteRenderer haze;
    private readonly LineRenderer beam;
    private readonly Vector3[] beamEnds = new Vector3[2];
    private readonly IVFXManager effects;
    private readonly IWaterManager waterManager;
    private readonly WaterRoadPoint[] waterRoadPoints;
    private readonly Wake wake;
    private WaterRoadPoint target;
    private double nextLook, nextAttack, nextGush;
    private double? aimsSince;
    private float below, deepest = ChaseDepth;
    private bool isBlocked, goesLeft, seesHero;

    public SubmarineAutopilotController(VehicleContainer vehicle, NPCWeaponConfig? config, IPlayerManager playerManager,
        INPCShootManager npcShootManager, Marksmanship marksmanship, IVFXManager effects, IWaterManager waterManager, WaterRoadPoint[] waterRoadPoints)
        : base(vehicle, config, playerManager, npcShootManager, marksmanship)
    {
        (this.effects, this.waterManager, this.waterRoadPoints) = (effects, waterManager, waterRoadPoints);
        target = FindNextPoint();
        wake = new(waterManager, vehicle.Model.Object, vehicle.Info.VehicleDimensions);
        eyes = [AddLight(Eye, EyeSize, EyeGlow), AddLight(Eye * LeftSide, EyeSize, EyeGlow)];
        var bothSides = Lamps.Concat(Lamps.Select(place => place * LeftSide));
        floods = [.. Floods.Select(AddFlood)];
        lamps = [.. bothSides.Select(place => AddLight(place, LampSize, LampGlow))];
        haze = AddLight(Vector3.UnitY, HazeSize, HazeGlow);
        beam = vehicle.Model.Object.AddChild("Beam").Add(new LineRenderer { Width = BeamWidth, EndWidth = BeamEndWidth / BeamWidth, Blend = Blend.Add });
    }

    /// <summary>What it may do to the hero when he is in the water.</summary>
    public RulesOfEngagement Rules { get; set; } = RulesOfEngagement.Attack;

    /// <summary>Whether the hero is in the water and it comes for him, from however far.</summary>
    public bool IsAfterHim { get; private set; }

    /// <summary>Whether it has come near him.</summary>
    public bool IsHunting { get; private set; }

    /// <summary>Whether it is about to fire at him.</summary>
    public bool IsAiming => aimsSince != null;

    private bool IsWounded => Vehicle.Status.CurrentHealth < Vehicle.Status.MaxHealth * Wounded;

    public override void Stop()
    {
        wake.Remove();
        foreach (var light in eyes.Concat<Component>(lamps).Concat(floods).Append(haze).Append(beam)) light.Object.Destroy();
    }

    protected override HelicopterVehicleParent.Inputs Steer()
    {
        var hero = PlayerManager.GetPlayerPosition();
        float distance = Vector3.Distance(Here, hero);
        var velocity = Vehicle.Body.Velocity;
        bool isAfloat = waterManager.IsInWater(Here, out float surface);
        IsAfterHim = Rules != RulesOfEngagement.Ignore && waterManager.IsInWater(hero);
        IsHunting = distance <= MinDistanceToChasePlayer && IsAfterHim;
        bool isNear = IsHunting && distance < DistanceToShoot;
        if (!IsHunting || Rules != RulesOfEngagement.Attack) aimsSince = null;
        ShowLights(distance, hero);
        ShowWound();
        wake.Show(isAfloat ? surface : null, velocity, Vector3.Dot(velocity, Vehicle.Transform.Forward));
        if (!IsHunting && IsNear(target)) target = FindNextPoint(IsAfterHim ? hero : null);
        if (Vehicle.Body.Clock.Now >= nextLook)
        {
            nextLook = Vehicle.Body.Clock.Now + LookSeconds;
            seesHero = IsAfterHim && HasWay(hero);
            bool wasBlocked = isBlocked;
            isBlocked = !IsFree(Here + (isNear ? FindWayRound(hero) : Vehicle.Transform.Forward.Flat().Unit()) * LookAhead);
            if (isNear && isBlocked && !wasBlocked) goesLeft = !goesLeft;
            deepest = surface - Here.Y + FindRoomBelow() - Clearance;
        }
        if (isNear && isAfloat && Rules == RulesOfEngagement.Attack) Attack(hero);
        float depth = IsHunting ? Math.Clamp(surface - hero.Y + below, ChaseDepth, MathF.Max(ChaseDepth, deepest)) : PatrolDepth;
        float up = Dive(surface - depth - Here.Y);
        if (isNear)
        {
            // It slips sideways round him, with its flank half turned to him, and lies still while it aims: then he can hit it best. From far off it comes on
            // even then, until he sees its hull. If he comes too near it backs off, or the two would push each other nose to nose.
            bool isFarOff = distance > Circle + CircleWidth;
            var way = ((aimsSince == null || isFarOff) && !isBlocked) || IsCrowdedBy(hero) ? FindWayRound(hero) : Vector3.Zero;
            var bow = hero + way * Circle;
            return Heading(bow, Vector3.Dot(Vehicle.Transform.Right, way), up, Vector3.Dot(Vehicle.Transform.Forward, way));
        }

        // It hears a swimmer from afar, and comes at full speed.
        var goal = IsHunting || seesHero ? hero : target.Point;
        // It turns before it sets off.
        float ahead = isBlocked ? 0 : MathF.Max(0, Vector3.Dot(Vehicle.Transform.Forward, (goal - Here).Flat().Unit()));
        return Heading(goal, up: up, ahead: IsAfterHim ? ahead : ahead * PatrolSpeed);
    }

    /// <summary>Circles, aims and fires in turn.</summary>
    private void Attack(Vector3 hero)
    {
        var (now, random) = (Vehicle.Body.Clock.Now, Vehicle.Presenter.World.Random);
        if (now < nextAttack) return;
        if (Vector3.Dot(Vehicle.Transform.Forward.Flat().Unit(), (hero - Here).Flat().Unit()) < Faces) aimsSince = now;
        aimsSince ??= now;
        if (now - aimsSince < AimSeconds || !FireRateControl()) return;
        (aimsSince, nextAttack) = (null, now + CircleSeconds);
        (goesLeft, below) = (random.Chance(0.5f), random.Range(0, MostBelow));
    }

    private void ShowLights(float distance, Vector3 hero)
    {
        float aimed = aimsSince is { } start ? Math.Clamp((float)((Vehicle.Body.Clock.Now - start) / AimSeconds), 0, 1) : 0;
        float piercing = MathF.Min(MathF.Exp(Murk * distance), MostPiercing), growth = MathF.Max(1, distance / LeastSizeFrom);
        foreach (var eye in eyes) Show(eye, IsAfterHim, EyeSize * growth * (1 + Flare * aimed), EyeGlow);
        foreach (var lamp in lamps) Show(lamp, IsHunting && !IsWounded, LampSize * growth, LampGlow);
        haze.IsEnabled = IsAfterHim && distance > HazeFrom;
        foreach (var flood in floods) (flood.IsEnabled, flood.Colour) = (IsHunting, FloodColour * piercing);
        beam.IsEnabled = IsHunting && !IsWounded;
        if (beam.IsEnabled) ShineAt(hero, aimed, piercing);

        void Show(SpriteRenderer light, bool isOn, float size, float glow) => (light.IsEnabled, light.Size, light.Glow) = (isOn, new(size), glow * piercing);
    }

    /// <summary>Turns its searchlight to him, as far as that turns, and reddens it before a shot.</summary>
    private void ShineAt(Vector3 hero, float aimed, float piercing)
    {
        beamEnds[0] = Vehicle.Transform.ToWorld(Searchlight);
        var way = (Vehicle.Transform.Forward + (hero - beamEnds[0]).Unit()).Unit();
        beamEnds[1] = beamEnds[0] + way * BeamLength;
        beam.Colour = Vector4.Lerp(Looks, Threatens, aimed);
        beam.EndColour = beam.Colour with { W = 0 };
        beam.Glow = BeamGlow * piercing;
        beam.SetPoints(beamEnds);
    }

    private void ShowWound()
    {
        Engine.Heel = IsWounded ? List : 0;
        if (!IsWounded || Vehicle.Body.Clock.Now < nextGush) return;
        nextGush = Vehicle.Body.Clock.Now + GushSeconds;
        gush.Set(Vehicle.Transform.ToWorld(Leak));
        effects.EmitEffect(gush);
    }

    private bool IsCrowdedBy(Vector3 hero) => (Here - hero).Flat().Length() < NearestCircle;

    /// <summary>The direction in which it goes on round him.</summary>
    private Vector3 FindWayRound(Vector3 hero)
    {
        var offset = (Here - hero).Flat();
        var away = offset.Unit();
        var along = Vector3.Cross(Vector3.UnitY, away) * (goesLeft ? -1 : 1);
        float distance = offset.Length(), wrong = distance > Circle ? Circle - distance : MathF.Max(0, NearestCircle - distance);
        return (along + away * Math.Clamp(wrong / CircleWidth, -1, 1)).Unit();
    }

    private float FindRoomBelow()
    {
        const float most = 30;
        var world = Vehicle.Presenter.World;
        var bed = world.Physics.Ray(Here, -Vector3.UnitY, most, MissionLayers.FixedGround(world.Layers));
        return bed.Found ? Here.Y - bed.Point.Y : most;
    }

    private Lamp AddFlood(Vector3 place)
    {
        var light = Vehicle.Model.Object.AddChild("Flood");
        light.Transform.LocalPosition = place;
        return light.Add(new Lamp { Colour = FloodColour, Reach = FloodReach, IsEnabled = false });
    }

    private SpriteRenderer AddLight(Vector3 place, float size, float glow)
    {
        var light = Vehicle.Model.Object.AddChild("Light");
        light.Transform.LocalPosition = place;
        return light.Add(new SpriteRenderer { Colour = new(1, 0.62f, 0.2f, 1), Size = new(size), Blend = Blend.Add, Glow = glow, IsEnabled = false });
    }

    private bool IsNear(WaterRoadPoint point) => Vector3.Distance(Here.Flat(), point.Point.Flat()) < MinDistanceToPoint;

    private bool IsFree(Vector3 place)
    {
        var world = Vehicle.Presenter.World;
        return !world.Physics.IsBlocked(Here, place.WithY(Here.Y), MissionLayers.FixedGround(world.Layers));
    }

    /// <summary>Whether its whole hull fits through on the straight way to a place: it would run aground on a shoal that its bow alone passes.</summary>
    private bool HasWay(Vector3 place)
    {
        var (world, way) = (Vehicle.Presenter.World, (place - Here).Flat());
        var hull = Probe.Sphere(Here, Vehicle.Info.VehicleDimensions.X / 2 + Berth);
        return !world.Physics.Sweep(hull, way, way.Length(), MissionLayers.FixedGround(world.Layers)).Found;
    }

    /// <summary>Finds where it goes on from the point that it has reached. One that has strayed goes back to the nearest in open water.</summary>
    /// <param name="hero">Where he swims, and where it goes then.</param>
    private WaterRoadPoint FindNextPoint(Vector3? hero = null)
    {
        if (Array.Find(waterRoadPoints, IsNear) is { } here)
        {
            return hero is { } place ? here.ConnectedPoints.MinBy(point => Vector3.Distance(point.Point, place))!
                : Vehicle.Presenter.World.Random.Pick(here.ConnectedPoints);
        }

        var nearest = waterRoadPoints.OrderBy(point => Vector3.Distance(Here, point.Point)).ToArray();
        return Array.Find(nearest, point => HasWay(point.Point)) ?? nearest[0];
    }

    /// <param name="missing">Metres that it has to rise.</param>
    private float Dive(float missing)
    {
        const float close = 0.1f, rate = 0.5f;
        float wrong = missing * rate - Vehicle.Body.Velocity.Y;
        return MathF.Abs(missing) < close ? 0 : Math.Clamp(wrong, -1, 1);
    }
}

/// <summary>What a submarine does about a hero in the water: <see cref="Follow"/> is to come and circle round him, but not to fire.</summary>
public enum RulesOfEngagement { Ignore, Follow, Attack }
