/*
 * Eases a sway and a narrowed view from full strength to nothing. StartEffect sets power and
 * clock; HandleEffect takes each step off the clock and derives everything from the share of time
 * left, which Sway turns into an angle for each axis.
 */
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>Sways the view after a drink, with decreasing strength. Drinks add up.</summary>
public sealed class CameraDrunkEffect : ICameraEffect
{
    private const float StartEffectDuration = 45, AdditionalDurationPerPower = 5, DeltaFOV = -3, MaxEffectPower = 5;

    /// <summary>Half swings over the whole time, and degrees, about each axis.</summary>
    private static readonly Vector3 ShakeCount = new(8, 24, 5), ShakeAmplitude = new(0.66f, 2, 0.4f);

    private float effectDuration;
    private float timeLeft;
    private float effectPower;

    public CameraEffectType GetEffectType() => CameraEffectType.Drunk;

    public void StartEffect(float effectPowerPercent)
    {
        // Power left over from a sway that has ended must not add to a new one.
        if (timeLeft <= 0) effectPower = 0;
        effectPower = MathF.Min(effectPower + effectPowerPercent, MaxEffectPower);
        // The clock starts afresh with each drink: power 1 gives 45 seconds, 2 gives 50, and the
        // cap of 5 gives 65.
        effectDuration = timeLeft = StartEffectDuration + (effectPower - 1) * AdditionalDurationPerPower;
    }

    public void StopEffect() => timeLeft = 0;

    public void HandleEffect(ref Quaternion additionalRotation, ref float additionalFov, float deltaTime)
    {
        if (timeLeft <= 0) return;
        timeLeft -= deltaTime;
        float left = timeLeft / effectDuration;
        additionalFov += Numbers.SmoothStep(0, DeltaFOV * effectPower, left);
        additionalRotation = Rotations.Euler(Sway(0, left), Sway(1, left), Sway(2, left));
    }

    private float Sway(int axis, float left)
    {
        float most = left * effectPower * ShakeAmplitude[axis];
        // Taking off a half starts and ends the sway level: with 8 half swings, 7.5 folds back to
        // 0.5, midway between the two extremes.
        return Numbers.SmoothStep(-most, most, Numbers.PingPong(left * ShakeCount[axis] - 0.5f, 1));
    }
}
