using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Weapon;

/// <summary>How two hands hold a weapon that is aimed.</summary>
public sealed record WeaponIKSettings
{
    /// <summary>The weapon turns about this bone.</summary>
    public HumanBone IKParent { get; init; } = HumanBone.Chest;

    // Seen from the bone, turned to where the weapon points.
    public required HandPoint RightHand { get; init; }
    public required HandPoint LeftHand { get; init; }
    public Vector3 RightElbow { get; init; }

    /// <summary>Metres that a shot throws the weapon back.</summary>
    public float IKRecoilShift { get; init; }

    /// <summary>Degrees that a shot throws the muzzle up.</summary>
    public float IKRecoilLift { get; init; }

    /// <summary>How much of that is left, by seconds since the shot.</summary>
    public Curve ScatterIKWeightCurve { get; init; } = Curve.Lines((0, 0), (0.04f, 1), (0.22f, 0));
}

/// <summary>Where a hand is and how it is turned.</summary>
public readonly record struct HandPoint(Vector3 Place, Quaternion Turn);
