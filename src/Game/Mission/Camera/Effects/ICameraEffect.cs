using System.Numerics;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>A temporary effect on the camera.</summary>
public interface ICameraEffect
{
    /// <param name="effectPowerPercent">1 is the full effect.</param>
    void StartEffect(float effectPowerPercent);

    void StopEffect();

    /// <summary>One step; while it runs, it sets the rotation and adds to the width of the view.</summary>
    void HandleEffect(ref Quaternion additionalRotation, ref float additionalFov, float deltaTime);

    CameraEffectType GetEffectType();
}
