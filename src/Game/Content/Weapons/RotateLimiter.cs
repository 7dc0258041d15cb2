using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>Limits the angle between a weapon and the direction of the body. Whoever changes the limit works on a <see cref="Clone"/>.</summary>
/// <param name="yLimit">Degrees.</param>
public sealed class RotateLimiter(int yLimit)
{
    private int currentLimit = yLimit;

    public int YLimit { get; } = yLimit;

    /// <summary>Centre of the allowed cone in the body's space.</summary>
    public Quaternion MiddleRotation { get; init; } = Quaternion.Identity;

    public RotateLimiter Clone() => new(YLimit) { MiddleRotation = MiddleRotation };

    public void ChangeCurrentYLimit(int newYLimit) => currentLimit = newYLimit;

    public void ResetCurrentYLimit() => currentLimit = YLimit;

    /// <param name="rootRotation">Of the body.</param>
    /// <param name="rotation">Of the weapon; brought back into the cone.</param>
    /// <param name="isClampedY">It was stopped mostly sideways, so the body should turn.</param>
    public void ClampRotation(Quaternion rootRotation, ref Quaternion rotation, out bool isClampedY)
    {
        var reference = rootRotation * MiddleRotation;
        float angle = Rotations.Angle(reference, rotation);
        isClampedY = false;
        if (angle <= currentLimit) return;
        rotation = Quaternion.Slerp(reference, rotation, currentLimit / angle);
        isClampedY = MathF.Abs(Numbers.TurnBetween(reference.ToEuler().Y, rotation.ToEuler().Y)) > currentLimit * 0.5f;
    }
}
