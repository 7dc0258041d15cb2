using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Notices;

/// <summary>Short notices about the hero's present situation.</summary>
public interface INotification : IBean
{
    /// <summary>The situation of the present notice; none during the pause that follows each.</summary>
    SituationType Current { get; }

    /// <param name="parameters">Take the places of "{0}" and so on in the text of the key.</param>
    void CreateNotification(SituationType situationType, string localizationKey, object[] parameters, float notificationDurationTime);

    /// <summary>Removes the notice if it is about that situation; none means any.</summary>
    void RemoveNotification(SituationType situationType);

    /// <summary>Updates the air gauge of the drowning notice.</summary>
    void SetBreathParameters(float breath, float maxBreath);
}
