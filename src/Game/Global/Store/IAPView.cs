/*
 * Shows the store as a column of tab buttons beside a sheet with product tiles and one advert
 * tile. Everything goes through SwitchViewTab: it keeps the tab and calls the controller's OnOpen,
 * which hands the products back through ShowIAPs, and PaintTiles then fills the tiles. The tiles
 * are made once in Build and reused, so the tile at index i stands for entry i of the shown list.
 * While the store is being opened the current tab is None, which keeps early focus changes from
 * switching tabs.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Global.Store;

/// <summary>The store screen: its tabs on the column, the products of the open one on a sheet.</summary>
public sealed class IAPView : BaseView, IIAPView, IBackButtonListener
{
    /// <summary>Largest number of products beside the tile for an advert.</summary>
    public const int MostTiles = 5;

    private const float TimerRepaintPeriod = 0.5f, Gap = 24, Rim = 28;

    /// <summary>
    /// The order here is the order of the buttons in the column. A tab needs an entry before it can
    /// be opened, since its button is looked up in switchButtons by tab.
    /// </summary>
    private static readonly (IAPViewTab Tab, string Key, string Icon)[] Tabs =
    [
        (IAPViewTab.Credits, "Currency/Money", "money"), (IAPViewTab.Gems, "Currency/Gems", "gem"),
        (IAPViewTab.Packages, "Store/Packs", "parcel"), (IAPViewTab.Donate, "Store/Donate", "gift"),
    ];

    private readonly Dictionary<IAPViewTab, PushButton> switchButtons = [];
    private readonly List<IAPViewItem> tiles = [];
    private readonly SlowUpdateProc timerUpdater;

    [Inject] private IAPUIController controller = null!;
    [Inject] private IIAPManager iapManager = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private BindoraContext context = null!;
    private ProductFaces faces = null!;
    /// <summary>
    /// The products listed now. Click handlers read it by tile index, so it has to match what the
    /// tiles show.
    /// </summary>
    private IReadOnlyList<IAPInfo> shown = [];
    private IAPViewItem adsViewItem = null!;
    private Rectangle sheet = null!;
    private Label helpText = null!;
    private IAPViewTab currentViewTab = IAPViewTab.None;
    /// <summary>
    /// Id of the notice about free gems, or -1 when there is none.
    /// </summary>
    private int freeGemNotificationId = -1;

    public IAPView() => timerUpdater = new(PaintTiles, TimerRepaintPeriod);

    public bool HasProducts => iapManager.HasProducts;

    public static void AddTo(SceneObject screens)
    {
        var cover = screens.AddBackdrop("Store", BackdropKind.Veil, thickness: 1).Fill().Object;
        cover.IsActive = false;
        cover.Add(new IAPUIController());
        cover.Add(new IAPView()).Build(cover);
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        faces = context.InjectDependenciesTo<ProductFaces>();
        // Donate is decided once, here; the Packages button is toggled by the controller at each
        // listing.
        switchButtons[IAPViewTab.Donate].Object.IsActive = iapManager.HasProducts;
    }

    public override void Open() => Open(IAPViewTab.Credits);

    public void Open(IAPViewTab tab, Action? finish = null, bool needCloseAfterBuying = false)
    {
        if (!IsOpened)
        {
            // Forgets the tab of the last visit. Otherwise opening the same tab again without a
            // finish handler would return early from SwitchViewTab and list nothing.
            currentViewTab = IAPViewTab.None;
            base.Open();
            // Sent once for each opening, not for a change of tab or a second Open on an open
            // store.
            controller.OpenPanelEvent();
        }
        // Comes before the choice of focus, which depends on the list it fills. The advert tile
        // gets the focus only if there are no products and it can be used; otherwise the tab's
        // button does.
        SwitchViewTab(tab, finish, needCloseAfterBuying);
        (shown.Count == 0 && adsViewItem.Button.IsUsable ? adsViewItem.Button : switchButtons[tab]).TakeFocus();
    }

    public void SwitchViewTab(IAPViewTab tab, Action? finish = null, bool needCloseAfterBuying = false)
    {
        // Done before the early return below, so the notice goes even if the tab stays the same.
        gameNotificationsManager.RemoveGameNotification(freeGemNotificationId);
        freeGemNotificationId = -1;
        // A new finish handler has to reach the controller even when the tab is already open.
        if (tab == currentViewTab && finish == null) return;
        // Set before OnOpen, because the listing that it starts reads the tab to decide on the
        // advert tile.
        currentViewTab = tab;
        // Where the focus goes when its tile is gone; any other tab would open.
        Object.Get<FocusScope>().First = switchButtons[tab];
        controller.OnOpen(tab, finish, needCloseAfterBuying);
        MarkWayHere(tab);
        foreach (var (own, button) in switchButtons) button.Object.Get<ItemLook>().IsOpen = own == tab;
        // Without products there is no checkout to explain, so the text stays empty.
        helpText.Text = iapManager.HasProducts ? localizationManager.Translate(tab == IAPViewTab.Donate ? "About donations" : "About the trial checkout") : "";
    }

    public override void Close()
    {
        base.Close();
        MarkWayHere(IAPViewTab.None);
    }

    public void ShowIAPs(IReadOnlyList<IAPInfo> entries)
    {
        shown = entries;
        PaintTiles();
    }

    public void SetAdsStatus(bool isReady)
    {
        // The controller calls this on every frame; tiles are painted again only when the status
        // changes.
        if (adsViewItem.Button.IsInteractable == isReady) return;
        adsViewItem.Button.IsInteractable = isReady;
        PaintTiles();
    }

    public void TogglePackagesButton(bool isShown) => switchButtons[IAPViewTab.Packages].Object.IsActive = isShown;

    public IAPViewTab GetOpenedViewTab() => currentViewTab;

    public void SetFreeGemNotificationId(int id) => freeGemNotificationId = id;

    public void BackButtonClicked(bool isSceneContext) => Close();

    protected override void OnFrame()
    {
        // Only packages show a countdown, so only their tab needs regular repainting. The unscaled
        // delta keeps it independent of the game's time scale.
        if (currentViewTab == IAPViewTab.Packages) timerUpdater.ProceedOnFixedUpdate(Clock.UnscaledDelta);
    }

    /// <summary>
    /// Marks the toolbar button that matches the open tab. Any tab other than Credits and Gems,
    /// None included, clears both marks.
    /// </summary>
    private void MarkWayHere(IAPViewTab tab)
    {
        menuToolbarView.ChangeOpenMoneyIAPButton(tab == IAPViewTab.Credits);
        menuToolbarView.ChangeOpenGemsIAPButton(tab == IAPViewTab.Gems);
    }

    private void PaintTiles()
    {
        for (int i = 0; i < tiles.Count; i++)
        {
            // Tiles beyond the end of the list are hidden and keep their old face.
            tiles[i].Object.IsActive = i < shown.Count;
            if (i >= shown.Count) continue;
            // The heap grows with the position: the first product shows one icon, the third shows
            // three. Packages ignore it and show rows.
            tiles[i].Shown = faces.Of(shown[i], heap: i + 1);
            tiles[i].Button.Caption = tiles[i].Shown!.Name;
        }
        // Only Credits and Gems have an advert reward; on other tabs the advert tile is hidden and
        // not counted for the sheet.
        var reward = IAPUIController.RewardForAds(currentViewTab);
        adsViewItem.Object.IsActive = reward != null;
        if (reward != null) adsViewItem.Shown = faces.OfAdvert(reward.Value, adsViewItem.Button.IsInteractable);
        FitSheet(shown.Count + (reward == null ? 0 : 1));
    }

    /// <summary>Arranges up to three tiles in one row, more in two.</summary>
    private void FitSheet(int count)
    {
        // Adding one before the integer division rounds the columns up: five tiles give (5 + 1) /
        // 2 = 3 columns in two rows. An empty list still gets the room of one tile.
        var cells = count <= 3 ? new Vector2(Math.Max(count, 1), 1) : new((count + 1) / 2, 2);
        // Each cell counts a gap after it, so one gap too many is taken off again. Three tiles in
        // a row give 3 * (336 + 24) + 2 * 28 - 24 = 1112 in width.
        sheet.Size = cells * new Vector2(IAPViewItem.Width + Gap, IAPViewItem.Height + Gap) + new Vector2(2 * Rim - Gap);
    }

    private void Build(SceneObject cover)
    {
        var column = cover.AddMenuColumn("Store");
        // Clear of the purse.
        var place = cover.AddArea("Place").Fill(Metrics.Column + 24, 124, Metrics.Margin, 108);
        sheet = place.Object.AddBackdrop("Sheet", BackdropKind.Sheet).Place(Spot.Middle, 0, 0, 0, 0);
        var list = column.AddColumn("Tabs").Place(Spot.UpperLeft, Metrics.Margin, 188, 500, 400).Object;
        foreach (var (tab, key, icon) in Tabs)
        {
            var button = switchButtons[tab] = list.AddTab($"{tab}Tab", key, () => SwitchViewTab(tab), icon);
            button.FocusChanged += control =>
            {
                // Moving the focus onto a tab opens it without a press. Focus changes during
                // opening are ignored, or they could open a tab that nobody asked for.
                if (control.IsFocused && currentViewTab != IAPViewTab.None) SwitchViewTab(tab);
            };
        }
        helpText = column.AddLabel("Help", "", Letters.Body, Palette.InkQuiet, wraps: true);
        Sewing.AreaOf(helpText).Place(Spot.LowerLeft, 84, 120, 440, 0).Fit(width: false);
        var grid = sheet.Object.AddArea("Tiles").Fill(Rim, Rim, Rim, Rim).Object;
        grid.Add(new Grid { Cell = new(IAPViewItem.Width, IAPViewItem.Height), Spacing = new(Gap) });
        adsViewItem = IAPViewItem.AddTo(grid, "AdvertTile", () => controller.AdsClicked(currentViewTab));
        // The handler looks up the product at the click, so a tile stays right after the list
        // behind it has changed.
        tiles.AddRange(Enumerable.Range(0, MostTiles).Select(i => IAPViewItem.AddTo(grid, $"Tile{i}", () => controller.IAPClicked(shown[i].Id))));
        cover.AddHints(Hint.Choose, new Hint(InterfaceKey.Back, "Back", Close));
        // SwitchViewTab fetches this scope to set the first control, so it has to exist before the
        // store is opened.
        cover.Add(new FocusScope());
    }
}
