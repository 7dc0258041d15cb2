using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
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
internal sealed class FreeGemNotifier(Clock clock) : ISubBean
{
    private const string GemsNotificationTitle = "GemsNotificationTitle", GemsNotificationDesc = "GemsNotificationDesc";
    private const float FreeGemsShowInterval = 15;

    /// <summary>Seconds of play before the first notice of a mission, and between two.</summary>
    private const float FirstRest = 120, Rest = 600;

    /// <summary>Seconds of play in all for which a newcomer sees none.</summary>
    private const int NewcomerSeconds = 900;

    private readonly TimeUnScaledTimer timerForRemove = new(clock, FreeGemsShowInterval);

    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IChallengeManager challengeManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IIAPView[] iapViews = [];

    private int notificationId = GameNotification.NoId;
    private double restEnd = clock.Now + FirstRest;
    private bool isDue;

    public bool IsCreated => notificationId != GameNotification.NoId;

    public void OnRewardChangeStatus(bool isRewardReady)
    {
        isDue = isRewardReady && !IsCreated;
        if (!isRewardReady) gameNotificationsManager.RemoveGameNotification(notificationId);
    }

    /// <summary>Called once a frame.</summary>
    public void Process()
    {
        bool isBusy = gameConditionManager.IsQuestActive() || challengeManager.HasActiveChallenge();
        if (IsCreated && (isBusy || timerForRemove.IsTimeToAction())) gameNotificationsManager.RemoveGameNotification(notificationId);
        if (isDue && !isBusy && clock.Now >= restEnd && gameplayTrackingManager.GetTotalPlayTime() >= NewcomerSeconds) Create();
    }

    private void Create()
    {
        (isDue, restEnd) = (false, clock.Now + Rest);
        var flag = gameNotificationsManager.GetNotificationBackgroundIcon(BackgroundType.Default);
        var notice = new GameNotification(flag, "gem", new(GemsNotificationTitle), new(GemsNotificationDesc),
            removeCallback: () => notificationId = GameNotification.NoId, effectType: NotificationEffectType.GemEffect)
        {
            Priority = GameNotificationPriority.Standard,
        };
        notice.ViewParams.IsAdvert = true;
        notice.ViewParams.Button.ButtonClickAction = () =>
        {
            canvasManager.OpenGlobalView(GlobalView.Menu);
            canvasManager.OpenView(GlobalView.IAPCredits);
        };
        notificationId = gameNotificationsManager.RegisterGameNotification(notice);
        timerForRemove.ResetTime();
        foreach (var store in iapViews) store.SetFreeGemNotificationId(notificationId);
    }
}
