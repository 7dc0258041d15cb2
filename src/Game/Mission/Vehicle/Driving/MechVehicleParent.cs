using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The physics controller of a mech. It pushes cars aside, and can walk backwards.</summary>
/// <param name="preset">Its hull.</param>
/// <param name="legs">What it walks on.</param>
/// <param name="jets">The rockets on which it jumps.</param>
public sealed class MechVehicleParent(CarPreset preset, StriderLegs legs, Transform[] jets) : RoamingVehicleParent(preset)
{
    /// <summary>Shares of the way to another speed and another direction that it covers in a second.</summary>
    private const float SpeedLerp = 3, RotationSpeed = 4;

    /// <summary>Height of its knees above its soles, by which it still finds the ground below them, and the width of a foot, in metres.</summary>
    private const float KneeHeight = 1.3f, Reach = 0.3f, FootRadius = 0.3f;

    /// <summary>Distance before its middle at which it looks for a step, and height from which one would stop its hull, in metres.</summary>
    private const float StepAhead = 0.75f, LeastStep = 0.35f;

    /// <summary>Speed with which its legs give way like springs, in metres a second for each metre, and at most.</summary>
    private const float LegRate = 12, MostLegSpeed = 5;

    /// <summary>Speed downwards from which its feet go through the roof of a vehicle, in metres a second.</summary>
    private const float StompSpeed = 3;

    /// <summary>The share of its speed below which a corner holds it up, and how fast it then steps aside: a faster step would turn the view.</summary>
    private const float HeldBelow = 0.1f, SideSpeed = 0.95f;

    /// <summary>Where it feels for a corner, in metres: on either side of its middle, at this height, and so far ahead.</summary>
    private const float HalfWidth = 1.12f, HipHeight = 2, FeelAhead = 1.7f;

    public StriderLegs Legs => legs;

    public Transform[] Jets => jets;

    public override void Show(float delta)
        => legs.Walk(delta, LocalVelocity, float.RadiansToDegrees(VehicleBody?.AngularVelocity.Y ?? 0), IsOnGround || VehicleBody == null);

    protected override Hit FindGround()
    {
        // It lands on a car with all of its weight, but can stand on one.
        var solids = Body.Velocity.Y < -StompSpeed ? Ground with { Layers = MissionLayers.FixedGround(Body.World.Layers) } : Ground;
        var ground = Body.World.Physics.Sweep(Probe.Sphere(Body.Transform.Position + Vector3.UnitY * KneeHeight, FootRadius), -Vector3.UnitY,
            KneeHeight - FootRadius + Reach, solids);
        return ground.Found && RawAxisX != 0 | RawAxisY != 0 ? FindStep(ground) : ground;
    }

    /// <summary>Finds what it has to lift its hull over in time: something ahead that is lower than its knees. Else the ground on which it stands.</summary>
    private Hit FindStep(in Hit ground)
    {
        var (world, knee) = (Body.World, Body.Transform.Position + Vector3.UnitY * KneeHeight);
        var ahead = knee + Body.Transform.Forward * (RawAxisY < 0 ? -StepAhead : StepAhead);
        var walls = MissionLayers.FixedGround(world.Layers);
        if (world.Physics.IsBlocked(knee, ahead, walls)) return ground;
        var step = world.Physics.Ray(ahead, -Vector3.UnitY, KneeHeight, walls);
        float distance = step.Distance - FootRadius;
        return step.Found && distance < ground.Distance - LeastStep ? ground with { Distance = distance } : ground;
    }

    protected override void Move(Vector2 stick, Vector3 view, in Hit ground)
    {
        Body.UsesGravity = !HasFooting;
        Body.AngularVelocity = Vector3.Zero;
        if (stick != Vector2.Zero)
        {
            int way = stick.Y < -0.001f ? -1 : 1;
            Face(Seen(view, stick.X * way, MathF.Abs(stick.Y)), RotationSpeed);
            stick.Y = way * stick.Length();
        }
        if (!HasFooting) return;
        float rise = KneeHeight - FootRadius - ground.Distance;
        var wish = Body.Transform.Forward * (stick.Y * ForwardSpeed);
        if (stick.Y != 0 && Vector3.Dot(Body.Velocity, wish) < wish.LengthSquared() * HeldBelow) wish += WayRound(wish.Unit()) * SideSpeed;
        var flat = Vector3.Lerp(Body.Velocity.Flat(), wish, SpeedLerp * Clock.Step);
        Body.Velocity = flat.WithY(Math.Clamp(rise * LegRate, -MostLegSpeed, MostLegSpeed));
    }

    /// <summary>The side to which it gets past a corner that stops only the other half of it; zero where there is none.</summary>
    private Vector3 WayRound(Vector3 ahead)
    {
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        bool isLeftFree = IsFree(-HalfWidth), isRightFree = IsFree(HalfWidth);
        return isLeftFree == isRightFree ? Vector3.Zero : isRightFree ? right : -right;

        bool IsFree(float aside) => !Body.World.Physics.Ray(Body.Transform.Position + right * aside + Vector3.UnitY * HipHeight, ahead, FeelAhead,
            Ground with { Layers = MissionLayers.FixedGround(Body.World.Layers) }).Found;
    }
}
