using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Shots;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Grabs what lies under the crosshair while the trigger is held, and throws it on release.</summary>
internal sealed class KineticWeaponControl : WeaponTypeControl
{
    private const int Nothing = RuntimeIDUtils.UndefinedID;

    /// <summary>Distance before the camera at which a thing is held, and how far it may stray before it is pulled, in metres.</summary>
    private const float DistanceToTarget = 10, MinDistanceToCrosshair = 0.5f;

    /// <summary>Speed of the pull, in metres a second for each metre to go. A held thing that needs more than the greatest is lost.</summary>
    private const float DistanceVelocityCoef = 5, MaxVelocity = 20;

    /// <summary>Speed of the throw, in metres a second, which aims at a point as many metres beyond the hold.</summary>
    private const float PushDistanceCoef = 50;

    private readonly ShotTracerVFXParameters beam = new();

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;
    private int grabId = Nothing;

    /// <summary>Whether the thing has reached the hold point once.</summary>
    private bool grabbed;

    private int shotSoundId = -1;
    private double decreaseKineticAmmoTime;

    private ITelekinesisReactable Held => universalDialer.Dial<ITelekinesisReactable>(grabId);

    public override WeaponType GetWeaponType() => WeaponType.Kinetic;

    public override void InputChanged(bool state)
    {
        base.InputChanged(state);
        decreaseKineticAmmoTime = ShotDelayTime;
    }

    /// <summary>Throws what it holds, whatever ends the attack.</summary>
    public override void StopAttack()
    {
        base.StopAttack();
        Push();
        Drop();
    }

    public override void UpdateProcess()
    {
        if (grabId == Nothing || Held.GetTransformForGrab(grabId) is not { } thing) return;
        foreach (var muzzle in Muzzles)
        {
            var way = thing.ShownPosition - muzzle.Position;
            beam.Set(Definition.Shot.TracerType, muzzle.Object.Id, muzzle.Position, way.Unit(), way.Length(), muzzle);
            vfxManager.EmitEffect(beam);
        }
    }

    protected override bool IsInputDelay() => false;

    protected override bool IsCooldown() => false;

    protected override void MakeCriminal() { }

    protected override void Attack()
    {
        foreach (var muzzle in Muzzles)
        {
            if (grabId == Nothing) Search(muzzle);
            if (Pull() is not { } place)
            {
                Drop();
                continue;
            }
            if (shotSoundId == -1) shotSoundId = soundManager.Play(((KineticWeaponInfo)Definition).HoldSound, muzzle, 0);
            dangerAreaManager.SetPlayerActivityPoint(place);
            statusEffectManager.AddStatus(StatusEffectType.Telekinetic, grabId, playerManager.GetPlayerID(), place);
        }
    }

    /// <summary>Takes from the ammo. It attacks in every step, and spends a round whenever more than half an attack delay has passed.</summary>
    protected override void DecreaseAmmo(int count)
    {
        int due = (int)Math.Round(Math.Round(Now - decreaseKineticAmmoTime, 3) * Weapon.FireRate, MidpointRounding.ToEven);
        if (count * due < 1) return;
        decreaseKineticAmmoTime = Now;
        base.DecreaseAmmo(Math.Min(count * due, GetAmmo().GetLoadedAmmo()));
    }

    /// <summary>Called without charge. The time of the reload is not paid for afterwards.</summary>
    protected override void FailAmmoAttack()
    {
        base.FailAmmoAttack();
        decreaseKineticAmmoTime = Now;
    }

    private void Search(Transform muzzle)
    {
        var shot = GetCameraUseDirection(muzzle) * ShotUtils.MaxRayLength;
        var result = ShotUtils.MakePreshot(World.Physics, GetModifier(), FindShotStart(muzzle), shot, Config.ShotLayerMask, useRaycastOffset: false);
        grabId = result.ShotHittableID;
        dangerAreaManager.SetPlayerActivityPoint(result.HitPosition);
    }

    /// <summary>Pulls the thing, and answers where it is; none where it cannot be held.</summary>
    private Vector3? Pull()
    {
        if (grabId == Nothing || Held.GetTransformForGrab(grabId) is not { } thing) return null;
        var way = BeforeCamera(DistanceToTarget) - thing.Position;
        bool isThere = way.Length() <= MinDistanceToCrosshair;
        if (grabbed && way.Length() * DistanceVelocityCoef > MaxVelocity) return null;
        grabbed |= isThere;
        return Held.Grab(grabId, isThere ? Vector3.Zero : way * DistanceVelocityCoef) ? thing.Position : null;
    }

    private void Push()
    {
        if (grabId == Nothing || Held.GetTransformForGrab(grabId) is not { } thing) return;
        Held.Push(grabId, (BeforeCamera(DistanceToTarget + PushDistanceCoef) - thing.Position).Unit() * PushDistanceCoef);
        foreach (var muzzle in Muzzles) soundManager.Play(Definition.Shot.ShootSound, muzzle, 0);
        Raise<PlayerAttackEvent>(thing.Position);
        grabId = Nothing;
    }

    private void Drop()
    {
        if (grabId != Nothing) Held.GrabEnd(grabId);
        soundManager.Stop(shotSoundId);
        (grabId, grabbed, shotSoundId) = (Nothing, false, -1);
    }

    private Vector3 BeforeCamera(float metres) => cameraManager.GetGameCameraPosition() + cameraManager.GetGameCameraForward() * metres;
}
