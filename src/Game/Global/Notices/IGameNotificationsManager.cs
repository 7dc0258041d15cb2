using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Notices;

public interface IGameNotificationsManager : IBean
{
    /// <summary>Answers the notice's id, which is never negative.</summary>
    int RegisterGameNotification(GameNotification notification);

    void UpdateNotificationParameters(GameNotification notification);

    void RemoveGameNotification(int id);

    string SetNotificationTimer(int seconds);
}
