using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>
/// The one key for all that the HUD offers. A press takes the offer at the upper right or, without one, the button of the notification
/// strip; holding it goes on to the next. The key cap is shown on whatever a press would take.
/// </summary>
public interface INoticeKey : IBean
{
    /// <summary>Making an offer again only restarts its time.</summary>
    void Offer(NoticeOffer offer);

    void Withdraw(NoticeOffer offer);

    bool IsOffered(NoticeOffer offer);
}
