/*
 * Feeds the patch note screen when it opens, keeps the advert banner off while it is open, and
 * leads from a note to the shop.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Global.Interface.News;

public sealed class PatchNoteUIController : BaseUIController, IPatchNoteUIController
{
    [Inject] private IPatchNoteView patchNoteView = null!;
    [Inject] private IPatchNoteManager patchNoteManager = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IAdsManager adsManager = null!;

    public override void OnOpen()
    {
        base.OnOpen();
        // The view keeps this list, so it gets one of its own, which stays whole when the manager
        // clears and refills its own.
        var infos = new List<PatchNoteInfo>();
        patchNoteManager.GetPatchNoteInfos(infos);
        patchNoteView.Refresh(infos);
        adsManager.ToggleBanner(false);
    }

    public override void OnClose()
    {
        base.OnClose();
        adsManager.ToggleBanner(true);
    }

    public void ShowButtonClicked(string itemName) => shopView.Open(itemName);
}
