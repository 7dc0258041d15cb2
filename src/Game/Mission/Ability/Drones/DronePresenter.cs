using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Mission.Ability.Drones;

/// <summary>The drone's object, in the shape of a buoy. It flies to a target position, leans into its turns, and has small idle movements.</summary>
public sealed class DronePresenter : Component
{
    private const string Model = "powers/drone";

    private const float Size = 0.75f;

    /// <summary>Rotation rate of the fan in degrees a second: more would seem to stand still.</summary>
    private const float FanRate = 1100;

    /// <summary>Lean in degrees per metre a second, and its limit.</summary>
    private const float Lean = 2.5f, MostLean = 24;

    private const float FlipTime = 0.7f, KickTime = 0.09f, KickBack = 0.05f, BobHeight = 0.05f, BobRate = 2.2f;

    private Transform body = null!, muzzle = null!;
    private Transform[] fans = [];
    private Vector3 formerPlace, lean;
    private double flipStart = double.NegativeInfinity, shotTime = double.NegativeInfinity, endTime = double.PositiveInfinity;

    /// <summary>Metres a second, and share of a turn in a second.</summary>
    public required float MoveSpeed { get; init; }

    public required float RotateSpeed { get; init; }

    public Vector3 Target { get; set; }

    public Quaternion Heading { get; set; } = Quaternion.Identity;

    public static void Preload(World world) => world.Preload.Models(Model);

    /// <summary>Adds the drone to a scene, hidden until it is called.</summary>
    public static DronePresenter AddTo(Scene scene, DroneAbilityParameters parameters)
    {
        var drone = scene.AddObject("Drone");
        drone.IsActive = false;
        var model = drone.AddChild("Body");
        model.Transform.LocalScale = new(Size);
        model.Add(new ModelRenderer { Model = drone.World.Models.Get(Model) });
        var parts = model.Add(new ModelParts());
        return drone.Add(new DronePresenter
        {
            MoveSpeed = parameters.MoveSpeed, RotateSpeed = parameters.RotateSpeed,
            body = model.Transform, muzzle = parts.Get("Muzzle").Transform, fans = [parts.Get("FanL").Transform, parts.Get("FanR").Transform],
        });
    }

    public Transform GetMuzzle() => muzzle;

    /// <param name="place">None if it is still about.</param>
    public void Appear(Vector3 place)
    {
        endTime = double.PositiveInfinity;
        if (!Object.IsActive) Transform.Place(formerPlace = place, Heading);
        Object.IsActive = true;
    }

    public void Leave(Vector3 target, float seconds) => (Target, endTime) = (target, Clock.Now + seconds);

    public void ShootAnim() => shotTime = Clock.Now;

    public void Flip() => flipStart = Clock.Now;

    protected override void OnFrame()
    {
        if (Clock.Now >= endTime) Object.IsActive = false;
        float delta = Clock.Delta;
        if (delta == 0) return;
        var place = Vectors.Toward(Transform.Position, Target, MoveSpeed * delta);
        Transform.Place(place, Quaternion.Slerp(Transform.Rotation, Heading, MathF.Min(1, RotateSpeed * delta)));

        var speed = Transform.DirectionToLocal((place - formerPlace) / delta);
        formerPlace = place;
        lean = Vector3.Lerp(lean, new Vector3(speed.Z, 0, -speed.X).ClampLength(MostLean / Lean) * Lean, MathF.Min(1, 6 * delta));
        float flip = Numbers.SmoothStep(0, 360, (float)(Clock.Now - flipStart) / FlipTime);
        float kick = MathF.Max(0, 1 - (float)(Clock.Now - shotTime) / KickTime) * KickBack;
        body.LocalPosition = new(0, BobHeight * MathF.Sin((float)Clock.Now * BobRate), -kick);
        body.LocalRotation = Rotations.Euler(lean.X, 0, lean.Z + flip);
        foreach (var fan in fans) fan.LocalRotation = Rotations.Yaw((float)(Clock.Now * FanRate % 360));
    }
}
