/*
 * Keeps a single hit, not a history: SetHit overwrites every value together, so they always
 * describe the same blow.
 */
using System.Numerics;

namespace Halyard.Game.Common.Hits;

/// <summary>The last hit that somebody received.</summary>
public sealed class LastHit
{
    /// <summary>
    /// Stays true after the first SetHit. Until then DamagerId is 0, not UndefinedID, so check this
    /// before reading the rest.
    /// </summary>
    public bool IsHit { get; private set; }
    public float Damage { get; private set; }
    public int DamagerId { get; private set; }

    /// <summary>Game time of the hit; the least possible value where there was none.</summary>
    public double Time { get; private set; } = float.MinValue;

    public Vector3 HitPosition { get; private set; }
    public Vector3 HitDirection { get; private set; }
    public DamageType DamageType { get; private set; }

    public void SetHit(float damage, int damagerId, double time, Vector3 hitPosition, Vector3 hitDirection, DamageType damageType)
    {
        IsHit = true;
        (Damage, DamagerId, Time) = (damage, damagerId, time);
        (HitPosition, HitDirection, DamageType) = (hitPosition, hitDirection, damageType);
    }

    /// <summary>
    /// Prints the time narrowed to float and leaves out damage, position and direction.
    /// </summary>
    public override string ToString()
        => string.Join(Environment.NewLine, $"Is Hit: {IsHit}", $"DamagerId: {DamagerId}", $"Time: {(float)Time}", $"DamageType: {DamageType}");
}
