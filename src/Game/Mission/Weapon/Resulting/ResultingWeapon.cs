/*
 * Separates what may change on a weapon during play from what is fixed. The settable stats start
 * as copies of the definition's values, and everything else is passed through from it at each
 * call. Subclasses hand their definition down and add what their sort of weapon needs.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>
/// The run-time copy of a weapon. It has the stats that skills and modifications raise; the rest it reads from its definition, which it never
/// changes.
/// </summary>
public abstract class ResultingWeapon(WeaponInfo definition) : IPlayerWeapon, ISubBean
{
    /// <summary>
    /// Raising Damage from 10 to 15 here leaves the definition at 10, so a new copy made from it
    /// starts at 10 again.
    /// </summary>
    public float Damage { get; set; } = definition.Damage;
    public float EquilibriumDamage { get; set; } = definition.EquilibriumDamage;
    public int CritChance { get; set; } = definition.CritChance;
    public float CritRate { get; set; } = definition.CritRate;

    public WeaponType WeaponType => definition.WeaponType;
    public WeaponSlot WeaponSlot => definition.WeaponSlot;
    public Template? GameplayModel => definition.GameplayModel;
    public DamageType DmgType => definition.DmgType;
    public ShopCategory ShopCategory => definition.ShopCategory;
    public string WeaponAbility => definition.WeaponAbility;
    public string TitleKey => definition.TitleKey;
    public bool CanShootUnderwater => definition.CanShootUnderwater;
    public bool CanShootOnAir => definition.CanShootOnAir;
    public bool CanShootFromCar => definition.CanShootFromCar;
    public bool HideCrosshair => definition.HideCrosshair;
    public bool IsHideDuringRunning => definition.IsHideDuringRunning;

    public string GetName() => definition.GetName();

    public bool HasRange() => definition.HasRange();
}

/// <summary>
/// Copies no further stats. Moves hands out the very array it was given, so writing to an element
/// changes it for everyone who holds that array.
/// </summary>
public sealed class MeleeResultingWeapon(MeleeWeaponInfo definition, MeleeFightMoveInfo[] moves) : ResultingWeapon(definition), IMeleeWeapon
{
    public MeleeFightMoveInfo[] Moves => moves;
}
