/*
 * Holds one instance of each effect and passes one rotation and one field of view through them in
 * turn. Starting and stopping look up the instance by its type, and it then runs on its own clock
 * until its time is up.
 */
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>Runs all camera effects. Of two that turn the view the later in the list decides; their fields of view add up.</summary>
public sealed class CameraEffectHandler(RandomSource random)
{
    public const float DefaultFOV = 60;

    private readonly ICameraEffect[] cameraEffects = [new CameraKickEffect(), new CameraPushEffect(), new CameraShakeEffect(random), new CameraDrunkEffect()];

    public void StartCameraEffect(CameraEffectType effectType, float effectPowerPercent)
        => GetCameraEffect(effectType).StartEffect(effectPowerPercent);

    public void StopCameraEffect(CameraEffectType effectType) => GetCameraEffect(effectType).StopEffect();

    public void GetCameraParameters(out Quaternion additionalRotation, out float fov, float deltaTime)
    {
        (additionalRotation, fov) = (Quaternion.Identity, DefaultFOV);
        // This also moves the effects' clocks on, so a second call in the same step would shorten
        // them. While the sway of a drink runs, a shake's turn is overwritten, but its change to
        // the field of view still counts.
        foreach (var effect in cameraEffects) effect.HandleEffect(ref additionalRotation, ref fov, deltaTime);
    }

    /// <summary>
    /// No effect answers to None, so asking for it throws.
    /// </summary>
    private ICameraEffect GetCameraEffect(CameraEffectType cameraEffectType)
        => Array.Find(cameraEffects, effect => effect.GetEffectType() == cameraEffectType)
            ?? throw new ArgumentOutOfRangeException(nameof(cameraEffectType), cameraEffectType, "Camera effect not found");
}
