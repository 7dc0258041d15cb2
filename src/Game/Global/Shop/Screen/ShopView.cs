/*
 * Builds the shop screen and turns clicks and keys into calls on the shop controller. Categories,
 * rows and the item panel are filled by the Update methods, which also record the open category
 * and the selected name; focus and key handling go by these two. Opening sets the restriction on
 * categories first, then selects a category, then an item in it, and last places the focus. While
 * a lesson is showing, the key handlers of list and rail step aside, so that it keeps control of
 * the focus.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Tutorial.Agents;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>The shop screen: categories and items on the column, the selected item on a banner, and between them its preview.</summary>
public sealed class ShopView : BaseView, IShopView, IBackButtonListener
{
    private const float RailWidth = 104, ListLeft = 184, ListWidth = 392, ListTop = 156;

    /// <summary>Saved number of times that he has come to look around, and up to which of them the names of the categories are introduced.</summary>
    private const string VisitsKey = "ShopVisits";
    private const int FirstVisits = 3;

    /// <summary>The ability of the lesson on abilities.</summary>
    private const string TutorialAbility = "Kick";

    /// <summary>
    /// One tab for each shelf category, in the order of the rail. Hidden tabs stay in the list, so
    /// whatever moves along the rail has to go by ShownTabs.
    /// </summary>
    private readonly List<ItemTypeButton> itemTypeButtons = [];

    [Inject] private IShopUIController controller = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private IModelPreviewManager modelPreviewManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private ShopItemInfoPanel itemInfoPanel = null!;
    private Rows<ItemViewButton> itemButtons = null!;
    private ScrollView categoryScroll = null!, itemScroll = null!;
    private ShelfNames shelfNames = null!;
    private Label categoryCaptionText = null!;
    private SceneObject questButtons = null!;
    private PushButton readyButton = null!;

    /// <summary>The only visible categories of a restricted opening; empty for all.</summary>
    private ShopCategory[] onlyCategories = [];

    private ShopCategory openCategory;
    /// <summary>
    /// Set by UpdateItem and cleared by Close, so that the first card after reopening counts as
    /// another one for the preview.
    /// </summary>
    private string selectedName = "";

    /// <summary>Whether keys have led from the list to the buttons of its item.</summary>
    private bool wentToButtons;

    /// <summary>Whether a lesson is running: it keeps the focus on its own button, and counts on the page that it has opened.</summary>
    private bool IsGuided => gameConditionManager.IsTutorialShowing();

    private Focus Focus => World.Interface.Focus;
    private List<ItemTypeButton> ShownTabs => itemTypeButtons.FindAll(tab => tab.Object.IsActive);
    /// <summary>
    /// May be a hidden tab, which is why FocusSelection checks that it is active.
    /// </summary>
    private ItemTypeButton? OpenTab => itemTypeButtons.Find(tab => tab.Category == openCategory);
    private ItemViewButton? SelectedItem => itemButtons.FirstOrDefault(item => item.ItemName == selectedName);

    public static void AddTo(SceneObject screens)
    {
        var screen = screens.AddScreen("Shop");
        screen.Add(new ShopUIController());
        screen.Add(new ShopView()).Build(screen);
    }

    public override IUIController GetCurrentController() => controller;

    public override void Open() => Open([]);

    /// <summary>
    /// Passes the item as the sole parameter, which the first case of the switch in the general
    /// Open takes up.
    /// </summary>
    public void Open(string itemName) => Open([databaseManager.GetInfo<ShopItemInfo>(itemName)]);

    /// <summary>
    /// Takes a single item, a category with or without an item name, or several categories to
    /// restrict the rail to. QuestPrepare may stand among them as a mere flag: it is filtered out
    /// and brings up the quest buttons. With QuestPrepare, SubMachineGun and Abilities, the rail
    /// shows the last two and opens on SubMachineGun.
    /// </summary>
    public void Open(object[] parameters)
    {
        object[] wanted = [.. parameters.Where(entry => entry is not ShopCategory.QuestPrepare)];
        base.Open();
        shelfNames.Fold();
        questButtons.IsActive = wanted.Length < parameters.Length;
        // Set before the controller is called, because UpdateCategories reads it. A category with
        // an item name also counts as two entries and so restricts the rail to that category.
        onlyCategories = wanted.Length > 1 ? [.. wanted.OfType<ShopCategory>()] : [];
        menuToolbarView.ShowPurse(true, ShopItemInfoPanel.Width + Metrics.Margin - 16);
        controller.UpdateDiscount();

        // The order of the cases matters: a single item wins even during a tutorial, while a
        // tutorial overrides any category asked for. The case with a name has to come before the
        // one that takes a category with anything after it.
        var (category, itemName) = wanted switch
        {
            [ShopItemInfo item] => (item.ShopCategory, item.GetName()),
            _ when gameConditionManager.IsTutorialActive() => (ShopCategory.Recommend, ""),
            [ShopCategory first, string name, ..] => (first, name),
            [ShopCategory first, ..] => (first, ""),
            _ => (ShopCategory.Recommend, ""),
        };
        // A category whose tab is hidden cannot be opened, so Recommend takes its place.
        controller.OnCategorySelect(ShownTabs.Exists(tab => tab.Category == category) ? category : ShopCategory.Recommend, true);
        // Looks among the rows of the category selected just before, so these two steps cannot be
        // swapped. A name that is not listed there is passed over.
        if (itemButtons.Any(item => item.ItemName == itemName)) controller.OnItemSelect(itemName);
        itemInfoPanel.Object.Get<Motions>().Play("Open");
        FocusSelection();
        // Whoever only wants to go on buys nothing.
        if (questButtons.IsActive) readyButton.TakeFocus();
        else if (wanted.Length == 0 && !gameConditionManager.IsTutorialActive()) WelcomeNewcomer();
    }

    public override void Close()
    {
        base.Close();
        shopPreviewManager.StopShow();
        menuToolbarView.ShowPurse(false);
        (onlyCategories, selectedName) = ([], "");
    }

    public void UpdateCategoryButtons(ShopCategory category)
    {
        openCategory = category;
        foreach (var tab in itemTypeButtons) tab.IsOpen = tab.Category == category;
        ShowTitle(category);
    }

    /// <summary>
    /// A restricted opening overrules both sets: its categories are shown even when they are not
    /// listed, and without discount marks.
    /// </summary>
    public void UpdateCategories(IReadOnlySet<ShopCategory> listed, IReadOnlySet<ShopCategory> discounted)
    {
        foreach (var tab in itemTypeButtons)
        {
            tab.Object.IsActive = onlyCategories.Length > 0 ? onlyCategories.Contains(tab.Category) : listed.Contains(tab.Category);
            tab.HasDiscount = onlyCategories.Length == 0 && discounted.Contains(tab.Category);
        }
    }

    public void UpdateItemList(IReadOnlyList<ShopItemInfoView> cards, bool scrollAndRefreshSelected)
    {
        itemButtons.Show(cards, (row, card, _) =>
        {
            row.Init(card, localizationManager);
            // Handlers are set at each showing, since the click has to carry the name of the card
            // now in the row.
            row.Button.SetClick(() => ChooseItem(card.Name));
            row.Button.Navigate = LeaveItem;
        });
        // Without the flag the list keeps its place, so a mere refresh does not throw the player
        // back to the top.
        if (!scrollAndRefreshSelected) return;
        itemScroll.Offset = 0;
        itemScroll.Content.Object.Get<HoistedList>().Play();
    }

    /// <summary>
    /// Shows a card in the panel and marks its row; null clears the selection. The name is replaced
    /// before the rows are refreshed, as they are compared with it.
    /// </summary>
    public void UpdateItem(ShopItemInfoView? card, bool previewModel)
    {
        // Remembered before anything changes, because showing the panel may take away the very
        // button that holds the focus.
        var focused = Focus.Current;
        bool isOther = selectedName != card?.Name;
        selectedName = card?.Name ?? "";
        foreach (var item in itemButtons) item.Refresh(item.ItemName == selectedName);
        itemInfoPanel.Show(card, localizationManager);
        if (previewModel) shopPreviewManager.PreviewItem(card?.Info, isOther);

        // A purchase takes its button away, and may put the list into another order.
        if (focused == null) return;
        // Moves the focus when its control can no longer hold it, or when keys had it on a row,
        // which may now stand for another item. A pointer on a row is left alone.
        if (!Focus.CanHold(focused) || !Focus.IsByPointer && focused.Object.Find<ItemViewButton>() != null) FocusSelection();
    }

    public void BackButtonClicked(bool isSceneContext)
    {
        // Keys go back as they came: from the buttons of an item to the list.
        if (wentToButtons && Focus.Current?.Object.FindUpwards<ShopItemInfoPanel>() != null) FocusSelection();
        else if (questButtons.IsActive) controller.OnCancelButtonClicked();
        else menuToolbarView.BackButtonClicked(isSceneContext);
    }

    /// <summary>
    /// Counts visits up to the limit: a stored 2 becomes 3 and the names are introduced once more,
    /// while a stored 3 ends it. A visit while a lesson is showing is counted too, but without the
    /// introduction.
    /// </summary>
    private void WelcomeNewcomer()
    {
        int visits = preferenceManager.LoadValue(VisitsKey, 0);
        if (visits >= FirstVisits) return;
        preferenceManager.SaveValue(VisitsKey, visits + 1);
        if (!IsGuided) shelfNames.Introduce();
    }

    /// <summary>
    /// Selects an item. Keys do so by moving the focus; the mouse needs a click, or the item would change on its way to the buttons.
    /// </summary>
    private void ChooseItem(string itemName)
    {
        // The first press selects. A second one on the same item goes on to its buttons with keys,
        // and does nothing with the pointer.
        if (itemName != selectedName) controller.OnItemSelect(itemName);
        else if (!Focus.IsByPointer) GoToButtons();
    }

    private void GoToButtons()
    {
        shelfNames.Fold();
        // Holds what the panel reports, so that going back leads to the list only when a button
        // was really reached.
        wentToButtons = itemInfoPanel.FocusFirstButton();
    }

    /// <summary>
    /// Tells whether the key has been dealt with; false leaves it to the ordinary navigation.
    /// During a lesson that is the answer to every key.
    /// </summary>
    private bool LeaveItem(InterfaceKey key)
    {
        if (IsGuided) return false;
        shelfNames.Fold();
        switch (key)
        {
            case InterfaceKey.Left: OpenTab?.Button.TakeFocus(); return true;
            // From an item without a usable button it would lead on to the purse above.
            case InterfaceKey.Right: GoToButtons(); return true;
            case InterfaceKey.Up or InterfaceKey.Down:
                // The neighbour is found before the selection changes, since it is counted from
                // the focused row and UpdateItem may move the focus. Taking the focus last settles
                // it on the new row.
                var next = itemButtons.ToList().Neighbour(item => item.Button.IsFocused, key == InterfaceKey.Down ? 1 : -1);
                controller.OnItemSelect(next.ItemName);
                next.Button.TakeFocus();
                return true;
            default: return false;
        }
    }

    /// <summary>
    /// Up and Down open the neighbouring category at once, Right enters the list, and Left stays
    /// with the ordinary navigation.
    /// </summary>
    private bool LeaveTab(InterfaceKey key)
    {
        if (IsGuided) return false;
        if (key is InterfaceKey.Up or InterfaceKey.Down) MoveTab(key == InterfaceKey.Down ? 1 : -1);
        else if (key == InterfaceKey.Right) FocusSelection();
        else return false;
        return true;
    }

    private bool LeavePanel(InterfaceKey key)
    {
        if (key == InterfaceKey.Left) FocusSelection();
        return key == InterfaceKey.Left;
    }

    /// <summary>
    /// Also serves the paging hint, so the focus may be anywhere on the screen when it is called.
    /// </summary>
    private void MoveTab(int by)
    {
        if (IsGuided) return;
        // Has to be read before the category changes, as the new list may move the focus. It
        // decides whether the focus stays on the rail or goes to the list.
        bool isOnRail = Focus.Current?.Object.Find<ItemTypeButton>() != null;
        var next = ShownTabs.Neighbour(tab => tab.Category == openCategory, by);
        controller.OnCategorySelect(next.Category, true);
        if (isOnRail) next.Button.TakeFocus();
        else FocusSelection();
        shelfNames.Leafed();
    }

    private void ShowTitle(ShopCategory category) => categoryCaptionText.Text = NameOf(category);

    private string NameOf(ShopCategory category) => localizationManager.Translate(ShopShelves.TitleOf(category));

    private void ChooseTab(ShopCategory category)
    {
        controller.OnCategorySelect(category, true);
        shelfNames.Fold();
        // Left out during a lesson, which keeps the focus on its own button.
        if (!IsGuided) Focus.LeadTo(SelectedItem?.Button);
    }

    /// <summary>
    /// Focuses the selected row, or else the first row, or else the first visible tab; with none of
    /// them the focus stays where it is. It also ends the stay at the item's buttons.
    /// </summary>
    private void FocusSelection()
    {
        wentToButtons = false;
        // Rows and tabs may just have changed, so they are laid out before the scroll view is
        // asked to reveal one of them.
        World.Interface.Arrange();
        if (OpenTab is { Object.IsActive: true } tab) categoryScroll.Reveal(tab.Button.Area);
        (SelectedItem?.Button ?? itemButtons.FirstOrDefault()?.Button ?? ShownTabs.FirstOrDefault()?.Button)?.TakeFocus();
    }

    /// <summary>
    /// Runs once, from AddTo. The order counts: ShelfNames is given the scroll views, tabs and
    /// caption, which therefore have to exist by then.
    /// </summary>
    private void Build(SceneObject screen)
    {
        // Handed over as a function, so that the injected manager is read when it is needed and
        // not while the screen is being built.
        TurningPad.AddTo(screen, () => modelPreviewManager);
        var column = screen.AddMenuColumn();
        categoryCaptionText = column.AddLabel("Category", "", Letters.Heading, Palette.Cloth);
        Sewing.AreaOf(categoryCaptionText).Place(Spot.UpperLeft, ListLeft, 48, ListWidth + 32, 80);
        // The right edge is what the column has left beside margin and rail, which makes the rail
        // exactly RailWidth wide. The item list gets its width in the same way.
        var rail = new Edges(Metrics.Margin, 52, Metrics.Column - Metrics.Margin - RailWidth, 52);
        categoryScroll = column.AddScrollingList("Categories", rail, marksAt: 48, marks: Palette.Amber);
        foreach (var category in ShopShelves.Categories)
        {
            var tab = ItemTypeButton.AddTo(categoryScroll.Content.Object, category, () => ChooseTab(category));
            // The focus handler set next uses shelfNames, which is assigned only after this loop,
            // so no tab may take the focus while the screen is being built.
            tab.Button.Navigate = LeaveTab;
            // The pointer asks a sign for its name. A lesson that leads to one has not opened it yet, and says itself which it is.
            tab.Button.FocusChanged += control =>
            {
                ShowTitle(control.IsFocused && Focus.IsByPointer ? category : openCategory);
                if (control.IsFocused && !IsGuided) shelfNames.Reached();
                else shelfNames.Fold();
            };
            itemTypeButtons.Add(tab);
            if (category == ShopCategory.SubMachineGun) tab.Object.Add(new ClickTutorialAgent("Shop/SubMachineCategory"));
            if (category == ShopCategory.Abilities) tab.Object.Add(new ClickTutorialAgent("Shop/SelectAbilities"));
        }
        itemScroll = column.AddScrollingList("Items", new(ListLeft, ListTop, Metrics.Column - ListLeft - ListWidth, 52));
        itemButtons = new(itemScroll.Content.Object, ItemViewButton.Template);
        shelfNames = column.AddArea("ShelfNames").Fill(Metrics.Margin + RailWidth, 52, Metrics.Column - ListLeft - ListWidth, 52).Object
            .Add(new ShelfNames
            {
                Icons = categoryScroll, Tabs = itemTypeButtons, NameOf = tab => NameOf(tab.Category),
                Others = [categoryCaptionText.Object.Add(new Group()), itemScroll.Object.Add(new Group())],
            });
        screen.Add(new ClickTutorialAgent("Shop/Abilities/SelectActiveAbility")
        {
            Row = () => itemButtons.FirstOrDefault(item => item.ItemName == TutorialAbility)?.Button,
        });

        itemInfoPanel = ShopItemInfoPanel.AddTo(screen, (action, card) => controller.Perform(action, card), LeavePanel);
        questButtons = screen.AddLine("QuestButtons", spacing: 40).Place(Spot.LowerLeft, Metrics.Column + 40, 136, 640, Metrics.ButtonHeight).Object;
        questButtons.AddButton("Cancel", "Not yet", () => controller.OnCancelButtonClicked());
        readyButton = questButtons.AddButton("Ready", "Start quest", () => controller.OnReadyButtonClicked(), Weight.Main);
        screen.AddHints(Hint.Pages(MoveTab), Hint.Choose, TurningPad.HintFor(() => modelPreviewManager), Hint.Back);
        screen.Add(new FocusScope());
    }
}
