using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Boss;

/// <summary>Shows the health of the boss who was hit last: on the notice of the running quest, else on one of its own.</summary>
[Singleton]
internal sealed class BossHealth : Component, IBean, IPostResolved
{
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;

    private GameNotification notice;

    public void PostResolved()
    {
        questDataAdapter.EnableSlider(false, SliderType.Enemy);
        notice = new(gameNotificationsManager.GetNotificationBackgroundIcon(BackgroundType.NpcBoss), "fist", default)
        {
            Priority = GameNotificationPriority.Major,
            RemoveAfterButtonClick = false,
        };
        notice.ViewParams.Slider.SliderColor = gameNotificationsManager.GetSliderColor(SliderType.Enemy);
        notice.ViewParams.Slider.Enabled = true;
    }

    public void Show(BossContainer boss)
    {
        float health = boss.Status.ShownHealth * boss.Info.MaxHealth;
        questDataAdapter.EnableSlider(true, SliderType.Enemy);
        questDataAdapter.UpdateSliderValues(health, boss.Info.MaxHealth);
        if (questDataAdapter.GetQuestInfo().QuestId != "")
        {
            HideNotice();
            return;
        }

        notice.LocalName = new(boss.Info.GetName());
        (notice.ViewParams.Slider.Value, notice.ViewParams.Slider.MaxValue) = (health, boss.Info.MaxHealth);
        notice.Id = gameNotificationsManager.UpdateNotificationParameters(notice);
    }

    public void Hide()
    {
        questDataAdapter.EnableSlider(false, SliderType.Enemy);
        HideNotice();
    }

    private void HideNotice()
    {
        gameNotificationsManager.RemoveGameNotification(notice.Id);
        notice.Id = GameNotification.NoId;
    }
}
