namespace Halyard.Game.Mission.Common;

public enum RagdollState
{
    Ragdoll = 0,

    /// <summary>The lying pose gives way to the clip that gets up.</summary>
    BlendToAnim = 1,

    Anim = 2,
}
