/*
 * Carries bought and equipped items of older saves over to their successors. Both change sets walk
 * through pairs of old and new ids in the order given and apply them to saved collections through
 * ChangeEncryptedPrefs, so an earlier pair can feed a later one: A to B, then B to C, turns A into
 * C.
 */
namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>The id of an item in older saves, and that of its successor, if there is one.</summary>
public readonly record struct PrefChange(string OldPrefName, string NewPrefName);

/// <summary>Gives the owner of a replaced item one of its successor. The old count stays.</summary>
public sealed class BoughtItemsConvert : ChangeSet
{
    public required PrefChange[] BoughtItemsChanges { get; init; }

    protected override bool ApplyChanges()
    {
        ChangeEncryptedPrefs<Dictionary<string, int>>(BoughtItemsKey, counts =>
        {
            // TryAdd leaves an existing count of the successor alone: 3 of the old item give 1
            // successor to a player without it, while one who has 5 keeps 5.
            foreach (var (old, successor) in BoughtItemsChanges)
                if (counts.ContainsKey(old) && successor != "") counts.TryAdd(successor, 1);
            return counts;
        });
        return true;
    }
}

/// <summary>Equips the successors of replaced items.</summary>
public sealed class EquippedItemsConverter : ChangeSet
{
    public PrefChange[] EquippedClothesChanges { get; init; } = [];
    public PrefChange[] EquippedSupportItemsChanges { get; init; } = [];
    public PrefChange[] EquippedWeaponsChanges { get; init; } = [];
    public PrefChange[] EquippedSkillsChanges { get; init; } = [];
    public PrefChange[] EquippedAbilitiesChanges { get; init; } = [];
    public PrefChange[] DefaultEquippedAbilitiesChanges { get; init; } = [];

    protected override bool ApplyChanges()
    {
        ChangeItems("EquippedClothes", EquippedClothesChanges);
        ChangeItems("EquippedSupportItems", EquippedSupportItemsChanges);
        ChangeItems(EquippedWeaponsKey, EquippedWeaponsChanges);
        ChangeItems("EquippedSkills", EquippedSkillsChanges);
        ChangeSlots("EquippedAbilities", EquippedAbilitiesChanges);
        ChangeSlots("DefaultEquippedAbilities", DefaultEquippedAbilitiesChanges);
        return true;
    }

    /// <summary>
    /// The successor goes to the end of the list, and is left out if it is there already, so that
    /// nothing is equipped twice.
    /// </summary>
    private void ChangeItems(string key, PrefChange[] changes) => ChangeEncryptedPrefs<List<string>>(key, items =>
    {
        foreach (var (old, successor) in changes)
            if (items.Remove(old) && successor != "" && !items.Contains(successor)) items.Add(successor);
        return items;
    });

    /// <summary>
    /// Here the position counts, so a successor takes over the very slot of the old id. An empty
    /// successor clears that slot and the array keeps its length.
    /// </summary>
    private void ChangeSlots(string key, PrefChange[] changes) => ChangeEncryptedPrefs<string[]>(key, slots =>
    {
        foreach (var (old, successor) in changes) slots.AsSpan().Replace(old, successor);
        return slots;
    });
}
