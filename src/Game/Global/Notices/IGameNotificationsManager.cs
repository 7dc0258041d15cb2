using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Notices;

public enum BackgroundType { Default = 0, NpcWave = 1, NpcBoss = 2, NpcTeammate = 3, Heal = 4 }

public enum SliderType { Enemy = 0, Teammate = 1 }

public enum GameNotificationEventStatus { Added = 0, Accepted = 1, Removed = 2, Updated = 3, RepaintParameters = 4 }

public abstract class GameNotificationsChangedEvent : BaseEvent;

public readonly record struct GameNotificationsEventParameters(GameNotification ChangedNotification, GameNotificationEventStatus Status);

/// <summary>The notification strip: a single list of lasting notices. Their owners never access its display.</summary>
public interface IGameNotificationsManager : IBean, IEventController<GameNotificationsChangedEvent, GameNotificationsEventParameters>
{
    /// <summary>Adds a notice, or replaces the one with its id, and returns the id.</summary>
    int RegisterGameNotification(GameNotification newNotification);

    void RemoveGameNotification(int id);

    /// <summary>Runs the actions of the notice's buttons.</summary>
    void AcceptGameNotification(int id);

    /// <summary>Replaces the content of a list by all notices, in the order of the strip.</summary>
    void GetActualNotificationsList(List<GameNotification> listForFill);

    /// <summary>Updates a notice without an animation; registers it if the strip does not have it.</summary>
    int UpdateNotificationParameters(GameNotification newNotification);

    /// <summary>Formats seconds for <see cref="GameNotification.ViewParameters.TimerText"/>.</summary>
    string SetNotificationTimer(float remainingTime);

    /// <summary>The flag's colour for a kind of notice.</summary>
    Colour? GetNotificationBackgroundIcon(BackgroundType type);

    Colour GetSliderColor(SliderType type);
}
