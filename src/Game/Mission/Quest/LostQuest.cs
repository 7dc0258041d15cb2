using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest;

/// <summary>
/// The notice about the quest that was lost last: it says why, and offers to try again. It stays until the player has had time to read it, however
/// long he was in the dark, in a cell or in a menu before.
/// </summary>
internal sealed class LostQuest(World world, Action<QuestRecord> again) : ISubBean
{
    private const string CauseKeys = "Lost/", AgainKey = "Again", UnknownCauseKey = "QuestFailKey";

    /// <summary>Seconds of play in which the notice is before the player's eyes.</summary>
    private const float ReadSeconds = 45;

    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private int noticeId = GameNotification.NoId;
    private float secondsLeft;
    private QuestRecord? triedAgain;
    private int checkpoint;

    /// <param name="checkpoint">Position of the task with which another try begins.</param>
    public void Show(QuestRecord quest, string icon, QuestLoss cause, int checkpoint)
    {
        Clear();
        this.checkpoint = checkpoint;
        if (cause == QuestLoss.GivenUp || quest.IsUnFailable) return;
        var notice = new GameNotification(Palette.Red, icon, new(quest.TitleKey), new(cause is QuestLoss.None or QuestLoss.Error ? UnknownCauseKey : CauseKeys + cause))
        {
            Priority = GameNotificationPriority.Major,
        };
        if (quest.StartPoint != null || quest.IsWeaponTrial)
        {
            (notice.ViewParams.Button.ButtonTextKey, notice.ViewParams.Button.ButtonClickAction) = (AgainKey, () => again(triedAgain = quest));
            commonGameView.ActivateTip(TipType.Lost);
        }
        (noticeId, secondsLeft) = (gameNotificationsManager.RegisterGameNotification(notice), ReadSeconds);
    }

    /// <summary>Clears the notice as a quest begins. Returns the position of the task to begin with, which is the first unless the player tries again.</summary>
    public int Begin(QuestRecord quest)
    {
        Clear();
        int first = quest == triedAgain ? checkpoint : 0;
        triedAgain = null;
        return first;
    }

    private void Clear()
    {
        gameNotificationsManager.RemoveGameNotification(noticeId);
        noticeId = GameNotification.NoId;
    }

    /// <summary>Called once a frame while no quest runs.</summary>
    public void UpdateProcess()
    {
        if (noticeId == GameNotification.NoId || !commonGameView.IsActive() || playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive) return;
        if ((secondsLeft -= world.Clock.Delta) < 0) Clear();
    }
}
