using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop;

/// <summary>The hero behind the menu, who shows clothes, weapons and moves.</summary>
public interface IShopPreviewManager : IBean
{
    void SetActive(bool isActive);

    void PreviewModel(PreviewCategory category);

    void ChangePreviewModelByCategory(PreviewCategory category, ShopCategory shopCategory);

    void AnimateMannequin(string animationName);

    void StartTimeLine(ShopTimeLineType type);

    void StopShow();

    /// <summary>Builds the figure anew: the hero has another form.</summary>
    void SetUpMannequin();
}
