/*
 * Lends the hero a laser weapon while the key asks for it, and takes it off again.
 * ProcessFixedUpdate compares what is wanted with gaze, which is set only while the weapon is in
 * use: if it is null, the weapon is equipped and starts to fire, and LookAway ends that.
 * Deactivation and a change of actor go through LookAway as well.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Ability.Strikes;

/// <summary>Fires lasers from the hero's eyes for as long as the key is held, and once at least. His weapon comes back afterwards.</summary>
public sealed class EyeLaserAbilityController : BaseAbility, IAimedAbility
{
    /// <summary>Seconds in which even a tap brings one flash.</summary>
    private const double LeastGaze = 0.4;

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private WeaponInfo? weapon;
    private IWeaponTypeControl? gaze;
    private AbilityKey key;
    private double flashesUntil;

    public AimSign AimSign => gaze != null ? AimSign.Hold : AimSign.Idle;

    public override void SetParameters(BaseAbilityParameters? parameters)
    {
        if (parameters is EyeLaserAbilityParameters laser) weapon = databaseManager.GetInfo(laser.WeaponName);
    }

    public override void SetInput(float value) => key.Set(value);

    /// <summary>
    /// Stamina decides here only whether a gaze may start; one under way is not ended for want of
    /// it.
    /// </summary>
    public override bool IsCanUseAbility() => gaze != null || Player.IsEnoughStaminaForAction(StaminaActionType.EyeLaser, 1);

    public override void Deactivate()
    {
        LookAway();
        base.Deactivate();
    }

    public override void OnActorChange(IPlayerActor actor)
    {
        LookAway();
        base.OnActorChange(actor);
    }

    public override void ProcessFixedUpdate()
    {
        // A tap that starts the gaze at second 10 keeps this true until 10.4, even if the key is
        // released at once.
        bool isWanted = key.TakePress() || key.IsHeld || (gaze != null && Clock.Now < flashesUntil);
        if (!isWanted || !IsCanUseAbility()) LookAway();
        else if (gaze == null && weapon != null)
        {
            playerWeaponManager.Equip(weapon, ShotSlot.Shoot, cover: true);
            // If no control comes back, gaze stays null and a held key tries again in the next
            // step.
            gaze = playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot);
            gaze?.InputChanged(true);
            flashesUntil = Clock.Now + LeastGaze;
        }
    }

    private void LookAway()
    {
        if (gaze == null) return;
        // Something else may have taken its place.
        if (playerWeaponManager.GetHeldWeapon(ShotSlot.Shoot) == weapon) playerWeaponManager.Unequip(ShotSlot.Shoot);
        gaze = null;
    }
}
