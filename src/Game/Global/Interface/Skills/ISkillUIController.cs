using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Skills;

public interface ISkillUIController : IUIController
{
    /// <summary>The categories that have skills, in the order of the screen.</summary>
    IReadOnlyList<ShopCategory> Categories { get; }

    void OnSkillCategorySelect(ShopCategory category);

    void OnSkillSelect(string skillName);

    void OnSkillUpgrade(SkillInfo skill);

    void PreviewManagerStopShow();

    /// <summary>Shows a preview for the selected category.</summary>
    void ChangePreviewModel();

    void AnimateMannequin(SkillInfo skill);

    void GoToShopOnSelectedArchetype();
}
