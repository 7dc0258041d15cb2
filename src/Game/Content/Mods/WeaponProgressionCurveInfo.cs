using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>Experience needed for the levels of a weapon.</summary>
[Database("weapon-levels", "WeaponProgressionCurves")]
public sealed class WeaponProgressionCurveInfo : ContentInfo
{
    /// <summary>Total experience by level, with one key for each level from 0 up.</summary>
    public required Curve Thresholds { get; init; }
}
