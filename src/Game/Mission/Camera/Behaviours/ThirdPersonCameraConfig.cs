using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Camera.Effects;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>Settings of the third-person camera. The defaults are those for walking.</summary>
public sealed record ThirdPersonCameraConfig
{
    public string ConfigType { get; init; } = "";

    /// <summary>The point that the camera circles, from the feet: right, up and ahead as the camera sees it.</summary>
    public Vector3 HeadOffset { get; init; } = new(0, 1.55f, 0);

    /// <summary>Offset to the side in metres; below zero over the right shoulder.</summary>
    public float RightOffset { get; init; } = -0.45f;

    public float Distance { get; init; } = 3.8f;

    /// <summary>Metres by which the camera stands higher than the view from behind the head has it.</summary>
    public float Raised { get; init; }

    /// <summary>
    /// Added distance, which changes smoothly like the height and the shoulder offset. Settings that change into each other in play differ in nothing else.
    /// </summary>
    public float AdditionalDistance { get; init; }

    /// <summary>The view behind the target, as that one sees it: a little down.</summary>
    public Vector3 DefaultLookDir { get; init; } = new(0, -0.16f, 1);

    public RotationByInputParams Turning { get; init; } = new(XSpeed: Curve.Lines((0, 0), (4.3f, 2)), YSpeed: Curve.Lines((0, 0), (2, 2)),
        SpeedMult: 60, YLimitMax: 70, YLimitMin: -40);

    public CameraFovControllerSettings FieldOfView { get; init; } = new(Curve.Lines((0, 0.88f), (11, 1.06f)), FOVLerpRate: 3);

    /// <summary>Swings behind somebody who runs, if a stick turns the view: a hand on a mouse never leaves it alone.</summary>
    public bool EnableAutoRotation { get; init; } = true;

    /// <summary>Seconds on the way without a look command before that begins.</summary>
    public float RotateToTargetTimeOut { get; init; } = 3;

    /// <summary>Whether it is the view over a raised gun, in which he must not hide at whom he aims.</summary>
    public bool IsOverGun { get; init; }

    /// <summary>Metres by which it draws back from somebody who aims, as far as there is room, so that he stands beside the radar and not below it.</summary>
    public float StandOff { get; init; }

    /// <summary>Turns the view to where there is room, for somebody who cannot aim.</summary>
    public bool FindsRoom { get; init; }

    /// <summary>Lets the camera step back into a wall that would push it onto him.</summary>
    public bool StepsIntoWalls { get; init; }

    /// <summary>Lets the camera look over the other shoulder where a wall leaves no room beside the right one.</summary>
    public bool ChangesSides { get; init; }

    /// <summary>How fast it swings, a second.</summary>
    public float RotationSpeed { get; init; } = 1.2f;
}
