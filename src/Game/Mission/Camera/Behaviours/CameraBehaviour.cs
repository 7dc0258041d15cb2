using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>The base of camera behaviours that run once a frame, with defaults for most members.</summary>
public abstract class CameraBehaviour : Component, ICameraBehaviour
{
    /// <summary>Distance in metres that the camera keeps from obstacles.</summary>
    private const float ClippingSafeOffset = 0.2f;

    [Inject] private ICameraDummy dummy = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private Vector3 center, bounds;

    protected ICameraManager Camera => cameraManager;

    /// <summary>The answer of each step.</summary>
    protected CameraPosture Posture { get; } = new(Vector3.Zero, Quaternion.Identity);

    public abstract string GetName();

    public abstract CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput);

    public virtual string GetCurrentConfig() => "";

    public virtual void SetConfig(string configName, bool onActivate) { }

    public virtual void OnActivate(Transform? target) => Posture.Set(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation());

    public virtual void OnDeactivate() => (center, bounds) = (Vector3.Zero, Vector3.Zero);

    public virtual void SetNewTarget(Transform? target) { }

    public virtual void StartInterpolation(float interpolationDuration) { }

    public virtual void ResetCameraToDefaultPosition() { }

    public virtual float GetSpeedMultiplier() => 1;

    public virtual bool IsNeedAimAssist() => false;

    public virtual bool NeedResetTargetBounds() => false;

    public bool IsModeForPlayer() => true;

    public virtual UpdateLoop GetLoop() => UpdateLoop.Frame;

    public void SetTargetBounds(Vector3 center, Vector3 bounds) => (this.center, this.bounds) = (center, bounds);

    public Vector3 GetTargetCenter() => center;

    public Vector3 GetTargetBounds() => bounds;

    /// <summary>An offset to the right of a view, up, and along it, all level.</summary>
    protected static Vector3 LevelOffset(Quaternion view, Vector3 offset)
        => Vector3.Transform(Vector3.UnitX, view).Flat() * offset.X + Vector3.UnitY * offset.Y + Vector3.Transform(Vector3.UnitZ, view).Flat() * offset.Z;

    /// <summary>Metres by which a camera must come toward a point to see it.</summary>
    protected float FindObstacleOffset(Transform target, Vector3 point, Vector3 camera, Quaternion rotation)
    {
        dummy.SetPosture(camera, rotation);
        return dummy.PostureIsClear(target, point, out float depth) ? 0
            : Math.Clamp(Vector3.Distance(point, camera) - ClippingSafeOffset, 0, depth + ClippingSafeOffset);
    }

    /// <summary>Points the camera at a position beside the target from a distance, or from as far as walls allow.</summary>
    protected CameraPosture Frame(Transform target, Quaternion rotation, Vector3 offset, float distance)
    {
        var point = target.ShownPosition + LevelOffset(rotation, offset);
        var camera = point - Vector3.Transform(Vector3.UnitZ, rotation) * distance;
        Posture.Set(Vectors.Toward(camera, point, FindObstacleOffset(target, point, camera, rotation)), rotation);
        return Posture;
    }
}
