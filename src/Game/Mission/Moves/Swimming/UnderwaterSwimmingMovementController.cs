using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>
/// Moves a diver along the view, once a physics step. His body stays level and the clips tip him: the depth of the feet decides whether he
/// is under water, and must not change because he looks up.
/// </summary>
internal sealed class UnderwaterSwimmingMovementController(Body body, Animator animator)
{
    private const float Acceleration = 10, TipTime = 0.25f;

    private static readonly int RiseHash = AnimationName.Hash("Rise");

    public void MoveProcess(in SwimMovementInput input)
    {
        float delta = body.Clock.Delta;
        var ahead = input.UpInput == 0 ? input.LookDirection.Unit() : input.LookDirection.Flat().Unit();
        var wish = (ahead * input.ForwardInput + Steering.RightOf(ahead) * input.SideInput + Vector3.UnitY * input.UpInput).ClampLength(1);
        input.Show(body, animator, wish, isDeep: true);
        animator.Set(RiseHash, wish.Y, TipTime, delta);
        body.Velocity = Numbers.Lerp(body.Velocity, wish * input.Speed, Acceleration * delta);
    }
}
