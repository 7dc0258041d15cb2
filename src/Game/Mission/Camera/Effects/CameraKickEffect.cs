using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>
/// Jolts the view up and back for an instant, as each shot of the hero's own does. It has all but passed before his next one, whose aim it leaves alone.
/// </summary>
public sealed class CameraKickEffect : ICameraEffect
{
    private const float EffectDuration = 0.11f, DeltaFOV = 0.9f, Lift = -0.6f;

    private float timeLeft;
    private float effectMultiplier;

    public CameraEffectType GetEffectType() => CameraEffectType.Kick;

    public void StartEffect(float effectPowerPercent) => (timeLeft, effectMultiplier) = (EffectDuration, effectPowerPercent);

    public void StopEffect() => timeLeft = 0;

    public void HandleEffect(ref Quaternion additionalRotation, ref float additionalFov, float deltaTime)
    {
        if (timeLeft <= 0) return;
        float left = Numbers.SmoothStep(0, effectMultiplier, timeLeft / EffectDuration);
        timeLeft -= deltaTime;
        additionalFov += DeltaFOV * left;
        additionalRotation = Rotations.Euler(Lift * left, 0, 0);
    }
}
