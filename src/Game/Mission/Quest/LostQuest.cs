using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest;

/// <summary>
/// The notice about the quest that was lost last: it says why, and offers to try again. It stays open until the player has had time to read it,
/// however long he was in the dark, in a cell or in a menu before. Then it folds, and after a while it goes, as it does where he has long been on his way.
/// </summary>
internal sealed class LostQuest(World world, QuestMapPointsContainer mapPoints, Action<QuestRecord> again) : ISubBean
{
    private const string CauseKeys = "Lost/", AgainKey = "Again", UnknownCauseKey = "QuestFailKey";

    /// <summary>Seconds for which he has to stand still, with nobody after him, to read the notice, and seconds of play for which it then waits for an answer.</summary>
    private const float ReadSeconds = 4, AnswerSeconds = 30;

    /// <summary>Seconds of play after which it is stale, read or not, and seconds at speed, away from the quest, after which he has left for something else.</summary>
    private const float MostSeconds = 120, SecondsAway = 6;

    /// <summary>Seconds of play after which nobody remembers a talk word for word any more, and hears it again.</summary>
    private const float HeardSeconds = 600;

    /// <summary>Speed in metres a second below which he stands still, and from which on he is on his way.</summary>
    private const float StillSpeed = 0.5f, LeavingSpeed = 8;

    /// <summary>Seconds for which it tells its news also in a fight, over which it would lie, and those after the fight until it is back.</summary>
    private const float NewsSeconds = 6, BreathSeconds = 3;

    /// <summary>
    /// Saved values: position of the last checkpoint that was reached in any quest, the quest that is to go on there, and, for each quest by its id,
    /// the position after its last gift.
    /// </summary>
    private const string CheckpointKey = "CheckpointKey", TriedAgainKey = "TriedAgainKey", GiftsKey = "GiftsKey";

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private GameNotification notice = new(null, null, default);

    /// <summary>Whether it is off the screen until a fight is over, and time until which that lasts at least.</summary>
    private bool isAside;
    private double asideUntil;

    private float secondsToRead, secondsToAnswer, secondsLeft, secondsAtSpeed;
    private string giftsKey = "";
    private int checkpoint, gifts;

    /// <summary>The last quest that was begun, the position after the last of its talks that he has heard, and when that was.</summary>
    private (string Quest, int Position, double At) heard = ("", 0, 0);

    /// <summary>The quest that the notice offers, if any.</summary>
    private QuestRecord? offered;

    /// <summary>Whether that goes on at a checkpoint, and not from its start.</summary>
    private bool goesOn;

    /// <summary>Whether he moves towards the start of the quest that is offered, which may lie in another location.</summary>
    private bool IsOnWayBack => offered != null && mapPoints.Find(offered.QuestId) is { } start
        && Vector3.Dot(start.Position - playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity()) > 0;

    public bool IsShown => notice.Id != GameNotification.NoId;

    public void Show(QuestRecord quest, string icon, QuestLoss cause)
    {
        Clear();
        bool isKnown = cause is not (QuestLoss.None or QuestLoss.Error), canTryAgain = quest.StartPoint != null || quest.IsWeaponTrial;
        // That a quest waits for him is news only if he can go on with it.
        if (cause == QuestLoss.GivenUp || quest.IsUnFailable || !canTryAgain && (!isKnown || cause == QuestLoss.LeftGame)) return;
        notice = new(Palette.Red, icon, new(quest.TitleKey), new(isKnown ? CauseKeys + cause : UnknownCauseKey))
        {
            Priority = GameNotificationPriority.Major,
        };
        if (canTryAgain)
        {
            (notice.ViewParams.Button.ButtonTextKey, notice.ViewParams.Button.ButtonClickAction) = (AgainKey, TryAgain);
            (offered, goesOn) = (quest, preferenceManager.LoadValue(CheckpointKey, 0) > 0);
            // Once it has been answered or pushed out, the card at the quest's start takes its place.
            notice.RemoveCallback = () =>
            {
                if (!isAside) (offered, notice.Id) = (null, GameNotification.NoId);
            };
        }
        notice.ViewParams.IsUnread = true;
        (secondsToRead, secondsToAnswer, secondsLeft, secondsAtSpeed) = (ReadSeconds, AnswerSeconds, MostSeconds, 0);
        notice.Id = gameNotificationsManager.RegisterGameNotification(notice);

        void TryAgain()
        {
            // Saved, since the quest may be played in another location.
            preferenceManager.SaveValue(TriedAgainKey, quest.QuestId);
            again(quest);
        }
    }

    /// <summary>Clears the notice as a quest begins.</summary>
    /// <returns>
    /// Position of the task to begin with, which is the first unless the player tries again, and positions after the last gift and the last talk of
    /// earlier tries.
    /// </returns>
    public (int First, int Gifts, int Heard) Begin(QuestRecord quest)
    {
        Clear();
        if (heard.Quest != quest.QuestId || world.Clock.Now > heard.At + HeardSeconds) heard = (quest.QuestId, 0, 0);
        checkpoint = preferenceManager.LoadValue(TriedAgainKey, "") == quest.QuestId ? preferenceManager.LoadValue(CheckpointKey, 0) : 0;
        preferenceManager.SaveValue(TriedAgainKey, "");
        preferenceManager.SaveValue(CheckpointKey, checkpoint);
        // He has the gifts of every earlier try, also of one that he gave up or begins anew from the menu.
        giftsKey = GiftsKey + quest.QuestId;
        gifts = preferenceManager.LoadValue(giftsKey, 0);
        return (checkpoint, gifts, heard.Position);
    }

    /// <summary>Keeps how far the quest has come for another try, even after the program has ended, but for the talks.</summary>
    public void Keep(int checkpoint, int gifts, int heard)
    {
        this.heard = (this.heard.Quest, heard, world.Clock.Now);
        if ((checkpoint, gifts) == (this.checkpoint, this.gifts)) return;
        (this.checkpoint, this.gifts) = (checkpoint, gifts);
        preferenceManager.SaveValue(CheckpointKey, checkpoint);
        preferenceManager.SaveValue(giftsKey, gifts);
        preferenceManager.EmergencySave();
    }

    /// <summary>Whether the notice on the screen offers a quest and has not been read yet. A card at the start of that quest would say the same.</summary>
    public bool Offers(QuestRecord quest) => offered == quest && secondsToRead > 0 && !isAside;

    /// <summary>Gives way to the card at the start of a quest, unless the notice leads farther than that.</summary>
    public void GiveWay(QuestRecord quest)
    {
        if (offered == quest && !goesOn) Clear();
    }

    private void Clear()
    {
        gameNotificationsManager.RemoveGameNotification(notice.Id);
        (notice.Id, offered, isAside) = (GameNotification.NoId, null, false);
    }

    private void PutAside(bool isInFight)
    {
        if (isInFight) asideUntil = world.Clock.Now + BreathSeconds;
        bool isNews = notice.ViewParams.SecondsShown < NewsSeconds, wasAside = isAside;
        isAside = world.Clock.Now < asideUntil && !isNews;
        if (isAside && !wasAside) gameNotificationsManager.RemoveGameNotification(notice.Id);
        else if (wasAside && !isAside) gameNotificationsManager.RegisterGameNotification(notice);
    }

    /// <summary>Called once a frame while no quest runs.</summary>
    public void UpdateProcess()
    {
        if (!IsShown || !commonGameView.IsActive() || playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive) return;
        float speed = playerManager.GetPlayerVelocity().Length();
        if (speed > LeavingSpeed && !noticeKey.IsInFight && !IsOnWayBack) secondsAtSpeed += world.Clock.Delta;
        if ((secondsLeft -= world.Clock.Delta) < 0 || secondsAtSpeed > SecondsAway)
        {
            Clear();
            return;
        }
        PutAside(noticeKey.IsInFight);
        if (isAside) return;
        if (secondsToRead > 0)
        {
            bool hasTime = speed < StillSpeed && !noticeKey.IsInFight;
            if (hasTime) secondsToRead -= world.Clock.Delta;
            // It would lie over the vehicle of a driver, and folds until he stops.
            notice.ViewParams.IsUnread = secondsToRead > 0 && (hasTime || !currentActorProcessor.GetCurrentActor().IsPlayerVehicleDrive());
        }
        // While a call or another offer has the key, he can't answer.
        else if (noticeKey.Holder == null && (secondsToAnswer -= world.Clock.Delta) < 0) Clear();
    }
}
