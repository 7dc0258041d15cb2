using System.Numerics;

namespace Halyard.Game.Mission.NPC.Movement;

/// <summary>The input of a person on foot in one step.</summary>
public record struct HumanoidMovementInput
{
    /// <summary>Input ahead from -1 to 1, along <see cref="LookDirection"/>.</summary>
    public float ForwardInput { get; set; }

    public float SideInput { get; set; }

    /// <summary>Direction of the view, of which only the heading counts.</summary>
    public Vector3 LookDirection { get; set; }

    public bool JumpInput { get; set; }

    /// <summary>Whether he was thrown by a jump pad, so that he turns slowly.</summary>
    public bool JumperMovement { get; set; }

    /// <summary>Whether he faces where he looks and steps sideways.</summary>
    public bool AimInput { get; set; }

    public float AimVerticalAngle { get; set; }
    public bool SprintInput { get; set; }
    public bool JumpAsideInput { get; set; }

    /// <summary>Faces where he looks, with the weapon down.</summary>
    public bool IsSkipAim { get; set; }

    /// <summary>Where the one stands against whom he keeps his guard up. He faces him whichever way he steps.</summary>
    public Vector3? Opponent { get; set; }

    /// <summary>Whether somebody attacks him, from however far, so that he does not get bored.</summary>
    public bool IsAttacked { get; set; }

    /// <summary>Share of the speed that is left to him.</summary>
    public float MoveSpeedInfluence { get; set; }
}
