using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>A swimmer's input in one physics step.</summary>
/// <param name="UpInput">1 up, -1 down.</param>
/// <param name="AdditionalSpeed">Share by which his clothes make him faster.</param>
/// <param name="Pull">Factor of his speed: each stroke drives him ahead, and then he glides.</param>
/// <param name="Surge">What strong strokes add to it, whether he sprints or not.</param>
public readonly record struct SwimMovementInput(float ForwardInput, float SideInput, bool SprintInput, float UpInput, Vector3 LookDirection,
    float AdditionalSpeed, float Pull = 1, float Surge = 0)
{
    private const float SwimSpeed = 2, SpeedUpValue = 1.5f, DampTime = 0.1f;

    /// <summary>Metres a second with the stick at its end.</summary>
    public float Speed => SwimSpeed * (1 + AdditionalSpeed) * (Effort * Pull + Surge);

    private float Effort => SprintInput ? SpeedUpValue : 1;

    /// <summary>Turns the swimmer toward a direction of at most length 1, and paces his strokes.</summary>
    public void Show(Body body, Animator animator, Vector3 wish, bool isDeep)
    {
        float delta = body.Clock.Delta;
        body.Transform.Turn(Vector3.UnitY, Steering.TurnRate(body.Transform, wish) * wish.Flat().Length() * delta);
        animator.Set(PlayerAnimationsContainer.SpeedHash, Effort * wish.Length(), 2 * DampTime, delta);
        animator.Set(PlayerAnimationsContainer.IsDeepHash, isDeep);
        animator.Set(PlayerAnimationsContainer.SwimAnimSpeedHash, 1 + AdditionalSpeed);
    }
}
