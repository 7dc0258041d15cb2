/*
 * Narrows the view and dips it, both strongest at the start and easing out within 0.22 seconds.
 * StartEffect sets clock and power, and HandleEffect works out the rest from the time left.
 */
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>Nudges the view forward for a moment, as a blow of the hero's own does when it lands.</summary>
public sealed class CameraPushEffect : ICameraEffect
{
    private const float EffectDuration = 0.22f, DeltaFOV = -2.2f, Nod = 0.5f;

    private float timeLeft;
    private float effectMultiplier;

    public CameraEffectType GetEffectType() => CameraEffectType.Push;

    /// <summary>
    /// A new push replaces one still running; their powers do not add up.
    /// </summary>
    public void StartEffect(float effectPowerPercent) => (timeLeft, effectMultiplier) = (EffectDuration, effectPowerPercent);

    public void StopEffect() => timeLeft = 0;

    public void HandleEffect(ref Quaternion additionalRotation, ref float additionalFov, float deltaTime)
    {
        if (timeLeft <= 0) return;
        timeLeft -= deltaTime;
        // At power 1 and half the time, this gives 0.5: the view is 1.1 degrees narrower and dips
        // by 0.25.
        float left = Numbers.SmoothStep(0, effectMultiplier, timeLeft / EffectDuration);
        additionalFov += DeltaFOV * left;
        additionalRotation = Rotations.Euler(Nod * left, 0, 0);
    }
}
