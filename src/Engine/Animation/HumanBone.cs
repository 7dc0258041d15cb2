namespace Halyard.Engine.Animation;

/// <summary>The bones that every person has, whatever the model. Content refers to them by number.</summary>
public enum HumanBone
{
    Hips = 0,
    LeftUpperLeg = 1,
    RightUpperLeg = 2,
    LeftLowerLeg = 3,
    RightLowerLeg = 4,
    LeftFoot = 5,
    RightFoot = 6,
    Spine = 7,
    Chest = 8,
    Neck = 9,
    Head = 10,
    LeftShoulder = 11,
    RightShoulder = 12,
    LeftUpperArm = 13,
    RightUpperArm = 14,
    LeftLowerArm = 15,
    RightLowerArm = 16,
    LeftHand = 17,
    RightHand = 18,
    LeftToes = 19,
    RightToes = 20,
    LeftEye = 21,
    RightEye = 22,

    /// <summary>The number of bones.</summary>
    Last = 55,
}

public static class HumanBones
{
    private static readonly string[] Names =
    [
        "Hips", "UpperLeg.L", "UpperLeg.R", "LowerLeg.L", "LowerLeg.R", "Foot.L", "Foot.R", "Spine", "Chest", "Neck", "Head",
        "Shoulder.L", "Shoulder.R", "UpperArm.L", "UpperArm.R", "LowerArm.L", "LowerArm.R", "Hand.L", "Hand.R", "Toes.L", "Toes.R", "Eye.L", "Eye.R",
    ];

    public static int Count => Names.Length;

    /// <summary>The bone's node name in model files.</summary>
    public static string NodeName(this HumanBone bone) => Names[(int)bone];
}
