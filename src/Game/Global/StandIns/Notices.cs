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
}

/// <summary>There is no place on the screen for notices yet.</summary>
public sealed class NoNotices : Component, INotification
{
    public void CreateNotification(SituationType situationType, string localizationKey, object[] parameters, float notificationDurationTime) { }

    public void RemoveNotification(SituationType situationType) { }
}
