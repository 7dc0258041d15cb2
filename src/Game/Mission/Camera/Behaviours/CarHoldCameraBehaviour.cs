using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Camera.Behaviours;

public static class CarHoldConfigType
{
    public const string Default = "Default";
}

/// <param name="AdditionalOffset">Added to the camera's height (y) and distance (z).</param>
/// <param name="AdditionalDefaultRotation">Added to the direction that the camera turns to by itself.</param>
public sealed record CarHoldCameraConfig(string ConfigName = CarHoldConfigType.Default, Vector3 AdditionalOffset = default,
    Vector3 AdditionalDefaultRotation = default);

/// <summary>
/// A chase camera that trails further behind a faster target: for carrying a car overhead, and under another name and with wider limits for the
/// skateboard.
/// </summary>
public sealed class CarHoldCameraBehaviour : OrbitCameraBehaviour
{
    /// <summary>Seconds.</summary>
    private const float OnActivateRotatePeriod = 1, TimeBeforeAutoRotation = 1;

    /// <summary>Speeds in metres a second above which the target counts as moving, and above which the camera catches up faster.</summary>
    private const float MoveThreshold = 0.5f, MaxSpeedForElongation = 5;

    /// <summary>Fraction of its lag that the camera makes up in a second.</summary>
    private const float CatchUpRate = 6;

    private CarHoldCameraConfig currentConfig = new();
    private Vector3? lastTargetPos;
    private Vector3 lag;
    private Vector3 entryFacing;
    private float entryTime;

    public string Name { get; init; } = CameraBehaviourNames.CarHoldCameraName;

    /// <summary>Height (y) of the orbited point, and distance (z).</summary>
    public Vector3 CameraTargetOffset { get; init; } = new(0, 2.2f, 6);

    /// <summary>The same for height, while the target is above it. A slow one lets a jump be seen, since the target rises in the picture.</summary>
    public float HeightCatchUpRate { get; init; } = CatchUpRate;

    public CarHoldCameraConfig[] Configs { get; init; } = [new(AdditionalDefaultRotation: new(0, -0.18f, 0))];

    public override string GetName() => Name;

    public override string GetCurrentConfig() => currentConfig.ConfigName;

    public override void SetConfig(string configName, bool onActivate)
        => currentConfig = Array.Find(Configs, config => config.ConfigName == configName) ?? Configs[0];

    public override void OnActivate(Transform? target)
    {
        base.OnActivate(target);
        entryTime = 0;
        SetNewTarget(target);
    }

    public override void SetNewTarget(Transform? target) => (lastTargetPos, lag) = (null, Vector3.Zero);

    public override CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        if (target == null) return currentPosture;
        var place = target.ShownPosition;
        var moved = place - (lastTargetPos ?? place);
        float speed = deltaTime > 0 ? moved.Length() / deltaTime : 0;
        lastTargetPos = place;
        if (entryTime == 0) entryFacing = target.Forward.Flat().Unit();

        if (Steer(target, input, deltaTime, useRawInput)) entryTime = OnActivateRotatePeriod;
        else if (entryTime < OnActivateRotatePeriod) TurnIn(deltaTime);
        else if (!HasMouse && IdleTime > TimeBeforeAutoRotation && speed > MoveThreshold)
            TurnToward(target.Forward.Flat().Unit() + currentConfig.AdditionalDefaultRotation, deltaTime);

        float height = lag.Y + moved.Y, heightRate = height > 0 ? HeightCatchUpRate : MathF.Max(HeightCatchUpRate, CatchUpRate);
        lag = ((lag + moved) * MathF.Exp(-CatchUpRate * MathF.Max(1, speed / MaxSpeedForElongation) * MathF.Max(1, lag.Length()) * deltaTime))
            .WithY(height * MathF.Exp(-heightRate * MathF.Max(1, MathF.Abs(lag.Y)) * deltaTime));
        var offset = CameraTargetOffset + currentConfig.AdditionalOffset;
        var anchor = place + Vector3.UnitY * offset.Y;
        var view = Vector3.Transform(Vector3.UnitZ, Rotation);
        // Who comes toward the camera drives it before him: his speed widens the distance either way.
        float oncoming = MathF.Max(0, -Vector3.Dot(lag, view.Flat().Unit()));
        return Arrive(target, currentPosture, anchor, anchor - lag - view * (offset.Z + 2 * oncoming), 0, deltaTime);
    }

    /// <summary>
    /// Turns behind the target within a fixed time, at any frame rate. The facing is that of the beginning: whoever steers by the view turns with it, and
    /// would go round in circles.
    /// </summary>
    private void TurnIn(float deltaTime)
    {
        float before = Numbers.SmoothStep(1, 0, entryTime / OnActivateRotatePeriod);
        entryTime += deltaTime;
        TurnToward(entryFacing + currentConfig.AdditionalDefaultRotation,
            before > 0 ? 1 - Numbers.SmoothStep(1, 0, entryTime / OnActivateRotatePeriod) / before : 1);
    }
}
