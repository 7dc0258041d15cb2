/*
 * Puts a notice for free gems on the strip and takes it off again. OnRewardChangeStatus marks a
 * notice as due when a reward becomes ready; Process, run each frame, waits until nothing stands
 * in its way and then calls Create. The id from the registration tells whether a notice is up, and
 * the notice's own remove callback clears it.
 */
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Adverts.Posters;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Store;
using Halyard.Game.Mission.Quest.Challenges;

namespace Halyard.Game.Mission.Hud.Offers;

/// <summary>
/// Offers gems for an advert on the notification strip: seldom, never to a newcomer, and for a limited time, after which what stood there before returns.
/// </summary>
internal sealed class FreeGemNotifier(Clock clock, IAdvertTact tact) : ISubBean
{
    private const string GemsNotificationTitle = "GemsNotificationTitle", GemsNotificationDesc = "GemsNotificationDesc";
    private const float FreeGemsShowInterval = 15;

    /// <summary>Seconds of play before the first notice of a mission.</summary>
    private const float FirstRest = 120;

    /// <summary>
    /// Started anew by Create, so the 15 seconds count from the moment the notice is registered.
    /// </summary>
    private readonly TimeUnScaledTimer timerForRemove = new(clock, FreeGemsShowInterval);

    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IChallengeManager challengeManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IIAPView[] iapViews = [];

    private int notificationId = GameNotification.NoId;
    /// <summary>
    /// Counted from the construction of this object.
    /// </summary>
    private readonly double firstRestEnd = clock.Now + FirstRest;
    private bool isDue;

    public bool IsCreated => notificationId != GameNotification.NoId;

    public void OnRewardChangeStatus(bool isRewardReady)
    {
        // A reward that turns ready while a notice is up does not queue a second one.
        isDue = isRewardReady && !IsCreated;
        if (!isRewardReady) gameNotificationsManager.RemoveGameNotification(notificationId);
    }

    /// <summary>Called once a frame.</summary>
    public void Process()
    {
        bool isBusy = gameConditionManager.IsQuestActive() || challengeManager.HasActiveChallenge();
        // A quest or challenge that begins takes the notice away before its time is over.
        if (IsCreated && (isBusy || timerForRemove.IsTimeToAction())) gameNotificationsManager.RemoveGameNotification(notificationId);
        // Leaves isDue set, so the notice is only put off and is tried again next frame.
        if (!isDue || isBusy || clock.Now < firstRestEnd || gameplayTrackingManager.GetTotalPlayTime() < LocalAdService.NewcomerSeconds) return;
        // Asked last, so that no turn is sought for a notice that could not appear anyway.
        if (tact.TryOffer()) Create();
    }

    private void Create()
    {
        // One ready reward leads to one notice; the next needs another call of
        // OnRewardChangeStatus.
        isDue = false;
        var flag = gameNotificationsManager.GetNotificationBackgroundIcon(BackgroundType.Default);
        // The callback resets the id here, so that IsCreated also turns false when other code
        // removes the notice.
        var notice = new GameNotification(flag, "gem", new(GemsNotificationTitle), new(GemsNotificationDesc),
            removeCallback: () => notificationId = GameNotification.NoId, effectType: NotificationEffectType.GemEffect)
        {
            Priority = GameNotificationPriority.Standard,
        };
        notice.ViewParams.IsAdvert = true;
        // The menu is opened first, then the credits view.
        notice.ViewParams.Button.ButtonClickAction = () =>
        {
            canvasManager.OpenGlobalView(GlobalView.Menu);
            canvasManager.OpenView(GlobalView.IAPCredits);
        };
        notificationId = gameNotificationsManager.RegisterGameNotification(notice);
        timerForRemove.ResetTime();
        // The stores get the id only now, because registering the notice is what yields it.
        foreach (var store in iapViews) store.SetFreeGemNotificationId(notificationId);
    }
}
