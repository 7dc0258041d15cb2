using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The medium in which a motor works.</summary>
public enum VehicleEnvironment { None = 0, Water = 1 }

/// <summary>
/// The base of the physics controllers, which convert a driver's input to forces on a vehicle's body. The engine never updates them: the vehicle's
/// holder does, once a physics step and after setting the input.
/// </summary>
public abstract class VehicleParent
{
    /// <summary>Body of the vehicle; null while it is moved without physics.</summary>
    public Body? VehicleBody { get; private set; }

    /// <summary>Velocity in the vehicle's own axes: x right, y up, z forward.</summary>
    public Vector3 LocalVelocity { get; protected set; }

    public float VelocityMagnitude { get; protected set; }

    public float SqrVelocityMagnitude => VelocityMagnitude * VelocityMagnitude;

    /// <summary>The sticks as the driver holds them, before any shaping.</summary>
    public float RawAxisX { get; private set; }

    public float RawAxisY { get; private set; }

    /// <summary>The view of the driver, for vehicles that go where he looks.</summary>
    public Matrix4x4 DriverCameraLocalToWorldMatrix { get; private set; } = Matrix4x4.Identity;

    public VehicleEnvironment VehicleEnv { get; set; }

    /// <summary>Height of the surface of the water that its motor is in; null outside it.</summary>
    public float? WaterLevel { get; set; }

    /// <summary>Share of its body that has filled with water.</summary>
    public float Flooded { get; set; }

    /// <summary>How hard the engine works, in a unit of its kind. It goes on in whatever hands the vehicle comes.</summary>
    public float EngineForce { get; set; }

    /// <summary>Pitch of its engine's loop; 0 while it is silent.</summary>
    public virtual float EnginePitch => 0;

    /// <summary>Whether it has to be stepped also while it does not move: a rotor runs out, waves come.</summary>
    public virtual bool IsRestless => false;

    /// <summary>Binds the controller to a body, or to none, and resets it. The body keeps its velocity.</summary>
    public virtual void SetupVehicle(Body? body)
    {
        VehicleBody = body;
        (VehicleEnv, WaterLevel, Flooded, DriverCameraLocalToWorldMatrix) = (VehicleEnvironment.None, null, 0, Matrix4x4.Identity);
        (LocalVelocity, VelocityMagnitude, RawAxisX, RawAxisY, EngineForce) = (Vector3.Zero, 0, 0, 0, 0);
    }

    public void SetRawAxis(float horizontal, float vertical) => (RawAxisX, RawAxisY) = (horizontal, vertical);

    public void SetDriverCameraParameters(in Matrix4x4 matrix) => DriverCameraLocalToWorldMatrix = matrix;

    /// <param name="useLowQualityUpdate">Saves work where nobody feels it: wheels look for the ground in every other step only.</param>
    public abstract void FixedUpdateProcess(bool useLowQualityUpdate);

    /// <summary>Advances by one physics step with nobody at the controls.</summary>
    /// <param name="parking">Holds the vehicle where it is; else it runs out.</param>
    public abstract void StepWithoutDriver(bool parking, bool useLowQualityUpdate);

    /// <summary>Poses the moving parts of the model, once a frame.</summary>
    public virtual void Show(float delta) { }

    /// <summary>The spin, in radians a second, that brings one attitude to another: so many shares of the way in a second.</summary>
    internal static Vector3 TurnTo(Quaternion from, Quaternion to, float rate)
    {
        var turn = to * Quaternion.Conjugate(from);
        if (turn.W < 0) turn = -turn;
        return new Vector3(turn.X, turn.Y, turn.Z).Unit() * (2 * MathF.Acos(MathF.Min(turn.W, 1)) * rate);
    }
}
