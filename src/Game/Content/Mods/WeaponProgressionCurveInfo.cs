using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>The experience that the levels of a weapon take.</summary>
[Database("weapon-levels", "WeaponProgressionCurves")]
public sealed class WeaponProgressionCurveInfo : ContentInfo
{
    /// <summary>Total experience by level, with one key for each level from 0 up.</summary>
    public required Curve Thresholds { get; init; }
}
