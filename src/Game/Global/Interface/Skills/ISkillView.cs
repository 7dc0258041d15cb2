/*
 * Takes what the skill screen shows in separate parts, so that one can be renewed without the
 * others.
 */
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Skills;

public interface ISkillView : IView
{
    void UpdateCategoryButtons(ShopCategory category);

    void UpdateSkillList(IReadOnlyList<SkillInfo> skills);

    void UpdateSkill(SkillInfo skill);

    void UpdatePlayerInfo(PlayerInfo info);
}
