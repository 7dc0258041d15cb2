/*
 * Throws the view off to a random side at once, then lets it ease back over two seconds while it
 * rolls and its narrowed field of view recovers. StartEffect picks the side and the power;
 * HandleEffect derives the rest from the time left.
 */
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>Shakes the view, which drifts back, rolling to and fro.</summary>
public sealed class CameraShakeEffect(RandomSource random) : ICameraEffect
{
    private const float EffectDuration = 2, ShakeCount = 12, ShakeAmplitude = 2, DeltaFOV = -4, XYShiftAmplitude = 10;

    private float timeLeft;
    private Vector2 randomAngles;
    private float effectMultiplier;

    public CameraEffectType GetEffectType() => CameraEffectType.Shake;

    public void StartEffect(float effectPowerPercent)
    {
        effectMultiplier = effectPowerPercent;
        // Only a shake that starts from rest picks a side, 10 degrees off at power 1. One
        // restarted while running keeps its offset, or the view would leap to another side; roll
        // and field of view take the new power.
        if (timeLeft <= 0) randomAngles = random.InDisc().Unit() * (effectPowerPercent * XYShiftAmplitude);
        timeLeft = EffectDuration;
    }

    public void StopEffect() => timeLeft = 0;

    public void HandleEffect(ref Quaternion additionalRotation, ref float additionalFov, float deltaTime)
    {
        if (timeLeft <= 0) return;
        timeLeft -= deltaTime;
        float left = timeLeft / EffectDuration;
        additionalFov += Numbers.SmoothStep(0, DeltaFOV * effectMultiplier, left);
        float roll = ShakeAmplitude * effectMultiplier * left;
        // The roll starts and ends level, since 11.5 and -0.5 both fold to the middle of a swing.
        additionalRotation = Rotations.Euler(Numbers.SmoothStep(0, randomAngles.X, left), Numbers.SmoothStep(0, randomAngles.Y, left),
            Numbers.SmoothStep(-roll, roll, Numbers.PingPong(ShakeCount * left - 0.5f, 1)));
    }
}
