using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>Aligns the hero's figure with his rope. Only the figure turns: the rigid body that the rope pulls stays upright.</summary>
internal sealed class RopeFlyActorIKController
{
    /// <summary>Degrees a second.</summary>
    private const float SpeedEffect = 240;

    private Animator? animator;
    private Vector3 target;
    private Quaternion lastRotation;

    private Transform Figure => animator!.Renderer!.Transform;

    public void Start(Animator animator) => (this.animator, lastRotation) = (animator, animator.Transform.Rotation);

    public void SetRopeShootInfo(in RopeShootInfo info) => target = info.RopeRayHitPosition;

    /// <summary>Ends the rotation; the shown pose blends back smoothly.</summary>
    public void Stop()
    {
        if (animator?.Skeleton is { } shown && shown.Find(HumanBone.Hips) is var hips and >= 0)
        {
            shown.SetPlace(hips, Figure.LocalPosition + Vector3.Transform(shown.Places[hips], Figure.LocalRotation));
            shown.SetTurn(hips, Figure.LocalRotation * shown.Turns[hips]);
            animator.TakePose(animator);
        }
        if (animator != null) Figure.Reset();
        animator = null;
    }

    /// <summary>Called once a frame, before the pose is shown.</summary>
    /// <param name="middle">Metres from his feet to the point that he turns about.</param>
    public void ProcessIKUpdate(ShootRopeState state, float middle)
    {
        if (animator == null) return;
        var body = animator.Transform;
        var along = (target - body.ShownPosition - Vector3.UnitY * middle).Unit();
        var aim = body.Rotation;
        if (state is ShootRopeState.Moving or ShootRopeState.PrepareAdditionalAnimation or ShootRopeState.AdditionalAnimation && along != Vector3.Zero)
            aim = Rotations.Look(Vector3.Cross(Vector3.Cross(Vector3.UnitY, along).Unit(), along), along);
        lastRotation = Rotations.Toward(lastRotation, aim, SpeedEffect * animator.Clock.Delta);
        var turn = Quaternion.Conjugate(body.Rotation) * lastRotation;
        Figure.LocalRotation = turn;
        Figure.LocalPosition = Vector3.UnitY * middle - Vector3.Transform(Vector3.UnitY * middle, turn);
    }
}
