using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>
/// One of the eleven rigid bodies of a <see cref="Ragdoll"/> with its joint. Limits are relative to the pose in which the joint is created, which is
/// the middle of its range.
/// </summary>
/// <param name="Bone">The bone that the body carries, with those above it that have no body.</param>
/// <param name="Parent">Index of the part that holds this one, -1 for the hips.</param>
/// <param name="Mass">Kilograms.</param>
/// <param name="Bend">Degrees forward, or of a knee or an elbow, at which the joint is made.</param>
internal sealed record RagdollPart(HumanBone Bone, int Parent, float Mass, float Bend = 0)
{
    private const int Hips = 0, Trunk = 1, LeftArm = 3, RightArm = 4, LeftLeg = 7, RightLeg = 8;

    public static readonly RagdollPart[] All =
    [
        new(HumanBone.Hips, -1, 13) { Box = new(0.28f, 0.20f, 0.19f), Middle = 0.02f },
        new(HumanBone.Spine, Hips, 22, 8) { Box = new(0.30f, 0.42f, 0.20f), Middle = 0.23f, Swing = 35, Twist = 30 },
        new(HumanBone.Neck, Trunk, 5, 5) { Box = new(0.16f, 0.24f, 0.19f), Middle = 0.20f, Swing = 45, Twist = 50 },
        new(HumanBone.LeftUpperArm, Trunk, 2.2f, -40) { End = HumanBone.LeftLowerArm, Radius = 0.05f, Swing = 85, Twist = 50 },
        new(HumanBone.RightUpperArm, Trunk, 2.2f, -40) { End = HumanBone.RightLowerArm, Radius = 0.05f, Swing = 85, Twist = 50 },
        new(HumanBone.LeftLowerArm, LeftArm, 1.6f, 60) { End = HumanBone.LeftHand, Radius = 0.042f, Hinge = (-58, 75) },
        new(HumanBone.RightLowerArm, RightArm, 1.6f, 60) { End = HumanBone.RightHand, Radius = 0.042f, Hinge = (-58, 75) },
        new(HumanBone.LeftUpperLeg, Hips, 8, -45) { End = HumanBone.LeftLowerLeg, Radius = 0.075f, Swing = 48, Twist = 25 },
        new(HumanBone.RightUpperLeg, Hips, 8, -45) { End = HumanBone.RightLowerLeg, Radius = 0.075f, Swing = 48, Twist = 25 },
        new(HumanBone.LeftLowerLeg, LeftLeg, 4, 65) { End = HumanBone.LeftFoot, Radius = 0.055f, Hinge = (-63, 70) },
        new(HumanBone.RightLowerLeg, RightLeg, 4, 65) { End = HumanBone.RightFoot, Radius = 0.055f, Hinge = (-63, 70) },
    ];

    /// <summary>The bone at which a limb ends. Trunk, hips and head are boxes and have none.</summary>
    public HumanBone? End { get; private init; }

    public float Radius { get; private init; }

    public Vector3 Box { get; private init; }

    /// <summary>Height of the box's centre above its bone, in metres.</summary>
    public float Middle { get; private init; }

    /// <summary>Swing limit of a ball joint, in degrees.</summary>
    public float Swing { get; private init; }

    /// <summary>Twist limit of a ball joint, in degrees.</summary>
    public float Twist { get; private init; }

    /// <summary>Angle limits of a hinge joint (knee or elbow), in degrees from its bend.</summary>
    public (float From, float To)? Hinge { get; private init; }
}
