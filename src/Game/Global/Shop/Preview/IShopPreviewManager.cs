using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>
/// The 3D preview behind the shop and the skills, and behind all menus outside of a mission: a street in which a mannequin, dressed like the hero, or
/// a model shows an item.
/// </summary>
public interface IShopPreviewManager : IBean
{
    /// <summary>Activates the set behind all menus, while no mission runs.</summary>
    void SetActive(bool enable);

    /// <summary>Shows the hero as the main menu does. Does nothing during a mission, whose city is behind the menu.</summary>
    /// <param name="appears">He drops in from above.</param>
    void PreviewHero(bool appears);

    /// <summary>Lets the hero of the main menu dance until something else is shown. Does nothing during a mission.</summary>
    void Dance();

    /// <summary>Plays an animation of the mannequin, unless a model or a scene is shown.</summary>
    void AnimateMannequin(ShopPreviewAnimationInfo animation);

    /// <summary>Shows an item: worn and carried things on the mannequin, all others by themselves. Null shows the hero as he is.</summary>
    /// <param name="isNew">It was not shown just before: its move or its scene begins.</param>
    void PreviewItem(ShopItemInfo? item, bool isNew);

    /// <summary>The renderer of an item that is shown by itself; null while the mannequin is shown.</summary>
    ModelRenderer? GetTargetModel();

    /// <summary>Returns to the city, or to the hero in the main menu.</summary>
    void StopShow();

    /// <summary>Dresses the mannequin anew, after the hero's form has changed.</summary>
    void SetUpMannequin();
}
