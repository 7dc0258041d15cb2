/*
 * Runs the hunt for collection pieces in a location. When the scene has loaded, LayOut places the
 * pieces that preferences do not list as found. Each pickup event then leads to Collect, which
 * saves the progress, and on to Advance, which either shows a notice of the count or marks the
 * collection complete and pays for it, along with any set that it completes. Progress lives in
 * preferences under keys built from content names, so those names and the key constants must stay
 * stable for saved games to keep their finds.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Pickups;

namespace Halyard.Game.Mission.Activity.Collections;

/// <summary>Places the pieces that are still to be found, counts those that are, and pays for complete collections and sets.</summary>
[Singleton]
public sealed class CollectionManager : Component, ICollectionManager, IPostResolved
{
    /// <summary>
    /// PieceKey stands at the front of a key, while the two completion constants are appended to
    /// the name of the collection or set.
    /// </summary>
    private const string PieceKey = "CollectionContainers", CollectionCompletePrefix = "CollectionComplete",
        CollectionSetCompletePrefix = "CollectionSetComplete", ExperienceKey = "ExperienceGained";

    private const float IconSize = 65;

    /// <summary>Seconds for which a find is presented.</summary>
    private const double FindSeconds = 8;

    /// <summary>
    /// Collections whose finds also count towards an achievement. A name that is not listed here is
    /// collected without any statistic.
    /// </summary>
    private static readonly Dictionary<string, GameStatisticsType> AchievementTypes = new()
    {
        ["Collection/PoliceDropCollection"] = GameStatisticsType.DropCopCollection,
        ["Collection/PoliceStarDropCollection"] = GameStatisticsType.DropCopStarCollection,
        ["Collection/Biceps"] = GameStatisticsType.BicepsCollection,
        ["Collection/Rope"] = GameStatisticsType.RopeCollection,
        ["Collection/Hook"] = GameStatisticsType.HookCollection,
    };

    /// <summary>
    /// The pieces of this location, found ones included, in the order of their spawners. Filled
    /// once by LayOut.
    /// </summary>
    private readonly List<CollectionContainer> collectionContainers = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private IAchievementUIController achievements = null!;

    private int findNotice = GameNotification.NoId;
    private double findNoticeEnds;

    /// <summary>Number of pieces found, over all collections of this location.</summary>
    public int FoundPieces => collectionContainers.Count(piece => piece.IsCollected);

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
        {
            // The check for an empty list keeps a further load event from laying the pieces out
            // twice, which would double the totals and number the copies under new keys.
            if (collectionContainers.Count == 0 && loaded.Scene?.Find<PickupSpawnerHelper>() is { } pickups) LayOut(pickups, loaded.SceneContainer.GetName());
        }, EventContextType.Scene);
        pickupManager.AddListener<PickupCollectedEvent>(pickup =>
        {
            // Other pickups raise this event too and are passed over.
            if (pickup.Info is CollectionPickup piece) Collect(pickup.Id, databaseManager.GetInfo(piece.CollectionName));
        }, EventContextType.Scene);
    }

    public int GetCollectionsTypeCount() => databaseManager.GetAllInfoByType<CollectionInfo>().Count;

    /// <summary>
    /// Counts only pieces laid out here; a collection with none gives 0 of 0.
    /// </summary>
    public void GetCollectionsCountsByType(CollectionInfo collectionInfo, out int total, out int pickedUp)
    {
        (total, pickedUp) = (0, 0);
        foreach (var piece in collectionContainers)
        {
            if (piece.Collection != collectionInfo) continue;
            total++;
            if (piece.IsCollected) pickedUp++;
        }
    }

    protected override void OnFrame()
    {
        // Takes the notice down once its time is up. NoId means that none is shown.
        if (findNotice != GameNotification.NoId && Clock.Now > findNoticeEnds) HideFind();
    }

    /// <summary>Places the missing pieces. Each is saved by its location, its collection and its number there.</summary>
    private void LayOut(PickupSpawnerHelper pickups, string location)
    {
        foreach (var (name, position, _, _) in pickups.PickupSpawners)
        {
            if (databaseManager.GetInfo<PickupInfo>(name) is not CollectionPickup pickup) continue;
            var collection = databaseManager.GetInfo(pickup.CollectionName);
            // The number is the count of this collection's pieces so far, so the third piece of a
            // collection ends in "/2". It follows the order of the spawners: reordering them, or
            // inserting one before others, would assign saved finds to different pieces.
            string key = $"{PieceKey}{location}/{collection.GetName()}/{collectionContainers.Count(piece => piece.Collection == collection)}";
            bool isCollected = preferenceManager.LoadValue(key, false);
            // A piece found earlier gets no pickup and no real id, but is still added below, since
            // the totals and the numbers of later pieces depend on it.
            int id = isCollected ? RuntimeIDUtils.UndefinedID
                : pickupManager.CreatePickupNonConsumable(name, 1, position, Quaternion.Identity, destroyIfOutVisibleRange: false, join: false);
            collectionContainers.Add(new(id, collection, key) { IsCollected = isCollected });
        }
    }

    private void Collect(int pickupId, CollectionInfo collection)
    {
        // Comes before the branches below, so the statistic also counts drops picked up after
        // their collection is complete.
        if (AchievementTypes.TryGetValue(collection.GetName(), out var statistic))
        {
            gameStatisticsManager.SendEventWithID(statistic, collection.GetName(), 1);
            achievements.SelectNext(statistic);
        }
        // Droppable pieces have no fixed place, so only their number is saved, under the
        // collection's name. Placed pieces are saved one by one.
        if (collection is DroppableCollectionInfo dropped)
        {
            if (IsComplete(collection)) return;
            // With 5 to collect and 4 saved, this gives 5, and Advance completes the collection.
            // Later drops stop at the check above, so the count does not grow past that.
            int count = preferenceManager.LoadValue(collection.GetName(), 0) + 1;
            preferenceManager.SaveValue(collection.GetName(), count);
            Advance(collection, count, dropped.CollectionCount);
        }
        else if (collectionContainers.Find(piece => piece.Id == pickupId) is { } found)
        {
            // Has to be set before the count below, which would otherwise miss the piece just
            // found.
            found.IsCollected = true;
            preferenceManager.SaveValue(found.Key, true);
            GetCollectionsCountsByType(collection, out int total, out int pickedUp);
            Advance(collection, pickedUp, total);
        }
    }

    private void Advance(CollectionInfo collection, int count, int total)
    {
        // A new find replaces the notice of the one before, even of another collection, because
        // only one id is remembered.
        HideFind();
        if (count < total)
        {
            Present(collection, count, total);
            return;
        }
        commonGameUIController.CreateInGameMessage($"{count}/{total}", MessageType.Collect, collection.Icon, IconSize);
        // The completion flag makes sure that the reward is paid only once.
        if (IsComplete(collection)) return;
        // Saved before the sets are checked, because they look at this same flag. Otherwise the
        // last collection of a set would not count towards it.
        preferenceManager.SaveValue(collection.GetName() + CollectionCompletePrefix, true);
        Pay(collection.GetName(), collection.RewardExp, collection.Rewards);
        foreach (var set in databaseManager.GetAllInfoByType<CollectionSetInfo>())
        {
            string key = set.GetName() + CollectionSetCompletePrefix;
            // Skips sets already paid and those with a member still open. If a set needs A, B and
            // C, and C is completed last, C's own reward is paid first and then the set's.
            if (preferenceManager.LoadValue(key, false) || !set.CollectionSetNames.All(member => IsComplete(databaseManager.GetInfo(member)))) continue;
            preferenceManager.SaveValue(key, true);
            Pay(set.GetName(), set.RewardExp, set.Rewards);
        }
    }

    /// <summary>Tells what he has found a piece of, how many there are, what they bring and where they are listed.</summary>
    private void Present(CollectionInfo collection, int count, int total)
    {
        // Filled by the storage manager with the rewards as the player would see them, then joined
        // into one line of amounts and titles.
        List<RewardItem> prizes = [];
        storageManager.GetUIRewardItems(collection.Rewards, prizes);
        string prize = string.Join(", ", prizes.Select(item => $"{item.Amount:N0} {item.LocalizedTitle}"));
        var notice = new GameNotification(Palette.Teal, collection.Icon, new("Collection/Count", [new LocalizationManager.String(collection.TitleKey), count, total]),
            new("Collection/Prize", [total, prize])) { Priority = GameNotificationPriority.Standard };
        // The bar repeats the count from the text: 3 of 10 pieces fill it to 3 with a maximum of
        // 10.
        var bar = notice.ViewParams.Slider;
        (bar.Enabled, bar.Value, bar.MaxValue, bar.SliderColor) = (true, count, total, Palette.Teal);
        (findNotice, findNoticeEnds) = (gameNotificationsManager.RegisterGameNotification(notice), Clock.Now + FindSeconds);
    }

    private void HideFind()
    {
        gameNotificationsManager.RemoveGameNotification(findNotice);
        // Without this OnFrame would go on removing the same notice every frame.
        findNotice = GameNotification.NoId;
    }

    /// <summary>
    /// Reads the saved flag and does not count pieces, so it also answers for collections that have
    /// none in this location.
    /// </summary>
    private bool IsComplete(CollectionInfo collection) => preferenceManager.LoadValue(collection.GetName() + CollectionCompletePrefix, false);

    /// <summary>Grants the rewards of completed collections and sets at once. Of several pop-ups in a row the last one stays.</summary>
    private void Pay(string titleKey, int experience, Reward[] rewards)
    {
        // Given before anything is shown, so a pop-up that is replaced at once costs the player
        // nothing.
        var given = storageManager.GiveRewards(rewards);
        // A reward without experience shows no message about it.
        if (experience > 0)
        {
            expManager.AddExperience(experience);
            commonGameUIController.CreateInGameMessage(localizationManager.Translate(new LocalizationManager.String(ExperienceKey, [experience])),
                MessageType.Experience, iconSize: IconSize);
        }
        // Completing a collection and its set calls this twice in a row; the first pop-up is
        // closed to make way for the second.
        if (gameRewardView.IsActive()) gameRewardView.Close();
        gameRewardView.Open(given, localizationManager.Translate(titleKey));
    }

    /// <summary>
    /// A placed piece: the id of its pickup, by which Collect finds it, and the key under which its
    /// find is saved.
    /// </summary>
    private sealed record CollectionContainer(int Id, CollectionInfo Collection, string Key)
    {
        public bool IsCollected { get; set; }
    }
}
