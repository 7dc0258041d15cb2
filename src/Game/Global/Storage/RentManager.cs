/*
 * Keeps the rented items with their remaining seconds, which run down only while an item is
 * equipped or its delivered vehicle is driven. Renting adds or extends an entry, and keeping an
 * item drops its entry so that it can no longer run out. OnFrame counts down, shows the time as a
 * notice and ends what has reached zero. Ending takes the item away and, if a dialog view has been
 * set, pauses play to ask about renewing; a later frame resumes play once the dialog is no longer
 * active.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Global.Storage;

[Singleton]
[PostResolveDependency(typeof(IStorageManager), typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class RentManager : Component, IRentManager, IPostResolved, ISceneYesNoViewReceiver, ITimeScaleChanger
{
    private const string RentedItemsKey = "RentedItems", OnceRentedItemsKey = "OnceRentedItems";
    private const int NoNotice = -1;

    /// <summary>Seconds for which the question whether to renew takes no answer, since it comes in the middle of play.</summary>
    private const double TimeToRead = 0.6;

    [Inject] private readonly IStorageManager storageManager = null!;
    [Inject] private readonly ITimeScaleManager timeScaleManager = null!;
    [Inject] private readonly ISlotsManager slotsManager = null!;
    [Inject] private readonly IPreferenceManager preferenceManager = null!;
    [Inject] private readonly ICanvasManager canvasManager = null!;
    [Inject] private readonly IShopView shopView = null!;
    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly IGameConditionManager gameConditionManager = null!;
    [Inject] private readonly IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private readonly ILoadSceneManager loadSceneManager = null!;
    private List<RentContainer> rentContainers = [];
    private List<string> onceRentedItems = [];
    /// <summary>
    /// Null until SetYesNoView is called and again after a mission unloads. Rentals that end
    /// meanwhile do so without a question.
    /// </summary>
    private ISceneYesNoView? sceneYesNoView;
    private bool isAsking;

    /// <summary>The item whose time ended last, until he has answered whether he borrows it again.</summary>
    private string? endedItem;

    /// <summary>
    /// NoNotice while none is shown; otherwise the id that registering returned, needed to update
    /// or remove the notice.
    /// </summary>
    private int notificationId = NoNotice;
    private int shownSeconds;

    /// <summary>
    /// Looked up at each use instead of being injected, and null when there is none, so callers
    /// must allow for that.
    /// </summary>
    private IVehicleDeliveryManager? Delivery => World.Companion<LiveContexts>().Find<IVehicleDeliveryManager>();

    public void PostResolved()
    {
        rentContainers = preferenceManager.LoadValue(RentedItemsKey, rentContainers);
        onceRentedItems = preferenceManager.LoadValue(OnceRentedItemsKey, onceRentedItems);
        // The notice and the dialog go with the mission that showed them.
        loadSceneManager.AddListener<UnloadSceneEvent>(left =>
        {
            if (left.SceneContainer.SceneType == SceneType.Mission) (notificationId, sceneYesNoView) = (NoNotice, null);
        }, EventContextType.Global);
        // An owned item of the rent kind without an entry gets one with its full rent time, since
        // only entries in the list run out.
        var items = new List<IInfo>();
        storageManager.GetAllItems(items);
        foreach (var info in items)
            if (info is ShopItemInfo { OwnershipType: OwnershipType.Rent } item && Find(item.GetName()) < 0) RentItem(item.GetName(), item.RentTimeInSeconds);
    }

    public void SetYesNoView(ISceneYesNoView yesNoView) => sceneYesNoView = yesNoView;

    public void RentItem(string itemId, float rentTimeInSeconds)
    {
        int index = Find(itemId);
        if (index < 0)
        {
            index = rentContainers.Count;
            rentContainers.Add(new(itemId, 0));
            storageManager.SetItemCount(itemId, 1, false);
            if (!ItemWasInRent(itemId))
            {
                onceRentedItems.Add(itemId);
                preferenceManager.SaveValue(OnceRentedItemsKey, onceRentedItems);
            }
        }
        // A new entry starts at 0, so both cases add: 600 seconds give a new entry 600, and one
        // with 100 left 700.
        rentContainers[index] = rentContainers[index] with { SecondsLeft = rentContainers[index].SecondsLeft + rentTimeInSeconds };
        Save();
    }

    /// <summary>
    /// Ends the rental but leaves the item in the storage. Does nothing for an item that is not
    /// rented.
    /// </summary>
    public void KeepItem(string itemId)
    {
        if (Find(itemId) is not (>= 0 and var index)) return;
        rentContainers.RemoveAt(index);
        Save();
    }

    /// <summary>
    /// Whole seconds rounded down, or -1 if the item is not rented. A result of 0 is still a
    /// rental, with less than a second left or waiting for its driver to get out.
    /// </summary>
    public int GetRentTimeLeft(string itemId) => Find(itemId) is var index and >= 0 ? (int)MathF.Floor(rentContainers[index].SecondsLeft) : -1;

    /// <summary>
    /// Stays true after the rental has ended, since nothing is removed from this list.
    /// </summary>
    public bool ItemWasInRent(string itemId) => onceRentedItems.Contains(itemId);

    protected override void OnFrame()
    {
        // However the question went away, play goes on.
        if (isAsking && sceneYesNoView?.IsActive() != true)
        {
            isAsking = false;
            timeScaleManager.Resume(this);
        }
        // No rental time runs while play is paused or the player is dead. The pause made by
        // EndRental stops here too, so the ended item below waits for the answer.
        if (timeScaleManager.IsPause() || !gameConditionManager.IsPlayerAlive()) return;
        // If he rented the item again it counts as bought and stays; otherwise the delivery takes
        // it back.
        if (endedItem != null && !storageManager.IsItemBought(endedItem)) Delivery?.TakeBack(endedItem);
        endedItem = null;
        int shown = -1;
        bool hasChanged = false;
        // Goes backwards because RemoveAt moves the later entries down by one.
        for (int i = rentContainers.Count - 1; i >= 0; i--)
        {
            var rental = rentContainers[i];
            if (IsInUse(rental.ItemId))
            {
                rentContainers[i] = rental = rental with { SecondsLeft = MathF.Max(0, rental.SecondsLeft - Clock.Delta) };
                hasChanged = true;
                // Rounded up, so 0.4 seconds still show as 1. A later pass overwrites this, so of
                // several items in use the one nearest the front of the list is shown, unless a
                // rental ends after it.
                shown = (int)MathF.Ceiling(rental.SecondsLeft);
            }
            // Nobody is put out of a moving vehicle: it goes back when he leaves it.
            if (rental.SecondsLeft > 0 || Delivery?.IsDriving(rental.ItemId) == true) continue;
            shown = -1;
            hasChanged = true;
            rentContainers.RemoveAt(i);
            EndRental(rental.ItemId);
        }
        ShowNotice(shown);
        if (hasChanged) Save();
    }

    /// <summary>Whether he wears it or has it in his hand, or drives the one that was delivered.</summary>
    private bool IsInUse(string itemId)
        => slotsManager.IsItemEquipped(itemId) || Delivery?.IsDriving(itemId) == true;

    private int Find(string itemId)
    {
        for (int i = 0; i < rentContainers.Count; i++)
            if (rentContainers[i].ItemId == itemId) return i;
        return -1;
    }

    private void Save() => preferenceManager.SaveValue(RentedItemsKey, rentContainers);

    /// <summary>Shows the notice of a rental; without remaining time there is none.</summary>
    private void ShowNotice(int seconds)
    {
        if (seconds < 0)
        {
            if (notificationId != NoNotice) gameNotificationsManager.RemoveGameNotification(notificationId);
            notificationId = NoNotice;
            return;
        }
        // OnFrame calls this on each unpaused frame, but the notice changes only when the whole
        // second does.
        if (notificationId != NoNotice && seconds == shownSeconds) return;
        shownSeconds = seconds;
        var flag = gameNotificationsManager.GetNotificationBackgroundIcon(BackgroundType.Default);
        var notice = new GameNotification(flag, "clock", new("RentNotificationTitleKey"), new("RentNotificationDescKey")) { Id = notificationId };
        notice.ViewParams.TimerText = gameNotificationsManager.SetNotificationTimer(seconds);
        if (notificationId == NoNotice) notificationId = gameNotificationsManager.RegisterGameNotification(notice);
        else gameNotificationsManager.UpdateNotificationParameters(notice);
    }

    /// <summary>
    /// OnFrame has already removed the entry. The count goes to 0 before the question is asked, so
    /// that IsItemBought tells afterwards whether the item was rented again.
    /// </summary>
    private void EndRental(string itemId)
    {
        storageManager.SetItemCount(itemId, 0, false);
        slotsManager.UnequipItem(itemId);
        endedItem = itemId;
        if (sceneYesNoView == null) return;
        timeScaleManager.Pause(this);
        // Remembers that the pause is ours, so that OnFrame resumes it once when the dialog is
        // gone.
        isAsking = true;
        sceneYesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("Renew", () => Renew(itemId), true, null, "OK:(", null, false, null,
            "RentTimeIsOver", databaseManager.GetInfo<ShopItemInfo>(itemId).Icon) with { DeafSeconds = TimeToRead });
    }

    private void Renew(string itemId)
    {
        canvasManager.OpenGlobalView(GlobalView.Shop);
        shopView.Open(itemId);
    }
}
