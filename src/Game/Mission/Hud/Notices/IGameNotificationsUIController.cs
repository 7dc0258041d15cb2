using Halyard.Game.Bindora;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>Selects which entry of the notification strip is shown.</summary>
public interface IGameNotificationsUIController : IBean
{
    /// <summary>The entry on the panel.</summary>
    GameNotification? Shown { get; }

    int Count { get; }

    bool IsAtEnd { get; }

    /// <summary>
    /// Whether nobody is after the hero, and nothing offered where he stands. Until then all notices with a button wait that are not major, such as presents.
    /// </summary>
    bool IsAtPeace { get; set; }

    void OnFocus();

    void OnFocusLost();

    void NotificationButtonClicked();

    void ChangeNotificationClicked(bool toNext);

    void ShowFirst();
}
