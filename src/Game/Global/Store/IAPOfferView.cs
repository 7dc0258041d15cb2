/*
 * Shows a single product on a banner that AddTo builds and wires up. Open looks the product up by
 * its id, fills the tile with a face from ProductFaces and only then shows the banner. A click
 * buys through IAPUIController, which closes the banner only when the purchase has brought
 * rewards.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Store;

/// <summary>One product on a street banner.</summary>
public sealed class IAPOfferView : BannerView, IIAPOfferView
{
    [Inject] private IIAPManager iapManager = null!;
    [Inject] private IAPUIController store = null!;
    [Inject] private BindoraContext context = null!;
    private IAPViewItem tile = null!;
    private IAPInfo currentIapInfo = null!;

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("StoreOffer", 560);
        var view = cover.Add(new IAPOfferView());
        view.tile = IAPViewItem.AddTo(banner, "Offer", () => view.store.Buy(view.currentIapInfo.Id, view.Close));
        Sewing.AreaOf(view.tile).Size = new(0, IAPViewItem.Height);
        banner.AddAnswers().AddButton("Leave", "Back", view.Close, isOnCloth: true);
        cover.Add(new FocusScope { First = view.tile.Button });
    }

    public void Open(string productId)
    {
        if (!iapManager.GetIapByID(productId, out var info)) return;
        // Kept before the banner opens, because the tile's click handler reads the id from here at
        // the moment of the click.
        currentIapInfo = info;
        tile.Shown = context.InjectDependenciesTo<ProductFaces>().Of(info, heap: 1);
        Open();
    }
}
