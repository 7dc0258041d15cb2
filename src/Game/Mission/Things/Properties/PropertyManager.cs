/*
 * Runs the properties of the current location: ownership, purchase, periodic income, teleport and
 * map marks. Loading a location calls UpdatePropertyForManage, which gives each property a fresh
 * runtime id; the public methods take these ids. Ownership and income share one saved dictionary
 * from property name to time, where an entry means owned and its time is the start of the current
 * income period. OnFrame compares these times with the clock to choose the map icons and to light
 * the flag that a slower timer passes to the menus.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Map.Screen;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Things.Properties;

/// <summary>Sells the properties of a location, pays their incomes and marks them on the map. Its dates are in UTC.</summary>
public sealed class PropertyManager : Component, IPropertyManager, IPostResolved
{
    private const string BoughtKey = "BoughtProperties", RushKey = "LastTimeOfRushPropertyTimer";
    private const float FlagSeconds = 1;

    private static readonly TimeSpan PeriodOfAdsShowHolding = TimeSpan.FromDays(1);

    /// <summary>All properties by runtime id, which is also that of the mark on the map.</summary>
    private readonly Dictionary<int, (Property Place, PropertyRecord Info)> propertiesById = [];

    /// <summary>
    /// Refilled in place and handed out through PropertyEntrancesCoords, so whoever keeps that list
    /// sees later changes.
    /// </summary>
    private readonly List<Vector3> allAvailableEntrances = [];
    private readonly SlowUpdateProc propertyTabSlowUpdate;

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IMapUIController mapUiController = null!;
    [Inject] private IMainUIController mainUIController = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private PropertyHelper? helper;
    private bool propertyIconHighlighted;

    public PropertyManager() => propertyTabSlowUpdate = new(ShowPropertyRevenueAvailable, FlagSeconds);

    public IReadOnlyList<Vector3> PropertyEntrancesCoords => allAvailableEntrances;

    /// <summary>Time at which each owned property was bought, or last paid.</summary>
    private Dictionary<string, DateTime> BoughtProperties => field ??= preferenceManager.LoadValue(BoughtKey, new Dictionary<string, DateTime>());

    private DateTime Now => World.Calendar.GetUtcNow().UtcDateTime;

    public void PostResolved() => loadSceneManager.OnLocation(location => UpdatePropertyForManage(location.Find<PropertyHelper>()));

    /// <summary>
    /// Without a helper in the active scene the current one is kept, and the update then ends at
    /// once.
    /// </summary>
    public void ForceUpdatePropertyForManage() => UpdatePropertyForManage(World.Scenes.Active.Find<PropertyHelper>() ?? helper);

    public PropertyMapInfo? GetPropertyInfoForMap(int id)
    {
        if (Find(id) is not { } info) return null;
        // For a property not yet bought, since is the default date and means nothing without
        // isBought.
        bool isBought = BoughtProperties.TryGetValue(info.GetName(), out var since);
        return new(localizationManager.Translate(info.TitleKey), info.PreviewSprite, localizationManager.Translate(info.DescriptionKey), info.Income,
            info.Period, isBought, info.Price, since);
    }

    public int GetPropertyPrice(int id) => Find(id)?.Price ?? throw new ArgumentException("Unknown property id", nameof(id));

    /// <summary>
    /// An unknown id or too little money gives false and changes nothing, while buying an owned one
    /// throws. Price and ownership are both changed before the one save, and the entrances are
    /// recalculated last because they depend on the new ownership. The first income is due a full
    /// period after the purchase.
    /// </summary>
    public bool BuyProperty(int id)
    {
        if (Find(id) is not { } info) return false;
        if (IsOwned(info)) throw new InvalidOperationException("This property is owned already");
        if (storageManager.Money < info.Price) return false;
        storageManager.ChangeItemCount(CurrencyInfo.Money, -info.Price, forceSave: false);
        StartTimer(info, Now);
        preferenceManager.EmergencySave();
        RecalculateEntrancesCoordinates();
        return true;
    }

    public void GetIncome(int id)
    {
        if (Find(id) is { } info && Collect(info) > 0) preferenceManager.EmergencySave();
    }

    public int GetAllIncomes()
    {
        // Collect pays and restarts the timer while the sum is formed, so the properties must be
        // run through just once.
        int total = propertiesById.Values.Sum(property => Collect(property.Info));
        preferenceManager.EmergencySave();
        return total;
    }

    /// <summary>
    /// Needs the server's time: without it the answer is false, however long ago the last rush was.
    /// </summary>
    public bool AbleToWatchAds()
        => timeManager.GetServerTime(out var now) && preferenceManager.TimeSince(RushKey, now) >= PeriodOfAdsShowHolding;

    /// <summary>
    /// Moves the start of each owned property's period back by its whole length, so that it is due
    /// at once: with 6 hours at 12:00 the start becomes 06:00. It doesn't ask AbleToWatchAds
    /// itself; that is up to the caller.
    /// </summary>
    public void RushPropertyIncomeTimer()
    {
        foreach (var (_, info) in propertiesById.Values)
            if (IsOwned(info)) StartTimer(info, Now - TimeSpan.FromHours(info.Period));
        preferenceManager.SaveValue(RushKey, timeManager.GetServerTime(out var now) ? now : Now);
    }

    public bool TeleportPlayerToProperty(int id)
        => propertiesById.TryGetValue(id, out var property) && IsOwned(property.Info)
            && playerManager.TeleportPlayer(property.Place.Entrance, property.Place.EntranceRotation, isForceTeleport: false, delay: 0);

    /// <summary>The runtime id of a property of this location.</summary>
    internal int IdOf(string key) => propertiesById.Single(property => property.Value.Info.GetName() == key).Key;

    internal void UpdatePropertyForManage(PropertyHelper? location)
    {
        // The same location again must keep its runtime ids, as the map marks and callers hold
        // them.
        if (location == helper) return;
        helper = location;
        propertiesById.Clear();
        foreach (var place in location?.PropertyList ?? [])
        {
            var info = databaseManager.GetInfo(place.Id);
            propertiesById.Add(generatorID.GetUniqueID(), (place, info));
            // Without the ownership test, each visit would restart the income period of a property
            // owned from the start.
            if (info.IsOwnedFromStart && !IsOwned(info)) StartTimer(info, Now);
        }
        RecalculateEntrancesCoordinates();
        mapUiController.SetPropertyManager(this);
    }

    protected override void OnFrame()
    {
        propertyIconHighlighted = false;
        foreach (var (id, (place, info)) in propertiesById)
        {
            bool isReady = AbleToCollectMoneyFromProperty(info);
            // Reset above and gathered over all properties, so one that is ready is enough to
            // light the flag.
            propertyIconHighlighted |= isReady;
            var icon = isReady ? MapIconType.PropertyWithRevenue : IsOwned(info) ? MapIconType.MyProperty : MapIconType.NotBoughtProperty;
            mapManager.SetMapIcon(id, icon, place.Position, Quaternion.Identity, titleKey: info.TitleKey);
        }
        // Counts unscaled time, so that the menus get the flag about once a second even when game
        // time runs slower.
        if (helper != null) propertyTabSlowUpdate.ProceedOnFixedUpdate(Clock.UnscaledDelta);
    }

    /// <summary>
    /// An unknown id yields a default pair whose Info is null, so this gives null and doesn't
    /// throw.
    /// </summary>
    private PropertyRecord? Find(int id) => propertiesById.GetValueOrDefault(id).Info;

    private bool IsOwned(PropertyRecord info) => BoughtProperties.ContainsKey(info.GetName());

    private bool AbleToCollectMoneyFromProperty(PropertyRecord info)
        => IsOwned(info) && preferenceManager.TimeSince(BoughtKey, BoughtProperties, info.GetName(), Now) >= TimeSpan.FromHours(info.Period);

    /// <summary>Collects the income of a property. Incomes do not pile up: however long one has waited, it is paid once.</summary>
    private int Collect(PropertyRecord info)
    {
        if (!AbleToCollectMoneyFromProperty(info)) return 0;
        storageManager.ChangeItemCount(CurrencyInfo.Money, info.Income, forceSave: false);
        // The new period begins now, not when the old one ended: with a period of 4 hours, one who
        // comes after 10 gets a single income and waits another 4.
        StartTimer(info, Now);
        return info.Income;
    }

    /// <summary>
    /// Writing the time also makes the property owned, so call it only for one that is owned or is
    /// just being acquired.
    /// </summary>
    private void StartTimer(PropertyRecord info, DateTime since)
    {
        BoughtProperties[info.GetName()] = since;
        preferenceManager.SaveValue(BoughtKey, BoughtProperties);
    }

    private void RecalculateEntrancesCoordinates()
    {
        allAvailableEntrances.Clear();
        // While he has bought nothing, a mission begins where its location says.
        var owned = propertiesById.Values.Where(property => IsOwned(property.Info)).ToList();
        // With only a property owned from the start the list stays empty. Once another is bought,
        // it holds the entrances of both.
        if (owned.Exists(property => !property.Info.IsOwnedFromStart))
            allAvailableEntrances.AddRange(owned.Select(property => property.Place.Entrance));
    }

    private void ShowPropertyRevenueAvailable()
    {
        mapUiController.ChangePropertyTabColor(propertyIconHighlighted);
        mainUIController.SetPropertyIconState(propertyIconHighlighted);
    }
}
