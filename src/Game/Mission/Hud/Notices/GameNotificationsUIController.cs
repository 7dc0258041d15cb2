/*
 * Keeps a filtered, sorted list of the manager's notices while it has the focus, and tells the
 * view which one to show. Most changes refill the list through Read and then choose a position
 * through ShowNearest, which clamps it for Show; Show alone sets shownId and fills the view.
 * Positions are looked up anew after each refill or sort. Without the focus the list is empty and
 * news is ignored, since OnFocus reads everything again.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>Shows the strip's notices while the HUD has the focus. Entries are known by id, because sorting changes their positions.</summary>
public sealed class GameNotificationsUIController : Component, IGameNotificationsUIController, IPostResolved
{
    private const float NewNotificationFocusTime = 3;

    /// <summary>Seconds for which the strip tells of something that waits in the menu, which counts it there.</summary>
    private const double ListedSeconds = 20;

    private readonly NotificationComparer comparer = new();
    private readonly List<GameNotification> showedParameters = [];

    [Inject] private IGameNotificationsView view = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>
    /// focusId is a notice that came or changed behind the shown one; the view draws a draining
    /// line for it.
    /// </summary>
    private int shownId = GameNotification.NoId, focusId = GameNotification.NoId;
    private double startFocusOnNotificationTime;
    private bool hasFocus;
    private Device device;

    public GameNotification? Shown => IndexOf(shownId) is var index and >= 0 ? showedParameters[index] : null;

    public int Count => showedParameters.Count;

    /// <summary>
    /// On an empty strip both sides are -1, so it counts as at its end.
    /// </summary>
    public bool IsAtEnd => IndexOf(shownId) == Count - 1;

    public bool IsAtPeace
    {
        get;
        set
        {
            // NoticeKey sets this in each frame, so an unchanged value must not cause a new read.
            if (value == field) return;
            field = value;
            if (!hasFocus) return;
            Read();
            if (IndexOf(focusId) < 0) ResetFocusOnNotification();
            // If the shown notice has just been filtered out, its index is -1 and the first one
            // takes its place.
            ShowNearest(IndexOf(shownId));
        }
    } = true;

    public void PostResolved()
    {
        view.SetFocusFill(-1);
        gameNotificationsManager.AddListener<GameNotificationsChangedEvent>(GameNotificationChanged, EventContextType.Scene);
        localizationManager.AddListener<LanguageChangedEvent>(_ => Show(IndexOf(shownId)), EventContextType.Scene);
    }

    public void OnFocus()
    {
        hasFocus = true;
        Read();
        ShowFirst();
    }

    public void OnFocusLost()
    {
        hasFocus = false;
        showedParameters.Clear();
        ResetFocusOnNotification();
        Show(-1);
    }

    public void NotificationButtonClicked()
    {
        if (Shown is { } shown) gameNotificationsManager.AcceptGameNotification(shown.Id);
    }

    public void ChangeNotificationClicked(bool toNext)
    {
        ResetFocusOnNotification();
        // There is no wrapping here: from the last of three, 2 + 1 is clamped back to 2.
        ShowNearest(IndexOf(shownId) + (toNext ? 1 : -1));
        // Without a folding time the view sets a new one in its next frame, so the notice opens
        // again.
        Shown?.ViewParams.FoldsAt = null;
    }

    public void ShowFirst() => ShowNearest(0);

    protected override void OnFrame()
    {
        // Texts name the keys of the device in use.
        if (device != World.Input.LastDevice)
        {
            device = World.Input.LastDevice;
            Show(IndexOf(shownId));
        }
        // The view counts SecondsShown only while the card is visible, so a hidden notice is not
        // put by unread.
        if (Shown is { ContextType: EventContextType.Global, ViewParams: { HasButton: true, SecondsShown: >= ListedSeconds } } told) PutBy(told);
        if (focusId == GameNotification.NoId) return;

        // Halfway, after 1.5 unscaled seconds, 0.5 is left.
        float left = 1 - (float)(Clock.UnscaledNow - startFocusOnNotificationTime) / NewNotificationFocusTime;
        if (left < 0) ResetFocusOnNotification();
        else view.SetFocusFill(left);
    }

    private void GameNotificationChanged(GameNotificationsEventParameters news)
    {
        if (!hasFocus) return;

        var entry = news.ChangedNotification;
        int index = IndexOf(entry.Id);
        switch (news.Status)
        {
            case GameNotificationEventStatus.Added: Add(entry); break;
            // A notice that Read had left out may qualify after its update; Add reads again and
            // decides.
            case GameNotificationEventStatus.Updated when index < 0 && !entry.ViewParams.IsPutBy: Add(entry); break;
            case GameNotificationEventStatus.Removed when index >= 0: Remove(index); break;
            case GameNotificationEventStatus.Updated when index >= 0:
                // The index holds only until the sort, so the entry is replaced first. The shown
                // notice is then shown again, as its neighbours may have changed.
                showedParameters[index] = entry;
                showedParameters.Sort(comparer);
                if (entry.Id != shownId) StartFocusOnNewNotification(entry.Id);
                Show(IndexOf(shownId));
                break;
            case GameNotificationEventStatus.RepaintParameters when index >= 0:
                showedParameters[index] = entry;
                // A repaint keeps the order, and Show keeps a translation that exists.
                if (entry.Id == shownId) Show(index, isRepaint: true);
                break;
        }
    }

    private void Read()
    {
        gameNotificationsManager.GetActualNotificationsList(showedParameters);
        showedParameters.RemoveAll(static entry => entry.ViewParams.IsPutBy);
        if (!IsAtPeace) showedParameters.RemoveAll(static entry => entry.Priority != GameNotificationPriority.Major && entry.ViewParams.HasButton);
        showedParameters.Sort(comparer);
        // Sorting comes first so that the foremost of equal notices stays. Going backward, a
        // removal shifts no entry that is still to be checked: of equals at 0, 1 and 2, first 2
        // and then 1 goes.
        for (int i = showedParameters.Count - 1; i > 0; i--)
            if (IsToldBefore(i)) showedParameters.RemoveAt(i);
    }

    /// <summary>Whether a notice says the same as one before it, such as that a reward waits. It takes its turn once that one is gone.</summary>
    private bool IsToldBefore(int index)
    {
        var entry = showedParameters[index];
        // Major notices, and those without a button or a text key, are not held back as repeats.
        if (entry.Priority == GameNotificationPriority.Major || !entry.ViewParams.HasButton || entry.LocalText.Key == null) return false;
        for (int i = 0; i < index; i++)
            if (showedParameters[i].ViewParams.HasButton && Equals(showedParameters[i].LocalText.Key, entry.LocalText.Key)) return true;
        return false;
    }

    /// <summary>Takes a notice off the screen, with all that say the same and would only follow it one by one.</summary>
    private void PutBy(GameNotification told)
    {
        int index = IndexOf(told.Id);
        // The unfiltered list is needed here, because Read leaves out the repeats that must be
        // marked too. The index was taken before, while it still fitted what was shown.
        gameNotificationsManager.GetActualNotificationsList(showedParameters);
        foreach (var entry in showedParameters)
        {
            bool saysTheSame = entry.ContextType == EventContextType.Global && Equals(entry.LocalText.Key, told.LocalText.Key);
            if (saysTheSame || entry.Id == told.Id) entry.ViewParams.IsPutBy = true;
        }
        Read();
        if (IndexOf(focusId) < 0) ResetFocusOnNotification();
        // The notice before it follows; from position 0, -1 is clamped to the new first one.
        ShowNearest(index - 1);
    }

    /// <summary>
    /// A newcomer takes over an empty strip or a lower priority. At equal priority it does so too,
    /// unless only the shown notice stays in front. Otherwise it just gets the draining line. This
    /// is decided before Read, which may drop the shown notice.
    /// </summary>
    private void Add(GameNotification entry)
    {
        // A full strip may have dropped the entry before it was announced, so ask the strip itself.
        bool takesOver = Shown is not { } shown || shown.Priority < entry.Priority
            || (shown.Priority == entry.Priority && (entry.ViewParams.StaysInFront || !shown.ViewParams.StaysInFront));
        Read();
        if (IndexOf(entry.Id) < 0) return;

        if (!takesOver) StartFocusOnNewNotification(entry.Id);
        ShowNearest(IndexOf(takesOver ? entry.Id : shownId));
        view.AnimateSmallView();
    }

    private void Remove(int index)
    {
        // The id must be taken before Read, after which the index may point to another notice.
        // Reading again also lets in a repeat that the removed notice held back.
        int id = showedParameters[index].Id;
        Read();
        if (id == focusId) ResetFocusOnNotification();
        ShowNearest(id == shownId ? index - 1 : IndexOf(shownId));
    }

    /// <summary>
    /// A later newcomer replaces the one before and starts the three seconds anew.
    /// </summary>
    private void StartFocusOnNewNotification(int id) => (focusId, startFocusOnNotificationTime) = (id, Clock.UnscaledNow);

    private void ResetFocusOnNotification()
    {
        focusId = GameNotification.NoId;
        view.SetFocusFill(-1);
    }

    /// <summary>
    /// With three notices 5 becomes 2 and -1 becomes 0. With none the upper bound of -1 is applied
    /// last and wins, so Show hides the strip.
    /// </summary>
    private void ShowNearest(int index) => Show(Math.Min(Math.Max(index, 0), Count - 1));

    /// <summary>
    /// The index must be -1, which hides the strip, or a valid position.
    /// </summary>
    private void Show(int index, bool isRepaint = false)
    {
        shownId = index < 0 ? GameNotification.NoId : showedParameters[index].Id;
        view.EnableNotificationView(index >= 0);
        if (index < 0) return;

        var entry = showedParameters[index];
        if (!isRepaint || !entry.HasTranslate) entry.Translate(localizationManager);
        view.UpdateViewParameters(true, entry.ViewParams, prevAllowed: index > 0, nextAllowed: index < Count - 1);
    }

    private int IndexOf(int id)
    {
        for (int i = 0; i < showedParameters.Count; i++)
            if (showedParameters[i].Id == id) return i;
        return -1;
    }
}
