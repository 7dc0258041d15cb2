using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Camera.Behaviours;

public static class FreeFallConfigType
{
    public const string Default = "Default";
    public const string Fly = "Fly";
    public const string Armed = "Armed";
    public const string Shooting = "Shooting";
}

/// <summary>Orbits a falling hero, and returns behind him without input.</summary>
public class FreeFallCameraBehaviour : OrbitCameraBehaviour
{
    private const float SmoothChangeDistancePeriod = 0.5f, AnchorHeight = 1.5f;

    private Config currentConfig = new("");
    private (float Distance, Vector3 Offset) from, now;
    private float smoothChangeDistanceTimer;

    /// <summary>Settings for one situation.</summary>
    public sealed record Config(string ConfigType)
    {
        public bool EnableAutoRotation { get; init; } = true;

        /// <summary>Added distance, which changes smoothly, like the offset.</summary>
        public float AdditionalDistance { get; init; }

        /// <summary>The point that the camera circles, from his feet: right, up and ahead as the camera sees it.</summary>
        public Vector3 TargetOffset { get; init; } = new(0, 1.5f, 0);

        /// <summary>The rest view relative to his heading.</summary>
        public Vector3 CameraOffset { get; init; } = new(0, -0.5f, 0);

        /// <summary>Largest shift in metres of a parachute's camera by steering and looking, sideways and up.</summary>
        public Vector2 CameraOffsetBounds { get; init; }

        /// <summary>Seconds without look input before the camera returns.</summary>
        public float CameraTimeOut { get; init; } = 1.5f;
    }

    public float Distance { get; init; } = 5;

    /// <summary>How fast it returns, a second.</summary>
    public float RotationSpeed { get; init; } = 2.5f;

    /// <summary>Settings by name. The first is that of an unknown name.</summary>
    public Config[] Configs { get; init; } = [new(FreeFallConfigType.Default), new(FreeFallConfigType.Fly) { CameraOffset = new(0, -0.15f, 0) }];

    protected Config CurrentConfig => currentConfig;

    /// <summary>Whether it returns behind him when there is no look command.</summary>
    protected virtual bool IsReturning => currentConfig.EnableAutoRotation && IdleTime >= currentConfig.CameraTimeOut;

    public override string GetName() => CameraBehaviourNames.FreeFallCameraName;

    public override string GetCurrentConfig() => currentConfig.ConfigType;

    public override bool IsNeedAimAssist() => true;

    public override void SetConfig(string configName, bool onActivate)
    {
        if (configName == currentConfig.ConfigType && !onActivate) return;
        currentConfig = Find(configName);
        (from, smoothChangeDistanceTimer) = (now, onActivate ? SmoothChangeDistancePeriod : 0);
    }

    public override CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        if (target == null) return currentPosture;
        smoothChangeDistanceTimer += deltaTime;
        float share = Numbers.SmoothStep(0, 1, smoothChangeDistanceTimer / SmoothChangeDistancePeriod);
        now = (float.Lerp(from.Distance, currentConfig.AdditionalDistance, share), Vector3.Lerp(from.Offset, currentConfig.TargetOffset, share));

        if (!Steer(target, input, deltaTime, useRawInput) && IsReturning)
            TurnToward(Heading(target) + currentConfig.CameraOffset, Numbers.Approach(1 / RotationSpeed, deltaTime));

        var place = target.ShownPosition;
        var back = GetOffset(input, deltaTime) - Vector3.UnitZ * (Distance + now.Distance);
        var camera = place + LevelOffset(Rotation, now.Offset) + Vector3.Transform(back, Rotation);
        return Arrive(target, currentPosture, place + Vector3.UnitY * AnchorHeight, camera, GetRoll(target), deltaTime);
    }

    /// <summary>The direction behind which it returns.</summary>
    protected virtual Vector3 Heading(Transform target) => target.Forward.Flat().Unit();

    /// <summary>A shift along the camera's own axes.</summary>
    protected virtual Vector3 GetOffset(Vector2 look, float deltaTime) => Vector3.Zero;

    protected virtual float GetRoll(Transform target) => 0;

    private Config Find(string configName) => Array.Find(Configs, config => config.ConfigType == configName) ?? Configs[0];
}

/// <summary>
/// The camera for parachutes, which leans into turns: it shifts to the side that he steers to, and takes half of his bank. It dives with him. Whoever looks
/// round may do so for as long as he flies straight on.
/// </summary>
public sealed class ParachuteCameraBehaviour : FreeFallCameraBehaviour
{
    [Inject] private IInputManager inputManager = null!;

    private ActorInputs? inputs;
    private Vector3 oldOffset;
    private bool looksAround;

    public ParachuteCameraBehaviour()
    {
        var open = new Config(FreeFallConfigType.Default) { TargetOffset = new(0, 2.6f, 0), CameraOffset = new(0, -0.22f, 0), CameraOffsetBounds = new(1, 0.5f) };
        (Distance, Limits) = (7.5f, (70, 40, 120));
        FieldOfView = new(Curve.Lines((0, 0.9f), (14, 1.08f), (18, 1.3f)), FOVLerpRate: 2);
        Configs =
        [
            open,
            open with { ConfigType = FreeFallConfigType.Armed, TargetOffset = new(0.7f, 2.5f, 0), AdditionalDistance = -0.7f },
            new(FreeFallConfigType.Shooting) { TargetOffset = new(0.8f, 1.7f, 0), AdditionalDistance = -4.6f, EnableAutoRotation = false },
        ];
    }

    protected override bool IsReturning => base.IsReturning && !looksAround;

    public override string GetName() => CameraBehaviourNames.ParachuteCameraName;

    public override void OnActivate(Transform? target)
    {
        base.OnActivate(target);
        (oldOffset, looksAround) = (Vector3.Zero, false);
        (inputs ??= new(inputManager)).FollowMove();
    }

    public override void OnDeactivate()
    {
        base.OnDeactivate();
        inputs?.StopListening();
    }

    public override CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        looksAround = input != Vector2.Zero || (looksAround && (inputs!.Move.X == 0 || IdleTime < CurrentConfig.CameraTimeOut));
        return base.ProceedCameraPosture(target, currentPosture, input, deltaTime, useRawInput);
    }

    protected override Vector3 Heading(Transform target) => target.Forward;

    protected override Vector3 GetOffset(Vector2 look, float deltaTime)
    {
        var shift = new Vector2(inputs!.Move.X, Math.Clamp(-look.Y, -1, 1)) * CurrentConfig.CameraOffsetBounds;
        return oldOffset = Numbers.Lerp(oldOffset, new(shift, 0), deltaTime);
    }

    protected override float GetRoll(Transform target)
        => Numbers.TurnBetween(0, target.Euler.Z) / 2 * Vector3.Dot(target.Forward, Vector3.Transform(Vector3.UnitZ, Rotation));
}
