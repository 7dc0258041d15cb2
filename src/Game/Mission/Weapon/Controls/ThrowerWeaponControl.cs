using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Sprays a stream while the trigger is held, within the weapon's range. Its hits make no sound.</summary>
internal sealed class ThrowerWeaponControl : RangeWeaponTypeControl
{
    public override WeaponType GetWeaponType() => WeaponType.Thrower;

    protected override bool IsInputDelay() => false;

    protected override Vector3 GetShotDirection(Transform muzzle) => GetCameraUseDirection(muzzle);

    protected override void Attack()
    {
        var aimedAt = FireRays(Weapon.Shot.MaxRange);
        DamageTargets(needSoundHit: false);
        EndAttack(aimedAt);
    }
}
