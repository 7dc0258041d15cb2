using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A gadget that forwards the trigger to an ability. It has no muzzle and needs no ammunition.</summary>
public sealed class AbilityShootingResultingWeapon(AbilityGadgetWeaponInfo definition) : RangedResultingWeapon(definition), IWeaponAmmo
{
    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    private bool abilityWeaponIsSet;

    /// <summary>Uses the ability. The first attack only prepares it.</summary>
    public override void OnAttack()
    {
        // Another gadget may have been used since.
        bool isNew = abilityManager.SetCurrentAbilityWeapon(databaseManager.GetInfo(definition.AbilityInfo));
        if (abilityWeaponIsSet && !isNew) abilityManager.SetAbilityWeaponInput(1);
        abilityWeaponIsSet = true;
    }

    public override void StopAttack() => abilityManager.SetAbilityWeaponInput(0);

    public override void FindMuzzles(IPlayerPresenter presenter, List<Transform> muzzles) { }

    public override IWeaponAmmo GetAmmo() => this;

    public bool DecreaseAmmo(int count) => true;

    public int GetLoadedAmmo() => 1;

    public int GetCartridgeClipSize() => 1;

    public int GetTotalAmmo() => 1;

    public bool StartReloading() => true;

    public bool IsReloading() => false;

    public bool IsAvailableToShoot() => true;
}
