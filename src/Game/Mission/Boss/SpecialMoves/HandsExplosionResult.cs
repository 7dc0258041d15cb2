/*
 * Sets off an explosion midway between the boss's two hands, wherever the animation holds them
 * when Perform runs.
 */
using Halyard.Engine.Animation;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Boss;

/// <summary>An explosion between his hands.</summary>
public sealed class HandsExplosionResult : SpecialMoveConfig
{
    public ExplosionType ExplosionType { get; init; } = ExplosionType.BurstExplosion;

    /// <summary>
    /// Also turns IsStrike on, because the base class returns this value there.
    /// </summary>
    internal override bool BurstsAround => true;

    internal override void Perform(BindoraContext context, BaseBossController boss)
    {
        var (right, left) = (boss.Presenter.GetBoneTransform(HumanBone.RightHand).Position, boss.Presenter.GetBoneTransform(HumanBone.LeftHand).Position);
        // Credited to the boss's ID; his own colliders are passed as ignored because the blast
        // starts right beside them.
        context.GetBean<IExplosionManager>().InitExplosion(boss.Status.BossID, ExplosionType, (right + left) / 2,
            ignoredColliders: boss.Presenter.Model.Colliders);
    }
}
