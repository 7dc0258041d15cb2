using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Weapon.Projectiles;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Shows the arc of a throw while the key is held, and throws one grenade along it on release.</summary>
internal sealed class GrenadeWeaponControl : ProjectileWeaponControl
{
    /// <summary>Speed of every throw, in metres a second.</summary>
    private const float MaxVelocity = 23.5f;

    /// <summary>Height and distance from the hand at which the grenade starts, in metres.</summary>
    private const float LaunchOffset = 0.25f;

    [Inject] private IPoolManager poolManager = null!;
    private ThrowTrajectoryLineRendererController trajectoryController = null!;
    private bool throwOnRelease;
    private Vector3 throwVelocity;

    public override WeaponType GetWeaponType() => WeaponType.Grenade;

    /// <summary>Whether the hand holds one. It is empty from the throw until the next one is taken.</summary>
    public override bool IsShow() => GetAmmo().GetLoadedAmmo() > 0;

    public override bool IsNeedShot() => (IsPressed || throwOnRelease) && trajectoryController.IsPlayed();

    public override void Equip(ShotSlot slot, IReadOnlyList<Transform>? muzzles, bool isAimed)
    {
        trajectoryController = poolManager.GetFromPool<ThrowTrajectoryLineRendererController>(ThrowTrajectoryLineRendererController.Template);
        base.Equip(slot, muzzles, isAimed);
    }

    public override void Unequip()
    {
        base.Unequip();
        poolManager.ReturnToPool(trajectoryController);
    }

    public override void InputChanged(bool state)
    {
        throwOnRelease = IsPressed && !state && trajectoryController.IsPlayed();
        base.InputChanged(state);
        TryStartAiming();
    }

    public override void Release()
    {
        base.Release();
        StopAiming();
    }

    public override void FixedUpdateProcess()
    {
        // A key that is held early takes effect as soon as the next grenade is ready.
        if (!MayShoot()) StopAiming();
        TryStartAiming();
        base.FixedUpdateProcess();
    }

    public override void UpdateProcess()
    {
        if (IsNeedShot()) Aim();
    }

    protected override float GetAimDelay() => 0;

    protected override bool GetInputState() => throwOnRelease;

    protected override bool IsInputDelay() => false;

    protected override void FailAmmoAttack() => StopAiming();

    protected override void Attack()
    {
        Aim();
        base.Attack();
        StopAiming();
    }

    protected override Vector3 MuzzlePreShot(Transform muzzle)
    {
        var body = playerManager.GetPlayerTransform();
        return muzzle.Position + (body.Up + body.Forward).Unit() * LaunchOffset;
    }

    /// <summary>
    /// The velocity of the throw. The solver applies a step's gravity before it moves a body, which half a step's gravity makes up for.
    /// </summary>
    protected override Vector3 GetLaunchVelocity(Vector3 direction) => throwVelocity - World.Physics.Gravity * (Clock.Step / 2);

    protected override void OnChangeActor(PlayerActorEventParameters change)
    {
        base.OnChangeActor(change);
        StopAiming();
    }

    private void TryStartAiming()
    {
        if (IsPressed && !IsCooldown() && MayShoot() && GetAmmo().IsAvailableToShoot()) trajectoryController.Play();
    }

    private void Aim()
    {
        if (Muzzles is not [var hand, ..]) return;
        var direction = GetCameraUseDirection(hand).Unit();
        var target = Cast(hand.Position, direction * Weapon.Shot.MaxRange, useRaycastOffset: false);
        var end = target.Missed ? target.HitPosition : target.HitPosition + target.SurfaceNormal * ProjectileTemplates.Radius;
        throwVelocity = trajectoryController.UpdateTrajectory(MuzzlePreShot(hand), end, target.Missed ? null : target.SurfaceNormal, MaxVelocity);
        // Straight up or down there is no arc.
        if (throwVelocity == Vector3.Zero) throwVelocity = direction * MaxVelocity;
    }

    private void StopAiming()
    {
        throwOnRelease = false;
        if (IsEquipped && trajectoryController.IsPlayed()) trajectoryController.Stop();
    }
}
