using Halyard.Game.Common.Events;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Global.Rewards;

public static class ClaimNotices
{
    /// <summary>Text key of the button, which is all that a folded notice says.</summary>
    public const string RewardKey = "Reward";

    /// <summary>Adds or updates the notice of an unclaimed reward. It outlives missions and stays until its owner removes it.</summary>
    /// <param name="open">Opens the screen on which the reward is claimed.</param>
    /// <returns>The notice's id.</returns>
    public static int PostClaim(this IGameNotificationsManager strip, int id, string icon, string titleKey, string textKey, Action open)
    {
        var flag = strip.GetNotificationBackgroundIcon(BackgroundType.Default);
        var notice = new GameNotification(flag, icon, new(titleKey), new(textKey), contextType: EventContextType.Global)
        {
            Id = id,
            Priority = GameNotificationPriority.Minor,
            RemoveAfterButtonClick = false,
        };
        (notice.ViewParams.Button.ButtonClickAction, notice.ViewParams.Button.ButtonTextKey) = (open, RewardKey);
        return strip.RegisterGameNotification(notice);
    }
}
