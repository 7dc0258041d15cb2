using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera.Effects;

namespace Halyard.Game.Mission.Camera;

/// <summary>The camera of a mission, with ray casts through the picture.</summary>
public interface ICameraManager : IBean
{
    /// <summary>Sets whom the camera follows, and returns whom it followed before.</summary>
    Transform? SetFollowTarget(Transform? targetTransform, bool isInterpolateCameraPosition);

    void SetFollowTargetBounds(Vector3 center, Vector3 bounds);

    /// <summary>Follows a vehicle, or what becomes one, with its own camera.</summary>
    void FollowVehicle(VehicleInfo info, Transform target, bool glides)
    {
        SetMode(info.CameraBehaviour, info.GetName());
        SetFollowTargetBounds(Vector3.UnitY * (info.VehicleDimensions.Y / 2), info.VehicleDimensions);
        SetFollowTarget(target, glides);
    }

    void SetMode(string modeName);

    void SetMode(string modeName, string configName);

    void SetConfig(string configName);

    /// <summary>Names those whom the hero fights hand to hand, first the one whom he strikes, so that the picture shows them all.</summary>
    /// <param name="places">Where they stand; none ends it.</param>
    /// <param name="mayTurn">Whether the view may turn toward them by itself.</param>
    /// <param name="strikes">Whether he strikes the first of them, whom the view then keeps away from the edge of the picture.</param>
    /// <param name="hasGun">Whether he has a gun in his hand, which he may raise at any moment.</param>
    void ShowOpponents(List<Vector3> places, bool mayTurn, bool strikes, bool hasGun);

    /// <summary>Turns the view to those who attack the hero, for as long as it is called and the player does not look around.</summary>
    void ShowEnemies();

    /// <summary>Names an opponent for the next camera step, so that a giant from near does not only show his shins.</summary>
    void ShowLarge(Vector3 feet, float height);

    /// <summary>Keeps what its subject carries in the picture, even where that comes between the two.</summary>
    /// <param name="carried">Its root; null once he has let go of it.</param>
    void ShowLoad(SceneObject? carried);

    /// <summary>Whether the player himself has just turned the view in a fight hand to hand, which else follows his opponents.</summary>
    bool IsLookingAround();

    /// <summary>Whether the player himself has turned the view within the last seconds, and by so many degrees in all.</summary>
    bool HasLookedAround(float seconds, float degrees = 0);

    /// <summary>Switches the camera on or off. While it is off nothing of the mission is drawn, and the camera stands still.</summary>
    void SetCameraState(bool state);

    Transform? GetFollowTarget();

    ICameraBehaviour GetCurrentMode();

    /// <summary>Moves the crosshair to a viewport position, from the lower left corner.</summary>
    void SetCrosshairPosition(Vector2 normalizedPosition);

    CameraRay GetShootRay();

    Vector3 GetGameCameraPosition();

    Vector3 GetGameCameraForward();

    /// <summary>
    /// View direction in this physics step. The camera itself turns once a frame; whoever walks by it would take another way at another frame rate.
    /// </summary>
    Vector3 GetLookDirection();

    Quaternion GetGameCameraRotation();

    Transform GetGameCameraTransform();

    void GetNearClipPlaneSize(out float halfWidth, out float halfHeight);

    Eye CurrentNearCamera();

    Eye CurrentFarCamera();

    /// <summary>How much room the camera needs above water.</summary>
    float GetCameraHeight();

    void StartCameraEffect(CameraEffectType effectType, float effectPowerPercent);

    /// <summary>Notes that the hero fires: the view jumps, and stays over the same shoulder for the burst.</summary>
    /// <param name="kick">How strongly it jumps, from 0 to 1.</param>
    void NoteShot(float kick);

    void StopCameraEffect(CameraEffectType effectType);

    /// <summary>Sets the renderers that fade when the camera comes close to its subject.</summary>
    void SetTransparencyAffectedMaterials(IReadOnlyList<Renderer> renderers);

    /// <summary>Shows its subject solid until it moves again, for another camera's picture.</summary>
    void ShowSubjectSolid();

    /// <summary>Shares of the picture, and metres ahead.</summary>
    Vector3 WorldToViewportPoint(Vector3 worldPosition);

    Vector3 ViewportToScreenPoint(Vector3 viewportPosition);

    Vector3 WorldToScreenPoint(Vector3 worldPosition);

    void SetCameraSensitivity(float value);

    /// <param name="rayDistance">0 or less answers what the last physics step found.</param>
    CameraRayResult GetCameraFocus(float rayDistance);

    CameraRayResult CastCameraRayByScreenPoint(Vector3 screenPoint);

    float GetSpeedMultiplier();

    /// <summary>Whether the view is the one over a raised gun.</summary>
    bool IsOverGun { get; }

    bool IsCurrentModeForPlayer();

    bool IsInCameraFrustum(Vector3 point);

    void ResetCameraToDefaultPosition();
}
