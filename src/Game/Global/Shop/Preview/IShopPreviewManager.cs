using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>
/// The set behind the shop and the skills, and behind all menus while nothing is played: a street in which a mannequin, dressed like the hero, or
/// a model shows an item.
/// </summary>
public interface IShopPreviewManager : IBean
{
    /// <summary>Says whether nothing is played, so that the set is what all menus are seen before.</summary>
    void SetActive(bool enable);

    /// <summary>Shows the hero as the main menu does. Nothing happens while a mission is what lies behind the menu.</summary>
    /// <param name="appears">He drops in from above.</param>
    void PreviewHero(bool appears);

    /// <summary>A move of the mannequin. Nothing happens while a model is shown, or a scene.</summary>
    void AnimateMannequin(ShopPreviewAnimationInfo animation);

    /// <summary>Worn and carried things are shown on the mannequin, all others by themselves. None shows the hero as he is.</summary>
    /// <param name="isNew">It was not shown just before: its move or its scene begins.</param>
    void PreviewItem(ShopItemInfo? item, bool isNew);

    /// <summary>The model that is shown by itself; none while the mannequin is.</summary>
    ModelRenderer? GetTargetModel();

    /// <summary>Gives the picture back to the city, or to the hero in the main menu.</summary>
    void StopShow();

    /// <summary>Dresses the figure anew: the hero has another form.</summary>
    void SetUpMannequin();
}
