/*
 * Shows the recipes with the details of the selected one, and lets the player craft it. AddTo puts
 * the view on its screen, where Build makes the rows and labels once; opening then picks a recipe
 * for UpdateParameters, which refills the screen from the managers. A click arrives through
 * Choose, a moved focus through OnFrame and a craft through CraftButtonClicked, and all three lead
 * to UpdateParameters, so currentRecipe and the picture stay in step. Build must run before the
 * first opening, because UpdateParameters writes into the rows that it creates.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Screen;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial.Agents;

namespace Halyard.Game.Global.Craft;

/// <summary>The workshop screen: recipes on the column, and on a sheet the selected one with what it takes and the player's stock.</summary>
public sealed class CraftView : BaseView, ICraftView
{
    /// <summary>The item of the lesson on crafting.</summary>
    private const string TutorialCraftElement = "Item/SmallMedkit";

    [Inject] private ICraftManager craftManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IMenuRewardView menuRewardView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IShopUIController shopUIController = null!;

    private Rows<CraftRecipeItemView> recipeButtons = null!;
    private Rows<CraftRequirementsView> requirements = null!;
    private Rows<CraftResourcesView> resources = null!;
    private Rectangle requirementsPlace = null!;
    private Rows<ShopItemStatView> bars = null!;
    private Label kindText = null!, recipeTitle = null!, recipeDesc = null!, countText = null!;
    private IconVisual craftResultImage = null!;
    private PushButton craftButton = null!;
    /// <summary>
    /// Null until the first UpdateParameters, so CurrentButton can't be used before the screen has
    /// been opened.
    /// </summary>
    private CraftRecipeInfo currentRecipe = null!;
    /// <summary>
    /// Both are set anew at each opening. The first records that a tutorial was showing then, the
    /// second that something has been made since; OnFrame leaves the screen only when both hold.
    /// </summary>
    private bool exitAfterCraft, itemCrafted;

    private PushButton CurrentButton => ButtonOf(currentRecipe);

    public static void AddTo(SceneObject screens)
    {
        var screen = screens.AddScreen("Craft");
        screen.Add(new CraftView()).Build(screen);
    }

    public override void Open() => OpenCraftItem("");

    public void OpenCraftItem(string itemName)
    {
        base.Open();
        adsManager.ToggleBanner(false);
        (exitAfterCraft, itemCrafted) = (gameConditionManager.IsTutorialShowing(), false);
        // Tries the requested item, then the lesson's item if a tutorial is showing, then the
        // first recipe. The last step needs a list with at least one recipe.
        UpdateParameters(craftManager.GetCraftRecipeByItem(itemName)
            ?? (exitAfterCraft ? craftManager.GetCraftRecipeByItem(TutorialCraftElement) : null)
            ?? craftManager.Recipes[0]);
        // The rows have just been refilled, so they are arranged before one of them takes the
        // focus.
        World.Interface.Arrange();
        CurrentButton.TakeFocus();
        // An opening during a tutorial isn't reported as the player's own visit.
        if (!exitAfterCraft)
        {
            analyticsManager.SendEvent(AnalyticsEventType.OpenCraftPanel);
            analyticsManager.SendEvent(AnalyticsEventType.FirstOpenCraftPanel);
        }
        craftManager.ViewAds();
    }

    public override void Close()
    {
        base.Close();
        adsManager.ToggleBanner(true);
    }

    protected override void OnFrame()
    {
        // Waits for the reward pop-up to close, so that the player sees what he made before the
        // screen changes.
        if (exitAfterCraft && itemCrafted && !menuRewardView.IsActive()) canvasManager.OpenSceneView();

        // Moving the focus to another entry selects it without a click. The comparison with
        // currentRecipe keeps the screen from being refilled every frame.
        if (World.Interface.Focus.FindChosen<CraftRecipeItemView>()?.Recipe is { } recipe && recipe != currentRecipe) UpdateParameters(recipe);
    }

    private void UpdateParameters(CraftRecipeInfo recipe)
    {
        currentRecipe = recipe;
        recipeButtons.Show(craftManager.Recipes, (row, each, _) =>
        {
            var made = GetItemDetails(each);
            row.Init(each, made.Title, made.Icon, craftManager.IsAlreadyCrafted(each) ? "check" : craftManager.CanCraft(each) ? "repair" : "",
                each == recipe);
            // Set at each refill along with the row's recipe, so a click always chooses the recipe
            // that the row shows now.
            row.Button.SetClick(() => Choose(each));
        });

        bool isCrafted = craftManager.IsAlreadyCrafted(recipe), canCraft = craftManager.CanCraft(recipe);
        var result = GetItemDetails(recipe);
        (recipeTitle.Text, recipeDesc.Text, craftResultImage.Icon) = result;
        ShowBars(recipe);
        // There are three cases: it can be made, which shows the amount; it was a one-time recipe
        // and has been made; or it can't be made, the only case in red. The button is hidden in
        // the second and visible but disabled in the third.
        countText.Text = canCraft ? localizationManager.SayNamed(Say("COUNT"), recipe.ResultItemCount) : Say(isCrafted ? "AlreadyCrafted" : "CantCraft");
        countText.Colour = canCraft || isCrafted ? Palette.TealDeep : Palette.RedDeep;
        (craftButton.Object.IsActive, craftButton.IsInteractable) = (!isCrafted, canCraft);
        // A recipe that is already crafted lists no requirements, since nothing more will be spent
        // on it.
        requirements.Show(isCrafted ? [] : recipe.RecipeResource, (row, part, _) =>
        {
            var resource = databaseManager.GetInfo<ShopItemInfo>(part.RewardName.Name);
            // Passes both the full and the reduced amount, because the row shows the saving as
            // their difference.
            row.Init(Say(resource.TitleKey), resource.Icon, storageManager.GetItemCount(resource.GetName()), part.Count,
                craftManager.GetReducedCost(part.Count));
        });
        resources.Show(databaseManager.GetAllInfoByType<CraftResourceInfo>(),
            (row, resource, _) => row.Init(Say(resource.TitleKey), storageManager.GetItemCount(resource.GetName()), resource.Icon));
    }

    /// <summary>Shows what a weapon can do, compared with the player's own.</summary>
    private void ShowBars(CraftRecipeInfo recipe)
    {
        // Only a weapon has a card. For anything else it stays null, which empties the bars and
        // puts the plain recipe heading above the title.
        var card = databaseManager.GetInfo(recipe.CraftResultInfoName) is WeaponInfo gun ? shopUIController.GetItemInfoView(gun.GetName()) : null;
        bars.Show(card?.Stats ?? [], (bar, stat, _) => bar.Shown = ShopItemStatView.Of(stat));
        // Must follow bars.Show, as it reads the new count. With bars, the requirements begin at
        // 392 instead of 316, which gives the bars 76 units more.
        requirementsPlace.FillAcross(bars.Count > 0 ? 392 : 316, 208, 56, 56);
        kindText.Text = card is { ComparedWith: not "" } ? localizationManager.Translate(new("Shop/Compared"), [card.ComparedWith]) : Say("RECIPE");
    }

    /// <summary>
    /// Relies on the rows being shown in the order of Recipes: the third recipe has index 2 and so
    /// the button of row 2. First throws if the recipe isn't in that list.
    /// </summary>
    private PushButton ButtonOf(CraftRecipeInfo recipe) => recipeButtons[craftManager.Recipes.Index().First(entry => entry.Item == recipe).Index].Button;

    private void Choose(CraftRecipeInfo recipe)
    {
        UpdateParameters(recipe);
        // With keys, choosing a recipe leads on to the craft button; with a pointer the focus
        // stays where it is.
        if (!World.Interface.Focus.IsByPointer) craftButton.TakeFocus();
    }

    private void CraftButtonClicked()
    {
        // The |= still calls Craft on each click, but a later failure doesn't erase an earlier
        // success, which OnFrame needs to end the lesson.
        itemCrafted |= craftManager.Craft(currentRecipe);
        UpdateParameters(currentRecipe);
        // When the craft used up the stock or the one-time recipe, the scope is given the recipe's
        // row to remember instead of a button that can't be pressed.
        if (!craftButton.IsInteractable) Object.Get<FocusScope>().Last = CurrentButton;
    }

    private (string Title, string Description, string Icon) GetItemDetails(CraftRecipeInfo recipe)
    {
        // A result must be titled, and either a currency or a shop item; another kind fails on one
        // of the casts.
        var result = (ITitled)databaseManager.GetInfo(recipe.CraftResultInfoName);
        return (Say(result.TitleKey), Say(result.DescriptionKey), result is CurrencyInfo currency ? currency.RewardIcon : ((ShopItemInfo)result).Icon);
    }

    private string Say(string key) => localizationManager.Translate(key);

    private void Build(SceneObject screen)
    {
        var (column, sheet) = screen.AddReadingScreen("Workshop", 1120);
        recipeButtons = new(column.AddScrollingList("Recipes", new(84, 180, 88, 54)).Content.Object, CraftRecipeItemView.Template);
        // The row is looked up when the agent asks, because no rows exist yet while the screen is
        // being built. The lesson's item must have a recipe.
        screen.Add(new ClickTutorialAgent("CraftPanel/ChoseItem") { Row = () => ButtonOf(craftManager.GetCraftRecipeByItem(TutorialCraftElement)!) });

        craftResultImage = sheet.AddIcon("Result", "", Palette.Teal, 240);
        Sewing.AreaOf(craftResultImage).Place(Spot.UpperLeft, 48, 48, 384, 240);
        var words = sheet.AddColumn("Recipe", spacing: 8).FillAcross(36, 224, 472, 56).Object;
        kindText = words.AddLabel("Kind", "", Letters.Note, Palette.ClothQuiet, wraps: true);
        recipeTitle = words.AddLabel("Title", "", Letters.Figure, Palette.Ink, wraps: true);
        recipeDesc = words.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet, wraps: true);
        bars = new(words.AddColumn("Bars", spacing: 2).Fit(width: false).Object, ShopItemStatView.Template);
        requirementsPlace = sheet.AddColumn("Requirements");
        requirements = new(requirementsPlace.Object, CraftRequirementsView.Template);

        var foot = sheet.AddColumn("Foot", spacing: 20);
        (foot.AnchorMin, foot.AnchorMax, foot.Pivot, foot.Position, foot.Size) = (new(0, 0), new(1, 0), new(0.5f, 0), new(0, 36), new(-112, 188));
        var action = foot.Object.AddLine("Action", spacing: 24);
        action.Size = new(0, Metrics.ButtonHeight);
        countText = action.Object.AddLabel("Count", "", Letters.Lead, Palette.Ink);
        Sewing.AreaOf(countText).Grow = 1;
        craftButton = action.Object.AddButton("Make", "Craft/Make", CraftButtonClicked, Weight.Main, "repair", isOnCloth: true);
        craftButton.Object.Add(new ClickTutorialAgent("CraftPanel/CraftItem"));
        craftButton.Area.Size = new(360, Metrics.ButtonHeight);
        // These three keys go back to the selected recipe, and true is returned for them; for
        // other keys the result is false.
        craftButton.Navigate = key =>
        {
            if (key is InterfaceKey.Left or InterfaceKey.Up or InterfaceKey.Down) CurrentButton.TakeFocus();
            return key is InterfaceKey.Left or InterfaceKey.Up or InterfaceKey.Down;
        };
        var stock = foot.Object.AddLine("Resources", spacing: 8);
        stock.Size = new(0, 104);
        resources = new(stock.Object, CraftResourcesView.Template);

        screen.AddHints(Hint.Choose, Hint.Back);
        // Belongs on the screen's own object, where CraftButtonClicked looks for it.
        screen.Add(new FocusScope());
    }
}
