/*
 * Runs the shop screen, turning the choice of a category, card or action into view updates,
 * payments and grants. A purchase in game currency ends in the private Buy, which asks the card
 * for a quote, charges it through ShopTill, hands over the goods in Grant and repaints with
 * Refresh. If the money falls short, CurrencyShortage takes over and waitingPurchase may hold the
 * purchase until BuyItemAfterExchange resumes it. Selection and repainting share the current
 * category, the current item and the cards last shown, while SlowUpdate compares shownState with
 * State to notice changes from outside.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Shop.Screen;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Shop;

public sealed class ShopUIController : BaseUIController, IShopUIController, IQuestManagerSettable, ISceneYesNoViewReceiver, IPostResolved
{
    private const float SlowUpdateInterval = 1;
    private const string BuySound = "UI/Buy";
    private const string DeliveryWaterFailMessageKey = "DeliveryWaterFailMessageKey", DeliveryNoWaterMessageKey = "DeliveryNoWaterMessageKey",
        WeaponBlockQuestTitleKey = "WeaponBlockQuestTitleKey";

    /// <summary>Categories that need adverts, and so a connection.</summary>
    private static readonly ShopCategory[] NetworkDependentCategories = [ShopCategory.VideoCoinItems];

    private readonly EventController<OpenViewEvent, OpenViewEventParameters> eventController = new();
    private readonly SlowUpdateProc updateProc;

    [Inject] private BindoraContext context = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IVehiclePaints vehiclePaints = null!;
    [Inject] private IIAPManager iapManager = null!;
    [Inject] private IIAPOfferView iapOfferView = null!;
    [Inject] private IShopPackView shopPackView = null!;
    [Inject] private IWeaponModsView weaponModsView = null!;
    [Inject] private ICraftView craftView = null!;
    [Inject] private IMenuRewardView rewardView = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IMessageView messageView = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticManager = null!;

    /// <summary>
    /// Null until a quest manager is handed in, and again once a mission scene is unloaded, so each
    /// use has to allow for null.
    /// </summary>
    private IQuestManager? questManager;
    private ISceneYesNoView? sceneYesNoView;
    private ShopCategory currentCategory = ShopCategory.Recommend;
    private string currentItemName = "";
    /// <summary>
    /// The purchase that failed for lack of money. Resuming it or closing the shop clears it.
    /// </summary>
    private (string ItemName, BuyType Type)? waitingPurchase;
    /// <summary>
    /// The cards last given to the view. Their order decides the rows at the next repaint of the
    /// same category.
    /// </summary>
    private List<ShopItemInfoView> shownCards = [];
    /// <summary>
    /// State as it was at the last UpdateDiscount. Tuples compare by value, so one changed element
    /// is enough for SlowUpdate to repaint.
    /// </summary>
    private (int Discounts, int Hidden, bool HasAdvert) shownState;

    public ShopUIController() => updateProc = new(SlowUpdate, SlowUpdateInterval);

    EventController<OpenViewEvent, OpenViewEventParameters> IEventController<OpenViewEvent, OpenViewEventParameters>.Events => eventController;

    /// <summary>
    /// Built at first use, because the injected context is not there yet in the constructor. The
    /// one instance must be kept, since it carries the free item and the priority items between
    /// calls.
    /// </summary>
    private ShopCards Cards => field ??= context.InjectDependenciesTo(new ShopCards(World));
    private (int Discounts, int Hidden, bool HasAdvert) State
        => (shopManager.GetDiscountItemsCount(), GetNetworkDependentCategories().Count, adsManager.IsRewardReady());
    private CurrencyShortage Shortage => field ??= context.InjectDependenciesTo<CurrencyShortage>();
    private ShopTill Till => field ??= context.InjectDependenciesTo<ShopTill>();

    /// <summary>
    /// Subscribes here and not in the constructor, where loadSceneManager has not been injected
    /// yet.
    /// </summary>
    public void PostResolved() => loadSceneManager.AddListener<UnloadSceneEvent>(unloaded =>
    {
        // Unloading any other type of scene leaves the quest references and the free price alone.
        if (unloaded.SceneContainer.SceneType != SceneType.Mission) return;
        (questManager, sceneYesNoView) = (null, null);
        // An unused free price ends with the mission.
        SetFreePrice("");
    }, EventContextType.Global);

    public void SetQuestManager(IQuestManager questManager) => this.questManager = questManager;

    public void SetYesNoView(ISceneYesNoView yesNoView) => sceneYesNoView = yesNoView;

    public override void OnOpen()
    {
        adsManager.ToggleBanner(false);
        base.OnOpen();
        if (adsManager.IsInterstitialReady()) adsManager.ShowInterstitial(InterstitialAdsPlacements.OpenShop);
        timedAnalyticManager.SendEvent(AnalyticsEventType.ShopOpen);
        UpdateDiscount();
        // Raised last, so listeners find the category buttons already updated.
        eventController.RaiseEvent<OpenViewEvent>(new(shopView));
    }

    /// <summary>
    /// Forgets the waiting purchase, the selected item and the row order, so a late
    /// BuyItemAfterExchange does nothing. The current category is kept for the next opening.
    /// </summary>
    public override void OnClose()
    {
        adsManager.ToggleBanner(true);
        base.OnClose();
        if (weaponModsView.IsActive()) weaponModsView.Close();
        menuToolbarView.ViewVideoCoinsSubPanel(false);
        (waitingPurchase, currentItemName, shownCards) = (null, "", []);
    }

    /// <summary>
    /// Brings counts and cards up to date after another window had the focus, but asks the view not
    /// to preview the model again.
    /// </summary>
    public override void OnFocus() => Refresh(previewModel: false);

    public IReadOnlyList<ShopCategory> GetActiveCategories() => ShopShelves.Categories;

    /// <summary>
    /// Returns the categories to hide at present: none if the local services are reachable and
    /// offer adverts, else VideoCoinItems. Absent services fail the pattern and so count as
    /// offline.
    /// </summary>
    public IReadOnlyList<ShopCategory> GetNetworkDependentCategories()
        => World.Companion<LocalServices>() is { IsReachable: true, OffersAdverts: true } ? [] : NetworkDependentCategories;

    public ShopItemInfoView GetItemInfoView(string itemName) => Cards.Build(itemName);

    /// <summary>
    /// With the same category and false this is a repaint that keeps rows and selection; otherwise
    /// the list starts afresh and its first card is selected. Refresh relies on the former.
    /// </summary>
    public void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected)
    {
        bool isNew = scrollAndRefreshSelected || category != currentCategory;
        currentCategory = category;
        shopView.UpdateCategoryButtons(category);
        var cards = ListCards();
        if (!isNew)
        {
            // What was bought keeps its row as long as the list is open, even if it was an offer and is none any more.
            if (shownCards.Exists(IsCurrent) && !cards.Exists(IsCurrent)) cards.Add(Cards.Build(currentItemName));
            // Known cards keep their old rows and new ones go to the end. With A, B, C shown and
            // B, D, A listed now, the keys are 1, MaxValue and 0, giving A, B, D. OrderBy is
            // stable, so several new cards stay in the order of ListCards.
            cards = [.. cards.OrderBy(card => shownCards.FindIndex(shown => shown.Name == card.Name) is >= 0 and var row ? row : int.MaxValue)];
        }
        shopView.UpdateItemList(shownCards = cards, isNew);
        menuToolbarView.ViewVideoCoinsSubPanel(category == ShopCategory.VideoCoinItems);
        // An empty category yields "", which clears the item panel.
        if (isNew) OnItemSelect(cards.FirstOrDefault()?.Name ?? "");
    }

    public void OnItemSelect(string itemName)
    {
        currentItemName = itemName;
        shopView.UpdateItem(itemName == "" ? null : Cards.Build(itemName), previewModel: true);
    }

    /// <summary>
    /// Holds one item at a time, so a new name replaces the last and "" ends the offer.
    /// </summary>
    public void SetFreePrice(string itemName) => Cards.FreeItem = itemName;

    public void AddPriorityItem(string itemName) => Cards.PriorityItems.Add(itemName);

    public void RemovePriorityItem(string itemName) => Cards.PriorityItems.Remove(itemName);

    public void Buy(string itemName, BuyType type) => Buy(itemName, type, offerMoreCurrency: true);

    public void BuyItemAfterExchange(bool offerMoreCurrency)
    {
        if (waitingPurchase is not { } purchase) return;
        // Cleared before Buy, which may store the purchase again if the money is still short;
        // clearing afterwards would lose that.
        waitingPurchase = null;
        Buy(purchase.ItemName, purchase.Type, offerMoreCurrency);
    }

    public void OnEquipItemByName(string itemName)
    {
        if (itemName == "") return;
        Equip(Cards.Build(itemName));
        Refresh();
    }

    /// <summary>
    /// Maps a card's button to its operation. Purchases pass on the name and not the card, so Buy
    /// builds a new one and quotes the present price.
    /// </summary>
    public void Perform(ShopAction action, ShopItemInfoView card)
    {
        switch (action)
        {
            case ShopAction.Buy: Buy(card.Name, card.Pack != null ? BuyType.BuyPack : BuyType.BuyItem); break;
            case ShopAction.Rent: Buy(card.Name, BuyType.Rent); break;
            case ShopAction.BuyMax: Buy(card.Name, BuyType.BuyMaxItem); break;
            case ShopAction.BuyAmmo: Buy(card.Name, BuyType.BuyAmmo); break;
            case ShopAction.BuyMaxAmmo: Buy(card.Name, BuyType.BuyMaxAmmo); break;
            case ShopAction.Order: Buy(card.Name, BuyType.OrderDelivery); break;
            case ShopAction.BuyIap: OnBuyIapItem(card); break;
            case ShopAction.BuyInApp: BuyIapPanelButtonClick(card); break;
            case ShopAction.Equip: OnEquipItemByName(card.Name); break;
            case ShopAction.Unequip: OnUnequipItem(card); break;
            case ShopAction.UseAmmunition: UseAmmunitionBox(card); break;
            case ShopAction.Upgrade: weaponModsView.Open(card.Name); break;
            case ShopAction.MorePack:
                // The pack window's confirmation comes back through Perform, as a store purchase
                // or one in game currency depending on the card.
                shopPackView.OpenWithParameters(card, () => Perform(card.IsIap ? ShopAction.BuyIap : ShopAction.Buy, card));
                break;
            case ShopAction.GoToCraft: craftView.OpenCraftItem(card.Name); break;
            case ShopAction.GoToArena: OnGoToArenaButton(); break;
        }
    }

    public void UpdateDiscount()
    {
        // Recommend is listed even when it has no items, since SlowUpdate falls back to it; other
        // categories need at least one.
        var listed = GetActiveCategories().Where(category => category == ShopCategory.Recommend || ItemsOf(category).Count > 0).ToHashSet();
        // Keeps the open category's button when its last item has just been bought, or when it has
        // no place in ShopShelves, as with QuestPrepare.
        if (shownCards.Count > 0) listed.Add(currentCategory);
        // Must follow the line that adds the current category, or an open category that needs
        // adverts would stay listed without a connection.
        listed.ExceptWith(GetNetworkDependentCategories());
        shownState = State;
        shopView.UpdateCategories(listed, shopManager.GetDiscountCategories());
    }

    public void OnReadyButtonClicked()
    {
        if (questManager == null) return;
        // A refusal names the category that is still missing, and its title key is translated
        // before it goes into the message.
        if (questManager.CanStartQuest(out var missing))
        {
            canvasManager.OpenSceneView();
            questManager.StartPreparedQuest();
        }
        else messageView.OpenWithMessage(localizationManager.Translate(new(WeaponBlockQuestTitleKey),
            [localizationManager.Translate(ShopShelves.TitleOf(missing))]));
    }

    public void OnCancelButtonClicked()
    {
        canvasManager.OpenSceneView();
        questManager?.ResetPreparedQuest();
        // Resets the global quest manager even when there is no quest manager of a mission.
        globalQuestManager.ResetPreparedQuest(isReady: false);
    }

    protected override void OnFrame()
    {
        // Unscaled time keeps the checks running while game time is slowed or stopped.
        if (IsOpened) updateProc.ProceedOnFixedUpdate(Clock.UnscaledDelta);
    }

    /// <summary>Updates what may change while the player looks: the date becomes known, a rental runs out, the connection comes and goes.</summary>
    private void SlowUpdate()
    {
        // Leaves a category that has just been hidden; true makes the view scroll and select the
        // first recommended card.
        if (GetNetworkDependentCategories().Contains(currentCategory)) OnCategorySelect(ShopCategory.Recommend, true);
        // A rental with a visible bar is repainted at each slow update, so its remaining time
        // moves on and its end shows.
        bool isRented = currentItemName != "" && Cards.Build(currentItemName).RentInfo is { ShowBar: true };
        if (isRented || shownState != State) Refresh(previewModel: false);
    }

    private void Refresh(bool previewModel = true)
    {
        // Equipping by name can be asked for while the shop is closed, and then there is nothing
        // to repaint.
        if (!IsOpened) return;
        UpdateDiscount();
        OnCategorySelect(currentCategory, false);
        if (currentItemName != "") shopView.UpdateItem(Cards.Build(currentItemName), previewModel);
    }

    private bool IsCurrent(ShopItemInfoView card) => card.Name == currentItemName;

    private List<ShopItemInfo> ItemsOf(ShopCategory category) => category switch
    {
        ShopCategory.Discount => [.. shopManager.GetDiscountItems(true).Keys],
        ShopCategory.Recommend => shopManager.GetRecommendedItems(),
        _ => shopManager.GetCategoryItems(category),
    };

    /// <summary>
    /// Sorts the cards: needed items first, then bargains that he may buy, then the others, weapons by their tier, and what is still locked last. A lesson
    /// counts on the plain order.
    /// </summary>
    private List<ShopItemInfoView> ListCards()
    {
        // Items that are no weapons get -1 and come before all tiers. The sort is stable, so equal
        // tiers keep the order of the source list.
        var cards = ItemsOf(currentCategory).OrderBy(item => item is WeaponInfo weapon ? (int)weapon.WeaponTier : -1)
            .Select(item => Cards.Build(item.GetName()));
        // False sorts before true, so within a rank the cards that are ready or owned come first.
        // With equal rank, a locked weapon of tier 1 thus stands after an available one of tier 3,
        // though the tier order alone would put it first.
        return [.. gameConditionManager.IsTutorialActive() ? cards : cards.OrderByDescending(RankOf).ThenBy(card => !card.IsReady && !card.IsPurchased)];

        // A bargain that is still locked loses its discount rank, so it doesn't push ahead of what
        // can be bought.
        static ShopItemPriority RankOf(ShopItemInfoView card)
            => card is { ItemPriority: ShopItemPriority.Discount, IsReady: false, IsPurchased: false } ? ShopItemPriority.Minor : card.ItemPriority;
    }

    /// <summary>
    /// The order matters: quote, delivery point, payment, then goods. What is refused before the
    /// payment needs no refund, and the repaint at the end shows the new counts and prices.
    /// </summary>
    private void Buy(string itemName, BuyType type, bool offerMoreCurrency)
    {
        var card = Cards.Build(itemName);
        // No quote means that this kind of purchase is not on offer for the card, and nothing
        // happens.
        if (card.Quote(type) is not { } price) return;
        if (type == BuyType.OrderDelivery && Cards.Delivery!.IsDeliveryPointInWater(itemName))
        {
            Tell(card.Info is VehicleInfo { Prototype: VehiclePrototype.Ship } ? DeliveryNoWaterMessageKey : DeliveryWaterFailMessageKey);
            return;
        }
        if (!Till.SpentCurrency(price))
        {
            // Ends quietly on a retry, so a purchase that is still too dear does not ask for more
            // currency over and over.
            if (!offerMoreCurrency) return;
            if (price.Currency != CurrencyInfo.VideoCoins) waitingPurchase = (itemName, type);
            // The callback resumes the waiting purchase with false, which limits it to one further
            // attempt.
            Shortage.Cover(price, () => BuyItemAfterExchange(false), missing => Tell(missing.ShortageKey, missing.Text));
            return;
        }

        soundManager.PlayOneShotUI(BuySound);
        // Buying uses up the free price, while renting, ammunition and deliveries leave it. It is
        // cleared before Refresh so that the rebuilt cards no longer carry it.
        if (Cards.FreeItem == itemName && type is BuyType.BuyItem or BuyType.BuyMaxItem or BuyType.BuyPack) SetFreePrice("");
        Grant(card, type, price);
        Refresh();
    }

    /// <summary>
    /// Hands over what Buy has already charged for. A branch that can still fail has to return the
    /// amount in paid, as the delivery does.
    /// </summary>
    private void Grant(ShopItemInfoView card, BuyType type, Price paid)
    {
        switch (type)
        {
            case BuyType.BuyPack:
                rewardView.Open(Till.GrantPack(card.Pack!));
                break;
            case BuyType.OrderDelivery:
                // The order can fail even after the earlier check of the delivery point, so the
                // exact price paid goes back.
                if (!Cards.Delivery!.OrderVehicle(card.Name))
                {
                    Till.GiveBack(paid);
                    Tell(DeliveryWaterFailMessageKey);
                }
                else if (!gameConditionManager.PreparingForQuest()) canvasManager.OpenSceneView();
                break;
            case BuyType.BuyAmmo or BuyType.BuyMaxAmmo:
                Till.GrantAmmo(card, card.AmountOf(type));
                break;
            default:
                if (type == BuyType.Rent) Till.Lend(card);
                else Till.GrantItem(card, card.AmountOf(type));
                // Puts a new item to use at once, unless the card says that this happens by itself
                // or it is already equipped.
                if (card is { IsAutoEquipped: false, IsEquipped: false }) Equip(card);
                break;
        }
    }

    private void OnBuyIapItem(ShopItemInfoView card)
    {
        // An item without a pack goes through the offer window, while a pack is bought directly.
        if (card.Pack == null) iapOfferView.Open(card.Info.IapName);
        else iapManager.Buy(card.Info.IapName, result =>
        {
            // The store may answer after the shop was closed, and then no reward window is opened.
            if (!result.Success || !IsOpened) return;
            List<RewardItem> items = [];
            storageManager.GetUIRewardItems(card.Pack.Rewards, items);
            rewardView.Open(items);
        });
    }

    /// <summary>Buys the store's product that covers the missing currency, and then the item.</summary>
    private void BuyIapPanelButtonClick(ShopItemInfoView card) => iapManager.Buy(card.TopUp!.Id, result =>
    {
        // Runs the normal purchase with the new balance. If that is still too small, false ends it
        // without another offer.
        if (result.Success) Buy(card.Name, card.Pack != null ? BuyType.BuyPack : BuyType.BuyItem, offerMoreCurrency: false);
    });

    /// <summary>
    /// The first matching case wins, so a refusal leaves the equipment as it was. It does not
    /// repaint; both callers do so afterwards.
    /// </summary>
    private void Equip(ShopItemInfoView card)
    {
        bool isInQuest = gameConditionManager.IsQuestActive() || gameConditionManager.PreparingForQuest();
        if (isInQuest && card.Info is WeaponInfo && gameConditionManager.WeaponChangeLocked()) Tell("WeaponEquipQuestKey", card.Caption);
        else if (isInQuest && !card.AllowedInQuests) Tell("ArchetypeUnequippedQuestKey", card.Caption);
        // Nor does it fit into a cell.
        else if (card.Info is ArchetypePackShopInfo && !gameConditionManager.IsPlayerAlive()) Tell("ArchetypeUnequippedLocationKey", card.Caption);
        else if (card.Info is VehicleColorsInfo) vehiclePaints.Chosen = card.Name;
        else slotsManager.EquipItem(card.Name);
    }

    private void OnUnequipItem(ShopItemInfoView card)
    {
        // A weapon that the quest prescribes can't be taken off. Without a quest manager the
        // comparison is false and the item is removed.
        if (questManager?.IsQuestWeapon(card.Name) == true) return;
        // An empty choice gives vehicles their own paint again.
        if (card.Info is VehicleColorsInfo) vehiclePaints.Chosen = "";
        else slotsManager.UnequipItem(card.Name);
        Refresh();
    }

    private void UseAmmunitionBox(ShopItemInfoView card)
    {
        // Needs an owned weapon with ammunition, and repaints only if the storage reports that the
        // box was used.
        if (card is { IsPurchased: true, Ammo: { } ammo } && storageManager.ChangeAmmoWithAmmunitionBox(ammo.Name, ammo.Max)) Refresh();
    }

    private void OnGoToArenaButton()
    {
        shopView.Close();
        gameModeManager.RunGameMode(GameModeType.ArenaBoss1);
        canvasManager.OpenSceneView();
    }

    /// <summary>Shows a message, in the mission's dialog if the weapon selector asks during play, where the menus' one can't be seen.</summary>
    private void Tell(string messageKey, params object?[] values)
        => (IsOpened ? yesNoView : sceneYesNoView ?? yesNoView).OpenWithSpecificConfig(ConfigCreator.CreateConfig("OK", null, true, messageKey, values));
}
