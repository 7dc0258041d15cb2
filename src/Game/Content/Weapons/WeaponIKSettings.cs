using Halyard.Engine.Animation;
using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>How inverse kinematics turns a weapon toward the aim, and what a shot does to the hands beside their clip.</summary>
public sealed record WeaponIKSettings
{
    /// <summary>The recoil force for which shift and lift are stated.</summary>
    private const float UsualRecoilForce = 3;

    /// <summary>The weapon turns about this bone's joint.</summary>
    public HumanBone IKParent { get; init; } = HumanBone.RightUpperArm;

    public RotateLimiter RotationLimiter { get; init; } = new(70);

    /// <summary>Metres that a shot throws the weapon back.</summary>
    public float IKRecoilShift { get; init; } = 0.1f;

    /// <summary>Degrees that it throws the muzzle up.</summary>
    public float IKRecoilLift { get; init; }

    /// <summary>How much of both is left, by seconds since the shot.</summary>
    public Curve ScatterIKWeightCurve { get; init; } = Curve.Lines((0, 0), (0.03f, 1), (0.25f, 0));

    /// <summary>How firmly the left hand holds on, by the share of the reload that has passed.</summary>
    public Curve ReloadLeftHandIKWeightCurve { get; init; } = Curve.Lines((0, 1), (0.08f, 0), (0.88f, 0), (1, 1));

    public float GetScatterIKWeightCurveLength() => ScatterIKWeightCurve.EndTime;

    public WeaponIKSettings WithRecoil(float force)
        => this with { IKRecoilShift = IKRecoilShift * force / UsualRecoilForce, IKRecoilLift = IKRecoilLift * force / UsualRecoilForce };
}
