using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>The set behind the shop and the skills: a street in which a mannequin, dressed like the hero, or a model shows an item.</summary>
public interface IShopPreviewManager : IBean
{
    /// <summary>Worn and carried things are shown on the mannequin, all others by themselves. None shows the hero as he is.</summary>
    /// <param name="isNew">It was not shown just before: its move or its scene begins.</param>
    void PreviewItem(ShopItemInfo? item, bool isNew);

    /// <summary>Shows the set without a figure, for a screen that would cover one.</summary>
    void ShowStreet();

    /// <summary>The model that is shown by itself; none while the mannequin is.</summary>
    ModelRenderer? GetTargetModel();

    /// <summary>Gives the picture back to the city.</summary>
    void StopShow();

    /// <summary>Dresses the figure anew: the hero has another form.</summary>
    void SetUpMannequin();
}
