/*
 * Remembers learnt skills in a saved set: equipping adds to it, while requests to unequip or to
 * set a default are just logged. PostInject must run first, as it loads the set.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>The learnt skill levels. None is ever unlearnt.</summary>
internal sealed class SkillEquipmentHandler(SlotsManager slots) : EquipmentHandler(slots, EquipmentType.Skill)
{
    private SavedItems<StatSkillInfo> equippedSkills = null!;

    public override void PostInject() => equippedSkills = Load<StatSkillInfo>("EquippedSkills");

    public override void Equip(IInfo info)
    {
        // Add runs inside the test, so a skill that is already learnt is logged like an item of
        // the wrong kind, and nothing is saved or raised.
        if (info is not StatSkillInfo skill || !equippedSkills.Add(skill))
        {
            SendWrongEquipItemLog("TryEquipAsSkill", info);
            return;
        }

        equippedSkills.Save();
        Raise(skill, true);
    }

    public override void SetAsDefault(IInfo info) => SendWrongEquipItemLog("Try to set default skill", info);

    public override void UnEquip(IInfo info) => SendWrongEquipItemLog("Try to unequip skill", info);

    public override bool IsEquipped(string itemId) => equippedSkills.Contains(itemId);
}
