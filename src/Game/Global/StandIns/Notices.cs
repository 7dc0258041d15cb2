using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

public enum SituationType { None = 0, Drowning = 1, Burning = 2, Poisoned = 3, Slowing = 4, Rusting = 5, BuffActivated = 11, BuffDeactivated = 12 }

/// <summary>Short notices about the state that the hero is in.</summary>
public interface INotification : IBean
{
    /// <param name="parameters">Take the places of "{0}" and so on in the text of the key.</param>
    void CreateNotification(SituationType situationType, string localizationKey, object[] parameters, float notificationDurationTime);

    /// <summary>Takes the notice away if it is about that situation; about none means any.</summary>
    void RemoveNotification(SituationType situationType);

    /// <summary>For the gauge on the notice that he drowns.</summary>
    void SetBreathParameters(float breath, float maxBreath);
}

/// <summary>Stays on the screen as long as something runs. Name and text are keys.</summary>
public readonly record struct GameNotification(int Id, string Icon, string Name, string Text, string TimerText);

public interface IGameNotificationsManager : IBean
{
    /// <summary>Answers the notice's id, which is never negative.</summary>
    int RegisterGameNotification(GameNotification notification);

    void UpdateNotificationParameters(GameNotification notification);

    void RemoveGameNotification(int id);

    string SetNotificationTimer(int seconds);
}

/// <summary>There is no place on the screen for notices yet.</summary>
public sealed class NoNotices : Component, INotification, IGameNotificationsManager
{
    public int RegisterGameNotification(GameNotification notification) => 0;

    public void UpdateNotificationParameters(GameNotification notification) { }

    public void RemoveGameNotification(int id) { }

    public string SetNotificationTimer(int seconds) => "";

    public void CreateNotification(SituationType situationType, string localizationKey, object[] parameters, float notificationDurationTime) { }

    public void RemoveNotification(SituationType situationType) { }

    public void SetBreathParameters(float breath, float maxBreath) { }
}
