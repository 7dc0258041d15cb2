/*
 * Accepts notices without keeping or drawing them: each call drops its arguments, and those that
 * must return a value give a constant, so callers run unchanged while nothing appears.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Notices;

/// <summary>There is no place on the screen for notices yet.</summary>
public sealed class NoNotices : Component, IStandIn, INotification, IGameNotificationsManager
{
    public int RegisterGameNotification(GameNotification notification) => 0;

    public void UpdateNotificationParameters(GameNotification notification) { }

    public void RemoveGameNotification(int id) { }

    public string SetNotificationTimer(int seconds) => "";

    public void CreateNotification(SituationType situationType, string localizationKey, object[] parameters, float notificationDurationTime) { }

    public void RemoveNotification(SituationType situationType) { }

    public void SetBreathParameters(float breath, float maxBreath) { }
}
