using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera;

/// <summary>One way of moving the camera. The <see cref="ICameraManager"/> finds all of them below its object.</summary>
public interface ICameraBehaviour : ISubBean
{
    /// <summary>Glides from the present view to its own; those that can't, don't.</summary>
    void StartInterpolation(float interpolationDuration);

    /// <summary>Computes the next camera position; called once a camera step.</summary>
    /// <param name="target">Whom to follow.</param>
    /// <param name="currentPosture">The answer of the last step.</param>
    /// <param name="input">How the player turns the view.</param>
    /// <param name="deltaTime">Length of the step.</param>
    /// <param name="useRawInput">The input is an exact speed and not the place of a stick.</param>
    CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput);

    string GetName();

    string GetCurrentConfig();

    void OnActivate(Transform? target);

    void OnDeactivate();

    void SetNewTarget(Transform? target);

    /// <summary>The box around what is followed, in its own space.</summary>
    void SetTargetBounds(Vector3 center, Vector3 bounds);

    /// <summary>Selects the settings of that name. An unknown name, or none, selects the first ones.</summary>
    void SetConfig(string configName, bool onActivate);

    float GetSpeedMultiplier();

    bool IsNeedAimAssist();

    /// <summary>Whether the hero looks where the camera looks.</summary>
    bool IsModeForPlayer();

    UpdateLoop GetLoop();

    Vector3 GetTargetCenter();

    Vector3 GetTargetBounds();

    /// <summary>Whether the bounds of the target have to be set again when this behaviour comes back.</summary>
    bool NeedResetTargetBounds();

    /// <summary>Puts the camera behind the target at once.</summary>
    void ResetCameraToDefaultPosition();
}
