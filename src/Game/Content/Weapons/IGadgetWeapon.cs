namespace Halyard.Game.Content;

/// <summary>A weapon that is worn instead of held, without an ammunition display.</summary>
public interface IGadgetWeapon
{
    bool EquipClothes { get; }
    Key<ClothesInfo> ClothesName { get; }

    /// <summary>Whether it comes with clothes when it is equipped, and which.</summary>
    bool GetGadgetClothesName(out string clothesName)
    {
        clothesName = ClothesName.ToString();
        return EquipClothes && !ClothesName.IsNone;
    }
}

/// <summary>A mask that gives laser vision.</summary>
public sealed class LaserVisionGadgetWeaponInfo : LaserVisionWeaponInfo, IGadgetWeapon
{
    public bool EquipClothes { get; init; } = true;
    public Key<ClothesInfo> ClothesName { get; init; }
}

/// <summary>A gadget that triggers an ability instead of firing.</summary>
public sealed class AbilityGadgetWeaponInfo : RangeWeaponInfo, IGadgetWeapon
{
    public bool EquipClothes { get; init; } = true;
    public Key<ClothesInfo> ClothesName { get; init; }
    public Key<AbilityInfo> AbilityInfo { get; init; }

    public override bool HasRange() => false;
}
