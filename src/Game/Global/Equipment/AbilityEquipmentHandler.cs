/*
 * Decides which ability is active in a slot, from four lists: his own, the defaults, those of the
 * form and those on loan. A form that overrides abilities hides the rest; otherwise a loan covers
 * his own. Changes to his own and to the defaults are saved as lists of names in slot order, while
 * loans and form lists are not. PostInject has to run first, because the lists are empty until
 * then and slots are used as indexes unchecked.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>The hero's ability slots and their defaults. A form may have a list of its own, in which the index is the slot.</summary>
internal sealed class AbilityEquipmentHandler(SlotsManager slots) : EquipmentHandler(slots, EquipmentType.Ability)
{
    private const string Operation = "TryEquipAsAbility", EquippedKey = "EquippedAbilities", DefaultKey = "DefaultEquippedAbilities";

    /// <summary>
    /// After PostInject the first two have AllSlotsCount entries; a form's list has whatever length
    /// the form gives it.
    /// </summary>
    private AbilityInfo?[] equippedAbilities = [], defaultEquippedAbilities = [], formAbilities = [];

    /// <summary>Abilities that cover his own for a while, by slot. They are not saved.</summary>
    private readonly AbilityInfo?[] lentAbilities = new AbilityInfo?[SlotsManager.AllSlotsCount];

    /// <summary>
    /// Loans are not in it; ActiveIn adds them.
    /// </summary>
    private AbilityInfo?[] InForce => EquippedArchetype.OverrideAbilities ? formAbilities : equippedAbilities;

    public override void PostInject()
    {
        (equippedAbilities, defaultEquippedAbilities) = (LoadSlots(EquippedKey), LoadSlots(DefaultKey));
        formAbilities = AbilitiesOf(EquippedArchetype);
    }

    public override void Equip(IInfo info)
    {
        if (info is AbilityInfo ability) EquipAbilityInSlot(ability.GetName(), ability.AbilitySlot);
        else SendWrongEquipItemLog(Operation, info);
    }

    /// <summary>Equips an ability in a slot, without an event for the one that it replaces.</summary>
    public void EquipAbilityInSlot(string abilityID, int slotIndex)
    {
        // An ID that belongs to something other than an ability changes nothing.
        if (DatabaseManager.GetInfo<IInfo>(abilityID) is not AbilityInfo ability) return;
        equippedAbilities[slotIndex] = ability;
        // Raised after the slot is filled, so a listener that asks already finds the new ability.
        Raise(ability, true);
        Save(EquippedKey, equippedAbilities);
    }

    /// <summary>Covers the ability in the same slot until <see cref="TakeBack"/>.</summary>
    public void Lend(AbilityInfo ability)
    {
        // A second loan in the same slot replaces the first, and a later TakeBack of the first
        // then does nothing.
        lentAbilities[ability.AbilitySlot] = ability;
        Raise(ability, true);
    }

    public void TakeBack(AbilityInfo ability)
    {
        if (lentAbilities[ability.AbilitySlot] != ability) return;
        lentAbilities[ability.AbilitySlot] = null;
        Raise(ability, false);
        // His own was covered and not removed, so it is announced again.
        if (equippedAbilities[ability.AbilitySlot] is { } own) Raise(own, true);
    }

    /// <summary>
    /// A default slot is filled once: the same ability again is ignored, and another one throws
    /// before anything is changed. A new default is equipped at once if his own slot is empty.
    /// </summary>
    public override void SetAsDefault(IInfo info)
    {
        if (info is not AbilityInfo ability)
        {
            SendWrongEquipItemLog(Operation, info);
            return;
        }

        var present = defaultEquippedAbilities[ability.AbilitySlot];
        if (present == ability) return;
        if (present != null) throw DefaultConflict(ability, present.GetName());
        defaultEquippedAbilities[ability.AbilitySlot] = ability;
        Save(DefaultKey, defaultEquippedAbilities);
        TryEquipDefaults();
    }

    public override void UnEquip(IInfo info)
    {
        // IndexOf gives -1 for an ability that he does not have, which fails the pattern and ends
        // the call.
        if (info is not AbilityInfo ability || Array.IndexOf(equippedAbilities, ability) is not (>= 0 and var slot)) return;
        // The default moves in, or null if there is none. Unequipping the default itself therefore
        // brings it straight back, with an event for off and one for on.
        var successor = equippedAbilities[slot] = defaultEquippedAbilities[slot];
        Save(EquippedKey, equippedAbilities);
        Raise(ability, false);
        if (successor != null) Raise(successor, true);
    }

    public override bool IsEquipped(string itemId)
    {
        for (int slot = 0; slot < SlotsManager.AllSlotsCount; slot++)
            if (ActiveIn(slot)?.GetName() == itemId) return true;
        return false;
    }

    /// <summary>
    /// Gives slot -1 when the ability is not found. Under an overriding form the slot is the index
    /// in the form's list.
    /// </summary>
    public bool IsEquipped(IInfo info, out int slotIndex) => (slotIndex = Array.FindIndex(InForce, ability => ability == info)) >= 0;

    /// <summary>His own ability in a slot, also while a form or a loan covers it.</summary>
    public AbilityInfo? GetAbilityInSlot(int slot) => equippedAbilities[slot];

    public void GetAllEquippedAbilities(Dictionary<AbilityInfo, int> abilitiesDict)
    {
        // Adds to the dictionary without clearing it. An ability in slots 1 and 3 is entered with
        // 1, since TryAdd keeps the first.
        for (int slot = 0; slot < SlotsManager.AllSlotsCount; slot++)
            if (ActiveIn(slot) is { } ability) abilitiesDict.TryAdd(ability, slot);
    }

    /// <summary>Switches to a form's abilities. The events only say that something has changed: listeners ask for the active abilities.</summary>
    public override void EquipArchetype(ArchetypeInfo info)
    {
        foreach (var ability in equippedAbilities.OfType<AbilityInfo>()) Raise(ability, false);
        base.EquipArchetype(info);
        // Must come before the events below, as listeners ask for the active abilities when they
        // get them.
        formAbilities = AbilitiesOf(info);
        foreach (var ability in formAbilities.OfType<AbilityInfo>()) Raise(ability, true);
    }

    /// <summary>
    /// Looks at his own slots; a loan or a form in the same slot is no conflict.
    /// </summary>
    public override bool HaveSlotsConflictWith(IInfo info) => info is AbilityInfo ability && equippedAbilities[ability.AbilitySlot] != null;

    /// <summary>
    /// The length check serves short form lists: with two form abilities, slot 3 gives null instead
    /// of an exception.
    /// </summary>
    private AbilityInfo? ActiveIn(int slot)
        => !EquippedArchetype.OverrideAbilities && lentAbilities[slot] is { } lent ? lent : slot < InForce.Length ? InForce[slot] : null;

    /// <summary>
    /// Empty keys become null and are not left out, because the index is the slot.
    /// </summary>
    private AbilityInfo?[] AbilitiesOf(ArchetypeInfo form) => Array.ConvertAll(form.Abilities, key => key.IsNone ? null : DatabaseManager.GetInfo(key));

    private void TryEquipDefaults()
    {
        foreach (var ability in defaultEquippedAbilities.OfType<AbilityInfo>())
            if (!HaveSlotsConflictWith(ability)) Equip(ability);
    }

    private AbilityInfo?[] LoadSlots(string key)
    {
        // A saved list may be shorter or longer than the present number of slots: missing entries
        // stay null and surplus ones are ignored. Dropped names remain in the preferences until
        // the next Save of that key.
        var abilities = new AbilityInfo?[SlotsManager.AllSlotsCount];
        string[] names = PreferenceManager.LoadValue(key, NamesOf(abilities));
        for (int slot = 0; slot < Math.Min(names.Length, abilities.Length); slot++)
        {
            if (string.IsNullOrEmpty(names[slot])) continue;
            abilities[slot] = DatabaseManager.FindInfo<AbilityInfo>(names[slot]);
            if (abilities[slot] == null) Log.Warn($"\"{names[slot]}\" is dropped from {key}: there is no such ability.");
            // It could be equipped once, and did nothing.
            else if (abilities[slot]!.IsOnlyForForms(DatabaseManager)) abilities[slot] = null;
        }

        return abilities;
    }

    private void Save(string key, AbilityInfo?[] abilities) => PreferenceManager.SaveValue(key, NamesOf(abilities));

    /// <summary>
    /// An empty slot keeps its place in the list, so that LoadSlots finds the others at their old
    /// index.
    /// </summary>
    private static string[] NamesOf(AbilityInfo?[] abilities) => Array.ConvertAll(abilities, ability => ability?.GetName() ?? "");
}
