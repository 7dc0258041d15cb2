using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Notices;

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
