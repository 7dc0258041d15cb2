using Halyard.Engine.Animation;
using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>IK settings for aiming a weapon, and the recoil that is added to its clip.</summary>
public sealed record WeaponIKSettings
{
    /// <summary>The recoil force for which shift and lift are stated.</summary>
    private const float UsualRecoilForce = 3;

    /// <summary>The joint about which the weapon turns.</summary>
    public HumanBone IKParent { get; init; } = HumanBone.RightUpperArm;

    public RotateLimiter RotationLimiter { get; init; } = new(70);

    /// <summary>Backward recoil in metres.</summary>
    public float IKRecoilShift { get; init; } = 0.1f;

    /// <summary>Upward recoil in degrees.</summary>
    public float IKRecoilLift { get; init; }

    /// <summary>Fraction of the recoil that is left, by seconds since the shot.</summary>
    public Curve ScatterIKWeightCurve { get; init; } = Curve.Lines((0, 0), (0.03f, 1), (0.25f, 0));

    /// <summary>IK weight of the left hand, by the progress of the reload.</summary>
    public Curve ReloadLeftHandIKWeightCurve { get; init; } = Curve.Lines((0, 1), (0.08f, 0), (0.88f, 0), (1, 1));

    public float GetScatterIKWeightCurveLength() => ScatterIKWeightCurve.EndTime;

    public WeaponIKSettings WithRecoil(float force)
        => this with { IKRecoilShift = IKRecoilShift * force / UsualRecoilForce, IKRecoilLift = IKRecoilLift * force / UsualRecoilForce };
}
