/*
 * Keeps the notices in one list and tells listeners of changes by an event that carries the notice
 * and a status. Registering adds or replaces by id, updating changes the content in place, and
 * accepting runs the button actions and then usually removes. Notices are structs, so the list
 * holds copies, but a copy shares its view parameters with the owner's. Owners must therefore keep
 * the returned id to reach their notice again.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Global.Notices;

public sealed class GameNotificationsManager : Component, IGameNotificationsManager, IPostResolved
{
    private const int MaxNotificationsCount = 100;

    private readonly EventController<GameNotificationsChangedEvent, GameNotificationsEventParameters> eventController = new();
    private readonly List<GameNotification> notifications = [];
    private readonly NotificationComparer comparer = new();

    [Inject] private IRuntimeGeneratorID runtimeGeneratorId = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    /// <summary>
    /// No clamped time gives -1, so the first call formats its text.
    /// </summary>
    private int lastTimerSeconds = -1;
    private string timerText = "";

    EventController<GameNotificationsChangedEvent, GameNotificationsEventParameters>
        IEventController<GameNotificationsChangedEvent, GameNotificationsEventParameters>.Events => eventController;

    public void PostResolved() => loadSceneManager.AddListener<UnloadSceneEvent>(left =>
    {
        // This clears the list directly: no remove callback runs and no Removed event is raised.
        if (left.SceneContainer.SceneType == SceneType.Mission) notifications.RemoveAll(static entry => entry.ContextType == EventContextType.Scene);
    }, EventContextType.Global);

    public int RegisterGameNotification(GameNotification newNotification)
    {
        // The id is set on this method's copy only; the caller learns it from the return value.
        if (newNotification.Id == GameNotification.NoId) newNotification.Id = runtimeGeneratorId.GetUniqueID();
        newNotification.LastUpdateTime = Clock.UnscaledNow;
        int index = IndexOf(newNotification.Id);
        if (index < 0) notifications.Add(newNotification);
        else notifications[index] = newNotification;
        DropExcess();
        Raise(newNotification, index < 0 ? GameNotificationEventStatus.Added : GameNotificationEventStatus.Updated);
        return newNotification.Id;
    }

    /// <summary>
    /// A changed priority is ignored here; registering again under the same id applies it.
    /// </summary>
    public int UpdateNotificationParameters(GameNotification newNotification)
    {
        int index = IndexOf(newNotification.Id);
        if (index < 0) return RegisterGameNotification(newNotification);

        // It keeps its place in the order. The rest is stored, so that accepting runs the action that the player sees.
        (newNotification.Priority, newNotification.LastUpdateTime) = (notifications[index].Priority, notifications[index].LastUpdateTime);
        notifications[index] = newNotification;
        Raise(newNotification, GameNotificationEventStatus.RepaintParameters);
        return newNotification.Id;
    }

    /// <summary>
    /// An unknown id is ignored, so removing twice does no harm. Listeners hear of the removal
    /// after the callback has run.
    /// </summary>
    public void RemoveGameNotification(int id)
    {
        int index = IndexOf(id);
        if (index < 0) return;

        // Out of the list first: the callback may post or remove notices itself.
        var entry = notifications[index];
        notifications.RemoveAt(index);
        entry.RemoveCallback?.Invoke();
        Raise(entry, GameNotificationEventStatus.Removed);
    }

    public void AcceptGameNotification(int id)
    {
        int index = IndexOf(id);
        if (index < 0) return;

        // This copy outlives the list entry: an action may remove the notice itself, and the event
        // still has its content. The removal below then finds nothing and returns.
        var entry = notifications[index];
        entry.ViewParams.Button.ButtonClickAction?.Invoke();
        entry.ViewParams.HealButton.ButtonClickAction?.Invoke();
        Raise(entry, GameNotificationEventStatus.Accepted);
        if (entry.RemoveAfterButtonClick) RemoveGameNotification(id);
    }

    /// <summary>
    /// Fills the caller's list, so that it can be reused and may be walked through while notices
    /// come and go.
    /// </summary>
    public void GetActualNotificationsList(List<GameNotification> listForFill)
    {
        listForFill.Clear();
        listForFill.AddRange(notifications);
    }

    public string SetNotificationTimer(float remainingTime)
    {
        // Negative times become 0 and whole hours are dropped: 3725 seconds leave 125. The text is
        // made anew only when the whole second changes, so 125.9 and 125.2 share one string.
        int seconds = (int)(Math.Clamp(remainingTime, 0, float.MaxValue) % 3600);
        if (seconds != lastTimerSeconds) (lastTimerSeconds, timerText) = (seconds, Durations.Minutes(seconds));
        return timerText;
    }

    public Colour? GetNotificationBackgroundIcon(BackgroundType type) => type switch
    {
        BackgroundType.Default => Palette.Blue,
        BackgroundType.NpcWave => Palette.Red,
        BackgroundType.NpcBoss => Palette.RedDeep,
        BackgroundType.NpcTeammate => Palette.Teal,
        BackgroundType.Heal => Palette.Cloth,
        _ => null,
    };

    public Colour GetSliderColor(SliderType type) => type == SliderType.Teammate ? Palette.Teal : Palette.Red;

    private void DropExcess()
    {
        int excess = notifications.Count - MaxNotificationsCount;
        if (excess < 1) return;

        // Takes the first notice that may be swiped away. If there is none, FindIndex gives -1,
        // which Max turns into 0, the front of the list. The count is checked as well, because
        // remove callbacks can take out further notices meanwhile.
        for (; excess > 0 && notifications.Count > 0; excess--)
            RemoveGameNotification(notifications[Math.Max(0, notifications.FindIndex(static entry => entry.ViewParams.CanSwipeRemove))].Id);
        // Reached only after something was dropped; below the limit, new notices simply stay at
        // the end.
        notifications.Sort(comparer);
    }

    private int IndexOf(int id)
    {
        for (int i = 0; i < notifications.Count; i++)
            if (notifications[i].Id == id) return i;
        return -1;
    }

    private void Raise(GameNotification entry, GameNotificationEventStatus status)
        => eventController.RaiseEvent<GameNotificationsChangedEvent>(new(entry, status));
}
