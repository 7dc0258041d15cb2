using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The physics controller of a ball that its driver sits in. Its shell is open while it stands, and rolls once it has closed.</summary>
public sealed class BallVehicleParent(CarPreset preset, BallShell shell) : RoamingVehicleParent(preset)
{
    private const float CloseSeconds = 0.6f;

    /// <summary>Accelerations with which it speeds up, and with which it brakes and turns, in metres a second squared.</summary>
    private const float PullForce = 11, BrakeForce = 20;

    /// <summary>Shares of its speed that it loses in a second when it is left to roll, and with the brake on.</summary>
    private const float RollingDrag = 0.15f, BrakeDrag = 3;

    /// <summary>Speed below which it rests, in metres a second.</summary>
    private const float RestSpeed = 0.5f;

    /// <summary>Shares of the way to another view that the seat turns in a second.</summary>
    private const float FaceRate = 6;

    /// <summary>Speed with which a bump may take it off the ground at most, in metres a second.</summary>
    private const float MostHop = 1.5f;

    private float closed;

    /// <summary>Factor by which the driver's skill raises its acceleration.</summary>
    public float Quickness { get; set; } = 1;

    /// <summary>Distance from its middle to the outside of its halves, which lie open on either side, in metres.</summary>
    public float HalfWidth => shell.Radius * Numbers.Lerp(1.9f, 1, closed);

    public override bool IsRestless => closed > 0;

    public override void SetupVehicle(Body? body)
    {
        base.SetupVehicle(body);
        closed = 0;
    }

    /// <summary>Closes it at once, round a driver who has folded himself into it.</summary>
    public void Close()
    {
        closed = 1;
        shell.Close();
    }

    protected override Hit FindGround() => Body.World.Physics.Ray(shell.Middle, -Vector3.UnitY, shell.Radius * 1.2f, Ground);

    protected override void Move(Vector2 stick, Vector3 view, in Hit ground)
    {
        closed = Numbers.Toward(closed, IsPiloted ? 1 : 0, Clock.Step / CloseSeconds);
        if (IsPiloted) Face(view, FaceRate);
        // Left alone it would roll down every slope.
        Body.UsesGravity = !HasFooting || IsPiloted || VelocityMagnitude > RestSpeed;
        if (!HasFooting) return;
        var velocity = Body.Velocity;
        var flat = velocity.Flat();
        if (closed < 1 || stick == Vector2.Zero) flat *= 1 - (IsPiloted && closed == 1 ? RollingDrag : BrakeDrag) * Clock.Step;
        else
        {
            var wanted = Seen(view, stick.X, stick.Y) * ForwardSpeed;
            bool speedsUp = Vector3.Dot(wanted - flat, flat) > 0;
            flat = Vectors.Toward(flat, wanted, (speedsUp ? PullForce * Quickness : BrakeForce) * Clock.Step);
        }
        velocity = flat.WithY(velocity.Y);
        // Every kerb would throw it into the air.
        float hop = Vector3.Dot(velocity, ground.Normal) - MostHop;
        Body.Velocity = hop > 0 ? velocity - ground.Normal * hop : velocity;
    }

    public override void Show(float delta) => shell.Show(Body.Velocity, closed, delta);
}
