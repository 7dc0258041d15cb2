using System.Numerics;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>A temporary effect on the camera.</summary>
public interface ICameraEffect
{
    /// <param name="effectPowerPercent">1 is the full effect.</param>
    void StartEffect(float effectPowerPercent);

    void StopEffect();

    /// <summary>Updates the effect, which changes the rotation and the field of view while it runs.</summary>
    void HandleEffect(ref Quaternion additionalRotation, ref float additionalFov, float deltaTime);

    CameraEffectType GetEffectType();
}
