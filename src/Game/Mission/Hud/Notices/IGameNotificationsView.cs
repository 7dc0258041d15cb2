using Halyard.Game.Bindora;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>The panel that shows one entry of the notification strip.</summary>
public interface IGameNotificationsView : IBean
{
    void UpdateViewParameters(bool isShowed, GameNotification.ViewParameters viewParameters, bool prevAllowed, bool nextAllowed);

    void EnableNotificationView(bool status);

    /// <summary>Calls for attention: a notice has come.</summary>
    void AnimateSmallView();

    /// <summary>The sign that another notice waits; it drains from 1 to 0.</summary>
    void SetFocusFill(float value);

    /// <summary>True while the notice key belongs to the strip and not to an offer.</summary>
    bool HasKey { get; set; }
}
