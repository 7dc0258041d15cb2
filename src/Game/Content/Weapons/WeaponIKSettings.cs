using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>What a shot does to the hands that hold the weapon, beside their clip.</summary>
public sealed record WeaponIKSettings
{
    /// <summary>Metres that it throws the weapon back.</summary>
    public float IKRecoilShift { get; init; }

    /// <summary>Degrees that it throws the muzzle up.</summary>
    public float IKRecoilLift { get; init; }

    /// <summary>How much of that is left, by seconds since the shot.</summary>
    public Curve ScatterIKWeightCurve { get; init; } = Curve.Lines((0, 0), (0.03f, 1), (0.25f, 0));
}
