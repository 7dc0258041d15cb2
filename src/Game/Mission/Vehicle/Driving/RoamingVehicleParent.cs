using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The base of physics controllers for vehicles without wheels that go in the direction of the view. They never fall over.</summary>
public abstract class RoamingVehicleParent(CarPreset preset) : CarVehicleParent(preset, [])
{
    /// <summary>Seconds after a jump until it minds the ground again.</summary>
    private const float JumpSeconds = 0.25f;

    private double jumpedAt = double.NegativeInfinity;

    /// <summary>Speed at a full stick, in metres a second.</summary>
    public float ForwardSpeed { get; set; } = 10;

    public override bool IsOnGround => HasFooting;

    protected bool HasFooting { get; private set; }

    /// <summary>Whether somebody has his hands on the stick.</summary>
    protected bool IsPiloted { get; private set; }

    public override void SetupVehicle(Body? body)
    {
        base.SetupVehicle(body);
        HasFooting = IsPiloted = false;
        body?.Freeze = Freeze.RotationX | Freeze.RotationZ;
    }

    /// <param name="stick">To the right and ahead, as the driver sees it.</param>
    public void SetInput(Vector2 stick)
    {
        IsPiloted = true;
        SetRawAxis(stick.X, stick.Y);
    }

    /// <param name="force">Metres a second.</param>
    public void Jump(float force)
    {
        Body.Push(Vector3.UnitY * force, ForceMode.VelocityChange);
        jumpedAt = Body.Clock.Now;
    }

    public sealed override void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        if (Body.Transform.Up.Y < 0.9999f) Body.Transform.Rotation = Rotations.Look(Body.Transform.Forward.Flat());
        (VelocityMagnitude, LocalVelocity) = (Body.Velocity.Length(), Body.Transform.DirectionToLocal(Body.Velocity));
        var stick = new Vector2(RawAxisX, RawAxisY);
        var view = Vector3.TransformNormal(Vector3.UnitZ, DriverCameraLocalToWorldMatrix).Flat().Unit();
        var ground = FindGround();
        HasFooting = ground.Found && Body.Clock.Now > jumpedAt + JumpSeconds;
        Move(stick / MathF.Max(1, stick.Length()), view, ground);
    }

    public override void StepWithoutDriver(bool parking, bool useLowQualityUpdate)
    {
        IsPiloted = false;
        base.StepWithoutDriver(parking, useLowQualityUpdate);
    }

    /// <summary>The pitch of its sound. It has no gears: that goes by its speed, and stops in the air.</summary>
    public sealed override float GetTargetEnginePitch() => HasFooting ? MathF.Min(1, VelocityMagnitude / ForwardSpeed) : 0;

    /// <summary>Finds what it stands on, if that is near enough.</summary>
    protected abstract Hit FindGround();

    /// <param name="view">Where the driver looks, level.</param>
    protected abstract void Move(Vector2 stick, Vector3 view, in Hit ground);

    /// <summary>Turns a vector from what the driver sees into the world.</summary>
    protected static Vector3 Seen(Vector3 view, float right, float ahead) => Vector3.Cross(Vector3.UnitY, view) * right + view * ahead;

    protected void Face(Vector3 way, float rate)
        => Body.AngularVelocity = TurnTo(Body.Transform.Rotation, Rotations.Look(way), rate);
}
