using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>
/// One of the eleven bodies of a <see cref="Ragdoll"/>, from a bone to the next joint.
/// </summary>
/// <param name="Bone">Follows the body.</param>
/// <param name="End">The bone at whose place the part ends; the same bone for parts that are no limbs.</param>
/// <param name="Parent">Index of the part that holds this one, -1 for the hips.</param>
/// <param name="Mass">Kilograms.</param>
/// <param name="Size">Radius of a limb (x), or the size of a box.</param>
/// <param name="Bend">
/// Degrees in the pose in which the part is jointed: the middle of what the joint allows, since limits count from there.
/// </param>
/// <param name="Swing">Degrees to any side for ball joints; 0 for hinges.</param>
/// <param name="Twist">Degrees about the limb itself.</param>
/// <param name="Hinge">Degrees of a knee or an elbow.</param>
internal sealed record RagdollPart(HumanBone Bone, HumanBone End, int Parent, float Mass, Vector3 Size, float Bend, float Swing, float Twist, (float, float) Hinge = default)
{
    private const int Hips = 0, Chest = 1, LeftArm = 3, RightArm = 4, LeftLeg = 7, RightLeg = 8;

    public static readonly RagdollPart[] All =
    [
        new(HumanBone.Hips, HumanBone.Hips, -1, 13, new(0.28f, 0.20f, 0.19f), 0, 0, 0),
        new(HumanBone.Chest, HumanBone.Chest, Hips, 22, new(0.30f, 0.32f, 0.20f), 8, 35, 30),
        new(HumanBone.Head, HumanBone.Head, Chest, 5, new(0.17f, 0.22f, 0.19f), 5, 45, 50),
        new(HumanBone.LeftUpperArm, HumanBone.LeftLowerArm, Chest, 2.2f, new(0.050f), -40, 85, 50),
        new(HumanBone.RightUpperArm, HumanBone.RightLowerArm, Chest, 2.2f, new(0.050f), -40, 85, 50),
        new(HumanBone.LeftLowerArm, HumanBone.LeftHand, LeftArm, 1.6f, new(0.042f), 60, 0, 0, (-58, 75)),
        new(HumanBone.RightLowerArm, HumanBone.RightHand, RightArm, 1.6f, new(0.042f), 60, 0, 0, (-58, 75)),
        new(HumanBone.LeftUpperLeg, HumanBone.LeftLowerLeg, Hips, 8, new(0.075f), -35, 55, 30),
        new(HumanBone.RightUpperLeg, HumanBone.RightLowerLeg, Hips, 8, new(0.075f), -35, 55, 30),
        new(HumanBone.LeftLowerLeg, HumanBone.LeftFoot, LeftLeg, 4, new(0.055f), 65, 0, 0, (-63, 70)),
        new(HumanBone.RightLowerLeg, HumanBone.RightFoot, RightLeg, 4, new(0.055f), 65, 0, 0, (-63, 70)),
    ];

    public bool IsLimb => End != Bone;

    public bool IsHinged => Hinge != default;
}
