using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// Propels a submarine in the direction of the view, or beside it by the stick. By the stick to the side alone it slips aside, with the nose where it was. Out
/// of the water it falls, and flops along until it is back in.
/// </summary>
public sealed class SubmarineMotor(CarVehicleParent vp, SwimmingTail tail) : Motor
{
    /// <summary>Shares of the way to another speed that it covers in a second.</summary>
    private const float SpeedLerp = 1.5f;

    /// <summary>Shares of the way to another heading that it turns in a second.</summary>
    private const float RotationSpeedInWater = 3, RotationSpeedOutWater = 0.2f;

    /// <summary>Angle beside the view at a full stick to the side, in degrees.</summary>
    private const float SideAngle = 60;

    /// <summary>Angle by which the camera at rest looks down on it, in degrees. Its course is level then.</summary>
    private const float RestPitch = 13;

    /// <summary>Shares of its speed that it makes astern and aside.</summary>
    private const float BackSpeed = 0.3f, SideSpeed = 0.5f;

    /// <summary>Share of its speed with which it darts aside, and shares of the way to another speed aside that it covers in a second, also in such a dart.</summary>
    private const float DartSpeed = 1, SideLerp = 4, DartLerp = 12;

    /// <summary>Seconds in which its speed is eased in once it is back in the water, or the splash would be a jerk.</summary>
    private const float SmoothTimeLimitSpeed = 0.1f, SmoothTimeLimitInterval = 1;

    /// <summary>Share of a jolt that is left after each step.</summary>
    private const float JoltLeft = 0.9f;

    /// <summary>Speeds ahead and up with which it flops, in metres a second, after so many seconds of lying still.</summary>
    private const float FlopSpeed = 3, FlopUp = 2.2f, FlopRest = 0.15f;

    /// <summary>Speed below which it lies still, in metres a second.</summary>
    private const float Still = 0.6f;

    /// <summary>Metres over the ground from which on it dives less steeply, so that it comes to glide along it and does not stand on its nose.</summary>
    private const float GlideHeight = 5;

    private VehicleEnvironment lastEnvironment;
    private float applySmoothVelocityTime, sideways, stillFor;
    private Vector3 refLimitSpeed, jolt;

    /// <summary>Speed at a full stick, in metres a second.</summary>
    public float ForwardSpeed { get; set; } = 10;

    /// <summary>Factor by which the driver's skill raises its acceleration.</summary>
    public float Quickness { get; set; } = 1;

    /// <summary>Speed as a share of its greatest; negative astern.</summary>
    public float CurrentForwardSpeed { get; private set; }

    /// <summary>Whether it darts as it slips aside, out of a torpedo's way.</summary>
    public bool Darts { get; set; }

    private Body Body => vp.Body;

    /// <summary>The stick's part to the side that turns it, and not the one that pushes it aside: all of it at half speed ahead.</summary>
    private float SideTurn => vp.RawAxisX * Math.Clamp(vp.RawAxisY * 2, 0, 1);

    private bool IsInWater => vp.VehicleEnv == VehicleEnvironment.Water;

    public override void ResetParameters()
    {
        (CurrentForwardSpeed, sideways, applySmoothVelocityTime, lastEnvironment) = (0, 0, 0, VehicleEnvironment.None);
        refLimitSpeed = jolt = Vector3.Zero;
    }

    /// <summary>Turns it off its course for a moment, at first by an angular velocity in radians a second.</summary>
    public void Jolt(Vector3 angularVelocity) => jolt += angularVelocity;

    public override void FixedUpdateProcess()
    {
        if (vp.VehicleEnv != lastEnvironment && !IsInWater) applySmoothVelocityTime = SmoothTimeLimitInterval;
        lastEnvironment = vp.VehicleEnv;
        Body.UsesGravity = !IsInWater;
        Turn();
        if (IsInWater) Swim();
        else Flop();
    }

    public override float GetTargetPitch() => MathF.Abs(CurrentForwardSpeed);

    public override void Show(float delta) => tail.Show(CurrentForwardSpeed, vp.VehicleBody?.AngularVelocity.Y ?? 0, delta);

    /// <summary>Turns it. Without a driver it keeps its heading, and it never rolls.</summary>
    private void Turn()
    {
        var (view, place) = (vp.DriverCameraLocalToWorldMatrix, Body.Transform);
        var wanted = view.IsIdentity ? place.Forward : OffTheGround(Vector3.Transform(
            Vector3.TransformNormal(Vector3.Transform(Vector3.UnitZ, Rotations.Euler(-RestPitch, 0, 0)), view), Rotations.Yaw(SideTurn * SideAngle)));
        float share = (IsInWater ? RotationSpeedInWater : RotationSpeedOutWater) * Clock.Step;
        var next = Numbers.Slerp(place.Rotation, Rotations.Look(wanted), share);
        Body.AngularVelocity = VehicleParent.TurnTo(place.Rotation, Rotations.Look(Vector3.Transform(Vector3.UnitZ, next)), 1 / Clock.Step) + jolt;
        jolt *= JoltLeft;
    }

    private Vector3 OffTheGround(Vector3 course)
    {
        const float belly = 1;
        var layers = MissionLayers.Ground(Body.World.Layers);
        var ground = Body.World.Physics.Ray(Body.Transform.Position + Vector3.UnitY * belly, -Vector3.UnitY, GlideHeight + belly, new(layers, Except: Body.Object));
        if (!IsInWater || !ground.Found) return course;
        float steepest = MathF.Max(0, ground.Distance - belly) / GlideHeight;
        return (course + ground.Normal * MathF.Max(0, -Vector3.Dot(course, ground.Normal) - steepest)).Unit();
    }

    /// <summary>Throws it off whatever it lies on, be it the edge of a quay, in the direction of the stick.</summary>
    private void Flop()
    {
        stillFor = Body.Velocity.Length() < Still ? stillFor + Clock.Step : 0;
        var way = Body.Transform.Forward.Flat().Unit() * vp.RawAxisY + Body.Transform.Right.Flat().Unit() * vp.RawAxisX;
        if (way == Vector3.Zero || stillFor < FlopRest) return;
        Body.Velocity = way.Unit() * FlopSpeed + Vector3.UnitY * FlopUp;
    }

    private void Swim()
    {
        CurrentForwardSpeed = Numbers.Lerp(CurrentForwardSpeed, MathF.Max(vp.RawAxisY, -BackSpeed), SpeedLerp * Quickness * Clock.Step);
        sideways = Numbers.Lerp(sideways, vp.RawAxisX - SideTurn, (Darts ? DartLerp : SideLerp) * Clock.Step);
        float aside = sideways * (Darts ? DartSpeed : SideSpeed);
        var velocity = Body.Transform.Forward * (CurrentForwardSpeed * ForwardSpeed) + Body.Transform.Right * (aside * ForwardSpeed);
        if (applySmoothVelocityTime > 0)
        {
            applySmoothVelocityTime -= Clock.Step;
            velocity = Numbers.SmoothDamp(Body.Velocity, velocity, ref refLimitSpeed, SmoothTimeLimitSpeed, Clock.Step);
        }
        Body.Velocity = velocity;
    }
}
