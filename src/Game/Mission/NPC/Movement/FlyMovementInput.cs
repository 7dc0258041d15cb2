using System.Numerics;

namespace Halyard.Game.Mission.NPC.Movement;

/// <summary>The input of a flying person in one step.</summary>
public record struct FlyMovementInput
{
    public float ForwardInput { get; set; }
    public float SideInput { get; set; }
    public bool SprintInput { get; set; }
    public Vector3 LookDirection { get; set; }

    /// <summary>Turns to where he looks.</summary>
    public bool NeedRotate { get; set; }

    /// <summary>Rises, or sinks below 0.</summary>
    public float UpInput { get; set; }

    public bool AimInput { get; set; }
}
