using Halyard.Game.Bindora;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>The panel that shows one entry of the notification strip.</summary>
public interface IGameNotificationsView : IBean
{
    void UpdateViewParameters(bool isShowed, GameNotification.ViewParameters viewParameters, bool prevAllowed, bool nextAllowed);

    void EnableNotificationView(bool status);

    /// <summary>Plays the animation for a new notice.</summary>
    void AnimateSmallView();

    /// <summary>Shows that another notice waits; the value drains from 1 to 0.</summary>
    void SetFocusFill(float value);

    /// <summary>Whether the notice key belongs to the strip and not to an offer.</summary>
    bool HasKey { get; set; }
}
