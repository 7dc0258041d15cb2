using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Boss;

/// <summary>
/// Shows the health of the boss who was hit last: on the notice of the running quest, else on one of its own, as long as the hero is near him.
/// </summary>
[Singleton]
internal sealed class BossHealth : Component, IBean, IPostResolved
{
    /// <summary>Metres from which on he is left alone, and within which the fight goes on.</summary>
    private const float Left = 150, Back = 120;

    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private GameNotification notice, victory;
    private IShownFoe? shown;

    public void PostResolved()
    {
        questDataAdapter.EnableSlider(false, SliderType.Enemy);
        notice = new(gameNotificationsManager.GetNotificationBackgroundIcon(BackgroundType.NpcBoss), "fist", default)
        {
            Priority = GameNotificationPriority.Major,
            RemoveAfterButtonClick = false,
        };
        notice.ViewParams.Slider.SliderColor = gameNotificationsManager.GetSliderColor(SliderType.Enemy);
        notice.ViewParams.Slider.Enabled = notice.ViewParams.StaysInFront = true;
        victory = new(Palette.Amber, "trophy", new("Fight/Won"), effectType: NotificationEffectType.ChallengeRewardEffect)
        {
            Priority = GameNotificationPriority.Major,
        };
    }

    /// <summary>Takes the notice away while the hero is far from the boss. Called once a frame.</summary>
    public void Watch(Vector3 hero)
    {
        if (shown == null) return;
        float distance = Vector3.Distance(shown.Position, hero);
        if (distance > Left) HideNotice();
        else if (distance < Back && notice.Id == GameNotification.NoId && questDataAdapter.GetQuestInfo().QuestId == "") Show(shown);
    }

    public void Show(IShownFoe boss)
    {
        shown = boss;
        Remove(ref victory);
        float health = boss.ShownHealth * boss.MaxHealth;
        questDataAdapter.EnableSlider(true, SliderType.Enemy, boss.Name);
        questDataAdapter.UpdateSliderValues(health, boss.MaxHealth);
        if (questDataAdapter.GetQuestInfo().QuestId != "")
        {
            HideNotice();
            return;
        }

        notice.LocalName = new(boss.Name);
        (notice.ViewParams.Slider.Value, notice.ViewParams.Slider.MaxValue) = (health, boss.MaxHealth);
        notice.Id = gameNotificationsManager.UpdateNotificationParameters(notice);
    }

    /// <summary>Puts a sign of the victory in place of the bar, until that is hidden.</summary>
    public void Celebrate(IShownFoe beaten)
    {
        Hide();
        victory.LocalText = new(beaten.Name);
        // The one before has been folded by now.
        victory.ViewParams.FoldsAt = null;
        victory.Id = gameNotificationsManager.RegisterGameNotification(victory);
        soundManager.PlayOneShotUI(SoundType.Reward);
    }

    /// <summary>Hides the bar if it is that of this one.</summary>
    public void Hide(IShownFoe boss)
    {
        if (shown == boss) Hide();
    }

    public void Hide()
    {
        shown = null;
        questDataAdapter.EnableSlider(false, SliderType.Enemy);
        HideNotice();
        Remove(ref victory);
    }

    private void HideNotice() => Remove(ref notice);

    private void Remove(ref GameNotification entry)
    {
        gameNotificationsManager.RemoveGameNotification(entry.Id);
        entry.Id = GameNotification.NoId;
    }
}
