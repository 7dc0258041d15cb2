using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>Stays behind its target along one direction of the world: for the treadmill, and under another name for the escape from jail.</summary>
public sealed class HardControlThirdPersonCameraBehaviour : CameraBehaviour
{
    public string Name { get; init; } = CameraBehaviourNames.HardControlThirdPersonCameraBehaviourName;

    /// <summary>The point that is looked at, from the target: to the right as the camera sees it, up, and along its view.</summary>
    public Vector3 Offset { get; init; } = new(0, 1.4f, 0);

    public float Distance { get; init; } = 3.5f;

    public UpdateLoop Loop { get; init; }

    public Vector3 Direction { get; private set; } = new(0, -0.2f, 1);

    public override string GetName() => Name;

    public override UpdateLoop GetLoop() => Loop;

    public void LookOnDirection(Vector3 newDirection) => Direction = newDirection;

    public override CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
        => target == null ? currentPosture : Frame(target, Rotations.Look(Direction), Offset, Distance);
}

public static class ViewFromAboveConfigType
{
    public const string ChasePlayer = "ChasePlayer";
    public const string NonChasePlayer = "NonChasePlayer";
}

/// <param name="ConfigType">Its name.</param>
/// <param name="Offset">Of the camera, as the target sees it.</param>
/// <param name="Look">The way that it looks, as the target sees it; none for the usual one.</param>
/// <param name="ChasePlayer">Whether it goes along.</param>
public sealed record ViewFromAboveCameraConfig(string ConfigType = "", Vector3 Offset = default, Vector3? Look = null, bool ChasePlayer = false);

/// <summary>A top-down camera that follows its target, or stays where the camera was and turns after him as a guard's does.</summary>
public sealed class ViewFromAboveCameraBehaviour : CameraBehaviour
{
    /// <summary>Metres by which the view of a cell lies ahead of the prisoner's chest, toward the bars, and the seconds in which it catches up.</summary>
    private const float Lead = 0.3f, TurnSeconds = 0.5f;

    private ViewFromAboveCameraConfig currentCameraConfig = new();
    private Vector3 ahead;

    public ViewFromAboveCameraConfig[] Configs { get; init; } =
    [
        new(ViewFromAboveConfigType.ChasePlayer, new(0, 7, -5), ChasePlayer: true),
        // From below the ceiling of a cell, over the head of whoever looks at its bars.
        new(ViewFromAboveConfigType.NonChasePlayer, new(0, 3.8f, -1.6f), Look: new(0, -0.9f, 0.75f)),
    ];

    /// <summary>Initial direction of the view in the target's local space.</summary>
    public Vector3 DefaultLookDir { get; init; } = new(0, -1, 0.45f);

    public override string GetName() => CameraBehaviourNames.ViewFromAboveCameraName;

    public override string GetCurrentConfig() => currentCameraConfig.ConfigType;

    public override void SetConfig(string configName, bool onActivate)
    {
        if (configName != currentCameraConfig.ConfigType) currentCameraConfig = Array.Find(Configs, config => config.ConfigType == configName) ?? new();
    }

    public override void ResetCameraToDefaultPosition()
    {
        if (Camera.GetFollowTarget() is not { } target) return;
        Posture.Set(target.ToWorld(currentCameraConfig.Offset), DefaultRotation(target));
        ahead = target.Forward;
    }

    public override CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        if (target == null) return Posture;
        if (!currentCameraConfig.ChasePlayer)
        {
            if (currentCameraConfig.Look != null && ahead != Vector3.Zero)
            {
                var way = target.ShownPosition + Vector3.UnitY + ahead * Lead - Posture.Position;
                Posture.Rotation = Numbers.Slerp(Posture.Rotation, Rotations.Look(way), Numbers.Approach(TurnSeconds, deltaTime));
            }
            return Posture;
        }
        var rotation = DefaultRotation(target);
        Vector3 head = target.ShownPosition + Vector3.UnitY, camera = target.ShownPosition + LevelOffset(rotation, currentCameraConfig.Offset);
        Posture.Set(Vectors.Toward(camera, head, FindObstacleOffset(target, head, camera, rotation)), rotation);
        return Posture;
    }

    private Quaternion DefaultRotation(Transform target) => Rotations.Look(target.DirectionToWorld(currentCameraConfig.Look ?? DefaultLookDir), target.Up);
}

/// <summary>The view of the selfie stick's telephone, back at the hero.</summary>
public sealed class SelfieStickCameraBehaviour : CameraBehaviour
{
    /// <summary>Metres from the eye at which the picture begins: farther away, its front would cut through the stick.</summary>
    private const float NearClip = 0.05f;

    private float usualNearClip;

    /// <summary>The point that is looked at, from his feet: to the right as the camera sees it, up, and along its view.</summary>
    public Vector3 Offset { get; init; } = new(-0.27f, 1.52f, 0);

    /// <summary>Degrees by which it looks down.</summary>
    public float Angle { get; set; } = 6;

    public float Distance { get; init; } = 1.05f;

    public override string GetName() => CameraBehaviourNames.SelfieStickCameraName;

    /// <summary>The telephone sees no signs, which are there for the player alone.</summary>
    public override void OnActivate(Transform? target)
    {
        base.OnActivate(target);
        var eye = Camera.CurrentNearCamera();
        eye.Sees = ~LayerMask.Of(World.Layers[MissionLayers.Marker]);
        (usualNearClip, eye.Near) = (eye.Near, NearClip);
    }

    public override void OnDeactivate()
    {
        base.OnDeactivate();
        var eye = Camera.CurrentNearCamera();
        (eye.Sees, eye.Near) = (LayerMask.Everything, usualNearClip);
    }

    /// <summary>Speed at which look commands turn the hero. The camera itself ignores them.</summary>
    public override float GetSpeedMultiplier() => OrbitCameraBehaviour.SpeedMult;

    public override CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
        => target == null ? currentPosture
            : Frame(target, Rotations.Look(-Vector3.TransformNormal(Vector3.UnitZ, target.ShownMatrix)) * Rotations.Euler(Angle, 0, 0), Offset, Distance);
}
