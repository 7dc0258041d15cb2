/*
 * Turns resources into items and tells the player when he has enough for a recipe. Craft checks
 * the stock, takes the reduced cost, gives the result and may end with an advert. Beside this,
 * OnFrame drives a slow timer that announces one craftable recipe at a time. Both paths share the
 * announced recipe, so crafting can withdraw a notice that no longer holds.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Craft;

public sealed class CraftManager : Component, ICraftManager
{
    /// <summary>Saved flag that the player has crafted something; the lesson on looting asks for it.</summary>
    public const string CraftQuestCompletedKey = "CraftQuestCompletedKey";

    /// <summary>Seconds, also in a pause.</summary>
    private const float CraftNotificationDelay = 100, MinimumAdsInterval = 120, MaximumAdsInterval = 240;

    /// <summary>Title of the notice on what he can make, and the text of its button.</summary>
    private const string TitleKey = "CanCraft";

    private const string CraftSoundId = "Craft/HammerSound";

    /// <summary>
    /// Recipes already announced in this round. They are passed over until no other craftable one
    /// is left, and then the round starts anew.
    /// </summary>
    private readonly HashSet<CraftRecipeInfo> showedRecipes = [];
    private readonly SlowUpdateProc slowUpdateProc;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICraftView craftView = null!;
    [Inject] private IMenuRewardView menuRewardView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IGameNotificationsManager notificationsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IAdsManager adsManager = null!;

    /// <summary>
    /// The recipe of the notice now showing. It is set and cleared together with notificationId;
    /// only Withdraw clears them.
    /// </summary>
    private CraftRecipeInfo? announced;
    private int notificationId = GameNotification.NoId;
    /// <summary>
    /// Minus infinity makes the time since the last advert endless, so the interval never holds
    /// back the first one.
    /// </summary>
    private double lastTimeShowAds = double.NegativeInfinity;

    /// <summary>
    /// Set here because a field initializer cannot refer to an instance method.
    /// </summary>
    public CraftManager() => slowUpdateProc = new(UpdateCraftNotification, CraftNotificationDelay);

    /// <summary>
    /// Fetched on first use, as the database is injected only after construction, and kept from
    /// then on.
    /// </summary>
    public IReadOnlyList<CraftRecipeInfo> Recipes => field ??= databaseManager.GetAllInfoByType<CraftRecipeInfo>();

    private RandomSource Random => World.RandomFor(nameof(CraftManager));

    public CraftRecipeInfo? GetCraftRecipeByItem(string itemName) => Recipes.FirstOrDefault(recipe => recipe.CraftResultInfoName.Name == itemName);

    /// <summary>
    /// Rounds down, but a part that costs anything still costs at least 1. With a saving of 0.25,
    /// 10 becomes 7 and 1 stays 1; a count of 0 stays 0. Decimal keeps fractions exact: a saving of
    /// 0.1 on 10 gives 9, where the float widened to double would give 8. A negative stat is taken
    /// as 0, so it can't raise the price.
    /// </summary>
    public int GetReducedCost(int count)
    {
        decimal saved = (decimal)Math.Max(0, statsManager.GetStatValue(StatTypes.DecreaseCraftResourcesPrice));
        return Math.Max(Math.Min(count, 1), (int)((1 - saved) * count));
    }

    /// <summary>
    /// Recipes that may be repeated are never counted as crafted, even if the player owns the
    /// result.
    /// </summary>
    public bool IsAlreadyCrafted(CraftRecipeInfo recipe) => recipe.CraftOneTime && storageManager.IsItemBought(recipe.CraftResultInfoName.Name);

    /// <summary>
    /// Compares the stock with the same reduced cost that Craft takes away, so the two must change
    /// together. A recipe without parts passes.
    /// </summary>
    public bool CanCraft(CraftRecipeInfo recipe)
        => !IsAlreadyCrafted(recipe)
            && recipe.RecipeResource.All(part => storageManager.GetItemCount(part.RewardName.Name) >= GetReducedCost(part.Count));

    public bool Craft(CraftRecipeInfo recipe)
    {
        analyticsManager.SendEvent(AnalyticsEventType.PressCraftButton);
        // The press and the flag are recorded before the check, so they also count when the
        // resources do not suffice and false is returned.
        preferenceManager.SaveValue(CraftQuestCompletedKey, true);
        if (!CanCraft(recipe)) return false;

        foreach (var part in recipe.RecipeResource) storageManager.ChangeItemCount(part.RewardName.Name, -GetReducedCost(part.Count), false);
        analyticsManager.SendEvent(AnalyticsEventType.CraftItem, recipe.CraftResultInfoName.Name);
        analyticsManager.SendEvent(AnalyticsEventType.FirstPressCraftButton, recipe.CraftResultInfoName.Name);
        soundManager.PlayOneShotUI(CraftSoundId);

        // A robot's gun is not for the hero's hands; the forms pick it up by themselves.
        menuRewardView.Open(storageManager.GiveRewards([new(recipe.CraftResultInfoName, recipe.ResultItemCount)], AutoEquip.Nothing));
        // The resources just spent may have been those of the announced recipe, or it was a
        // one-time recipe and is now done.
        if (announced != null && !CanCraft(announced)) Withdraw();
        slowUpdateProc.Reset();
        ViewAds();
        return true;
    }

    /// <summary>
    /// Adds the bonus of the resource's loot stat, rounded down but worth at least one piece: 10
    /// with a bonus of 0.5 gives 15, and 5 with 0.1 gives 6 rather than 5. An unknown resource, or
    /// a bonus of 0 or less, leaves the amount unchanged.
    /// </summary>
    public int GetResourceByStat(int amount, string resourceType)
    {
        string stat = databaseManager.FindInfo<CraftResourceInfo>(resourceType)?.LootStat.Name ?? "";
        float bonus = stat == "" ? 0 : statsManager.GetStatValue(stat);
        return bonus <= 0 ? amount : Math.Max(amount + 1, (int)((1 + (decimal)bonus) * amount));
    }

    public bool ViewAds()
    {
        // The interval is drawn anew at each call: within 120 s of the last advert none is shown,
        // from 240 s on nothing holds it back, and between them the chance grows, to about half at
        // 180 s.
        if (!adsManager.IsInterstitialReady() || Clock.RealNow - lastTimeShowAds < Random.Range(MinimumAdsInterval, MaximumAdsInterval)) return false;
        lastTimeShowAds = Clock.RealNow;
        adsManager.ShowInterstitial("");
        return true;
    }

    protected override void OnFrame() => slowUpdateProc.ProceedOnFixedUpdate(Clock.UnscaledDelta);

    /// <summary>Announces craftable recipes in turn; one that was not taken up is announced again.</summary>
    private void UpdateCraftNotification()
    {
        // A recipe still on show keeps its turn while it can be crafted. Otherwise one is drawn
        // from the craftable ones not yet shown. This must be read before Withdraw, which clears
        // the announced recipe.
        var recipe = announced != null && CanCraft(announced) ? announced : Recipes.Where(CanCraft).Except(showedRecipes).ToList().Random(Random);
        Withdraw();
        if (recipe == null)
        {
            // Nothing new is left, so the round is forgotten and the next call may choose from all
            // craftable recipes again.
            showedRecipes.Clear();
            return;
        }
        showedRecipes.Add(announced = recipe);
        // The result of a recipe must have a title and be either a shop item or a currency; the
        // casts fail for anything else.
        var result = (ITitled)databaseManager.GetInfo(recipe.CraftResultInfoName);
        var notice = new GameNotification(notificationsManager.GetNotificationBackgroundIcon(BackgroundType.Default),
            result is ShopItemInfo item ? item.Icon : ((CurrencyInfo)result).RewardIcon, new(TitleKey),
            new("You have resources to craft", [new LocalizationManager.String(result.TitleKey)]), contextType: EventContextType.Global)
        {
            Priority = GameNotificationPriority.Standard,
        };
        (notice.ViewParams.Button.ButtonClickAction, notice.ViewParams.Button.ButtonTextKey) = (() => OnNotificationClick(recipe), TitleKey);
        notificationId = notificationsManager.RegisterGameNotification(notice);
    }

    private void OnNotificationClick(CraftRecipeInfo recipe)
    {
        // Withdrawn first, which also frees the next call to announce another recipe. The menu is
        // then opened before the craft view is sent to the item.
        Withdraw();
        canvasManager.OpenGlobalView(GlobalView.Menu);
        craftView.OpenCraftItem(recipe.CraftResultInfoName.Name);
    }

    private void Withdraw()
    {
        // Without a notice there is nothing to remove, so callers need not check.
        if (notificationId != GameNotification.NoId) notificationsManager.RemoveGameNotification(notificationId);
        (announced, notificationId) = (null, GameNotification.NoId);
    }
}
