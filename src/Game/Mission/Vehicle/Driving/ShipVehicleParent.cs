using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Effects;

namespace Halyard.Game.Mission.Vehicle.Driving;

public enum BoatState { Water = 0, Immersed = 1, Grounded = 2, Air = 3 }

/// <summary>
/// The physics controller of boats. Four corners of the hull float on the waves; screw and rudder only work while they are in the water.
/// </summary>
public sealed class ShipVehicleParent(ShipPreset preset, ShipParts parts, Wake wake, IWaterManager waterManager) : VehicleParent
{
    private const float Gravity = 9.81f, MinPitch = 0.5f, MaxPitch = 1.2f;

    /// <summary>Greatest throttle that does nothing yet.</summary>
    private const float LeastThrottle = 0.05f;

    /// <summary>Shares of a wrong heel or trim that the hull corrects in a second squared.</summary>
    private const float TrimForce = 12, TrimDamping = 3;

    /// <summary>Drag ashore, where its keel digs in.</summary>
    private const float LandDrag = 5, AirDrag = 0.02f;

    /// <summary>Drag of a boat that nobody steers, or whoever has jumped off would never catch up with it.</summary>
    private const float DriftDrag = 0.45f;

    /// <summary>Speed ahead in metres a second from which going astern brakes.</summary>
    private const float BrakeSpeed = 0.5f;

    /// <summary>Drag and push in metres a second squared of a boat that slides down the beach into the water.</summary>
    private const float SlideDrag = 1, SlideForce = 6;

    /// <summary>Slope ahead, as a sine, above which it does not slide.</summary>
    private const float MostClimb = 0.05f;

    /// <summary>Distances ahead and astern, in metres, at which a boat ashore looks for water that it could slide into.</summary>
    private static readonly float[] LaunchWays = [4, 8, 12];

    private const float LookHeight = 2;

    /// <summary>
    /// Speed in metres a second below which something may hold its bow, how far ahead of its middle that can be, and the push with which it slides off.
    /// </summary>
    private const float HeldSpeed = 1.5f, HeldReach = 4, FendForce = 6;

    /// <summary>
    /// Seconds after which it is stuck, and those for which it is then pushed off to the side to which its driver steers, whatever lies ahead; and the push back
    /// that frees its bow meanwhile, for each of the screw's.
    /// </summary>
    private const float StuckSeconds = 0.5f, PushOffSeconds = 1.2f, PushBack = 1.3f;

    /// <summary>Radius of the probes that look what holds it, and how many there are across its beam.</summary>
    private const float FenderRadius = 0.25f;

    private const int Fenders = 5;

    /// <summary>Physics steps between two such looks.</summary>
    private const int FenderPause = 8;

    /// <summary>Seconds under water after which something holds it down, such as the hull of a submarine.</summary>
    private const float HeldDownSeconds = 2.5f;

    /// <summary>Distances in metres at which it then looks for open water to come up in, and how many ways round.</summary>
    private static readonly float[] OpenWays = [2, 4, 6, 8, 11, 14];

    private const int OpenCourses = 8;

    /// <summary>Degrees by which the bow dips while it brakes.</summary>
    private const float BrakeDip = 5;

    /// <summary>
    /// Share of a wave by which it rises. It tilts with all of it, but the water is drawn as a flat sheet that only looks wavy, and on each crest the
    /// hull would lie on top of that.
    /// </summary>
    private const float Heave = 0.35f;

    /// <summary>Speed in metres a second from which it leaps off crests, and height in metres of a crest that throws it.</summary>
    private const float LeapSpeed = 13, LeapCrest = 0.21f;

    /// <summary>Speed upward and spin of the bow that a crest gives it, for each metre a second of its own above that, and the greatest.</summary>
    private const float LeapShare = 0.3f, MostLeap = 5, LeapSpin = 0.1f;

    private static readonly Vector2[] Corners = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];

    private float throttle;
    private float helm;
    private float shownHelm;
    private bool isDriven;
    private float crest;
    private int stepsToFenders;
    private float heldFor;

    /// <summary>The side to which it slides off what holds it: 1 right, -1 left, 0 for none.</summary>
    private int fendedTo;

    /// <summary>Seconds for which it has been under water.</summary>
    private float immersedFor;

    public BoatState BoatState { get; private set; }

    /// <summary>Height of calm water where it was last afloat.</summary>
    public float Surface { get; private set; }

    /// <summary>Speed beyond which the screw pushes no more, in metres a second.</summary>
    public float MaxForwardSpeed { get; set; } = 18;

    /// <summary>Speed along the bow, in metres a second.</summary>
    public float ForwardSpeed => LocalVelocity.Z;

    public override float EnginePitch => isDriven ? Math.Clamp(MinPitch + MathF.Abs(EngineForce), MinPitch, MaxPitch) : 0;

    public override bool IsRestless => BoatState != BoatState.Grounded;

    /// <summary>Whether the screw turns against its way.</summary>
    private bool IsBraking => throttle < 0 && ForwardSpeed > BrakeSpeed;

    private Body Body => VehicleBody ?? throw new InvalidOperationException("A boat without a body can't be stepped.");

    public override void SetupVehicle(Body? body)
    {
        if (body == null) wake.Stop();
        base.SetupVehicle(body);
        (throttle, helm, shownHelm, isDriven, BoatState, immersedFor) = (0, 0, 0, false, BoatState.Water, 0);
        if (body == null) return;
        (body.CentreOfMass, body.InertiaSize, body.AngularDrag) = (preset.CenterOfMassOffset, preset.InertiaSize, 0.5f);
    }

    /// <param name="steering">To the right, from -1 to 1.</param>
    /// <param name="forward">Astern below 0.</param>
    public void SetInput(float steering, float forward) => (helm, throttle, isDriven) = (steering, MathF.Abs(forward) < LeastThrottle ? 0 : forward, true);

    public override void StepWithoutDriver(bool parking, bool useLowQualityUpdate)
    {
        (helm, throttle, isDriven) = (0, 0, false);
        FixedUpdateProcess(useLowQualityUpdate);
    }

    public override void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        LocalVelocity = Body.Transform.DirectionToLocal(Body.Velocity);
        VelocityMagnitude = Body.Velocity.Length();
        EngineForce = Numbers.Lerp(EngineForce, throttle, Clock.Step * 3);
        float? surface = FindSurface();
        float? swell = surface - (1 - Heave) * Wave(Body.Transform.Position);
        Surface = surface ?? Surface;
        int afloat = swell is { } level ? Float(level) : 0;
        BoatState = afloat == 0 ? IsOnGround() ? BoatState.Grounded : BoatState.Air
            : surface - parts.Screw.Position.Y > preset.InertiaSize.Y + parts.Draught ? BoatState.Immersed : BoatState.Water;
        int way = MathF.Sign(throttle);
        bool slides = way != 0 && afloat < Corners.Length && way * Body.Transform.Forward.Y < MostClimb && IsOnGround()
            && (surface != null || FindWayToWater() == way);
        Body.Drag = slides ? SlideDrag : BoatState == BoatState.Grounded ? LandDrag : isDriven ? AirDrag : DriftDrag;
        // Also sideways: it often comes to lie along the beach.
        if (slides) Body.Push((Body.Transform.Up.Flat().Unit() + Body.Transform.Forward * (way * 0.5f)) * SlideForce, ForceMode.Acceleration);
        if (afloat > 0) Resist();
        immersedFor = BoatState == BoatState.Immersed ? immersedFor + Clock.Step : 0;
        if (immersedFor > HeldDownSeconds) ComeUp();
        Leap(canLeap: afloat == Corners.Length);
        if (afloat > 0 && parts.Screw.Position.Y < swell + Wave(parts.Screw.Position))
        {
            Drive();
            FendOff();
        }
        wake.Show(afloat > 0 ? surface : null, Body.Velocity, ForwardSpeed);
    }

    public override void Show(float delta)
    {
        shownHelm += (helm - shownHelm) * Numbers.Approach(0.12f, delta);
        parts.Show(shownHelm, EngineForce, delta);
    }

    public bool IsOnGround() => GroundBelow() != null;

    /// <summary>What its keel touches; null for nothing.</summary>
    public Substance? GroundBelow()
        => Body.World.Physics.Ray(Body.Transform.ToWorld(Vector3.UnitY * 0.3f), -Vector3.UnitY, 0.6f, new(Ground, Except: Body.Object)) is { Found: true } ground
            ? ground.Substance : null;

    private Engine.LayerMask Ground => MissionLayers.Ground(Body.World.Layers);

    /// <summary>Finds the height of calm water here. The keel may be above it for a moment.</summary>
    private float? FindSurface()
    {
        foreach (float below in (ReadOnlySpan<float>)[0, 1, 2.5f])
            if (waterManager.IsInWater(Body.Transform.Position - Vector3.UnitY * below, out float surface)) return surface;
        return null;
    }

    /// <summary>Finds the way into the water for a boat ashore: 1 ahead, -1 astern, 0 where neither leads there.</summary>
    public int FindWayToWater()
    {
        var (place, ahead) = (Body.Transform.Position, Body.Transform.Forward.Flat().Unit());
        foreach (float metres in LaunchWays)
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
                if (IsAfloatAt(place + ahead * (metres * way))) return way;
        return 0;
    }

    /// <summary>Whether there is open water at a place. What counts as water reaches below the land.</summary>
    private bool IsAfloatAt(Vector3 there) => waterManager.IsInWater(there.WithY(Surface - parts.Draught))
        && !Body.World.Physics.IsBlocked(there + Vector3.UnitY * LookHeight, there.WithY(Surface - parts.Draught), new(Ground, Except: Body.Object));

    private float Wave(Vector3 place) => Body.World.Picture.Waves.HeightAt(place.X, place.Z, Body.Clock.Now % 36000);

    /// <summary>Makes the corners float, and answers how many are in the water.</summary>
    private int Float(float level)
    {
        int wet = 0;
        var reach = parts.HalfSize;
        foreach (var corner in Corners)
        {
            var place = Body.Transform.ToWorld(new(corner.X * reach.X, 0, corner.Y * reach.Y));
            float depth = level + Wave(place) - place.Y;
            if (depth <= 0) continue;
            wet++;
            float push = Math.Min(depth / parts.Draught, 2.5f) * Gravity - Body.VelocityAt(place).Y * preset.Damping;
            var lift = Vector3.UnitY * (push / Corners.Length);
            // Held by its corners it would float upside down just as steadily.
            if (Body.Transform.Up.Y > 0) Body.PushAt(lift, place, ForceMode.Acceleration);
            else Body.Push(lift, ForceMode.Acceleration);
        }
        return wet;
    }

    /// <summary>Sets it afloat again in the nearest open water. Pressed by its lift against what holds it down it would hang there for good.</summary>
    private void ComeUp()
    {
        immersedFor = 0;
        var place = Body.Transform.Position.WithY(Surface - parts.Draught);
        var ahead = Body.Transform.Forward.Flat().Unit();
        if (FindOpenWater(place, ahead) is not { } way) return;
        Body.Transform.Place(place + way, Rotations.Look(ahead));
        (Body.Velocity, Body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
    }

    /// <summary>Finds the way to the nearest water where the hull touches nothing, which may be here; null if there is none.</summary>
    private Vector3? FindOpenWater(Vector3 place, Vector3 ahead)
    {
        if (IsOpen(place)) return Vector3.Zero;
        foreach (float metres in OpenWays)
            for (int i = 0; i < OpenCourses; i++)
            {
                var way = Vector3.Transform(ahead, Rotations.Yaw(360f / OpenCourses * i)) * metres;
                if (IsOpen(place + way)) return way;
            }
        return null;

        bool IsOpen(Vector3 there)
        {
            if (!IsAfloatAt(there)) return false;
            float radius = parts.HalfSize.X;
            for (int part = -2; part <= 2; part++)
            {
                var middle = there + ahead * (parts.HalfSize.Y * part / 2) + Vector3.UnitY * radius;
                if (Body.World.Physics.Touches(Probe.Sphere(middle, radius), new(Ground, Except: Body.Object))) return false;
            }
            return true;
        }
    }

    /// <summary>Throws it off a crest that its bow runs up. Its screw finds no water then, and howls.</summary>
    private void Leap(bool canLeap)
    {
        var bow = Body.Transform.ToWorld(new(0, 0, parts.HalfSize.Y));
        float before = crest;
        crest = Wave(bow);
        if (!canLeap || before >= LeapCrest || crest < LeapCrest || ForwardSpeed < LeapSpeed) return;
        float rise = MathF.Min((ForwardSpeed - LeapSpeed) * LeapShare, MostLeap);
        Body.Push(Vector3.UnitY * rise, ForceMode.VelocityChange);
        Body.TwistLocal(new(-rise * LeapSpin, 0, 0), ForceMode.VelocityChange);
    }

    private void Resist()
    {
        var (place, velocity) = (Body.Transform, LocalVelocity);
        float slowed = preset.WaterResistanceToVelocityCurve[MathF.Abs(velocity.Z)] * MathF.Sign(velocity.Z);
        Body.Push(place.Right.Flat().Unit() * (-velocity.X * preset.KeelGrip) - place.Forward.Flat().Unit() * slowed, ForceMode.Acceleration);

        // It heels into bends and lifts its bow; the corners alone would only follow the waves.
        float speed = MathF.Max(0, velocity.Z), heel = -helm * preset.HeelCurve[speed], trim = (IsBraking ? BrakeDip : 0) - preset.SpeedLiftCurve[speed];
        var spin = place.DirectionToLocal(Body.AngularVelocity);
        float roll = Math.Clamp(float.DegreesToRadians(heel) - MathF.Atan2(place.Right.Y, place.Up.Y), -1, 1);
        float pitch = Math.Clamp(float.DegreesToRadians(trim) + MathF.Asin(place.Forward.Y), -1, 1);
        Body.TwistLocal(new(pitch * TrimForce - spin.X * TrimDamping, 0, roll * TrimForce - spin.Z * TrimDamping), ForceMode.Acceleration);
    }

    private void Drive()
    {
        var ahead = Body.Transform.Forward.Flat().Unit();
        float way = ForwardSpeed, push = throttle >= 0 ? throttle : throttle * (IsBraking ? preset.BrakingMultiplier : preset.BackwardMultiplier);
        push *= Math.Clamp((MaxForwardSpeed - way * MathF.Sign(throttle)) * 4, 0, 1);
        Body.Push(ahead * (push * preset.Thrust), ForceMode.Acceleration);

        // The rudder works by the water that runs past it, and by that from the screw.
        bool goesAstern = way < -0.5f || (way < 0.5f && throttle < 0);
        float turn = helm * preset.TurnCurve[MathF.Max(MathF.Abs(way), MathF.Abs(throttle) * 3)] * (goesAstern ? -1 : 1);
        float missing = float.DegreesToRadians(turn) - Body.AngularVelocity.Y;
        Body.Twist(Vector3.UnitY * (missing * 3), ForceMode.Acceleration);
    }

    /// <summary>Slides off a post or a corner that holds its bow, to the side on which there is more room. Before a wall it stays until he steers.</summary>
    private void FendOff()
    {
        if (throttle <= 0 || MathF.Abs(ForwardSpeed) > HeldSpeed)
        {
            (stepsToFenders, heldFor) = (0, 0);
            return;
        }
        heldFor = heldFor < StuckSeconds + PushOffSeconds ? heldFor + Clock.Step : 0;
        if (heldFor > StuckSeconds && helm != 0)
        {
            var (aside, ahead) = (Body.Transform.Right.Flat().Unit() * MathF.Sign(helm), Body.Transform.Forward.Flat().Unit());
            Body.Push(aside * FendForce - ahead * (throttle * preset.Thrust * PushBack), ForceMode.Acceleration);
            return;
        }
        if (stepsToFenders-- <= 0) (stepsToFenders, fendedTo) = (FenderPause, FindRoom());
        Body.Push(Body.Transform.Right.Flat().Unit() * (fendedTo * FendForce), ForceMode.Acceleration);
    }

    private int FindRoom()
    {
        int held = 0, side = 0;
        var ahead = Body.Transform.Forward.Flat().Unit();
        for (int i = -Fenders / 2; i <= Fenders / 2; i++)
        {
            var from = Body.Transform.ToWorld(new(parts.HalfSize.X * i / (Fenders / 2), parts.Draught + FenderRadius, 0));
            if (!Body.World.Physics.Sweep(Probe.Sphere(from, FenderRadius), ahead, HeldReach, new(Ground, Except: Body.Object)).Found) continue;
            held++;
            side -= i;
        }
        return held is 0 or Fenders ? 0 : side != 0 ? MathF.Sign(side) : helm != 0 ? MathF.Sign(helm) : 1;
    }
}
