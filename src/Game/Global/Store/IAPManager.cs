/*
 * Lists the products, starts purchases at the purchasing service and gives out their rewards.
 * PostResolved loads the saved state, lists products without prices and starts the service; once
 * that reports back, the list is rebuilt with prices and buying becomes possible. A purchase
 * returns through ProcessPurchase, is granted by way of the main thread executor and ends in
 * Finish, which raises the event and answers the caller. Timed offers depend on saved end times,
 * which are checked against the clock whenever an entry is built.
 */
using System.Diagnostics.CodeAnalysis;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Threads;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Store;

/// <summary>
/// Decides which products are on offer and grants purchases. A purchase is granted and saved together with its transaction id before it
/// is confirmed, so whenever the program ends the player gets it exactly once.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager), typeof(IAnalyticsManager))]
public sealed class IAPManager : Component, IIAPManager, IStoreListener, IPostResolved
{
    private const string PurchasedKey = "PurchasedIAPs", ExpireTimeKey = "TimedIAPsExpireTime",
        LateExpireTimeKey = "TimedIAPsLateExpireTime", GrantedKey = "GrantedTransactions";
    private const string IapIdAnalyticsName = "iapId";

    private readonly EventController<IAPEvent, IAPResultEventParameters> eventController = new();
    /// <summary>
    /// Callbacks of purchases under way, by product id. There is at most one for each product, and
    /// the waiting view closes when the last is gone.
    /// </summary>
    private readonly Dictionary<string, Action<IAPResultEventParameters>> waiting = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IMainThreadExecutor mainThreadExecutor = null!;
    [Inject] private IPurchasingService service = null!;
    [Inject] private IShopBlackScreenView waitingView = null!;
    private IReadOnlyList<SingleIAP> database = [];
    private List<IAPInfo> allIAPs = [];
    /// <summary>
    /// The first list holds only products that belong to a group, so others can be bought
    /// repeatedly; the second holds transaction ids.
    /// </summary>
    private List<string> purchasedInApps = [], grantedTransactions = [];
    private Dictionary<string, DateTime> timedIAPsExpireTime = [];

    /// <summary>Ends that were too far away for the clock, which was wrong either then or when they were set.</summary>
    private Dictionary<string, DateTime> lateExpireTime = [];

    private bool isStarted;

    EventController<IAPEvent, IAPResultEventParameters> IEventController<IAPEvent, IAPResultEventParameters>.Events => eventController;

    public bool HasProducts => service.IsPresent;

    public void PostResolved()
    {
        // Without a service the lists stay empty, so the queries find nothing and Buy refuses.
        if (!service.IsPresent) return;
        database = databaseManager.GetAllInfoByType<SingleIAP>();
        purchasedInApps = preferenceManager.LoadValue(PurchasedKey, purchasedInApps);
        grantedTransactions = preferenceManager.LoadValue(GrantedKey, grantedTransactions);
        timedIAPsExpireTime = preferenceManager.LoadValue(ExpireTimeKey, timedIAPsExpireTime);
        lateExpireTime = preferenceManager.LoadValue(LateExpireTimeKey, lateExpireTime);
        allIAPs = [.. database.Select(product => NewEntry(product, price: null))];
        if (adsManager.IsPayUser())
        {
            analyticsManager.SendEvent(AnalyticsEventType.PayingUser);
            analyticsManager.SetUserProperty(AdsManager.PayingUserKey, bool.TrueString);
        }
        service.Initialize(database, this);
    }

    public bool IsInitialized() => isStarted;

    /// <summary>
    /// Before the service has started, a tab lists all its products without prices; afterwards only
    /// those available now.
    /// </summary>
    public IReadOnlyList<IAPInfo> GetInAppsOfType(IAPViewTab tab)
        => allIAPs.FindAll(entry => entry.Product.ViewTab == tab && (!isStarted || IsAvailable(entry)));

    public bool GetIapByID(string id, [NotNullWhen(true)] out IAPInfo? info)
    {
        // Finds nothing before the service has started, which also makes Buy refuse until then.
        info = isStarted ? allIAPs.Find(entry => entry.Id == id) : null;
        return info != null;
    }

    public IAPInfo? GetLimitedOfferIAP()
    {
        // A running offer comes first, so the next one does not start until none is running.
        if (allIAPs.Find(entry => IsTimerRunning(entry) && PassesOneTimeCheck(entry)) is { } running) return running;
        var next = allIAPs.Find(entry => entry is { ExpireTime: null, Product: { ViewTab: IAPViewTab.Packages, AvailableHours: > 0 } } && PassesOneTimeCheck(entry));
        if (next == null) return null;
        // Asking for the offer is what starts its time. The end is saved, and an entry that has
        // one is not picked as the next offer again.
        next.ExpireTime = timedIAPsExpireTime[next.Id] = timeManager.GetCurrentDateTime() + next.Product.AvailableTime;
        preferenceManager.SaveValue(ExpireTimeKey, timedIAPsExpireTime);
        return next;
    }

    public bool GetIapByItemCost(string currency, int cost, [NotNullWhen(true)] out IAPInfo? info, out int amount)
    {
        // With 30 owned and a cost of 100, 70 are missing. The first single reward of at least 70
        // in list order wins, which need not be the smallest; without one the results are null and
        // 0.
        int missing = cost - storageManager.GetItemCount(currency);
        (info, amount) = (from entry in allIAPs
                          where IsAvailable(entry)
                          from reward in entry.Product.RewardList
                          where reward.RewardName.Name == currency && reward.Count >= missing
                          select (entry, reward.Count)).FirstOrDefault();
        return info != null;
    }

    public void Buy(string id, Action<IAPResultEventParameters> callback)
    {
        // TryAdd comes last, so a callback is kept only for a purchase that goes ahead. An unknown
        // or already bought product, or one still being bought, is answered at once with no
        // rewards.
        if (!GetIapByID(id, out _) || purchasedInApps.Contains(id) || !waiting.TryAdd(id, callback))
        {
            callback(new(id, null));
            return;
        }
        // The service shows its own checkout above it, and may take a while to answer.
        waitingView.Open();
        service.InitiatePurchase(id);
    }

    void IStoreListener.OnInitialized()
    {
        isStarted = true;
        // Replaces the entries made without prices. Products for which the service gives no price
        // drop out.
        allIAPs = [.. database.OrderBy(product => product.ViewTab).Select(product => NewEntry(product, service.GetPrice(product.Id)))
            .Where(entry => entry.Price != null)];
        eventController.RaiseEvent<IAPInitEvent>(default);
    }

    /// <summary>
    /// Goes through the executor because granting changes the storage and calls listeners.
    /// </summary>
    void IStoreListener.ProcessPurchase(Purchase purchase) => mainThreadExecutor.RunGlobal(() => Grant(purchase));

    void IStoreListener.OnPurchaseFailed(string productId) => Finish(new(productId, null));

    private void Grant(Purchase purchase)
    {
        // A product that this version does not know stays unconfirmed, for one that does.
        if (database.FirstOrDefault(known => known.Id == purchase.ProductId) is not { } product) return;
        // A purchase that was granted but not confirmed can be delivered again. It then only needs
        // confirming, without a second set of rewards.
        if (grantedTransactions.Contains(purchase.TransactionId))
        {
            service.ConfirmPendingPurchase(purchase);
            return;
        }
        foreach (var reward in product.RewardList) storageManager.GiveReward(reward);
        if (product.GroupType != IAPGroupType.None) Remember(PurchasedKey, purchasedInApps, product.Id);
        Remember(GrantedKey, grantedTransactions, purchase.TransactionId);
        preferenceManager.SaveValue(AdsManager.PayingUserKey, true);
        adsManager.MakeAdsFree();
        // If saving fails the purchase stays pending, but the player has his rewards and the
        // caller is still told of success below.
        if (preferenceManager.FinishSaving()) service.ConfirmPendingPurchase(purchase);
        timedAnalyticManager.SendEvent(AnalyticsEventType.InAppBuy, product.AnalyticId, new KeyValuePair<string, object>(IapIdAnalyticsName, product.Id));
        Finish(new(product.Id, product.RewardList));
    }

    private void Finish(IAPResultEventParameters result)
    {
        eventController.RaiseEvent<IAPResultEvent>(result);
        // A purchase left over from an earlier run has no callback; for that one the event is all
        // there is.
        if (!waiting.Remove(result.ProductId, out var callback)) return;
        if (waiting.Count == 0) waitingView.Close();
        // The callback has been removed and the view closed by now, so it may buy the same product
        // again.
        callback(result);
    }

    private void Remember(string key, List<string> list, string id)
    {
        list.Add(id);
        preferenceManager.SaveValue(key, list);
    }

    private IAPInfo NewEntry(SingleIAP product, string? price)
    {
        // Without a saved end, end is the earliest possible DateTime, and so is late without an
        // entry; neither correction below applies then.
        bool isTimed = timedIAPsExpireTime.TryGetValue(product.Id, out var end);
        // Take an offer of 24 hours. If on day 1 at 10:00 the saved end is day 5 at 10:00, the end
        // becomes day 2 at 10:00 and the old one is put aside. If the clock then reads day 4 at
        // 12:00, the old end is only 22 hours away and is used again.
        var (now, late) = (timeManager.GetCurrentDateTime(), lateExpireTime.GetValueOrDefault(product.Id));
        // No offer runs longer than its time, whatever the clock said when it began; and none ends early because the clock was behind for a while.
        if (end > now + product.AvailableTime)
        {
            lateExpireTime[product.Id] = end;
            SetEnd(now + product.AvailableTime);
        }
        else if (late > now && late <= now + product.AvailableTime) SetEnd(late);
        return new(product) { Price = price, ExpireTime = isTimed ? end : null };

        void SetEnd(DateTime time)
        {
            // Also changes the local end, from which the returned entry takes its time.
            timedIAPsExpireTime[product.Id] = end = time;
            preferenceManager.SaveValue(ExpireTimeKey, timedIAPsExpireTime);
            preferenceManager.SaveValue(LateExpireTimeKey, lateExpireTime);
        }
    }

    /// <summary>
    /// AvailableHours of 0 marks a one-time offer without a time limit; any other needs a running
    /// timer, as a level reward does in every case. A new group must be added here, or it throws.
    /// </summary>
    private bool IsAvailable(IAPInfo entry) => entry.Product.GroupType switch
    {
        IAPGroupType.None => true,
        IAPGroupType.OneTimeOffer => PassesOneTimeCheck(entry) && (entry.Product.AvailableHours == 0 || IsTimerRunning(entry)),
        IAPGroupType.FirstTimePurchase => !purchasedInApps.Contains(entry.Id),
        IAPGroupType.LevelReward => !purchasedInApps.Contains(entry.Id) && IsTimerRunning(entry),
        var other => throw new ArgumentOutOfRangeException(nameof(entry), other, null),
    };

    /// <summary>
    /// A null end compares as false, so an offer that has not begun does not count as running.
    /// </summary>
    private bool IsTimerRunning(IAPInfo entry) => entry.ExpireTime > timeManager.GetCurrentDateTime();

    /// <summary>
    /// A product can require that another was bought first. That one must belong to a group, since
    /// Grant remembers no others.
    /// </summary>
    private bool PassesOneTimeCheck(IAPInfo entry)
        => !purchasedInApps.Contains(entry.Id) && (entry.Product.RequiredIAP.IsNone || purchasedInApps.Contains(entry.Product.RequiredIAP.Name));
}
