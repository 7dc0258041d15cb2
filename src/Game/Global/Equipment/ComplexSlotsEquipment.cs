using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>Maps slots to items, to find the sets that conflict with something new.</summary>
internal sealed class ComplexSlotsEquipment
{
    private readonly Dictionary<int, string> equippedAbilities = [];
    private readonly SortedDictionary<ClothesSlot, string> clothesEquipment = [];
    private readonly Dictionary<WeaponSlot, string> weaponEquipment = [];

    public IEnumerable<ClothesSlot> ClothesSlots => clothesEquipment.Keys;

    /// <summary>Registers the slots of a record under a name. An ability takes a slot only while it is equipped.</summary>
    public void Take(IInfo part, string name, AbilityEquipmentHandler abilities)
    {
        if (part is AbilityInfo && abilities.IsEquipped(part, out int index)) equippedAbilities[index] = name;
        if (part is WeaponInfo weapon) weaponEquipment[weapon.WeaponSlot] = name;
        foreach (var slot in (part as ClothesInfo)?.OccupiedSlots ?? []) clothesEquipment[slot] = name;
    }

    /// <summary>Names in this map that share a slot with the other.</summary>
    public IEnumerable<string> GetConflictItems(ComplexSlotsEquipment other) => Shared(equippedAbilities, other.equippedAbilities)
        .Union(Shared(clothesEquipment, other.clothesEquipment))
        .Union(Shared(weaponEquipment, other.weaponEquipment));

    private static IEnumerable<string> Shared<TSlot>(IDictionary<TSlot, string> own, IDictionary<TSlot, string> other)
        => own.Where(entry => other.ContainsKey(entry.Key)).Select(entry => entry.Value);
}
