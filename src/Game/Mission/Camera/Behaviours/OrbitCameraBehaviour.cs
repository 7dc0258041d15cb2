using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// The base of cameras that orbit a hero who is carried. Sticks and fingers turn them within a sector round his heading; a mouse turns them as freely
/// as on foot. They blend in from the view before, come closer at once where a wall is in the way, and go back slowly.
/// </summary>
public abstract class OrbitCameraBehaviour : CameraBehaviour, IFOVControlled
{
    public const float SpeedMult = 60;

    private const float InputThreshold = 0.0001f, GlideTime = 0.7f, WaterOffset = 0.5f;

    /// <summary>Metres a second.</summary>
    private const float ReturnSpeed = 4;

    private static readonly RotationByInputParams OnFoot = new ThirdPersonCameraConfig().Turning;

    private readonly SimpleCameraInterpolation interpolator = new();

    [Inject] private IWaterCameraBoundsManager waterCameraBoundsManager = null!;

    private DummyStats stats;
    private float obstacleOffset;

    public CameraFovControllerSettings FieldOfView { get; init; } = new(Curve.Lines((0, 0.9f), (16, 1.12f)), FOVLerpRate: 3);

    /// <summary>Degrees down and up; and to each side of the target's heading.</summary>
    public (float Lowest, float Highest, float Sector) Limits
    {
        get;
        init => (field, Turning) = (value, OnFoot with { YLimitMax = value.Lowest, YLimitMin = -value.Highest });
    }

    protected Quaternion Rotation => stats.ReqRotation;

    protected bool HasMouse => World.Input.LastDevice == Device.Keyboard;

    /// <summary>Seconds since the last look command.</summary>
    protected float IdleTime { get; private set; }

    private RotationByInputParams Turning { get; init; } = OnFoot;

    public CameraFovControllerSettings GetCameraFovControllerSettings() => FieldOfView;

    public override float GetSpeedMultiplier() => SpeedMult;

    public override bool NeedResetTargetBounds() => true;

    public override void OnActivate(Transform? target)
    {
        base.OnActivate(target);
        Face(Posture.Rotation);
        (obstacleOffset, IdleTime) = (0, float.PositiveInfinity);
        interpolator.ResetInterpolation(GlideTime);
    }

    /// <summary>Turns the view by look commands; false where there are none.</summary>
    protected bool Steer(Transform target, Vector2 input, float deltaTime, bool useRawInput)
    {
        IdleTime += deltaTime;
        if (MathF.Abs(input.X) <= InputThreshold && MathF.Abs(input.Y) <= InputThreshold) return false;
        IdleTime = 0;
        float aside = Numbers.TurnBetween(target.Euler.Y, Rotation.ToEuler().Y);
        // Left is positive in the command. The view may come back into its sector, but not leave it further.
        if (!HasMouse && MathF.Abs(aside) > Limits.Sector && aside * input.X < 0) input.X = 0;
        CameraUtils.CalculateCameraRotationByInput(HasMouse ? OnFoot : Turning, useRawInput, ref stats, input, deltaTime);
        return true;
    }

    protected void TurnToward(Vector3 direction, float share)
        => Face(Rotations.Look(Vector3.Transform(Vector3.UnitZ, Numbers.Slerp(Rotation, Rotations.Look(direction), share))));

    /// <param name="anchor">The point of the target that must stay in sight.</param>
    protected CameraPosture Arrive(Transform target, CameraPosture currentPosture, Vector3 anchor, Vector3 camera, float roll, float deltaTime)
    {
        Posture.Set(camera, Rotation);
        Posture.Set(interpolator.Interpolate(currentPosture, Posture, deltaTime));
        obstacleOffset = MathF.Max(FindObstacleOffset(target, anchor, Posture.Position, Posture.Rotation), obstacleOffset - ReturnSpeed * deltaTime);
        camera = Vectors.Toward(Posture.Position, anchor, obstacleOffset);
        if (waterCameraBoundsManager.BorderPosition(camera - Vector3.UnitY * WaterOffset, out var surface)) camera = surface + Vector3.UnitY * WaterOffset;
        Posture.Set(camera, Posture.Rotation * Rotations.Euler(0, 0, roll));
        return Posture;
    }

    private void Face(Quaternion rotation)
    {
        Posture.Rotation = rotation;
        stats = CameraUtils.GetDummyStatusFromPosture(Posture);
    }
}
